/*
 * Checks how standings become ranked rows, how these are split by conference, and when pick
 * percentages may be shown. The helpers are pure: the cases pass in small literals, and the
 * current time as a number, so neither a store nor a clock is needed.
 */
import { expect, test } from 'vitest';
import { conferencesOf, rankAll, showsPickPercentages } from './standings-rows';

test('ranks follow the standings, and competitors without one come last', () => {
  const [ann, bob, cem] = ['ann', 'bob', 'cem'].map((id) => ({ id }));
  // The null in the middle must not use up a rank: ann gets #02 although her standing is the
  // third.
  const standings = [{ competitor: bob }, { competitor: null }, { competitor: ann }];
  const rows = rankAll(standings, (standing) => standing.competitor, [ann, bob, cem] as { id: string }[]);
  expect(rows.map(({ rank, id, standing }) => [rank, id, standing !== undefined])).toEqual([
    ['#01', 'bob', true],
    ['#02', 'ann', true],
    ['#03', 'cem', false],
  ]);
  // The padding to two digits must leave a rank of two digits as it is.
  const ten = Array.from({ length: 10 }, (_, index) => ({ id: String(index) }));
  expect(rankAll([], () => null, ten).at(-1)?.rank).toBe('#10');
});

test('ranks begin anew in each conference, but a single one is ignored', () => {
  // The `#0` prefix is written out, so these rows are right for up to nine groups.
  const rows = (groups: (string | null)[]) =>
    groups.map((group, index) => ({ rank: `#0${index + 1}`, standing: group === null ? undefined : { group } }));
  const ranks = (groups: (string | null)[]) =>
    conferencesOf(rows(groups)).map(({ group, rows: groupRows }) => [group, ...groupRows.map(({ rank }) => rank)]);
  // Conferences keep the order in which they first appear, so western leads here. The row without
  // one stands second in the input but is moved to the end, and each group counts from #01.
  expect(ranks(['western', null, 'eastern', 'western'])).toEqual([
    ['western', '#01', '#02'],
    ['eastern', '#01'],
    [null, '#01'],
  ]);
  expect(ranks(['eastern', 'eastern', null])).toEqual([[null, '#01', '#02', '#03']]);
  // Without rows there is still one group, with nothing in it, so a caller has a table to draw.
  expect(ranks([])).toEqual([[null]]);
});

test.each([
  [{ isShortTerm: false, order: 1, state: 'results' }, false],
  [{ isShortTerm: false, order: 2, state: 'default' }, true],
  [{ isShortTerm: true, order: 1, state: 'live' }, true],
  [{ isShortTerm: true, order: 3, state: 'created' }, false],
  [undefined, true],
])('for the game period %j, pick percentages are shown: %s', (period, expected) => {
  // The season's start is inclusive: at 1000 a season that starts at 1000 has begun, while one
  // that starts at 1001 hasn't. The start only counts when there is no period.
  expect(showsPickPercentages(period, { startsAt: new Date(1000) }, 1000)).toBe(expected);
  expect(showsPickPercentages(undefined, { startsAt: new Date(1001) }, 1000)).toBe(false);
});
