// The percentages from which on the user gets messages about a player. The lowest value of a slider means "off".

export const [OFF, LOWEST, HIGHEST] = [49, 50, 99];

/** Converts the back end's value, which is 0 for "off", to that of the slider. */
export function thresholdFrom(stored: unknown): number {
  const value = Math.round(Number(stored ?? 0));
  return value > 0 ? Math.min(Math.max(value, LOWEST), HIGHEST) : OFF;
}

export const thresholdToStore = (value: number) => (value === OFF ? 0 : value);

const LEVEL = 'sentiment_';

/** How many thresholds the user may set: one for each permission. If there are two, the number in the name of the first counts. */
export function countThresholds(permissions: readonly string[]): number {
  const levels = permissions.filter((name) => name.startsWith(LEVEL));
  const named = levels.length === 2 ? Number(levels[0]?.slice(LEVEL.length)) : Number.NaN;
  return Number.isInteger(named) ? named : levels.length;
}
