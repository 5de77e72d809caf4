/*
 * Fixes the edges of countdowns and birthdays.
 */
import { expect, test } from 'vitest';
import { calendarDay, countdownParts, isAtLeastYearsOld } from './times';

test('a countdown has days, hours, minutes and seconds', () => {
  expect(countdownParts(25 * 3_600_000)).toEqual({ days: 1, hours: 1, minutes: 0, seconds: 0 });
  // One day, 2 hours, 3 minutes and 4 seconds make 93,784,000 ms; the other 999 are dropped, not
  // rounded up.
  expect(countdownParts(93_784_999)).toEqual({ days: 1, hours: 2, minutes: 3, seconds: 4 });
});

test('someone comes of age on the birthday', () => {
  expect(isAtLeastYearsOld('2008-03-10', 18, '2026-03-09')).toBe(false);
  expect(isAtLeastYearsOld('2008-03-10', 18, '2026-03-10')).toBe(true);
  // Compared as text, "2026-02-28" comes before the computed "2026-02-29", though 2026 has no such
  // day.
  expect(isAtLeastYearsOld('2008-02-29', 18, '2026-02-28')).toBe(false);
  expect(isAtLeastYearsOld('2030-01-01', 18, '2026-03-10')).toBe(false);
  expect(calendarDay(new Date(2026, 2, 9, 23, 59))).toBe('2026-03-09');
});
