/*
 * Runs the game operations against a scripted back end and checks three things: what they return,
 * which requests they send in which order, and what the cache holds afterwards. A test hands
 * `start` an answer function, signs Ann in, mostly fills the cache with a fetch, and then calls an
 * operation. Most swap tests answer through `backEnd`, whose set of entered slots changes with
 * accepted requests, so that later fetches see earlier changes. Cached state has to be loaded
 * before a swap, because the choice of what goes first depends on the game's limits.
 */
import { expect, test } from 'vitest';
import { select } from '../../models/entities';
import { gameCalls } from '../calls/game-calls';
import { fetchAndStore } from '../fetch-and-store';
import { oneGameReads } from '../reads/one-game-reads';
import { load } from '../reads/read';
import { save } from '../save';
import { type SentRequest, signIn, testServices } from '../test-services';
import { gameOperations } from './game-operations';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const game = { ...scope, gameId: '7' };
const entry = (slot: number) => ({
  id: `e${slot}`,
  slot,
  user_global_id: 'ann-1',
  league: { id: 7, name: 'Night Riders', slug: 'night-riders', is_started: false },
});
const ann = { ...game, userId: 'ann' };
const team = (slot: number) => ({ externalId: `r${slot}`, slot });
const entryArgs = { ...game, enter: [1, 2].map(team), leave: [] };

/**
 * An `answer` that returns undefined stands for a broken endpoint: the request gets status 500.
 * Tests use this to make chosen fetches fail.
 */
async function start(answer: (sent: SentRequest) => { status?: number; body?: unknown } | undefined) {
  const made = await testServices((sent) => answer(sent) ?? { status: 500, body: {} });
  await signIn(made.services, 'ann');
  const slots = async () => {
    await new Promise((done) => setTimeout(done, 20)); // lets background fetches end
    const rows = await made.services.database.read(select('gameEntries', ann));
    return rows.map(({ slot }) => slot);
  };
  return { ...made, slots };
}

/**
 * Answers nothing but POST, so with this alone every GET ends in the 500 of `start`.
 */
const accept = ({ verb, body }: SentRequest) =>
  verb === 'POST' ? { status: 201, body: { league_entrant: entry((body as { slot: number }).slot) } } : undefined;

test('accepted entries are a success even if the fetches after them fail', async () => {
  const { services, sent, reports, slots } = await start(accept);
  expect(await gameOperations.saveGameEntries(entryArgs, services)).toEqual({ entered: [1, 2], left: [] });
  expect(await slots()).toEqual([1, 2]);
  // The first request is for slot 1, so entries go out in the order of `enter`. The team's one
  // `externalId` fills both id fields.
  expect(sent[0]).toEqual({
    verb: 'POST',
    path: '/motorsport/2026/league_entrants',
    body: { league_id: '7', code: null, picked_team_id: 'r1', picked_team_global_id: 'r1', slot: 1 },
  });
  expect(sent.map(({ path }) => path)).toContain('/motorsport/2026/leaderboards/leagues?league_id=7');
  // The failed fetches must not reject the operation, but they must not vanish either: they end up
  // in the reports.
  expect(reports.length).toBeGreaterThan(0);
});

// The path with `/leagues/` asks for one game and gets 404, while the list answers with no games.
// A list may be filtered or partial, so only the 404 proves that the game is gone.
test('a game that the back end no longer has is deleted with its entries, but not one that only a list lacks', async () => {
  const { services, slots } = await start(
    (sent) => accept(sent) ?? (sent.path.includes('/leagues/') ? { status: 404, body: {} } : { body: { leagues: [] } }),
  );
  // The reply to the entry carries its league, which is how the game gets into the cache here
  // without being fetched.
  await save(services, gameCalls.enterGame({ ...scope, body: { slot: 1 } }));
  await fetchAndStore(services, gameCalls.games(scope));
  const loadGame = (strategy: 'localDataOnly' | 'neverUseCache') =>
    load(oneGameReads.game, { ...scope, uid: 'night-riders' }, services, strategy);
  expect(await loadGame('localDataOnly')).toHaveLength(1);
  await expect(loadGame('neverUseCache')).rejects.toThrow();
  expect(await loadGame('localDataOnly')).toEqual([]);
  expect(await slots()).toEqual([]);
});

