/*
 * Checks the selection of teams against the limit, undone changes, a running save and entries that
 * change meanwhile. Each case chains calls on immutable selections and compares what is ticked
 * with what a save would enter and leave. Expecting the same object back matters, because the
 * sheet updates its state whenever `rebase` returns another one.
 */
import { expect, test } from 'vitest';
import { GameEntriesSelection } from './game-entries-selection';

const teams = [1, 2, 3].map((slot) => ({ slot }));
/**
 * The cast tells the compiler that all three exist, so the tests need no checks for undefined.
 */
const [first, second, third] = teams as [{ slot: number }, { slot: number }, { slot: number }];

/** What is ticked, and what that changes. */
const summaryOf = (selection: GameEntriesSelection) => ({
  selected: teams.map(({ slot }) => slot).filter(selection.isSelected),
  enter: selection.rostersToJoin(teams).map(({ slot }) => slot),
  leave: selection.slotsToLeave,
});

test('at the limit, another team can be selected only after one is deselected', () => {
  const full = GameEntriesSelection.of(1, [first]);
  expect([full.canSelectMore, full.canSave, full.select(second)]).toEqual([false, false, full]);
  const swapped = full.deselect(first).select(second);
  expect(summaryOf(swapped)).toEqual({ selected: [2], enter: [2], leave: [1] });
  expect([swapped.addedCount, swapped.removedCount, swapped.canSave]).toEqual([1, 1, true]);
});

test('a change that is undone needs no save, and during a save nothing changes', () => {
  const opened = GameEntriesSelection.of(3, [first]);
  expect(opened.select(second).deselect(second).deselect(first).select(first).canSave).toBe(false);
  const saving = opened.select(second).setChangesAllowed(false);
  expect([saving.select(third), saving.deselect(first), saving.canSave]).toEqual([saving, saving, false]);
});

test('if the entries change meanwhile, the changes that the user made are kept', () => {
  const ticked = GameEntriesSelection.of(2, [first]).deselect(first).select(second);
  expect(ticked.rebase(2, [{ slot: 1 }])).toBe(ticked);
  // Team 1 has left the game, by a save in this tab or another one.
  expect(summaryOf(ticked.rebase(2, []))).toEqual({ selected: [2], enter: [2], leave: [] });
  // Team 2 is already in the game, so it stays ticked but no longer has to enter. The removal of
  // team 1 still stands.
  expect(summaryOf(ticked.rebase(2, [first, second]))).toEqual({ selected: [2], enter: [], leave: [1] });
  expect(ticked.rebase(2, [second]).canSave).toBe(false);
  // Another tab has entered team 4, so one team too many is selected.
  const overLimit = ticked.select(third).rebase(2, [first, { slot: 4 }]);
  // Removing team 1 from the latest entries leaves 4, and the ticked 2 and 3 make three. Without
  // 3, two remain, which fits the limit.
  expect([overLimit.selectedCount, overLimit.canSave, overLimit.deselect(third).canSave]).toEqual([3, false, true]);
});
