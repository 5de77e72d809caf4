/*
 * Runs `DataStore` against fake replies and checks what a screen is told, along with how many
 * requests went out. Each test builds its own services and store, opens reads through `watch`, and
 * then moves a fake clock to make refetches and retries due. After each step, `flushPromises` lets
 * the database and the replies settle, because rows and states arrive asynchronously. The request
 * counts are exact, so a needless refetch fails a test just as a missing one does.
 */
import sqlite3InitModule from '@sqlite.org/sqlite-wasm';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openInMemory } from '../database/connection';
import { select } from '../models/entities';
import { shiftClock } from '../shared/clock';
import type { DataStrategy, ReadState } from '../shared/messages';
import { type ReadName, reads } from './reads';
import type { StoreRead } from './reads/read';
import { DataStore } from './store';
import { signIn, testServices } from './test-services';

// `setImmediate` has to stay real: `flushPromises` waits for it, and would hang if it were faked
// too.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  shiftClock(0);
});

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
/**
 * Has both a list and a single game, so that one reply serves either read that `watch` can open.
 */
const games = (name: string) => {
  const game = { id: 1, name, is_started: false, is_finished: false };
  return { body: { leagues: [game], league: game } };
};

/**
 * The reads differ in their arguments and rows, so the cast widens them to the type that the store
 * accepts. The pair is spread into the first two arguments of `DataStore.watch`.
 */
const readByName = (name: ReadName) => [name, reads[name] as unknown as StoreRead<unknown, unknown>] as const;

/** Watches the lobby, or one game, and keeps the last rows and state. */
function watch(store: DataStore, strategy?: DataStrategy, uid?: string) {
  // Changed in place and never replaced, so a test that has destructured `latest` still sees later
  // rows and states.
  const latest: { rows?: string; state?: ReadState } = {};
  const listener = {
    onRows: (rows: string) => void Object.assign(latest, { rows }),
    onState: (state: ReadState) => void Object.assign(latest, { state }),
  };
  return {
    latest,
    ...store.watch(...readByName(uid ? 'game' : 'lobbyGames'), { ...scope, uid }, listener, strategy),
  };
}

/** Waits for everything that doesn't need a timer. */
async function flushPromises() {
  // Each turn first runs all promise callbacks that are pending. Several turns are needed because
  // one answer passes through a chain of steps, each of which may wait again.
  for (let turn = 0; turn < 20; turn++) await new Promise(setImmediate);
}
const advanceTimers = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000).then(flushPromises);

test('reads with the same key share a fetch, and a new one is sent once it is older than its freshness', async () => {
  const { services, sent } = await testServices(() => games('Aurora'));
  const store = new DataStore(services);
  const watchOne = () => watch(store, undefined, '1');
  const readers = [watchOne(), watchOne()];
  await flushPromises();
  for (const { latest, stop } of readers) {
    expect(latest.rows).toContain('Aurora');
    expect(latest.state).toEqual({ isFetching: false, isFetched: true });
    stop();
  }
  // The earlier readers are stopped, so only the newly opened one can cause a request.
  const countAfter = async (seconds: number) => {
    await advanceTimers(seconds);
    watchOne().stop();
    await flushPromises();
    return sent.length;
  };
  // 59 seconds after the fetch it still counts as fresh, and 2 more make 61, when it no longer
  // does. The game's freshness thus ends in between, well before the default of 300 seconds.
  expect(await countAfter(59)).toBe(1);
  expect(await countAfter(2)).toBe(2);
});

test('after a sign-out, only the competitions and their season are fetched', async () => {
  const { services, sent } = await testServices();
  const store = new DataStore(services);
  await signIn(services, null);
  const listener = { onRows: () => undefined, onState: () => undefined };
  for (const name of ['competitions', 'season', 'lobbyGames', 'standings'] as const)
    store.watch(...readByName(name), scope, listener);
  // Even a direct request is refused before it goes out: its path is missing from the sent ones
  // below.
  await expect(services.remote.send({ path: ['games'] })).rejects.toMatchObject({ code: 401 });
  await flushPromises();
  expect(sent.map(({ path }) => path)).toEqual(['/sports', '/motorsport/2026/']);
});

test('cached rows are there before the answer, and "localDataOnly" sends no request', async () => {
  const { services, sent } = await testServices(() => new Promise(() => undefined));
  const store = new DataStore(services);
  const local = watch(store, 'localDataOnly');
  await flushPromises();
  expect(local.latest).toEqual({ rows: '[]', state: { isFetching: false, isFetched: true } });
  expect(sent).toHaveLength(0);

  const remote = watch(store);
  await flushPromises();
  expect(remote.latest).toEqual({ rows: '[]', state: { isFetching: true, isFetched: false } });
  expect(sent).toHaveLength(1);
  await advanceTimers(590); // a request that hangs is given up before it is sent again
  // A refetch is due 20,001 ms after the start of the last one. The 30th request thus starts after
  // 29 × 20.001, about 580 seconds, and the 31st would need about 600.
  expect(sent).toHaveLength(30);
});

test('a failed refetch keeps the rows, and is retried when the screen is opened again or the connection is back', async () => {
  let isOffline = false;
  const { services, sent, reports } = await testServices(() => {
    if (isOffline) throw new TypeError('Failed to fetch');
    return games('Aurora');
  });
  const store = new DataStore(services);
  const { latest } = watch(store);
  await flushPromises();
  isOffline = true;
  // While the browser reports a network, a broken connection is tried again before it counts as a
  // failure. Offline, it fails at once, so the error is there when the 61 seconds are over.
  vi.stubGlobal('navigator', { onLine: false });
  await advanceTimers(61);
  expect(latest.rows).toContain('Aurora');
  expect(latest.state?.error?.message).toBe('No answer');
  expect(reports).toEqual([]);

  const before = sent.length;
  // The last attempt is too recent for a scheduled refetch. This request is sent only because the
  // state holds an error when the screen opens.
  watch(store).stop();
  await flushPromises();
  expect(sent).toHaveLength(before + 1);
  isOffline = false;
  // Forgets when the failed fetch began, which makes it due now instead of 20 seconds after its
  // start.
  store.resume();
  await flushPromises();
  expect(sent).toHaveLength(before + 2);
  expect(latest.state).toEqual({ isFetching: false, isFetched: true });
});

