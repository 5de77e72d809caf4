// The percentages from which on the user gets messages about a player. The lowest value of a slider means "off".

export const [OFF, MIN_THRESHOLD, MAX_THRESHOLD] = [49, 50, 99];

/** Converts the back end's value, which is 0 for "off", to that of the slider. */
export function thresholdFrom(stored: unknown): number {
  const value = Math.round(Number(stored ?? 0));
  return value > 0 ? Math.min(Math.max(value, MIN_THRESHOLD), MAX_THRESHOLD) : OFF;
}

export const thresholdToStore = (value: number) => (value === OFF ? 0 : value);

const PERMISSION_PREFIX = 'sentiment_';

/** How many thresholds the user may set: one for each permission. If there are two, the number in the name of the first counts. */
export function countThresholds(permissions: readonly string[]): number {
  const thresholdPermissions = permissions.filter((name) => name.startsWith(PERMISSION_PREFIX));
  const numberInName =
    thresholdPermissions.length === 2 ? Number(thresholdPermissions[0]?.slice(PERMISSION_PREFIX.length)) : Number.NaN;
  return Number.isInteger(numberInName) ? numberInName : thresholdPermissions.length;
}
