// What a user's team is called, and of which game period it is.

/** Stands for the whole season in place of a game period's id. */
export const OVERALL = 'overall';

interface NamedRoster {
  name: string | null;
  type: string;
  slotInfo?: { name: string } | null;
}

/** The slot of a team has the name that the user gave last; a lineup has its own. */
export const rosterName = ({ name, type, slotInfo }: NamedRoster) => (type === 'team' && slotInfo?.name) || name || '';

/** The game period whose prices count for a lineup. Undefined for a team, which has those of the season. */
export const pricingDayOf = ({ type, gamePeriodId }: { type: string; gamePeriodId: string }) =>
  type === 'lineup' ? gamePeriodId : undefined;

interface Season {
  gamePeriodId: string;
  unlockedGamePeriodId: string | null;
}

/**
 * The game period whose roster is meant: the chosen one, else that of a contest, else the one for which teams are picked
 * now. In this last case, a lineup has none.
 */
export function rosterPeriodId(
  type: string,
  chosenPeriodId: string | null | undefined,
  season: Season | undefined,
  game?: { type: string; startGamePeriodId: string | null },
): string | undefined {
  if (chosenPeriodId && chosenPeriodId !== OVERALL) return chosenPeriodId;
  if (game?.type === 'contest') return game.startGamePeriodId ?? undefined;
  return type === 'team' ? (season?.unlockedGamePeriodId ?? season?.gamePeriodId) : undefined;
}