/**
 * 'refused' changes nothing and answers 422. 'unanswered' does change the back end, but the sender
 * only sees a failed connection.
 */
type Outcome = 'refused' | 'unanswered' | 'done';

interface BackEnd {
  limit?: number;
  capacity?: number;
  entered?: readonly number[];
  /**
   * Keyed by the name of a change: '+2' enters slot 2, '-1' takes slot 1 out.
   */
  outcomes?: Record<string, Outcome>;
}

/** A back end with a game for `limit` teams of each user, and `capacity` teams in all. Each of the `outcomes` happens once. */
function backEnd({ limit = 3, capacity = 9, entered = [], outcomes = {} }: BackEnd) {
  const enteredSlots = new Set(entered);
  const changes: string[] = [];
  const item = (slot: number) => {
    // Counted anew for each reply, so a fetch after a change reports the new number of entries.
    const counts = { multi_entry_limit: limit, max_entries: capacity, league_entrants_count: enteredSlots.size };
    return { ...entry(slot), league: { ...entry(slot).league, ...counts } };
  };
  const change = (name: string, slot: number): Outcome => {
    const outcome = outcomes[name] ?? 'done';
    // Removed once used, so that a second attempt at the same change succeeds.
    delete outcomes[name];
    // Ann is the only user here, so one set serves for both bounds. With limit 1 and slot 1
    // entered, '+2' finds 1 >= 1 and is refused until '-1' has emptied the set.
    const isFull = name.startsWith('+') && enteredSlots.size >= Math.min(limit, capacity);
    if (outcome === 'refused' || isFull) return 'refused';
    if (name.startsWith('+')) enteredSlots.add(slot);
    else enteredSlots.delete(slot);
    // The set has changed by now, also for 'unanswered': a refetch will show the change.
    return outcome;
  };
  const answer = ({ verb, path, body }: SentRequest) => {
    if (verb === 'GET' && path.endsWith('/league_entrants'))
      return { body: { league_entrants: [...enteredSlots].map(item) } };
    if (path.endsWith('/contest_entries')) return { body: { league_entrants: [] } };
    // No GET gets past this line, so everything below is a change. GETs that are not for one game
    // are left to the fallback of the caller.
    if (verb === 'GET') return path.includes('/leagues/') ? { body: { league: item(1).league } } : undefined;
    // A leaving slot is the last character of the path, so slots in these tests must have a single
    // digit.
    const slot = verb === 'POST' ? (body as { slot: number }).slot : Number(path.at(-1));
    const name = `${verb === 'POST' ? '+' : '-'}${slot}`;
    // Recorded before the outcome is known, so refused and unanswered attempts show up in the
    // expected order too.
    changes.push(name);
    const outcome = change(name, slot);
    // `fetch` rejects with a TypeError when the connection fails, so this looks to the caller like
    // a lost answer.
    if (outcome === 'unanswered') throw new TypeError('Failed to fetch');
    if (outcome === 'refused') return { status: 422, body: { errors: { base: ['This game is full'] } } };
    return verb === 'POST' ? { status: 201, body: { league_entrant: item(slot) } } : { status: 204 };
  };
  return { answer, changes };
}

type Swap = BackEnd & { enter?: number[]; leave?: number[] };

