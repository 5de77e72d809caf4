/*
 * Checks how a games query is judged, cleared and turned into a filter for the store. The queries
 * are built with `sectionQuery` and `toggled`, and the tests share them, which works because these
 * functions return new objects instead of changing their input.
 */
import { expect, test } from 'vitest';
import {
  clearOrderThenFilters,
  filterOf,
  type GamesQuery,
  isFiltering,
  sectionQuery,
  toggled,
  withoutFilters,
} from './games-query';

const trending: GamesQuery = { sort: { field: 'trending', direction: 'desc' } };
const byName: GamesQuery = { sort: { field: 'name', direction: 'asc' } };
/**
 * The section stands for `{ attributes: ['prized'] }`.
 */
const prized = sectionQuery('prized');

test.each([
  ['an empty query', {}, false],
  ['the order by name', byName, false],
  ['the order by trend', trending, true],
  ['an attribute', prized, true],
  ['an attribute that was removed again', toggled(prized, { set: 'attributes', value: 'prized' }), false],
  ['"in play"', { onlyInPlay: true } as const, true],
  ['an empty list of game periods', { gamePeriods: [], fromPeriod: undefined }, false],
])('whether %s counts as a filter', (_, query, expected) => expect(isFiltering(query)).toBe(expected));

test('clearing removes the order first and the filters next, or only the filters', () => {
  const both = { ...byName, ...prized };
  expect(clearOrderThenFilters(both)).toEqual(prized);
  // The second call finds no order any more, so it removes the filters.
  expect(clearOrderThenFilters(clearOrderThenFilters(both))).toEqual({});
  expect(withoutFilters(both)).toEqual(byName);
});

test('the filter for the store has only what is chosen, without choices that were removed', () => {
  const period = { id: '7', order: 7, name: 'Fjordheim' };
  // `formats` is chosen but not expected below: `filterOf` copies only the sets named in
  // `gameFilterChoices`. A period loses its name.
  const chosen = toggled({ ...trending, ...prized, toPeriod: period }, { set: 'formats', value: 'fantasy' });
  expect(filterOf(chosen)).toEqual({
    attributes: ['prized'],
    sortField: 'trending',
    sortDirection: 'desc',
    toPeriod: { id: '7', order: 7 },
  });
  // This leaves `attributes: []` rather than no key.
  const withoutPrized = toggled(prized, { set: 'attributes', value: 'prized' });
  expect(filterOf({ ...withoutPrized, gamePeriods: [], fromPeriod: undefined })).toEqual({});
});
