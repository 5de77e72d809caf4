/*
 * Tries `breakpointFor` with widths below, just under, exactly on and far above breakpoints.
 */
import { expect, test } from 'vitest';
import { breakpointFor } from './breakpoints';

test('a width belongs to the largest breakpoint that fits into it, or else to the smallest', () => {
  expect([100, 359, 360, 767.9, 768, 5000].map(breakpointFor)).toEqual([360, 360, 360, 576, 768, 1920]);
});