// Unless a row says otherwise, slot 1 is entered and is to leave. The third column lists the
// requests in order. In the row with limit 2, slots 1 and 2 are in and 3 is to enter: '-1' leaves
// {2}, '+3' fits and gives {2, 3}, and only then '-2' gives {3}. Leaving late keeps the user in
// the game if an entry is refused.
test.each<[title: string, swap: Swap, changes: string, expected: object]>([
  ['a swap with room for both enters first', { enter: [2] }, '+2 -1', { entered: [2], left: [1] }],
  ['a swap at the limit leaves first', { limit: 1, enter: [2] }, '-1 +2', { entered: [2], left: [1] }],
  ['a user who leaves with one of two teams is still in', { entered: [1, 2] }, '-1', { left: [1], isStillIn: true }],
  ['a swap in a full game leaves first', { capacity: 1, enter: [2] }, '-1 +2', { entered: [2], left: [1] }],
  [
    'only as many teams as necessary leave first',
    { limit: 2, entered: [1, 2], enter: [3], leave: [1, 2] },
    '-1 +3 -2',
    { entered: [3], left: [1, 2] },
  ],
  [
    'a refused entry stops the later changes',
    { outcomes: { '+2': 'refused' }, enter: [2, 3] },
    '+2',
    { entered: [], left: [], failure: { errors: { base: ['This game is full'] } } },
  ],
  [
    'a swap that ends halfway reports which half was done',
    { limit: 1, outcomes: { '+2': 'refused' }, enter: [2] },
    '-1 +2',
    { entered: [], left: [1], failure: {} },
  ],
  [
    'a change whose answer was lost counts as done',
    { outcomes: { '+2': 'unanswered', '-1': 'unanswered' }, enter: [2, 3] },
    '+2 +3 -1',
    { entered: [2, 3], left: [1] },
  ],
  ['a change from another device is not sent', { entered: [2], enter: [2, 3] }, '+3', { entered: [2, 3], left: [1] }],
])('%s', async (_, { entered = [1], enter = [], leave = [1], ...rules }, changes, expected) => {
  const server = backEnd({ ...rules, entered });
  const { services, slots } = await start(server.answer);
  // Puts the current entries and the game's limits into the cache, from which the swap can tell
  // whether there is room.
  await load(oneGameReads.gameEntries, scope, services, 'neverUseCache');
  const saved = await gameOperations.saveGameEntries({ ...game, enter: enter.map(team), leave }, services);
  expect(server.changes.join(' ')).toBe(changes);
  expect(saved).toMatchObject(expected);
  // `toMatchObject` ignores extra properties, so a failure in a row that expects none would go
  // unnoticed without this.
  expect('failure' in expected).toBe(saved.failure !== undefined);
  // Old entries that have not left, plus the new ones. `saved.entered` may name a slot that was in
  // already: with 2 entered and [2, 3] saved, the second filter drops 2, which would otherwise be
  // listed twice.
  expect(await slots()).toEqual(
    [
      ...entered.filter((slot) => !saved.left.includes(slot)),
      ...saved.entered.filter((slot) => !entered.includes(slot)),
    ].sort(),
  );
});

// In the table, a swap at limit 1 goes '-1 +2'. With a country list on the game, '+2' goes first
// although it is refused, so the user does not lose a place that might not be given back.
test('in a game for other countries, a refused swap leaves the old team in', async () => {
  const server = backEnd({ limit: 1, entered: [1] });
  const { services } = await start((sent) => {
    const reply = JSON.stringify(server.answer(sent) ?? { status: 404, body: {} });
    // Adds the country list to every league in the reply by inserting it before each slug, so
    // entries and games agree on it.
    return JSON.parse(reply.replaceAll('"slug":', '"country_whitelist":"FR, ES","slug":'));
  });
  await load(oneGameReads.gameEntries, scope, services, 'neverUseCache');
  const swap = { ...game, enter: [team(2)], leave: [1] };
  expect(await gameOperations.saveGameEntries(swap, services)).toMatchObject({ entered: [], left: [], failure: {} });
  expect(server.changes).toEqual(['+2']);
});

test('a retry after a dead connection refetches first, and sends only what is missing', async () => {
  const server = backEnd({ outcomes: { '+1': 'unanswered' } });
  let isDead = false;
  const { services } = await start((sent) => {
    if (isDead) throw new TypeError('Failed to fetch');
    // The first POST still reaches the back end, which enters slot 1 without an answer. From the
    // next request on, nothing gets through.
    isDead = sent.verb === 'POST' && server.changes.length === 0;
    return server.answer(sent);
  });
  expect(await gameOperations.saveGameEntries(entryArgs, services)).toMatchObject({ entered: [], failure: {} });
  // The refetch of this retry fails as well, so it has to stop without sending an entry whose
  // state it does not know.
  expect(await gameOperations.saveGameEntries({ ...entryArgs, isRetry: true }, services)).toMatchObject({
    failure: {},
  });
  expect(server.changes).toEqual(['+1']);
  isDead = false;
  // Now the refetch shows slot 1 as entered. It counts as a success, and only '+2' is still sent.
  expect(await gameOperations.saveGameEntries({ ...entryArgs, isRetry: true }, services)).toEqual({
    entered: [1, 2],
    left: [],
  });
  expect(server.changes).toEqual(['+1', '+2']);
});

