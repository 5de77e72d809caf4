import { beforeEach, expect, test, vi } from 'vitest';
import { showAppModal } from '../ui/kit/overlays';
import { guardLeaving } from './leave-guard';
import { currentExtra, currentPlace, goBack, navigate, setExtra, setRouteContext, startNavigation } from './navigation';

/** As much of a browser's history as the app uses. Like there, a step is taken a moment after it was asked for. */
const visited = { entries: [{ state: null as unknown, url: '#/' }], at: 0 };
/**
 * The position can run past either end, since `go` doesn't limit it; an empty entry is then read
 * instead of failing.
 */
const current = () => visited.entries[visited.at] ?? { state: null, url: '' };
const onStep: (() => void)[] = [];
/**
 * Immediates run in the order they were queued, so awaiting this after `history.go` resumes once
 * that step is taken.
 */
const moment = () => new Promise(setImmediate);

vi.stubGlobal('location', {
  get hash() {
    return current().url;
  },
});
vi.stubGlobal('scrollTo', () => {});
vi.stubGlobal('addEventListener', (name: string, listener: () => void) => name === 'popstate' && onStep.push(listener));
vi.stubGlobal('removeEventListener', () => {});
vi.stubGlobal('history', {
  get state() {
    return current().state;
  },
  // Cuts off everything ahead of the new entry, as a browser does: a push at position 1 of 4
  // entries leaves 3.
  pushState: (state: unknown, _: string, url: string) =>
    visited.entries.splice(++visited.at, Number.POSITIVE_INFINITY, { state, url }),
  replaceState: (state: unknown, _: string, url: string) => visited.entries.splice(visited.at, 1, { state, url }),
  back: () => history.go(-1),
  go: (steps: number) =>
    setImmediate(() => {
      visited.at += steps;
      for (const listener of onStep) listener();
    }),
});

const context = {
  ...{ isSignedIn: true, isHosted: false, startName: 'index-lobby' },
  competitions: [{ uuid: 'motorsport', seasons: ['2026'] }],
};

// Has to follow the stubs: only listeners added through them get into `onStep`.
startNavigation();
// The context comes first, as it also signs the user in again after a test that signed out.
beforeEach(async () => {
  setRouteContext(context);
  await navigate('lobby');
  await navigate('portfolio');
});

test('a page with unsaved changes is left only when the user agrees', async () => {
  let answer = false;
  const release = guardLeaving(() => answer);
  // Four turns leave room for a step and for another that takes it back before the place is read.
  const stay = async (leave: () => unknown) => {
    await leave();
    for (let step = 0; step < 4; step++) await moment();
    return currentPlace()?.name;
  };
  expect(await stay(() => navigate('teams'))).toBe('portfolio');
  expect(await stay(() => goBack('teams'))).toBe('portfolio');
  expect(current().url).toBe('#/motorsport/2026/portfolio');
  answer = true;
  // The lobby is the earlier entry, so it wins over the name passed to `goBack`.
  expect(await stay(() => goBack('teams'))).toBe('lobby');
  release();
});

test('who signs out is at the log-in page at once, and the place takes what it was given along', async () => {
  await navigate('quick-swap', { extra: { slot: 2 } });
  expect(current()).toMatchObject({ state: { extra: { slot: 2 } }, url: '#/motorsport/2026/portfolio/quick-swap' });
  setRouteContext({ ...context, isSignedIn: false });
  // Read without awaiting anything, so the change has to happen within `setRouteContext` itself.
  expect([currentPlace()?.name, current().url]).toEqual(['login', '#/authentication/login']);
});

test('"back" closes what lies over the page, and only then leads away', async () => {
  const answer = showAppModal(() => null);
  const goBackNow = async () => {
    history.back();
    for (let step = 0; step < 4; step++) await moment();
    return currentPlace()?.name;
  };
  expect(await goBackNow()).toBe('portfolio');
  expect(await answer).toBeUndefined();
  expect(await goBackNow()).toBe('lobby');
});

test('"back" finds a place with what was set on it', async () => {
  const back = async () => {
    goBack('lobby');
    await moment();
    await moment();
  };
  await back();
  setExtra({ filter: 'prized' });
  // The address stays the same; `navigate` would return early if no `extra` were given. With it, a
  // second entry for the lobby is pushed.
  await navigate('lobby', { extra: { filter: 'featured' } });
  expect(currentExtra()).toEqual({ filter: 'featured' });
  await back();
  expect(currentExtra()).toEqual({ filter: 'prized' });
});

test('a place that waits for the competitions is found once they are there', async () => {
  setRouteContext({ ...context, competitions: [] });
  await navigate('shared-game', {
    params: { competition: 'motorsport', season: '2026', gameType: 'league', gameUid: 'U' },
  });
  // The address names motorsport, but with an empty list of competitions it can't be resolved yet.
  expect(currentPlace()?.params.competition).toBe('<loading>');
  setRouteContext(context);
  // No second `navigate` is needed: the new context alone has the address resolved again.
  expect(current().url).toBe('#/motorsport/2026/lobby/leagues/league/U');
});
