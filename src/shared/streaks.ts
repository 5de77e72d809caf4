// A streak: in how many sessions in a row, such as races, a player has scored. The position's target says how many complete it.

export interface StreakType {
  id: string;
  /** The session that counts, such as "race". */
  fixtureType: string | null;
  /** How many sessions complete the streak, by the position's uuid. */
  targets: Record<string, number>;
  order: number;
}

/** A player's progress in one type of streak. */
export interface StreakProgressStep {
  type: StreakType;
  count: number;
  pitchPositionUuid: string;
}

/** 0 if the player's position has no target. */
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
