// A streak: how often in a row a player has reached what the season counts, compared with the target of the player's position.

/** A kind of streak of the season: what counts, and how often in a row for each position. */
export interface StreakType {
  id: string;
  /** The session that counts, such as "race". */
  fixtureType: string | null;
  /** By the position's uuid. */
  targets: Record<string, number>;
  order: number;
}

/** How far a player is in one streak. */
export interface StreakProgressStep {
  type: StreakType;
  count: number;
  pitchPositionUuid: string;
}

/** 0 where the position has none. */
export const streakTarget = ({ type, pitchPositionUuid }: StreakProgressStep) => type.targets[pitchPositionUuid] ?? 0;

/** The back end counts the event that completes a streak twice. */
export function isStreakComplete(streak: StreakProgressStep): boolean {
  const target = streakTarget(streak);
  return target >= 1 && streak.count === target + 1;
}

/** Running streaks by their progress, then the complete ones. */
export function compareStreaks(a: StreakProgressStep, b: StreakProgressStep): number {
  const [isAComplete, isBComplete] = [isStreakComplete(a), isStreakComplete(b)];
  if (isAComplete || isBComplete) return Number(isAComplete) - Number(isBComplete);
  return a.count - b.count;
}
