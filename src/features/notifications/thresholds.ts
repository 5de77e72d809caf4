// The percentages at which the user is told of a player. A slider has one place more than there are percentages: "off".

export const [OFF, LOWEST, HIGHEST] = [49, 50, 99];

/** Where a slider stands for what the back end keeps, which is 0 for "off". */
export function thresholdFrom(stored: unknown): number {
  const value = Math.round(Number(stored ?? 0));
  return value > 0 ? Math.min(Math.max(value, LOWEST), HIGHEST) : OFF;
}

export const thresholdToStore = (value: number) => (value === OFF ? 0 : value);

const LEVEL = 'sentiment_';

/** How many thresholds the user may set. Of two permissions, the first one says it in its name. */
export function countThresholds(permissions: readonly string[]): number {
  const levels = permissions.filter((name) => name.startsWith(LEVEL));
  const named = levels.length === 2 ? Number(levels[0]?.slice(LEVEL.length)) : Number.NaN;
  return Number.isInteger(named) ? named : levels.length;
}
