/*
 * Checks the pure functions behind the picker on small teams written as lists of players. Each
 * test takes a team from `team`, leads it through one or more operations and compares ids by
 * place, or the money left. `toBe` instead of `toEqual` checks that a call which changes nothing
 * returns the very same object. For substitutions, the current picks are compared with the ids of
 * a saved team that `rules` supplies. The shared players and seasons are never changed, so the
 * tests don't depend on their order.
 */
import { describe, expect, test } from 'vitest';
import type { MultiplierKind } from '../../shared/boosters';
import type { ShownPlayer } from '../players';
import { push, redo, startHistory, undo, undoAll } from './history';
import {
  addPlayer,
  addPlayers,
  averageBudget,
  boostPlayer,
  clear,
  isEligibleForBooster,
  isSameTeam,
  isTooExpensive,
  mergeTeams,
  nextEmptySlot,
  type Picks,
  placeToFillForBooster,
  playWildcard,
  removeAt,
  type Slot,
  slotsOf,
} from './picks';
import {
  canAdd,
  canRemove,
  countSubstitutions,
  substitutionsLeftWithoutWildcard,
  substitutionsOf,
} from './substitutions';

/**
 * The cast hides that all other fields are absent: code that starts to read another one gets
 * undefined here, not a type error.
 */
const position = (id: string, quantity: number, isFlex = false) => ({ id, quantity, isFlex }) as Slot['position'];
const player = (id: string, price = 1000, positionId = 'driver') => ({ id, price, positionId }) as ShownPlayer;

/** A team with these players in its places for drivers; null is an empty one. */
function team(...players: (ShownPlayer | null)[]): Picks {
  // These places have no `charged`, so their players count as saved ones and are refunded at their
  // current price. `slot` counts from 1, while the index in a team counts from 0.
  const saved = players.map((one, index) => ({
    player: one,
    gamePeriodId: '1',
    pitchPositionId: 'driver',
    slot: index + 1,
  }));
  const slots = slotsOf([position('driver', players.length)], '1', saved);
  // The money is 5000 whoever is in the team: the prices of the players passed in are not taken
  // off.
  return { slots, remaining: 5000, turbo: null, mega: null, wildcard: null };
}
const idsOf = ({ slots }: Picks) => slots.map((slot) => slot.player?.id ?? null);
const [A, B, C, D] = ['A', 'B', 'C', 'D'].map((id) => player(id)) as [
  ShownPlayer,
  ShownPlayer,
  ShownPlayer,
  ShownPlayer,
];

describe('players and money', () => {
  test('a player goes to the selected place when he fits there, else to the first that takes him, else nowhere', () => {
    // The places are 0 and 1 for drivers, 2 for a constructor, and 3 for anyone.
    const slots = slotsOf([position('driver', 2), position('constructor', 1), position('any', 1, true)], '1');
    const empty: Picks = { ...team(), slots };
    expect(idsOf(addPlayer(empty, A, 1))).toEqual([null, 'A', null, null]);
    // Place 2 doesn't take a driver, so A falls back to place 0.
    expect(idsOf(addPlayer(empty, A, 2))).toEqual(['A', null, null, null]);
    // C finds both driver places taken, passes over place 2 and gets the flexible one.
    const full = addPlayers(empty, [A, B, C]);
    expect(idsOf(full)).toEqual(['A', 'B', null, 'C']);
    expect(full.slots[3]?.position.id).toBe('any');
    // Place 2 is still empty, but D is a driver.
    expect(addPlayer(full, D)).toBe(full);
    // A is in the team already, and adding him again doesn't move him.
    expect(addPlayer(full, A, 2)).toBe(full);
  });

  test('players without a free place are neither added nor paid for', () => {
    const picked = addPlayers(team(A, null), [player('B', 700), player('C', 900)]);
    expect(idsOf(picked)).toEqual(['A', 'B']);
    // Only B is paid for: 5000 - 700 = 4300.
    expect(picked).toMatchObject({ remaining: 4300 });
  });

  test('a player is too expensive only if the team has a place for him', () => {
    // The limit is inclusive: with 5000 left, a price of 5000 can still be paid.
    const [dear, fair] = [player('B', 5001), player('C', 5000)];
    const open = team(A, null);
    expect([A, dear, fair].map((one) => isTooExpensive(open, one))).toEqual([false, true, false]);
    expect(isTooExpensive(team(A), dear)).toBe(false);
  });

  test('a player of the saved team is refunded at his current price, a new one at what he cost', () => {
    const bought = addPlayer(team(A, null), player('B', 800));
    // All prices rise to 1200 after the purchase, but the spread keeps the `charged` of 800 in B's
    // place.
    const today = bought.slots.map((slot) => ({ ...slot, player: player(slot.player?.id ?? '', 1200) }));
    const sold = removeAt({ ...bought, slots: today }, 1);
    // 4200 were left after the purchase, and B gives back his 800, not 1200.
    expect(sold).toMatchObject({ remaining: 5000 });
    // A has no `charged`, so his current price counts: 5000 + 1200.
    expect(removeAt(sold, 0)).toMatchObject({ remaining: 6200 });
    expect(removeAt(sold, 1)).toBe(sold);
    expect(clear(team(A, B))).toMatchObject({ remaining: 7000 });
  });

  test('a player who got a different booster on each of two devices keeps only the mega booster', () => {
    const none = { playerIds: ['A', 'B'], turbo: null, mega: null, wildcard: null };
    const [turbo, mega] = [
      { ...none, turbo: { playerId: 'B', boosterId: 't' } },
      { ...none, mega: { playerId: 'B', boosterId: 'm' } },
    ];
    // Both orders are tried, since the turbo booster has to give way whether it comes from the
    // latest team or from the edit.
    for (const [latest, edited] of [
      [turbo, mega],
      [mega, turbo],
    ] as const)
      expect(mergeTeams(latest, edited, none)).toEqual(mega);
  });

  test('the next empty place comes after the selected one, or else is the first', () => {
    expect(nextEmptySlot(team(null, A, B, C, null), 2)).toBe(4);
    expect(nextEmptySlot(team(null, null, A), 2)).toBe(0);
    expect(nextEmptySlot(team(A, B), 0)).toBeNull();
    // -250 / 3 is -83.33, cut towards zero; rounding down would give -84.
    expect(averageBudget({ ...team(null, null, null), remaining: -250 })).toBe(-83);
    // A full team gives 0 instead of a division by zero.
    expect(averageBudget(team(A))).toBe(0);
  });
});

