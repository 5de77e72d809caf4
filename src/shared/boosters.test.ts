/*
 * Checks how boosters multiply points and when they can be played. The score tests combine the
 * sample boosters with the players they are set on. The others pass the time themselves, in
 * milliseconds, so the app's clock plays no part.
 */
import { expect, test } from 'vitest';
import { boostedScore, hasLaterBooster, isBoosterLeft, isBoosterPlayable } from './boosters';

const turbo = { type: 'turbo', value: 2 } as const;
const mega = { type: 'mega', value: 3 } as const;
/**
 * No player is boosted by this kind, so its 20 must never show up as a factor.
 */
const wildcard = { type: 'wildcard', value: 20 } as const;

// The mega player gets 10.5 × 3 = 31.5 and the turbo player 10.5 × 2 = 21. A null booster is
// skipped, not counted as zero.
test.each([
  ['the mega player', 'b', [turbo, mega, wildcard], 31.5],
  ['the turbo player', 'a', [turbo, mega, wildcard], 21],
  ['another player', 'c', [turbo, mega, wildcard], 10.5],
  ['a player whose booster is not known', 'b', [turbo, null], 10.5],
])('the 10.5 points of %s are multiplied by the boosters on that player', (_, player, boosters, points) => {
  expect(boostedScore(10.5, player, { turboPlayerId: 'a', megaPlayerId: 'b' }, boosters)).toBe(points);
});

test('the points of a player with both the turbo and the mega booster are multiplied twice', () => {
  expect(boostedScore(10, 'a', { turboPlayerId: 'a', megaPlayerId: 'a' }, [turbo, mega])).toBe(60);
});

// The time is 1000: a booster that ends at exactly 1000 still counts, one that ended at 999
// doesn't.
test.each([
  ['unused', { used: false, rosterId: null, to: null }, true],
  ['used by this team', { used: true, rosterId: 'own', to: null }, true],
  ['used by another team', { used: true, rosterId: 'other', to: null }, false],
  ['unused until this moment', { used: false, rosterId: null, to: new Date(1000) }, true],
  ['unused but expired', { used: false, rosterId: null, to: new Date(999) }, false],
])('whether a team can play a booster that is %s', (_, booster, isPlayable) =>
  expect(isBoosterPlayable(booster, 'own', 1000)).toBe(isPlayable),
);

test('each half of a season has a booster of its own, and only the current one can be played', () => {
  const halves = [
    { type: 'mega' as const, from: null, to: new Date(1000), used: true },
    { type: 'mega' as const, from: new Date(1000), to: null, used: false },
  ];
  const leftAt = (time: number) => halves.filter((booster) => isBoosterLeft(booster, time)).length;
  // At 999 the first is used and the second hasn't begun.
  expect([leftAt(999), leftAt(1001)]).toEqual([0, 1]);
  // A `from` of null compares as 0, so 1000 is later.
  expect(halves.map((booster) => hasLaterBooster(booster, halves))).toEqual([true, false]);
});
