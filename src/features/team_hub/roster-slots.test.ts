/*
 * Checks `slotsWith` with room for three teams: which number comes next for several sets of taken
 * slots, and which slots are listed. `withTeams` makes teams from bare slot numbers.
 */
import { expect, test } from 'vitest';
import { slotsWith } from './roster-slots';

test('the next team takes the first free slot, and a team above the slot count is listed', () => {
  const withTeams = (...taken: number[]) =>
    slotsWith(
      taken.map((slot) => ({ slot })),
      3,
    );
  const free = [[], [1], [1, 2], [1, 3], [1, 2, 3], [1, 2, 3, 5]].map((taken) => withTeams(...taken).freeSlot);
  expect(free).toEqual([1, 2, 3, 2, undefined, undefined]);
  expect(withTeams(5, 1).slots.map(({ slot, team }) => [slot, Boolean(team)])).toEqual([
    [1, true],
    [2, false],
    [3, false],
    [5, true],
  ]);
});
