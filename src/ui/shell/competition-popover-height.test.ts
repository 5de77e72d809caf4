/*
 * Pins the height formula with three cases: 6 × 44 + 80 = 344, 278 without favourites, and 498
 * capped at 375.
 */
import { expect, test } from 'vitest';
import { competitionPopoverHeight } from './competition-popover-height';

test('the list of competitions is as high as its rows, up to a limit', () => {
  expect(competitionPopoverHeight(6, true)).toBe(344);
  expect(competitionPopoverHeight(2, false)).toBe(278);
  expect(competitionPopoverHeight(7, false)).toBe(375);
});