describe('substitutions', () => {
  const season = {
    isLocked: true,
    isFirstGameweek: false,
    substitutionCostEnabled: true,
    maxFreeSubstitutions: 2,
    substitutionCost: 4,
    substitutionsPerGameweek: 3,
  };
  // `substitutionsCount` is what was already made before this edit; swaps found in the picks come
  // on top.
  const rules = (playerIds: (string | null)[], substitutionsCount = 0) => ({
    type: 'team' as const,
    season,
    saved: { playerIds, substitutionsCount },
  });
  const swaps = (before: (string | null)[], now: Picks) =>
    substitutionsOf(now, rules(before)).map(({ playerInId, playerOutId }) => `${playerInId} for ${playerOutId}`);

  // Who came and who left matters, not who stands where: in the first case C stands in A's old
  // place, yet replaces B. Filling a place that was empty in the saved team costs nothing, even if
  // the players have moved.
  test.each([
    ['a player moves, another takes his place', ['A', 'B'], team(C, A), ['C for B']],
    ['two players swap places', ['A', 'B'], team(B, A), []],
    ['a player after an empty place is replaced', ['A', null, 'B'], team(A, null, C), ['C for B']],
    ['a player takes an empty place', ['A', null], team(A, C), []],
    ['a player moves to an empty place, another takes his', ['A', null], team(C, A), []],
    ['a player is removed, another takes his place', ['A', 'B'], team(B, null), []],
    ['a new player moves all others by one place', ['A', 'B', 'C'], team(D, A, B), ['D for C']],
  ])('%s', (_, before, now, expected) => {
    expect(swaps(before, now)).toEqual(expected);
  });

  test('a substitution that a later one takes back doesn’t count', () => {
    const swapped = [
      [A, B],
      [C, D],
      [B, A],
    ] as const;
    // The teams run from B, D over A, D and A, C to B, C. Three steps leave one difference from
    // the saved team.
    const now = swapped.reduce(
      (picks, [into, out]) => {
        const place = picks.slots.findIndex((slot) => slot.player?.id === out.id);
        // The removal has to come first, as `addPlayer` only fills empty places.
        return addPlayer(removeAt(picks, place), into, place);
      },
      team(B, D),
    );
    expect(swaps(['B', 'D'], now)).toEqual(['C for D']);
  });

  test('the first substitutions are free, and a wildcard makes all of them free', () => {
    const now = team(C, D);
    expect(substitutionsOf(now, rules(['A', 'B'], 1)).map(({ isFree }) => isFree)).toEqual([true, false]);
    // One earlier substitution and two new ones make 3. Two of them are free, so the third costs
    // 4.
    expect(countSubstitutions(now, rules(['A', 'B'], 1))).toEqual({ made: 3, allowed: 3, left: 0, cost: 4 });
    const wild = playWildcard(now, { uid: 'w', value: 20 });
    expect(countSubstitutions(wild, rules(['A', 'B'], 1))).toMatchObject({ allowed: 20, cost: 0 });
  });

  test('no substitution is counted before the first deadline, for lineups and for new teams', () => {
    const now = team(C, D);
    const countedRules = rules(['A', 'B']);
    const early = { ...countedRules, season: { ...season, isLocked: false, isFirstGameweek: true } };
    for (const free of [early, { ...countedRules, type: 'lineup' as const }, { ...countedRules, saved: undefined }]) {
      expect(substitutionsOf(now, free)).toEqual([]);
      expect(canAdd(now, free, 'X')).toBe(true);
    }
  });

  test('with no substitutions left, only players of the saved team can be added, and only new ones removed', () => {
    const now = team(C, null);
    // Two earlier substitutions and the one that brought in C use up the 3 of the week.
    const spent = rules(['A', 'B'], 2);
    expect(['A', 'X'].map((id) => canAdd(now, spent, id))).toEqual([true, false]);
    expect(['B', 'C'].map((id) => canRemove(now, spent, id))).toEqual([false, true]);
  });

  test('the wildcard can be taken back if the substitutions of the week suffice without it', () => {
    const wild = playWildcard(team(A), { uid: 'w', value: 20 });
    // The week allows 3, so 5 made leave 3 - 5 = -2. With 3 made, the result is 0, which still
    // suffices.
    expect(substitutionsLeftWithoutWildcard(wild, rules(['A'], 5))).toBe(-2);
    expect(substitutionsLeftWithoutWildcard(wild, rules(['A'], 3))).toBe(0);
  });
});

