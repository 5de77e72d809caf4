/*
 * Runs the picker's store without rendering anything, and checks what its actions do to the picks,
 * the money, the turbo booster and the unsaved state. Typically a test opens a store on a small
 * team of two places, edits it, and passes a second team to `refresh` as if it had just been
 * refetched. Nothing is sent to a back end: a test that needs an unanswered save writes the picked
 * ids into `sent` itself. Results are mostly compared as a summary, in which "A-" means player A
 * in the first place and nobody in the second.
 */
import { describe, expect, test } from 'vitest';
import type { Roster } from '../../data/reads';
import type { ShownPlayer } from '../players';
import { idsOf } from './picks';
import { draftOf, newestOf, type PickerTask } from './saved-team';
import {
  currentPicks,
  hasSaveArrived,
  isChanged,
  isChangedElsewhere,
  isSavedTeamUnseen,
  teamPicker,
} from './team-picker';

const player = (id: string, price = 1000) => ({ id, price, positionId: 'd' }) as ShownPlayer;
/**
 * C is cheaper than the others, so that swapping him in shows up in the remaining budget.
 */
const [A, B, C] = [player('A'), player('B'), player('C', 700)] as const;

/** A saved team with these players in its places. An id alone stands for a player whom the cache doesn't have. */
function savedTeam(players: readonly (ShownPlayer | string)[], rest: Partial<Roster> = {}): Roster {
  // The price stored with a pick, 900, differs on purpose from the 1000 or 700 of a cached player,
  // so a result tells which of the two was used. Places count from 1 here, but from 0 in the
  // picker's actions.
  const pickedPlayers = players.map((one, index) => {
    const [id, cachedPlayer] = typeof one === 'string' ? [one, null] : [one.id, one];
    return { playerId: id, player: cachedPlayer, pitchPositionId: 'd', slot: index + 1, price: 900, gamePeriodId: '1' };
  });
  const turbo = { turboPlayerId: 'A', turboBooster: { uid: 't' } };
  return { id: 'x', name: 'Old', remainingBudget: 500, ...turbo, pickedPlayers, ...rest } as unknown as Roster;
}

/**
 * A task for two places. Without `saved` it is a new team, which has 9000 to spend.
 */
function task(saved?: Roster, rest: Partial<PickerTask> = {}): PickerTask {
  const season = { budgetForTeams: 9000, isLocked: true, substitutionsPerGameweek: 5 } as PickerTask['season'];
  const positions = [{ id: 'd', quantity: 2 }] as unknown as PickerTask['positions'];
  return { type: 'team', slot: 1, gamePeriodId: '1', season, positions, saved, defaultName: 'Team 1', ...rest };
}

/**
 * The returned state is a snapshot. Its actions still work on the live store, but `savedPicks`
 * remains the team from the time of opening, which later serves as what the user has seen. Current
 * values have to come from `summary` or `store.getState()`.
 */
const open = (...args: Parameters<typeof task>) => {
  const store = teamPicker.create(task(...args));
  const summary = () => {
    const { slots, remaining, turbo } = currentPicks(store.getState());
    const [ids, isUnsaved] = [slots.map((slot) => slot.player?.id ?? '-').join(''), isChanged(store.getState())];
    return { ids, remaining, turbo: turbo?.playerId, isUnsaved };
  };
  return { ...store.getState(), store, summary };
};

test('without a remaining budget, a saved team has its budget minus the prices of its players', () => {
  // The cached prices count, not the stored 900 each: 2100 - (1000 + 700) = 400.
  expect(open(savedTeam([A, C], { remainingBudget: -1, budget: 2100 })).summary().remaining).toBe(400);
});

