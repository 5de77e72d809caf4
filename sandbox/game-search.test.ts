// The back end and the cache both filter games: they have to find the same ones.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { gameCalls } from '../src/data/calls/game-calls';
import { reads } from '../src/data/reads';
import { load } from '../src/data/reads/read';
import type { Services } from '../src/data/services';
import { type GameFilter, gamesQuery } from '../src/shared/game-filters';
import { Sandbox } from './client';
import { startApp } from './test-app';

/**
 * Runs the same filters through the app's reads and through direct requests to the sandbox, and
 * compares the names found. All tests share one sandbox and one app, prepared once. The last test
 * moves the sandbox's clock past a lock, so tests that need upcoming games have to stay before it.
 */
const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };
let sandbox: Sandbox;
let app: Services;

beforeAll(async () => {
  sandbox = await Sandbox.start();
  app = await startApp(sandbox.url);
  // The games are changed directly in the sandbox, so that size, country and equal trending values
  // can't cause differences that the filters didn't.
  for (const game of sandbox.season.games) {
    game.max_entries = null; // a full game is sent, but not shown
    game.country_whitelist = undefined;
    game.trending_now_value = game.id; // with equal values, it would be uncertain which games fit on the page
  }
  await load(reads.season, season, app, 'neverUseCache');
});
afterAll(() => sandbox.stop());

const filters: GameFilter[] = [
  {},
  { type: 'contest', slateTypes: ['daily', 'weekly'] },
  { type: 'league', entryKinds: ['double', 'triple'], sortField: 'trending' },
  { attributes: ['prized', 'multiplayer'], categories: ['countries'] },
  { categories: ['teams', 'countries'] },
  { search: 'league', sortField: 'name', sortDirection: 'asc' },
];

test('a section of team leagues has games, though the lobby leaves them out', async () => {
  const teams = { ...season, section: 'teams', status: 'upcoming', type: 'league' } as const;
  expect(await load(reads.lobbySection, teams, app, 'neverUseCache')).not.toEqual([]);
});

test.each(filters)('the filter %j finds the same games in the cache and at the back end', async (filter) => {
  const fullFilter = { ...season, status: 'upcoming' as const, ...filter };
  const shown = await load(reads.foundGames, fullFilter, app, 'neverUseCache');
  const reply = await app.remote.send(gameCalls.games({ ...season, query: gamesQuery(fullFilter, 25) }));
  const sent = (reply.body as { leagues: { name: string }[] }).leagues;
  // Guards against a comparison of two empty or nearly empty lists, which would prove little.
  expect(sent.length).toBeGreaterThan(3);
  // Both lists are sorted by name, so this compares which games are found, not their order.
  expect(shown.map((game) => game.name).sort()).toEqual(sent.map((game) => game.name).sort());
});

test('a filter for a weekend finds the contests of its days', async () => {
  const day = sandbox.season.shortPeriods.find(({ state }) => state === 'default');
  const parentId = String(day?.parent_game_period_id);
  // The filter has the weekend's id, while the daily contests hold the ids of their days.
  const filter = { ...season, status: 'upcoming', slateTypes: ['daily'], gamePeriodIds: [parentId] } as const;
  const found = await load(reads.foundGames, filter, app, 'neverUseCache');
  expect(found.map(({ startGamePeriod }) => startGamePeriod?.id)).toContain(String(day?.id));
  const reply = await app.remote.send(gameCalls.games({ ...season, query: gamesQuery(filter, 25) }));
  // The back end compares period ids exactly, so the weekend's id alone finds no daily contest.
  // The read above found one, which shows that it doesn't rely on this query.
  expect(reply.body, 'a request without the ids of the days').toEqual({ leagues: [] });
});

test('a search is sent to the back end from three letters on', async () => {
  const countRequestsAfter = async (search: string) => {
    await load(reads.foundGames, { ...season, status: 'upcoming', search }, app, 'neverUseCache');
    return (await sandbox.requests()).length;
  };
  // The starting count is taken after a search of two letters. Another one must add no request,
  // and one of three letters exactly one.
  const before = await countRequestsAfter('ab');
  expect(await countRequestsAfter('cd')).toBe(before);
  expect(await countRequestsAfter('cup')).toBe(before + 1);
});

test('a contest in play is among the first games found, and the only one with the filter for games in play', async () => {
  const day = sandbox.season.shortPeriods.find(({ state }) => state === 'default');
  await sandbox.setClockAfterLock(1);
  const laterApp = await startApp(sandbox.url);
  const find = async (filter: GameFilter) => {
    const games = await load(reads.foundGames, { ...season, status: 'upcoming', ...filter }, laterApp, 'neverUseCache');
    return games.map(({ startGamePeriod }) => startGamePeriod?.id);
  };
  // A contest in play that hasn't started, in the back end's sense, still has the status
  // "upcoming", so the status filter keeps it.
  expect(await find({})).toContain(String(day?.id));
  expect(await find({ onlyInPlay: true })).toEqual([String(day?.id)]);
});
