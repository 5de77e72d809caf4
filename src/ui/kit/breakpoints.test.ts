import { expect, test } from 'vitest';
import { breakpointFor, isCompact } from './breakpoints';

test('a width belongs to the largest breakpoint that fits into it', () => {
  expect([100, 359, 360, 767.9, 768, 5000].map(breakpointFor)).toEqual([360, 360, 360, 576, 768, 1920]);
});

test('only a large and low window is compact', () => {
  const windows = [
    [1024, 700],
    [992, 720],
    [1024, 721],
    [800, 600],
  ] as const;
  expect(windows.map(([width, height]) => isCompact(width, height))).toEqual([true, true, false, false]);
});