test.each([
  ['has no network', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['has a dead connection', () => new Promise<never>(() => {})],
  ['meets a busy back end', () => ({ status: 503 })],
])('a screen that %s shows an error, and fills by itself soon after that is over', async (_, fail) => {
  let isInTunnel = true;
  const { services } = await testServices(() => (isInTunnel ? fail() : games('Aurora')));
  const store = new DataStore(services);
  const { latest, refresh } = watch(store);
  await flushPromises();
  // Twice 21 seconds let scheduled refetches fail as well, and the error has to outlast them.
  await advanceTimers(21);
  await advanceTimers(21);
  expect(latest.state?.error).toBeDefined();
  // On the dead connection, a scheduled request is still under way here. The tap then only takes
  // the error off the screen and doesn't start a second request.
  refresh();
  expect(latest.state, 'a tap on "Try again" is seen').toEqual({ isFetching: true, isFetched: false });

  isInTunnel = false;
  // No event tells the store that the connection is back. The next attempt is due 20 seconds after
  // the start of the last, even if that one hangs, so 21 are enough.
  await advanceTimers(21);
  expect(latest.rows).toContain('Aurora');
  expect(latest.state).toEqual({ isFetching: false, isFetched: true });
});

const breakConnection = () => Promise.reject(new TypeError('Failed to fetch'));

test('a request is repeated once if the connection breaks, but not a scheduled one while an error is shown', async () => {
  // Once these two are used up, each further request breaks too.
  const answers = [breakConnection, () => games('Aurora')];
  const { services, sent } = await testServices(() => (answers.shift() ?? breakConnection)());
  const store = new DataStore(services);
  const { latest } = watch(store);
  await flushPromises();
  expect([latest.state, sent.length]).toEqual([{ isFetching: true, isFetched: false }, 1]);
  await advanceTimers(3);
  expect(latest.rows).toContain('Aurora');
  expect(sent).toHaveLength(2);

  // Another key, whose state has no error yet, so its first fetch may be repeated: requests 3 and
  // 4.
  const other = watch(store, undefined, '1');
  await advanceTimers(3);
  expect([other.latest.state?.error?.message, sent.length]).toEqual(['No answer', 4]);
  // 3 + 18 = 21 seconds after that fetch began, its scheduled refetch has gone out as request 5.
  // It isn't repeated, as the error is on the screen already.
  await advanceTimers(18);
  expect(sent).toHaveLength(5);
});

test.each([
  ['a busy back end', 0, () => ({ status: 503 })],
  ['a dead connection', 20, () => new Promise<never>(() => {})],
  ['a phone without a network', 0, breakConnection],
])('%s is a failure without a retry', async (situation, seconds, fail) => {
  // The name of the case decides this: only the phone's contains "without".
  if (situation.includes('without')) vi.stubGlobal('navigator', { onLine: false });
  const { services, sent } = await testServices(fail);
  const { latest } = watch(new DataStore(services));
  await flushPromises();
  // 20 seconds are enough for the hanging request to be given up, and end 1 ms before the next
  // scheduled one. A second request could therefore only be a repeat.
  await advanceTimers(seconds);
  expect([latest.state?.error?.code, sent.length]).toEqual([expect.any(Number), 1]);
});

test('when another file takes the place of a damaged one, open reads are fetched again', async () => {
  const { services, sent } = await testServices(() => games('Aurora'));
  const store = new DataStore(services);
  watch(store);
  await flushPromises();
  // The clock stands still in this test, so the rows are fresh. Only the loss that `open` reports
  // to the store can cause the second request.
  Object.assign(services.database, { connection: openInMemory(await sqlite3InitModule()) });
  await services.database.open();
  await flushPromises();
  expect(sent).toHaveLength(2);
  expect(await services.database.read(select('games', { ...scope, userId: null }))).toHaveLength(1);
});

test('an outdated app is reported to the user, and the answer to the last user is not shown', async () => {
  // Holds the function that answers each request, in the order of sending, so the test can answer
  // the first user after the second has signed in.
  const answers: ((reply: { status?: number; body: unknown; version?: string }) => void)[] = [];
  const { services, reports } = await testServices(() => new Promise((answer) => void answers.push(answer)));
  const store = new DataStore(services);
  await signIn(services, 'ann');
  watch(store).stop();
  await flushPromises();
  await signIn(services, 'ben');
  // Replaces the map of states. A fetch that began with the old map sees this when its answer
  // comes, and leaves the new state alone.
  store.forgetFetches();
  const { latest } = watch(store);
  await flushPromises();
  expect(answers).toHaveLength(2);
  answers[0]?.(games("Ann's"));
  await flushPromises();
  expect(latest).toEqual({ rows: '[]', state: { isFetching: true, isFetched: false } });

  answers[1]?.({ body: {}, version: '4.0.0' });
  await flushPromises();
  expect(reports.map(String)).toEqual(['AdapterError -1 - Api Version Unsupported']);
  // This error code is reported although it is an `AdapterError`; others, such as a missing
  // answer, only appear in the state.
  expect(reports.map(DataStore.mustReachUser)).toEqual([true]);
});
