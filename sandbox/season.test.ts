// The app reads all that the sandbox sends about a season.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { gameCalls } from '../src/data/calls/game-calls';
import { fetchAndStore } from '../src/data/fetch-and-store';
import { playerOperations } from '../src/data/operations/player-operations';
import { calendarReads } from '../src/data/reads/calendar-reads';
import { competitionReads } from '../src/data/reads/competition-reads';
import { playerReads } from '../src/data/reads/player-reads';
import { load } from '../src/data/reads/read';
import { summaryReads } from '../src/data/reads/summary-reads';
import type { Services } from '../src/data/services';
import { select } from '../src/models/entities';
import { gamesQuery } from '../src/shared/game-filters';
import { Sandbox } from './client';
import { startApp } from './test-app';

/**
 * Runs the app's own reads against a started sandbox and checks what arrives, so both sides of the
 * interface are tested at once. Most tests share one sandbox and one set of services, while those
 * that depend on nothing being loaded yet start an app of their own. Reads with `neverUseCache` go
 * first wherever a later `localDataOnly` read needs their rows. The tests that move the clock
 * stand at the end, because the sandbox's time is shared as well and the counts before them depend
 * on it.
 */
const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const period = { ...scope, gamePeriodId: '3' };
const driver = { ...scope, playerId: '1' };
const allPlayers = { ...scope, sort: { field: 'points', direction: 'desc' } } as const;

let sandbox: Sandbox;
let services: Services;

// The sandbox has to be up first, as its address is known only then.
beforeAll(async () => {
  sandbox = await Sandbox.start();
  services = await startApp(sandbox.url);
});
afterAll(() => sandbox.stop());

// Each row has a name, a read and the expected number of items. The reads are wrapped in functions
// because the table is built before `beforeAll` has run, when `services` is still undefined.
test.each([
  ['competitions', () => load(competitionReads.competitions, null, services, 'neverUseCache'), 2],
  ['seasons', () => load(competitionReads.season, scope, services, 'neverUseCache'), 1],
  ['positions', () => load(playerReads.pitchPositions, scope, services, 'neverUseCache'), 2],
  ['weekends', () => load(calendarReads.gamePeriods, scope, services, 'neverUseCache'), 12],
  ['days', () => load(calendarReads.gamePeriods, { ...scope, parentIds: ['3'] }, services, 'neverUseCache'), 2],
  ['sessions', () => load(calendarReads.fixtures, period, services, 'neverUseCache'), 4],
  [
    'sessions of a day',
    () => load(calendarReads.fixtures, { ...scope, gamePeriodId: '301' }, services, 'neverUseCache'),
    2,
  ],
  ['circuits', () => load(calendarReads.circuit, period, services, 'neverUseCache'), 1],
  ['statistics', () => load(calendarReads.gamePeriodStats, period, services, 'neverUseCache'), 1],
  ['standings', () => load(calendarReads.standings, scope, services, 'neverUseCache'), 30],
  [
    'reports',
    () => load(summaryReads.gamePeriodSummaries, { ...period, category: 'gameplay' }, services, 'neverUseCache'),
    13,
  ],
  ['teams', () => load(playerReads.teams, scope, services, 'neverUseCache'), 10],
  ['players', () => load(playerReads.playersList, allPlayers, services, 'neverUseCache'), 30],
])('the app reads the %s that the sandbox sends', async (_, read, count) => expect(await read()).toHaveLength(count));

test('standings fetch the names of players, and are shown without them if that fails', async () => {
  // Reduces all rows to the distinct pairs of types of their two names. A set with a single pair
  // thus proves that all rows are alike, and an empty answer fails, too.
  const namesIn = async (app: Services) => {
    const ranked = await load(calendarReads.standings, scope, app, 'neverUseCache');
    return new Set(ranked.map(({ player, team }) => [typeof player?.shortName, typeof team?.name].join()));
  };
  expect(await namesIn(await startApp(sandbox.url))).toEqual(new Set(['string,string']));
  // One failure is enough for the one request for players. It has to be set before the new app
  // loads its standings, and that app must be a new one: the one above already has the names.
  const fault = { path: '/players', status: 500, times: 1 };
  await sandbox.fail(fault);
  const reports: string[] = [];
  // `void` drops the new length that `push` returns, so that the callback returns nothing.
  const app = await startApp(sandbox.url, 'driver-token', (error) => void reports.push(String(error)));
  expect(await namesIn(app)).toEqual(new Set(['undefined,string']));
  expect(reports).toContain('AdapterError 400 - Bad Request'); // what the app makes of a 500
});

test('game periods can be read by their state before anything else is loaded', async () => {
  // A new app, as the shared one has already loaded periods in the tests above.
  const app = await startApp(sandbox.url);
  const periodIds = async (filter: object, strategy: 'neverUseCache' | 'localDataOnly' = 'localDataOnly') =>
    (await load(calendarReads.gamePeriods, { ...scope, ...filter }, app, strategy)).map(({ id }) => id).join(' ');
  expect(await periodIds({ states: ['default'], order: 'desc' }, 'neverUseCache')).toBe('7 6 5 4 3 2 1');
  // Reads what the line above has stored, without a request. Periods 6 and 7 are stored as well,
  // but are in neither of these states.
  expect(await periodIds({ states: ['live', 'results'] })).toBe('1 2 3 4 5');
  expect(await periodIds({ parentIds: ['6', '5'], states: ['default'] }, 'neverUseCache')).toBe('601 602');
});