test('a team that leaves a game frees its place at once', async () => {
  const server = backEnd({ entered: [1, 2] });
  // Fetching the game itself fails with 500, so the new counts cannot come from that request.
  const { services } = await start((sent) => (sent.path.includes('/leagues/') ? undefined : server.answer(sent)));
  await load(oneGameReads.gameEntries, scope, services, 'neverUseCache');
  await gameOperations.saveGameEntries({ ...game, enter: [], leave: [1] }, services);
  const [cachedGame] = await load(oneGameReads.game, { ...scope, uid: '7' }, services, 'localDataOnly');
  // Two teams were in and one has left, so both counts are 1.
  expect(cachedGame).toMatchObject({ rostersCount: 1, userEntriesCount: 1 });
});

test('a game whose deletion was not answered is deleted by a retry, and stays after a refusal', async () => {
  // Read at each request, so the assignment below changes the answer to the second deletion.
  let status = 422;
  const { services, slots } = await start((sent) => accept(sent) ?? { status, body: {} });
  await save(services, gameCalls.enterGame({ ...scope, body: { slot: 1 } }));
  await expect(gameOperations.deleteGame(game, services)).rejects.toThrow();
  expect(await slots()).toEqual([1]);
  // After a lost answer, 404 means that the deletion has been done, so the operation resolves and
  // clears the cache.
  status = 404;
  await gameOperations.deleteGame(game, services);
  expect(await slots()).toEqual([]);
});

test('a code leads to its game, unless that is global, finished or closed to the country of the user', async () => {
  const league = { id: 7, name: 'Night Riders', code: 'GRID7', is_contest: false, is_finished: false };
  // Keyed by the code that is asked for. OTHER returns a game whose own code is GRID7, which must
  // not count as a match.
  const rows: Record<string, object[]> = {
    GRID7: [league],
    OTHER: [league],
    NONE: [],
    GLOBAL: [{ ...league, id: 8, code: 'GLOBAL', league_mapping_type: 'global' }],
    PAST: [{ ...league, id: 9, code: 'PAST', is_finished: true }],
    SPAIN: [{ ...league, id: 10, code: 'SPAIN', country_whitelist: 'ES' }],
    BRITAIN: [{ ...league, id: 11, code: 'BRITAIN', country_whitelist: 'ES, GB' }],
  };
  const user = { id: 1, external_id: 'ann', first_name: 'Ann', last_name: 'Lee', sign_in_country_iso: 'GB' };
  const { services } = await start(({ path }) => {
    // The path is relative, and `URL` needs some base to parse it.
    const { pathname, searchParams } = new URL(path, 'http://game');
    if (pathname.endsWith('/users')) return { body: { user } };
    return { body: { leagues: rows[searchParams.get('code') ?? ''] } };
  });
  const find = async (code: string) => {
    const result = await gameOperations.findGameByCode({ ...scope, code }, services);
    return typeof result === 'string' ? result : result.name;
  };
  const results = await Promise.all(Object.keys(rows).map(async (code) => [code, await find(code)]));
  // GB is missing from 'ES' but present in 'ES, GB', hence the different results for SPAIN and
  // BRITAIN.
  expect(Object.fromEntries(results)).toEqual({
    GRID7: 'Night Riders',
    OTHER: 'invalid',
    NONE: 'invalid',
    GLOBAL: 'invalid',
    PAST: 'finished',
    SPAIN: 'restricted',
    BRITAIN: 'Night Riders',
  });
  // The code as typed finds nothing, then 'GRID7', without the blank and in capitals, does.
  expect(await find('grid 7')).toBe('Night Riders');
  rows.GRID7 = []; // the back end has deleted it, the cache still has it
  expect(await find('GRID7')).toBe('invalid');
});
