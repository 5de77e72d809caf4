// A malformed item, in any list of any reply, doesn't change how all others are stored.
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { GameCall } from '../src/data/calls/game-call';
import { gameCalls } from '../src/data/calls/game-calls';
import { storeReply } from '../src/data/fetch-and-store';
import type { Query } from '../src/data/remote';
import type { Services } from '../src/data/services';
import { allUsers } from '../src/database/scope';
import { entities, select } from '../src/models/entities';
import { isObject, type JsonObject } from '../src/models/json';
import { gamesQuery } from '../src/shared/game-filters';
import { Sandbox } from './client';
import { startApp } from './test-app';

const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const lobbyQuery = gamesQuery({ status: 'upcoming' }, 25);
const teamQuery = { slot: 1, user_global_id: 'u1-1' };
/** The queries with which the app sends these calls. */
const queries: { [Name in keyof typeof gameCalls]?: Query } = {
  lobbyGames: lobbyQuery,
  games: lobbyQuery,
  rosters: { game_period_id: 6 },
  lineups: { game_period_id: 601 },
  slotRosters: { ...teamQuery, game_period_id: 6 },
  events: { picked_team_global_id: 110_006 },
  activities: { ...teamQuery, to_game_period_id: 6 },
  autopick: {
    autopick: true,
    empty_positions: ['dr'],
    budget_remaining: 50,
    slot: 1,
    game_period_id: 6,
  },
};
const callArgs = {
  ...season,
  id: '1',
  playerId: '1',
  playerIds: ['1', '2'],
  season: '2025',
  slot: 1,
  type: 'team',
  status: 'upcoming',
  gamePeriodId: '6',
  parentId: '6',
  isOverall: true,
  category: 'gameplay',
};

const notItems = [null, 'text', 7, true, [], {}, { id: null }, { id: {} }];
const malformedValues = [null, '', 'red', 'x'.repeat(300), -7, {}, [], [null], { url: {} }, true];
/** The fields that identify an item. */
const ids = [
  'id',
  'global_id',
  'user_global_id',
  'player_id',
  'slug',
  'slot',
  'game_period_id',
  'raceweek_number',
  'date',
];

let lastNumber = 9000;
/** Copies of an item under ids of their own, each with one invalid value. */
const malformedCopies = (item: JsonObject) =>
  Object.keys(item).flatMap((field) =>
    malformedValues.map((value) => {
      lastNumber++;
      const text = item.date ? new Date(lastNumber).toISOString() : `malformed-${lastNumber}`;
      const newIds = ids.filter((id) => id in item).map((id) => [id, typeof item[id] === 'number' ? lastNumber : text]);
      return { ...item, ...Object.fromEntries(newIds), [field]: value };
    }),
  );

/** A copy of a reply with malformed items at the end of each list. */
function withMalformedItems(reply: unknown): unknown {
  if (Array.isArray(reply)) {
    const [first] = reply;
    if (!isObject(first)) return [...reply, null, {}, []];
    const isRecord = ids.some((id) => id in first) && Object.keys(first).length > 2;
    return [...reply.map(withMalformedItems), ...notItems, ...(isRecord ? malformedCopies(first) : [])];
  }
  if (!isObject(reply)) return reply;
  return Object.fromEntries(Object.entries(reply).map(([key, value]) => [key, withMalformedItems(value)]));
}

/** Every row of the cache as a text, without the times of writing. */
async function cachedRows({ database }: Services) {
  const rows = new Set<string>();
  for (const seasonUuid of ['2026', '2025'])
    for (const name of Object.keys(entities) as (keyof typeof entities)[]) {
      const query = select(name, { ...season, seasonUuid, userId: null, ofUser: allUsers });
      for (const { syncedAt: _, updatedAt: __, ...row } of await database.read<JsonObject>(query))
        rows.add(`${name} ${JSON.stringify(row)}`);
    }
  return rows;
}

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await Sandbox.start({ hasMalformedItems: false });
  await sandbox.setClockAfterLock(25); // while points are scored
});
afterAll(() => sandbox.stop());

