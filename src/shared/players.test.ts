/*
 * Checks price changes against earlier game periods, and when a streak is complete and where it is
 * sorted.
 */
import { expect, test } from 'vitest';
import { priceChange, priceChangeSinceFirst } from './players';
import { compareStreaks, isStreakComplete } from './streaks';

/**
 * Only the position 'dr' has a target, so a streak for 'cr' has none to reach.
 */
const streak = (count: number, pitchPositionUuid = 'dr') => ({
  type: { id: 'race', fixtureType: 'race', targets: { dr: 5 }, order: 0 },
  count,
  pitchPositionUuid,
});

test('a price change counts from the last game period or from the first', () => {
  const player = { price: 560, prices: [500, 520, 550] };
  // 560 - 550 is 10 and 560 - 500 is 60.
  expect([priceChange(player), priceChangeSinceFirst(player)]).toEqual([10, 60]);
  expect([priceChange({ price: 560, prices: [] }), priceChangeSinceFirst({ price: 560, prices: [] })]).toEqual([0, 0]);
});

test('a streak is complete at its target plus one, and sorts after running streaks', () => {
  // The target is 5: a count of 6 completes the streak, but 7 doesn't.
  expect([5, 6, 7].map((count) => isStreakComplete(streak(count)))).toEqual([false, true, false]);
  expect(isStreakComplete(streak(1, 'cr'))).toBe(false);
  expect([streak(6), streak(3), streak(1)].sort(compareStreaks).map(({ count }) => count)).toEqual([1, 3, 6]);
});