describe('newer data during an edit', () => {
  test('a refetch of the same team changes neither picks nor money, and undo still leads back to it', () => {
    const { removeAt, addPlayers, refresh, undoAll, summary } = open(savedTeam([A, B]));
    removeAt(1);
    addPlayers([C]);
    refresh(task(savedTeam([A, B])));
    // Removing B gives back 1000 and C costs 700: 500 + 1000 - 700 = 800.
    expect(summary()).toEqual({ ids: 'AC', remaining: 800, turbo: 'A', isUnsaved: true });
    undoAll();
    expect(summary()).toEqual({ ids: 'AB', remaining: 500, turbo: 'A', isUnsaved: false });
  });

  test('a newer team replaces one without unsaved changes', () => {
    const { refresh, summary } = open(savedTeam([A, B]));
    refresh(task(savedTeam([A, C], { remainingBudget: 800 })));
    expect(summary()).toEqual({ ids: 'AC', remaining: 800, turbo: 'A', isUnsaved: false });
  });

  test('unsaved changes apply to what another device has saved, also after undo and redo and after a reload', () => {
    const { removeAt, addPlayers, boostPlayer, undo, undoAll, redo, refresh, store, summary } = open(savedTeam([A, B]));
    const before = idsOf(currentPicks(store.getState()));
    removeAt(1);
    addPlayers([C]);
    // What a reload would have to restore: the picked ids, with the saved team they started from.
    // Without `before`, a restore couldn't tell that A was never changed here and would put him
    // back in place of D.
    const unsaved = { ...idsOf(currentPicks(store.getState())), before };
    boostPlayer({ uid: 't', type: 'turbo' }, 'C');
    undo();
    const newer = savedTeam([player('D', 1200), B], { remainingBudget: 300, turboPlayerId: 'B' });
    refresh(task(newer));
    // Only the second place was changed here, so D comes from the other device and C stays. The
    // turbo wasn't changed at this step, so it follows the saved team to B, who isn't picked any
    // more: nobody has it.
    expect(summary()).toEqual({ ids: 'DC', remaining: 300 + 1000 - 700, turbo: undefined, isUnsaved: true });
    redo();
    expect(summary()).toMatchObject({ ids: 'DC', turbo: 'C' });
    undoAll();
    expect(summary()).toEqual({ ids: 'DB', remaining: 300, turbo: 'B', isUnsaved: false });

    const reopened = open(newer);
    reopened.resume(unsaved, [A, B, C]);
    expect(reopened.summary()).toMatchObject({ ids: 'DC', isUnsaved: true });
  });

  test('a saved team that the cache has lost doesn’t become a new team', () => {
    // `toBe` compares identity: one of the two given tasks must come back, not a merged one.
    const [saved, later, fresh] = [task(savedTeam([A, B])), task(savedTeam([A, C])), task()];
    expect(newestOf(saved, fresh)).toBe(saved);
    expect(newestOf(saved, undefined)).toBe(saved);
    expect(newestOf(saved, later)).toBe(later);
    expect(newestOf(fresh, saved)).toBe(saved);
  });

  test('picks count as saved once the back end’s team has them, even if no save was answered', () => {
    const { addPlayers, boostPlayer, refresh, store, summary } = open();
    addPlayers([A, B]);
    boostPlayer({ uid: 't', type: 'turbo' }, 'A');
    expect(summary()).toMatchObject({ ids: 'AB', isUnsaved: true });
    // The refetched team has the same players, turbo and name as the picks, so the history starts
    // again from it, with its budget: 9000 - 2 * 1000 = 7000.
    refresh(task(savedTeam([A, B], { name: 'Team 1', remainingBudget: 7000 })));
    expect(summary()).toEqual({ ids: 'AB', remaining: 7000, turbo: 'A', isUnsaved: false });
    const { task: latestTask, name } = store.getState();
    // The next draft carries the id of the team that has turned up, although the picker was opened
    // for a new one.
    expect(draftOf(latestTask, currentPicks(store.getState()), name)).toMatchObject({ id: 'x', name: 'Team 1' });
  });

  test('a save without an answer has arrived if the refetched team equals what was sent and what is picked', () => {
    const { removeAt, addPlayers, discard, undoAll, refresh, store, summary } = open(savedTeam([A, B]));
    removeAt(1);
    addPlayers([C]);
    store.setState({ sent: [idsOf(currentPicks(store.getState()))] });
    expect(hasSaveArrived(store.getState())).toBe(false);
    const arrived = task(savedTeam([A, C]));
    refresh(arrived);
    expect(hasSaveArrived(store.getState())).toBe(true);
    removeAt(0);
    expect(hasSaveArrived(store.getState())).toBe(false);
    undoAll();
    // The picks follow the refetched team, so nothing is unsaved. That alone isn't enough: A and D
    // were never sent.
    refresh(task(savedTeam([A, player('D')])));
    expect(hasSaveArrived(store.getState())).toBe(false);

    undoAll();
    removeAt(0);
    // Discarding also empties `sent`, so the team that arrives next is treated like one from
    // another device and simply replaces the picks.
    discard();
    refresh(arrived);
    expect(summary()).toMatchObject({ ids: 'AC', isUnsaved: false });
  });

  test('a save that arrives late is no change from elsewhere, and what was undone since stays undone', () => {
    const { savedPicks, removeAt, addPlayers, undoAll, boostPlayer, refresh, store, summary } = open(savedTeam([A, B]));
    removeAt(1);
    addPlayers([C]);
    store.setState({ sent: [idsOf(currentPicks(store.getState()))] });
    undoAll();
    // The picks are A and B again, now with the turbo on B, while the sent team with C may still
    // be saved.
    boostPlayer({ uid: 't', type: 'turbo' }, 'B');
    const unsaved = {
      ...idsOf(currentPicks(store.getState())),
      before: idsOf(savedPicks),
      sent: store.getState().sent,
    };
    // The changes are measured against the sent team, not the older saved one. Compared with A and
    // B, the second place would look untouched and C would come back. The money is 800 + 700 -
    // 1000 = 500. The second round checks that repeating the refetch changes nothing more.
    for (const time of [1, 2]) {
      refresh(task(savedTeam([A, C], { remainingBudget: 800 })));
      expect(summary(), `refetch ${time}`).toEqual({ ids: 'AB', remaining: 500, turbo: 'B', isUnsaved: true });
    }
    expect(isSavedTeamUnseen(store.getState(), savedPicks)).toBe(false);
    // The reload may happen before the late save arrives or after it. In the second case, the
    // reopened team equals the sent one, which then replaces `before` as the base.
    for (const players of [
      [A, B],
      [A, C],
    ]) {
      const reopened = open(savedTeam(players));
      reopened.resume(unsaved, [A, B, C]);
      reopened.refresh(task(savedTeam([A, C])));
      expect(reopened.summary()).toMatchObject({ ids: 'AB', turbo: 'B' });
      expect(isSavedTeamUnseen(reopened.store.getState(), reopened.savedPicks)).toBe(false);
    }
    // This team was neither seen nor sent. D replaces the untouched A, and B still replaces C.
    refresh(task(savedTeam([player('D'), C])));
    expect(summary()).toMatchObject({ ids: 'DB', turbo: 'B' });
    expect(isSavedTeamUnseen(store.getState(), savedPicks)).toBe(true);
  });
});