describe('boosters', () => {
  const turbo = {
    uid: 't',
    type: 'turbo' as MultiplierKind,
    value: 2,
    threshold: 1501,
    disallowedPitchPositions: [] as string[],
  };
  const mega = { ...turbo, uid: 'm', type: 'mega' as const, value: 3, threshold: 0 };

  test('a booster allows players who cost less than its limit, rounded up to whole millions', () => {
    const admits = (threshold: number, price: number) => {
      const picks = team(player('A', price));
      return isEligibleForBooster(picks, { ...turbo, threshold }, picks.slots[0] as Slot);
    };
    // 1501 is rounded up to 1600, so 1599 passes and 1600 doesn't; 1500 is whole already and
    // stays.
    expect([admits(1501, 1599), admits(1501, 1600), admits(1500, 1499), admits(1500, 1500)]).toEqual([
      true,
      false,
      true,
      false,
    ]);
    // A threshold of 0 means no limit.
    expect(admits(0, 99_999)).toBe(true);
  });

  test('a team without a player to boost has to fill the first place for one', () => {
    const slots = slotsOf([position('constructor', 1), position('driver', 2)], '1');
    const withTeam = addPlayer({ ...team(), slots }, player('T', 1000, 'constructor'));
    const rule = { ...turbo, disallowedPitchPositions: ['constructor'] };
    // Place 0 has a player, but its position is disallowed, so it neither counts as filled nor
    // gets proposed.
    expect(placeToFillForBooster(withTeam, rule)?.index).toBe(1);
    expect(placeToFillForBooster(addPlayer(withTeam, A), rule)).toBeUndefined();
  });

  test('a player has one booster at most, and loses it when he is removed', () => {
    const boosted = boostPlayer(team(A, B, null), turbo, 'A');
    const isEligible = (index: number, rule: typeof turbo) =>
      isEligibleForBooster(boosted, rule, boosted.slots[index] as Slot);
    // A has the turbo booster, B has none, and place 2 is empty.
    expect([isEligible(0, mega), isEligible(1, mega), isEligible(2, mega)]).toEqual([false, true, false]);
    expect(isEligible(1, { ...mega, disallowedPitchPositions: ['driver'] })).toBe(false);
    // Choosing the same player again takes back a mega booster, but leaves a turbo booster where
    // it is.
    expect(boostPlayer(boosted, turbo, 'A')).toBe(boosted);
    const both = boostPlayer(boosted, mega, 'B');
    expect(boostPlayer(both, mega, 'B').mega).toBeNull();
    expect(removeAt(both, 0)).toMatchObject({ turbo: null, mega: { playerId: 'B' } });
  });
});

test('undo all, then as many redos as there were changes, ends at the last state', () => {
  const three = [1, 2, 3].reduce(push<number>, startHistory(0));
  expect(undo(three).present).toBe(2);
  // The single undo comes first to show that `undoAll` keeps the state 3, which was already
  // undone, for the redos.
  const first = undoAll(undo(three));
  expect(first).toMatchObject({ past: [], present: 0 });
  expect([redo(first), redo(redo(first)), redo(redo(redo(first)))].map(({ present }) => present)).toEqual([1, 2, 3]);
  // A new change after an undo drops what could be redone.
  expect(push(first, 9).future).toEqual([]);
  expect(push(three, 3)).toBe(three);
});

test('two teams are the same if they have the same players in the same places', () => {
  // A's new place now has a `charged`, which the comparison ignores.
  const moved = addPlayer(removeAt(team(A, B), 0), A);
  expect(isSameTeam(moved, team(A, B))).toBe(true);
  expect(isSameTeam(moved, team(B, A))).toBe(false);
});
