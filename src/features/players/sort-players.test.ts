/*
 * Sorts four players by each kind of field in turn and compares the joined names. The players are
 * listed by falling price, which `sortPlayers` leaves as it is, just as it does for a streak type
 * that it doesn't find.
 */
import { expect, test } from 'vitest';
import type { PlayerSortField } from '../../shared/player-list';
import type { StreakType } from '../../shared/streaks';
import { sortPlayers } from './sort-players';

const race: StreakType = { id: 'race', fixtureType: 'race', targets: { dr: 5 }, order: 1 };

/** Name, team, price, the price before, and races in a row. */
const player = (name: string, team: string, price: number, earlierPrice: number | undefined, count?: number) => ({
  name,
  team: { name: team },
  price,
  prices: earlierPrice === undefined ? [] : [earlierPrice],
  streaks: count === undefined ? [] : [{ type: race, count, pitchPositionUuid: 'dr' }],
  pitchPosition: { uuid: 'dr' },
});

/**
 * The price changes are -50 for Ann, 40 for Cy and 0 for Di. Bo has no earlier price and ties with
 * Di.
 */
const players = [
  player('Ann', 'Velocta', 900, 950, 6),
  player('Bo', 'Aurelio', 700, undefined, 5),
  player('Cy', 'Velocta', 600, 560),
  player('Di', 'Aurelio', 500, 500, 2),
];

// Bo stays before Di in both directions of `price_change`, as the sign turns the comparison;
// reversing the sorted list would swap them.
test.each<[PlayerSortField, 'asc' | 'desc', string]>([
  ['price', 'desc', 'Ann,Bo,Cy,Di'],
  ['team', 'asc', 'Bo,Di,Ann,Cy'],
  ['team', 'desc', 'Ann,Cy,Bo,Di'],
  ['price_change', 'asc', 'Ann,Bo,Di,Cy'],
  ['price_change', 'desc', 'Cy,Bo,Di,Ann'],
  ['streak_race', 'desc', 'Ann,Bo,Di,Cy'],
  ['streak_race', 'asc', 'Cy,Di,Bo,Ann'],
  ['streak_unknown', 'desc', 'Ann,Bo,Cy,Di'],
])('sorted by %s, %s: %s; equal players keep their order', (field, direction, expected) => {
  const sorted = sortPlayers(players, { field, direction }, [race]);
  expect(sorted.map(({ name }) => name).join()).toBe(expected);
});
