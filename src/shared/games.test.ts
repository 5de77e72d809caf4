/*
 * Checks relative ranks and podium places, including tiny games and the rank -1.
 */
import { expect, test } from 'vitest';
import { isOnPodium, relativeRank } from './games';

// With fewer than three entrants, only rank 1 is on the podium.
test.each([
  [1, 10, 1, true],
  [3, 10, 7 / 9, true],
  [4, 10, 6 / 9, false],
  [10, 10, 0, false],
  [2, 2, 0, false],
  [1, 1, 1, true],
  [-1, 10, 0, false],
])('rank %i of %i: its relative rank is %d, on the podium: %s', (rank, count, expectedRank, onPodium) => {
  expect([relativeRank(rank, count), isOnPodium(rank, count)]).toEqual([expectedRank, onPodium]);
});
