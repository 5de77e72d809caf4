// What a user's team is called, and of which game period it is.

/** The whole season, where a game period is asked for. */
export const OVERALL = 'overall';

interface Named {
  name: string | null;
  type: string;
  slotInfo?: { name: string } | null;
}

/** The slot of a team carries the name that its user gave last; a lineup has its own. */
export const rosterName = ({ name, type, slotInfo }: Named) => (type === 'team' && slotInfo?.name) || name || '';

/** The day whose prices count: a lineup is picked at those, a team at the season's. */
export const pricingDayOf = ({ type, gamePeriodId }: { type: string; gamePeriodId: string }) =>
  type === 'lineup' ? gamePeriodId : undefined;

interface Season {
  gamePeriodId: string;
  unlockedGamePeriodId: string | null;
}

/**
 * The game period whose roster is meant: the chosen one, else that of a contest, else the one for which teams are picked
 * now. A lineup has none before one is chosen.
 */
export function rosterPeriodId(
  type: string,
  chosen: string | null | undefined,
  season: Season | undefined,
  game?: { type: string; startGamePeriodId: string | null },
): string | undefined {
  if (chosen && chosen !== OVERALL) return chosen;
  if (game?.type === 'contest') return game.startGamePeriodId ?? undefined;
  return type === 'team' ? (season?.unlockedGamePeriodId ?? season?.gamePeriodId) : undefined;
}
