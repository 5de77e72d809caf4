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
const prized = sectionQuery('prized');

test.each([
  ['nothing', {}, false],
  ['a name', byName, false],
  ['trending games', trending, true],
  ['prizes', prized, true],
  ['prizes that were taken back', toggled(prized, { set: 'attributes', value: 'prized' }), false],
  ['games in play', { onlyInPlay: true } as const, true],
  ['no game period any more', { gamePeriods: [], fromPeriod: undefined }, false],
])('whether %s narrows the list', (_, browse, narrows) => expect(isFiltering(browse)).toBe(narrows));

test('the order is taken back before the filters, which can go alone', () => {
  const both = { ...byName, ...prized };
  expect(clearOrderThenFilters(both)).toEqual(prized);
  expect(clearOrderThenFilters(clearOrderThenFilters(both))).toEqual({});
  expect(withoutFilters(both)).toEqual(byName);
});

test('the store is asked for what is chosen, and for the same when a choice was taken back', () => {
  const period = { id: '7', order: 7, name: 'Fjordheim' };
  const chosen = toggled({ ...trending, ...prized, toPeriod: period }, { set: 'formats', value: 'fantasy' });
  expect(filterOf(chosen)).toEqual({
    attributes: ['prized'],
    sortField: 'trending',
    sortDirection: 'desc',
    toPeriod: { id: '7', order: 7 },
  });
  const back = toggled(prized, { set: 'attributes', value: 'prized' });
  expect(filterOf({ ...back, gamePeriods: [], fromPeriod: undefined })).toEqual({});
});