test('a turbo booster that a player loses because of his price stops a save, but is no change from elsewhere', () => {
  for (const [players, expected] of [
    [[A, B], false],
    [[A, player('D')], true],
  ] as const) {
    const { savedPicks, refresh, removeAt, store } = open(savedTeam([A, B]));
    // An unsaved change is needed here. Without one, the picks would follow the refetched team and
    // so count as seen.
    removeAt(1);
    refresh(task(savedTeam(players, { turboPlayerId: 'B', demotedTurboPlayerId: 'A' })));
    expect(isSavedTeamUnseen(store.getState(), savedPicks)).toBe(true);
    expect(isChangedElsewhere(store.getState(), savedPicks)).toBe(expected);
  }
});

test('after a reload, picks are restored at current prices, without players who are gone by now', () => {
  const { resume, undo, summary } = open(savedTeam([A, B]));
  const unsaved = { playerIds: ['C', 'A'], turbo: { playerId: 'C', boosterId: 't' }, mega: null, wildcard: null };
  resume(unsaved, [player('A', 1100), player('C', 800)]);
  // A and B return 1000 each, then C and A are bought at the new prices, 800 + 1100 = 1900, which
  // leaves 600.
  expect(summary()).toEqual({ ids: 'CA', remaining: 500 + 2000 - 1900, turbo: 'C', isUnsaved: true });
  undo();
  resume(unsaved, [A]);
  // C isn't among the given players, so his place stays empty and his turbo goes with him: 500 +
  // 2000 - 1000 = 1500.
  expect(summary()).toEqual({ ids: '-A', remaining: 1500, turbo: undefined, isUnsaved: true });

  const unsavedNewTeam = { ...unsaved, name: 'Late Brakers' };
  const [fresh, copy] = [open(), open(savedTeam([A, B]))];
  // A name marks the picks as those of a new team. The second picker already has a saved team, so
  // it ignores them, name included.
  for (const picker of [fresh, copy]) picker.resume(unsavedNewTeam, [A, C]);
  expect([fresh.summary().ids, fresh.store.getState().name]).toEqual(['CA', 'Late Brakers']);
  expect([copy.summary().ids, copy.store.getState().name]).toEqual(['AB', 'Old']);
});

test('a booster sheet that is closed leaves undo and redo as they were, even if prices moved meanwhile', () => {
  const { removeAt, undo, boostPlayer, rewind, refresh, store, summary } = open(savedTeam([A, B]));
  removeAt(1);
  undo();
  const before = store.getState();
  rewind(before);
  // While the saved team is the same object, the very same history is put back.
  expect(store.getState().history).toBe(before.history);
  boostPlayer({ uid: 't', type: 'turbo' }, 'B');
  // The refetch replaces the saved team's object, so the old history is repeated at current prices
  // instead of being put back as it was.
  refresh(task(savedTeam([player('A', 1100), B])));
  rewind(before);
  expect(summary()).toMatchObject({ ids: 'AB', turbo: 'A' });
  const { past, present, future } = store.getState().history;
  // The booster step is gone, the removal undone earlier can still be redone, and A has his new
  // price.
  expect([past.length, future.length, present.slots[0]?.player?.price]).toEqual([0, 1, 1100]);
});

test('a new team has unsaved changes once it has a name, and none after it is discarded', () => {
  const { store, discard, summary } = open();
  expect(summary().isUnsaved).toBe(false);
  store.setState({ name: 'Late Brakers' });
  expect(summary().isUnsaved).toBe(true);
  discard();
  expect(summary().isUnsaved).toBe(false);
});

test('a player missing from the cache can be kept or removed, and a season without a budget has the default one', () => {
  const withUnknown = open(savedTeam([A, 'Z']));
  expect(withUnknown.summary()).toMatchObject({ ids: 'AZ', isUnsaved: false });
  withUnknown.removeAt(1);
  // Z has no current price, so removing him returns the stored 900: 500 + 900 = 1400.
  expect(withUnknown.summary()).toMatchObject({ ids: 'A-', remaining: 1400 });
  const withoutBudget = open(undefined, { season: { budgetForTeams: 0 } as PickerTask['season'] });
  expect(withoutBudget.summary().remaining).toBe(10_000);
});
