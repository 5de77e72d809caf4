/*
 * Checks `sliderScale` with ends that are no whole steps.
 */
import { expect, test } from 'vitest';
import { sliderScale } from './slider-scale';

test('the ends of a slider can be chosen exactly, and whole steps between them', () => {
  const { lastPosition, valueAt, positionOf } = sliderScale(453, 3017, 10);
  expect([0, 1, 2, lastPosition - 1, lastPosition].map(valueAt)).toEqual([453, 460, 470, 3010, 3017]);
  // 1204 rounds to step 120, position 75 from first step 45, and so gives 1200.
  expect([453, 460, 1204, 3010, 3017].map(positionOf).map(valueAt)).toEqual([453, 460, 1200, 3010, 3017]);
  expect([0, 1].map(sliderScale(500, 500, 10).valueAt)).toEqual([500, 500]);
});
