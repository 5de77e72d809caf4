/*
 * Checks what a list shows when the user changes, a request fails, rows of the last visit exist or
 * the worker crashes. A stub stands in for the worker: the store posts requests to it, and a test
 * looks up the id of its read among them and feeds rows and states back through `onmessage`. The
 * open reads, the session and the worker live on from test to test, so a test that needs a fresh
 * read has to use arguments that no earlier one has used.
 */
import { expect, test, vi } from 'vitest';
import { AdapterError, errorToRecord, failureCodes } from '../../shared/errors';
import type { ReadState, ToPage, ToWorker } from '../../shared/messages';
import { startFromLastSeen } from './last-seen';
import { setSession } from './session';

/** A worker that answers only what the test has it answer. */
class SilentWorker {
  static current: SilentWorker;
  /**
   * Each instance has its own log, so what a replacement was sent can be told from what the
   * crashed worker got.
   */
  readonly messages: ToWorker[] = [];
  onmessage: (event: { data: ToPage }) => void = () => undefined;
  onerror = () => undefined;
  terminate = () => undefined;
  constructor() {
    SilentWorker.current = this;
  }
  postMessage(message: ToWorker) {
    this.messages.push(message);
  }
}
vi.stubGlobal('Worker', SilentWorker);
// "hidden" makes a `visibilitychange` event store the lists, and makes `startWorker` report
// `inFront: false`.
vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'hidden' }));
vi.stubGlobal('window', new EventTarget());
/**
 * Imported only now, since `use-store` adds a listener to `document` as soon as it is loaded. A
 * static import would run before the stubs are in place.
 */
const { readOnce } = await import('./use-store');
const { callWorker, startWorker } = await import('./worker-link');

const signIn = (userId: string | null) => setSession({ userId } as Parameters<typeof setSession>[0]);

test.each([
  ['teams', '[["Dana Dynamics"]]'],
  ['no teams', '[]'],
])('after a user with %s, the next user waits for an answer of their own', async (_, change) => {
  signIn('u1');
  // The season differs per case, so the second case opens a read of its own instead of finding the
  // first one's.
  const args = { competitionUuid: 'motorsport', seasonUuid: change, gamePeriodId: '1', type: 'team' } as const;
  const read = () => readOnce('rosters', args);
  const first = read();
  // Must follow `read()`: the first request is what starts the worker, and it is the last message
  // at this point.
  const { messages, onmessage } = SilentWorker.current;
  const id = (messages.at(-1) as { id: number }).id;
  const answer = (rows: string) => {
    const shape = { names: ['name'], kinds: [null], related: [] };
    onmessage({ data: { type: 'rows', id, change: rows, shape } });
    // With no teams, the rows alone leave the list "loading". Only `isFetched: true` turns it into
    // "empty", which lets `readOnce` resolve.
    onmessage({ data: { type: 'state', id, state: { isFetching: false, isFetched: true } } });
  };
  answer(change);
  expect((await first).rows).toHaveLength(JSON.parse(change).length);

  signIn(null);
  // The read is still open, as reads are kept for 10 seconds, so the next `read()` gets the same
  // object and the same id. Only the reset at the change of user puts it back to "loading".
  signIn('u2');
  const onList = vi.fn();
  const next = read().then((list) => {
    onList();
    return list;
  });
  // Gives a promise that had wrongly resolved the time to call `onList`.
  await new Promise(setImmediate);
  expect(onList).not.toHaveBeenCalled();
  answer('[["Rival Racing"]]');
  expect((await next).rows).toEqual([{ name: 'Rival Racing' }]);
});

test('a list that has failed is refetched when a screen opens it again', async () => {
  signIn('u1');
  const read = () => readOnce('lobbyGames', { competitionUuid: 'motorsport', seasonUuid: '2026' });
  const first = read();
  const { messages, onmessage } = SilentWorker.current;
  const { id } = messages.at(-1) as { id: number };
  const answer = (state: ReadState) => {
    onmessage({ data: { type: 'rows', id, change: '[]', shape: { names: [], kinds: [], related: [] } } });
    onmessage({ data: { type: 'state', id, state } });
  };
  const error = errorToRecord(new AdapterError(400, 'Bad Request'));
  // Rows have been received, there are none, and the state has an error: only together do these
  // give "error".
  answer({ isFetching: false, isFetched: false, error });
  expect((await first).status).toBe('error');

  const next = read();
  // No second "read" is sent: the open one is refreshed under its old id, and its error is cleared
  // so that `next` waits.
  expect(messages.at(-1)).toEqual({ type: 'refresh', id });
  answer({ isFetching: false, isFetched: true });
  expect((await next).status).toBe('empty');
});

test('if a request fails before the cache is read, the list waits for the rows of the cache', async () => {
  signIn('u1');
  const read = readOnce('ownGames', { competitionUuid: 'motorsport', seasonUuid: '2026' });
  const { messages, onmessage } = SilentWorker.current;
  const { id } = messages.at(-1) as { id: number };
  const error = errorToRecord(new AdapterError(failureCodes.noAnswer, 'No answer'));
  // Without rows from the cache, the error leaves the status at "loading", so `read` is still
  // pending here.
  onmessage({ data: { type: 'state', id, state: { isFetching: false, isFetched: false, error } } });
  const shape = { names: ['name'], kinds: [null], related: [] };
  onmessage({ data: { type: 'rows', id, change: '[["Arctic Kerb Club"]]', shape } });
  expect((await read).status).toBe('ready');
});

