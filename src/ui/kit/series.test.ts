/*
 * Checks cutting a series at a threshold against a table of values, threshold and expected parts.
 */
import { expect, test } from 'vitest';
import { splitSeriesAtThreshold } from './series';

// A value on the threshold counts as not below it: 3, 5, 3 at 5 gives a middle part 5, 5, 5.
test.each([
  [
    [5, 8, 12, 15, 9],
    10,
    [
      [5, 8, 10],
      [10, 12, 15, 10],
      [10, 9],
    ],
  ],
  [
    [5, 7, 3],
    5,
    [
      [5, 7, 5],
      [5, 3],
    ],
  ],
  [
    [3, 5, 3],
    5,
    [
      [3, 5],
      [5, 5, 5],
      [5, 3],
    ],
  ],
  [[1, 2, 3], 10, [[1, 2, 3]]],
  [[], 10, []],
])('the values %j are cut at the threshold %i into %j', (values, threshold, parts) => {
  expect(splitSeriesAtThreshold(values, threshold)).toEqual(parts);
});
