import { beforeEach, expect, test, vi } from 'vitest';
import { currentOverlays, goBackInTopOverlay } from '../ui/kit/overlays';
import { competitionScope } from './scope';
import { isModalUnseen, showModalOnce } from './settings';

interface Settings {
  rows: { id: string; value: string }[];
  status: string;
  isFetched: boolean;
  error?: object;
}
const store = vi.hoisted((): Settings & { later?: Settings } => ({ rows: [], status: 'ready', isFetched: false }));
vi.mock('./use-store', () => ({
  readOnce: async (...[, , , isEnough]: [string, object, string?, ((list: Settings) => boolean)?]) =>
    isEnough?.(store) === false ? store.later : store,
  operate: async (_: string, { key, value }: { key: string; value: string }) => store.rows.push({ id: key, value }),
}));

const moment = () => new Promise(setImmediate);
const shown = () => currentOverlays().filter(({ open }) => open).length;
const showTour = () => showModalOnce('teams_get_started_zud', () => null);

beforeEach(() => {
  competitionScope.setState({ scope: { competitionUuid: 'zud', seasonUuid: '2026' } });
  Object.assign(store, { rows: [], status: 'ready', isFetched: false, later: undefined });
});

test('a tour is shown once, however often it is asked for, and counts as seen once it is closed', async () => {
  const both = Promise.all([showTour(), showTour()]);
  await moment();
  expect([shown(), store.rows]).toEqual([1, []]);
  goBackInTopOverlay();
  await both;
  expect(store.rows).toEqual([{ id: 'modal:teams_get_started_zud', value: 'true' }]);
  await showTour();
  expect(shown()).toBe(0);
});

test('no tour is shown if the settings could not be loaded: it may have been seen', async () => {
  store.status = 'error';
  await showTour();
  expect([shown(), store.rows]).toEqual([0, []]);
});

const seen = [{ id: 'modal:tour', value: 'true' }];
const other = [{ id: 'modal:other', value: 'true' }];
test.each([
  ['it was seen on another device', { rows: other, later: { rows: seen, isFetched: true } }, false],
  ["it wasn't seen", { rows: other, later: { rows: other, isFetched: true } }, true],
  ["the back end can't be reached", { rows: other, later: { rows: other, isFetched: false, error: {} } }, false],
  ['it was seen here, and the back end is slow', { rows: seen, isFetched: false }, false],
])('whether a tour is new when %s', async (_, settings, isNew) => {
  Object.assign(store, settings);
  expect(await isModalUnseen('tour')).toBe(isNew);
});