/** A call of the game back end, about the first user's team in a league that has started. */
function callOf(name: string, createCall: (args: unknown) => GameCall) {
  // There is no sandbox yet while `readCalls` is made.
  const { games = [], entries = [] } = sandbox?.season ?? {};
  const isStarted = (id: number) => games.some((game) => game.id === id && game.is_started && !game.is_contest);
  const gameId = String(entries.find(({ league_id }) => isStarted(league_id))?.league_id);
  const entrant = { gameId, userId: 'u1', userExternalId: '1', slot: 1, teamName: 'Dana Dynamics' };
  return createCall({ ...callArgs, gameId, entrant, query: queries[name as keyof typeof gameCalls] });
}

const readCalls = Object.entries(gameCalls as Record<string, (args: unknown) => GameCall>).filter(([name, create]) => {
  const { reader, verb } = callOf(name, create);
  return reader && !verb;
});

/** Starts the app, fetches what replies refer to, and returns the reply to a call. */
async function start(call: GameCall, reports: unknown[] = []) {
  const services = await startApp(sandbox.url, 'driver-token', (error) => void reports.push(error));
  const commonCalls = [gameCalls.season(season), gameCalls.boosters(season), gameCalls.players(season)];
  for (const one of [...commonCalls, gameCalls.rosters({ ...season, query: queries.rosters }), call])
    await storeReply(services, one, (await services.remote.send(one)).body);
  return { services, reply: (await services.remote.send(call)).body };
}

const isRecord = (value: JsonObject) => ids.some((id) => id in value);

/** Ids, and fields whose absence has a meaning: a league without a first period covers chosen ones. */
const requiredFields = [...ids, 'current_partner_season', 'start_game_period_id', 'team'];

/** All fields that the records of a reply may lack. */
function optionalFieldsIn(value: unknown): string[] {
  if (Array.isArray(value)) return value.flatMap(optionalFieldsIn);
  if (!isObject(value)) return [];
  const keys = isRecord(value) ? Object.keys(value) : [];
  return [...keys.filter((key) => !requiredFields.includes(key)), ...Object.values(value).flatMap(optionalFieldsIn)];
}

const without = (value: unknown, key: string): unknown => {
  if (Array.isArray(value)) return value.map((item) => without(item, key));
  if (!isObject(value)) return value;
  const kept = Object.entries(value).filter(([name]) => name !== key || !isRecord(value));
  return Object.fromEntries(kept.map(([name, inner]) => [name, without(inner, key)]));
};

/** Numbers and booleans may be sent as texts. Thresholds stay: the app stores the settings of push messages as they are sent. */
const asTexts = (reply: unknown) =>
  JSON.parse(JSON.stringify(reply), (key, value) =>
    /number|boolean/.test(typeof value) && !key.startsWith('threshold_') ? String(value) : value,
  );

test.each(readCalls)('malformed items in the reply to %s change no other rows', async (name, createCall) => {
  const call = callOf(name, createCall);
  const reports: unknown[] = [];
  const { services, reply } = await start(call, reports);
  const rowsBefore = await cachedRows(services);
  const changedRows = async () => {
    const rows = await cachedRows(services);
    return [...rowsBefore].filter((row) => !rows.has(row));
  };

  await storeReply(services, call, asTexts(reply));
  expect([...(await changedRows()), ...reports]).toEqual([]);

  const spoiledReply = withMalformedItems(reply);
  await storeReply(services, call, spoiledReply);
  expect(await changedRows()).toEqual([]);
  expect(reports).toHaveLength(JSON.stringify(spoiledReply) === JSON.stringify(reply) ? 0 : 1);

  // A field that a reply lacks keeps its value. Only the lines of a game period's statistics may be replaced, since they have no ids.
  for (const key of new Set(optionalFieldsIn(reply))) await storeReply(services, call, without(reply, key));
  expect((await changedRows()).filter((row) => !row.startsWith('gamePeriodSummaryStat'))).toEqual([]);
});
