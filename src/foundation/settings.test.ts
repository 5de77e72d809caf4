/*
 * Runs `showModalOnce` and `isModalUnseen` against a fake store. The mocked `readOnce` and
 * `operate` share one `store` object, so a saved setting becomes a row that a later read finds.
 * Tests set its fields to play a fetched, failed or slow back end, with `refetched` as the answer
 * that waiting would bring.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { currentOverlays, goBackInTopOverlay } from '../ui/kit/overlays';
import { competitionScope } from './season/scope';
import { isModalUnseen, showModalOnce } from './settings';

interface Settings {
  rows: { id: string; value: string }[];
  isFetched: boolean;
  error?: object;
}
/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory needs this object.
 */
const store = vi.hoisted((): Settings & { refetched?: Settings } => ({ rows: [], isFetched: true }));
vi.mock('./store/use-store', () => ({
  // Asks the condition once: if the present state isn't enough, the read resolves with `refetched`
  // instead of waiting.
  readOnce: async (...[, , , isEnough]: [string, object, string?, ((list: Settings) => boolean)?]) =>
    isEnough?.(store) === false ? store.refetched : store,
  operate: async (_: string, { key, value }: { key: string; value: string }) => store.rows.push({ id: key, value }),
}));

const moment = () => new Promise(setImmediate);
const openOverlays = () => currentOverlays().filter(({ open }) => open).length;
const showTour = () => showModalOnce('teams_get_started_zud', () => null);

beforeEach(() => {
  // `knownScope` resolves only once there is a scope; without one, the reads and saves here would
  // wait forever.
  competitionScope.setState({ scope: { competitionUuid: 'zud', seasonUuid: '2026' } });
  Object.assign(store, { rows: [], isFetched: true, error: undefined, refetched: undefined });
});

test('a tour is shown once, however often it is asked for, and counts as seen once it is closed', async () => {
  // The second call returns early, as the first holds the key in `showing`. The row is saved only
  // after the overlay closes.
  const both = Promise.all([showTour(), showTour()]);
  await moment();
  expect([openOverlays(), store.rows]).toEqual([1, []]);
  goBackInTopOverlay();
  await both;
  expect(store.rows).toEqual([{ id: 'modal:teams_get_started_zud', value: 'true' }]);
  await showTour();
  expect(openOverlays()).toBe(0);
});

test('no tour is shown if another device has shown it, or may have: the settings could not be loaded', async () => {
  Object.assign(store, { isFetched: false, error: {} });
  await showTour();
  const rows = [{ id: 'modal:teams_get_started_zud', value: 'true' }];
  // Neither failed nor fetched now: the condition is false, so the read gives `refetched`, whose
  // row marks the tour as seen.
  Object.assign(store, { error: undefined, refetched: { rows, isFetched: true } });
  await showTour();
  expect([openOverlays(), store.rows]).toEqual([0, []]);
});

const seen = [{ id: 'modal:tour', value: 'true' }];
const other = [{ id: 'modal:other', value: 'true' }];
test.each([
  ['seen if another device has shown it', { rows: other, refetched: { rows: seen, isFetched: true } }, false],
  ['unseen if no device has shown it', { rows: other, refetched: { rows: other, isFetched: true } }, true],
  [
    "seen if the back end can't be reached",
    { rows: other, refetched: { rows: other, isFetched: false, error: {} } },
    false,
  ],
  ['seen if the cache has it as seen, while the back end is slow', { rows: seen }, false],
])('a tour counts as %s', async (_, settings, isUnseen) => {
  // In the last case the cached row satisfies the condition although `isFetched` stays false, so
  // the tour isn't unseen.
  Object.assign(store, { isFetched: false }, settings);
  expect(await isModalUnseen('tour')).toBe(isUnseen);
});