test('events add up to the points of a period and of the season, and exist for an earlier season, too', async () => {
  // Without an id, the score is that of the whole season.
  const scoreOf = async (gamePeriodId?: string) => {
    const players = await load(playerReads.playersList, { ...allPlayers, gamePeriodId }, services, 'neverUseCache');
    return players.find(({ id }) => id === '1')?.seasonScore;
  };
  const events = await load(playerReads.playerEvents, driver, services, 'neverUseCache');
  // An event counts `points * count`: 4 overtakes at 0.5 add 2. Without an id, no event is left
  // out.
  const total = (id?: string) =>
    events.reduce((sum, one) => sum + (id && one.gamePeriodId !== id ? 0 : one.points * one.count), 0);
  expect([await scoreOf(), await scoreOf('3')]).toEqual([total(), total('3')]);
  // Without this, two sums of 0 would pass as equal.
  expect(total('3')).toBeGreaterThan(0);
  const pastEvents = await load(playerReads.playerEvents, { ...driver, pastSeason: '2025' }, services, 'neverUseCache');
  expect(new Set(pastEvents.map(({ gamePeriodId }) => gamePeriodId)).size).toBe(11); // one weekend was cancelled
});

test('charts cover more than a day, and end with the current price', async () => {
  const args = { ...scope, playerIds: ['1', '2'] };
  // Has to come before the charts are read, since that read takes local data only.
  await playerOperations.refreshCharts(args, services);
  const charts = await load(playerReads.playerSentimentCharts, args, services, 'localDataOnly');
  const players = await load(playerReads.playersList, allPlayers, services, 'neverUseCache');
  // The loop below would pass without checking anything if there were no charts.
  expect(charts).toHaveLength(2);
  for (const { playerId, prices, data } of charts) {
    expect(Math.min(prices.length, data.length)).toBeGreaterThan(24);
    // Charts have prices in tenths: a player at 12.5 ends with 125.
    expect(prices.at(-1)).toBe((players.find(({ id }) => id === playerId)?.price ?? 0) * 10);
  }
});

test("the events of a slot's teams are linked to the slot", async () => {
  // The user has to be in the session before the call is sent and before `services.user()` is read
  // for the queries. The services are shared, so the session stays for the tests below.
  await services.session.replace({ ...services.session.state, id: 'u1', headerToken: 'driver-token' });
  await fetchAndStore(services, gameCalls.slotEvents({ ...scope, slot: 1, type: 'team' }));
  const user = { ...scope, ...services.user() };
  const [events, links] = await Promise.all([
    services.database.read(select('events', user, { fields: ['id'] })),
    services.database.read(select('eventRosterSlots', user, { fields: ['eventId', 'type', 'slot'] })),
  ]);
  // Makes sure that there is a first link to look at, and that the comparison of ids isn't one
  // with an empty list.
  expect(links.length).toBeGreaterThan(10);
  expect(links[0]).toMatchObject({ type: 'team', slot: 1 });
  // One direction only: each link needs its event, but there may be events without a link.
  expect(events.map(({ id }) => id)).toEqual(expect.arrayContaining(links.map(({ eventId }) => eventId)));
});

test('the percentages of teams that have picked each player add up to the places of a team', async () => {
  const players = await load(playerReads.playersList, allPlayers, services, 'neverUseCache');
  const shares = (position: string) =>
    players.filter(({ positionId }) => positionId === position).map(({ pickedPercentage }) => pickedPercentage);
  // A team has five drivers and two constructors, so the shares add up to 5 × 100 and 2 × 100.
  // Rounding removes the small errors of adding fractions.
  const sums = ['1', '2'].map((position) => Math.round(shares(position).reduce((sum, share) => sum + share, 0)));
  expect(sums).toEqual([500, 200]);
  expect(Math.max(...shares('1'), ...shares('2'))).toBeLessThanOrEqual(100);
});

test('there is a game to enter at any time of the season', async () => {
  for (const { id } of sandbox.season.periods)
    for (const hours of [-1, 1, 23]) {
      // An hour before the lock, an hour after it and most of a day later, for each weekend. The
      // message below names the case, as a failure in a loop wouldn't tell.
      await sandbox.setClockAfterLock(hours, id);
      const query = gamesQuery({ status: 'upcoming' }, 25);
      const { body } = await services.remote.send(gameCalls.games({ ...scope, query }));
      const { leagues } = body as { leagues: unknown[] };
      expect(leagues.length, `${hours} hours after the lock of weekend ${id}`).toBeGreaterThan(0);
    }
  // The next test counts its days from the present, so the clock has to be set back.
  await sandbox.setClock(new Date());
});

test('a weekend locks, is live and gives way to the next one as time passes', async () => {
  // The change has already begun when this is called. Awaiting it here makes sure that the season
  // is read at the new time, and awaiting each result below keeps the changes in order.
  const seasonAfter = async (clockChange: Promise<unknown>) => {
    await clockChange;
    const [season] = await load(competitionReads.season, scope, services, 'neverUseCache');
    return [season?.gamePeriodId, season?.unlockedGamePeriodId, season?.isLocked];
  };
  expect(await seasonAfter(sandbox.passDays(14))).toEqual(['7', '7', false]); // the README promises the results of the next race
  expect(await seasonAfter(sandbox.passDays(14))).toEqual(['8', '8', false]); // each time
  // From here on, times are relative to a lock and no longer add up. An hour after the lock,
  // weekend 6 is still the current one while teams can already be picked for 7; after 35 hours, 7
  // is both.
  expect(await seasonAfter(sandbox.setClockAfterLock(-1))).toEqual(['6', '6', false]);
  expect(await seasonAfter(sandbox.setClockAfterLock(1))).toEqual(['6', '7', true]);
  expect(await seasonAfter(sandbox.setClockAfterLock(35))).toEqual(['7', '7', false]);
});
