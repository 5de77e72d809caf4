import { expect, test, vi } from 'vitest';
import { select } from '../../models/entities';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { oneGameReads } from '../reads/one-game-reads';
import { load } from '../reads/read';
import { save } from '../save';
import { type Sent, signIn, testServices } from '../test-services';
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
const entering = { ...game, code: null, rosters: [1, 2].map((slot) => ({ externalId: `r${slot}`, slot })) };

async function start(answer: (sent: Sent) => { status?: number; body?: unknown } | undefined) {
  const made = await testServices((sent) => answer(sent) ?? { status: 500, body: {} });
  await signIn(made.services, 'ann');
  const slots = async () => {
    await new Promise((done) => setTimeout(done, 20)); // what nobody waits for comes to its end
    const rows = await made.services.database.read(select('gameEntries', ann));
    return rows.map(({ slot }) => slot);
  };
  return { ...made, slots };
}

const accept = ({ verb, body }: Sent) =>
  verb === 'POST' ? { status: 201, body: { league_entrant: entry((body as { slot: number }).slot) } } : undefined;

test('accepted entries are a success though nothing can be fetched after them', async () => {
  const { services, sent, reports, slots } = await start(accept);
  await gameOperations.enterGame(entering, services);
  expect(await slots()).toEqual([1, 2]);
  expect(sent[0]).toEqual({
    verb: 'POST',
    path: '/motorsport/2026/league_entrants',
    body: { league_id: '7', code: null, picked_team_id: 'r1', picked_team_global_id: 'r1', slot: 1 },
  });
  expect(sent.map(({ path }) => path)).toContain('/motorsport/2026/leaderboards/leagues?league_id=7');
  expect(reports.length).toBeGreaterThan(0);
});

test('a game that the back end no longer has goes with its entries, but not one that a list lacks', async () => {
  const { services, slots } = await start(
    (sent) => accept(sent) ?? (sent.path.includes('/leagues/') ? { status: 404, body: {} } : { body: { leagues: [] } }),
  );
  await save(services, gameCalls.enterGame({ ...scope, body: { slot: 1 } }));
  await fetchList(services, gameCalls.games(scope));
  const look = (strategy: 'localDataOnly' | 'neverUseCache') =>
    load(oneGameReads.game, { ...scope, uid: 'night-riders' }, services, strategy);
  expect(await look('localDataOnly')).toHaveLength(1);
  await expect(look('neverUseCache')).rejects.toThrow();
  expect(await look('localDataOnly')).toEqual([]);
  expect(await slots()).toEqual([]);
});

test('a refused entry says why, and those before it stay', async () => {
  const full = { status: 422, body: { error_code: 17, error: 'This game is full' } };
  const { services, slots } = await start((sent) =>
    (sent.body as { slot?: number })?.slot === 2 ? full : accept(sent),
  );
  await expect(gameOperations.enterGame(entering, services)).rejects.toMatchObject({
    code: 17,
    message: 'This game is full',
  });
  expect(await slots()).toEqual([1]);
});

test('an entry goes when the back end has let go of it, and no other with it', async () => {
  const { services, slots } = await start((sent) => (sent.path.endsWith('/e1') ? { status: 204 } : accept(sent)));
  await gameOperations.enterGame(entering, services);
  const rows = await services.database.read(select('gameEntries', ann, { fields: ['id', 'remoteId'] }));
  await expect(gameOperations.leaveGame({ ...game, entries: rows }, services)).rejects.toThrow();
  expect(await slots()).toEqual([2]);
});

test('while a save waits for a slow server, others read and write', async () => {
  const { services, sent } = await testServices(() => new Promise(() => undefined));
  void gameOperations.deleteGame(game, services);
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  const read = select('games', ann);
  expect(await services.database.transaction((write) => write.rows(read))).toEqual([]);
});

test('a code leads to its game, unless that is global, finished or closed to the country of the user', async () => {
  const league = { id: 7, name: 'Night Riders', code: 'GRID7', is_contest: false, is_finished: false };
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
    const { pathname, searchParams } = new URL(path, 'http://game');
    if (pathname.endsWith('/users')) return { body: { user } };
    return { body: { leagues: rows[searchParams.get('code')?.toUpperCase() ?? ''] } };
  });
  const find = async (code: string) => {
    const found = await gameOperations.findGameByCode({ ...scope, code }, services);
    return typeof found === 'string' ? found : found.name;
  };
  const found = await Promise.all(Object.keys(rows).map(async (code) => [code, await find(code)]));
  expect(Object.fromEntries(found)).toEqual({
    GRID7: 'Night Riders',
    OTHER: 'invalid',
    NONE: 'invalid',
    GLOBAL: 'invalid',
    PAST: 'finished',
    SPAIN: 'restricted',
    BRITAIN: 'Night Riders',
  });
  expect(await find('grid7')).toBe('Night Riders');
  rows.GRID7 = []; // it was deleted, and the cache doesn't know
  expect(await find('GRID7')).toBe('invalid');
});
