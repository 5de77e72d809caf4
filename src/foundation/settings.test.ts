import { beforeEach, expect, test, vi } from 'vitest';
import { closeTopOverlay, currentOverlays } from '../ui/kit/overlays';
import { showModalOnce } from './settings';

const store = vi.hoisted(() => ({ rows: [] as { id: string; value: string }[], status: 'ready' }));
vi.mock('./use-store', () => ({
  readOnce: async () => store,
  operate: async (_: string, { key, value }: { key: string; value: string }) => store.rows.push({ id: key, value }),
}));

const moment = () => new Promise(setImmediate);
const shown = () => currentOverlays().filter(({ open }) => open).length;
const showTour = () => showModalOnce('teams_get_started_zud', () => null);

beforeEach(() => {
  Object.assign(store, { rows: [], status: 'ready' });
});

test('a tour is shown once, however often it is asked for, and counts as seen once it is closed', async () => {
  const both = Promise.all([showTour(), showTour()]);
  await moment();
  expect([shown(), store.rows]).toEqual([1, []]);
  closeTopOverlay();
  await both;
  expect(store.rows).toEqual([{ id: 'modal:teams_get_started_zud', value: 'true' }]);
  await showTour();
  expect(shown()).toBe(0);
});

test('nobody is shown a tour again because their settings could not be loaded', async () => {
  store.status = 'error';
  await showTour();
  expect([shown(), store.rows]).toEqual([0, []]);
});
