/*
 * Checks how names of permissions become a number of thresholds, and how stored values become
 * positions of a slider, where 49 is "off" and 50 to 99 is the range.
 */
import { expect, test } from 'vitest';
import { countThresholds, thresholdFrom } from './thresholds';

// In the second row two names have the prefix, so the 3 in `sentiment_3`, the first of them,
// counts.
test.each([
  [['sentiment', 'sentiment_1', 'sentiment_3'], 1],
  [['sentiment_3', 'price', 'sentiment_1'], 3],
  [['sentiment_1', 'sentiment_2', 'sentiment_3'], 3],
  [['sentiment_extra'], 1],
  [['sentiment_extra', 'sentiment_more'], 2],
  [['sentiment'], 0],
])('%j allow %i thresholds', (permissions, count) => expect(countThresholds(permissions)).toBe(count));

test('a slider is "off" without a valid threshold, and limits others to its range', () =>
  expect([undefined, null, 0, 1, 30, 50, 62, 99, 120, 'x'].map(thresholdFrom)).toEqual([
    49, 49, 49, 50, 50, 50, 62, 99, 99, 49,
  ]));
