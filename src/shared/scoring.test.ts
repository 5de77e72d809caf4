/*
 * Checks that points are multiplied by their counts and summed exactly, and that events are
 * grouped into lines by type.
 */
import { expect, test } from 'vitest';
import { eventLinesOf, pointsOf } from './scoring';

const event = (type: string, points: number, count: number) => ({ type, name: type.toUpperCase(), points, count });

test('points count for each occurrence, and their sum has no floating-point error', () => {
  expect(pointsOf([event('race', 10, 1), event('qualifying', 2, 3)])).toBe(16);
  // Plain addition would leave about 5.6e-17 instead of 0.
  expect(pointsOf([event('a', 0.1, 1), event('b', 0.2, 1), event('c', -0.3, 1)])).toBe(0);
  expect(pointsOf([event('lap', 10 / 3, 3)])).toBe(10);
});

test('events of one type become one line with their total, the highest first', () => {
  const events = [event('win', 25, 1), event('overtake', 0.5, 2), event('win', 18, 1), event('overtake', 0.5, 3)];
  // The wins add up to 25 + 18 = 43, the overtakes to 0.5 × 5 = 2.5. "out" comes first in the
  // input but last here.
  expect(eventLinesOf([event('out', -15, 1), ...events])).toEqual([
    { type: 'win', name: 'WIN', count: 2, total: 43 },
    { type: 'overtake', name: 'OVERTAKE', count: 5, total: 2.5 },
    { type: 'out', name: 'OUT', count: 1, total: -15 },
  ]);
});