test('a player who is found by another search, too, stays the same object if nothing about him has changed', async () => {
  signIn('u1');
  const sort = { field: 'price', direction: 'desc' } as const;
  const scope = { competitionUuid: 'motorsport', seasonUuid: '2026', sort };
  const shape = {
    names: ['id', 'price'],
    kinds: [null, null],
    related: [['team', { names: ['id'], kinds: [null], related: [] }]],
  };
  const search = (text: string, change: unknown) => {
    const read = readOnce('playersList', { ...scope, search: text });
    const { messages, onmessage } = SilentWorker.current;
    const { id } = messages.at(-1) as { id: number };
    onmessage({ data: { type: 'rows', id, change: JSON.stringify(change), shape } as ToPage });
    return read;
  };
  const [ayla, bruno, chiara] = [5, 6, 7].map((price) => [`p${price}`, price, ['t1']]);
  const before = await search('', [ayla, bruno, chiara]);
  // The first search is still open, so its rows can be reused. Chiara and Ayla come back unchanged
  // but in other places, while p6 has moved from team t1 to t2 and needs a new object.
  const { rows } = await search('x', [chiara, ['p6', 6, ['t2']], ayla]);
  expect(rows[0]).toBe(before.rows[2]);
  expect(rows[1]).toEqual({ id: 'p6', price: 6, team: { id: 't2' } });
  expect(rows[2]).toBe(before.rows[0]);
});

test.each([
  ['the cache, if it keeps files,', true, '2027', undefined],
  ['the back end, if the cache keeps no files,', false, '2028', [{ name: 'Neon Hairpin League' }]],
])(
  'the rows of the last visit are shown at once, and they stay until %s has answered',
  async (_, isPersistent, seasonUuid, shown) => {
    vi.useFakeTimers();
    const kept = new Map<string, string>();
    vi.stubGlobal('localStorage', {
      getItem: (key: string) => kept.get(key) ?? null,
      setItem: (key: string, text: string) => kept.set(key, text),
    });
    signIn('u1');
    const onList = vi.fn();
    const read = () =>
      readOnce('lobbyGames', { competitionUuid: 'motorsport', seasonUuid }).then(({ rows }) => onList(rows));
    const answer = (change: string, isFetched: boolean) => {
      const { messages, onmessage } = SilentWorker.current;
      // The last message may be of another type, such as the "stop" of a read that was closed.
      const { id } = messages.findLast(({ type }) => type === 'read') as { id: number };
      const shape = { names: ['name'], kinds: [null], related: [] };
      onmessage({ data: { type: 'rows', id, change, shape, isPersistent } });
      onmessage({ data: { type: 'state', id, state: { isFetching: !isFetched, isFetched } } });
    };
    const first = read();
    answer('[["Neon Hairpin League"]]', true);
    await first;
    document.dispatchEvent(new Event('visibilitychange'));
    vi.advanceTimersByTime(60_000); // closes the read

    startFromLastSeen();
    // Opens a new read, which takes the stored rows and is "ready" before the worker has sent
    // anything.
    await read();
    // An empty answer while the back end is still being asked. If `isPersistent` is true, it drops
    // the rows of the last visit and the list is loading again; otherwise they stay.
    answer('[]', false);
    onList.mockClear();
    // Not awaited: in the first case it can't resolve yet, so `lastCall` is undefined.
    void read();
    await vi.advanceTimersByTimeAsync(0);
    expect(onList.mock.lastCall?.[0]).toEqual(shown);
    answer('[]', true);
    await read();
    expect(onList).toHaveBeenLastCalledWith([]);
    vi.useRealTimers();
  },
);

test('a worker that takes the place of a crashed one learns that the page is hidden', async () => {
  startWorker();
  const dead = SilentWorker.current;
  // Without an answer, the crash would count as a script that didn't arrive, and the scripts would
  // be refetched first.
  dead.onmessage({ data: { type: 'clock', offset: 0 } }); // the worker has started
  dead.onerror();
  // The call starts the next worker at once, without the pause of a second after a crash.
  callWorker('prepareOperations', null).catch(() => undefined); // rejected at the crash in the next test
  expect(SilentWorker.current).not.toBe(dead);
  expect(SilentWorker.current.messages).toContainEqual({ type: 'front', inFront: false });
});

test('after a crash of the worker, a list that is opened before the next one starts is requested once', () => {
  vi.useFakeTimers();
  signIn('u1');
  const read = (seasonUuid: string) => void readOnce('lobbyGames', { competitionUuid: 'motorsport', seasonUuid });
  read('2030');
  const crashed = SilentWorker.current;
  crashed.onmessage({ data: { type: 'clock', offset: 0 } });
  // The second crash in this file. A fourth within a minute would set the condition to "broken"
  // and start no further worker.
  crashed.onerror();
  read('2031'); // requested twice, its second change would be applied to rows that the first has changed already
  // Now the reads that were open at the crash are sent again: 2030 is among them, 2031 isn't.
  vi.advanceTimersByTime(1000);
  const requests = SilentWorker.current.messages
    .filter(({ type }) => type === 'read')
    .map((read) => JSON.stringify(read));
  for (const season of ['2030', '2031']) expect(requests.filter((read) => read.includes(season))).toHaveLength(1);
  vi.useRealTimers();
});
