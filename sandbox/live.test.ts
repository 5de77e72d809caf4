// While a weekend runs, the app's points follow the sandbox's.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fetchLiveScores } from '../src/data/live-scores';
import { reads } from '../src/data/reads';
import { load } from '../src/data/reads/read';
import type { Services } from '../src/data/services';
import { pointsOf } from '../src/shared/scoring';
import { Sandbox } from './client';
import { pickedScore } from './picked-teams';
import { startApp } from './test-app';

/**
 * Compares what live updates write to the app's cache with what the sandbox sends when everything
 * is fetched anew. Both tests share one sandbox and move its clock, so their order matters: the
 * first begins before the lock, when no live points exist yet. The app is started afresh within
 * the tests, which empties its cache.
 */
const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const weekend = { ...scope, gamePeriodId: '6' };

let sandbox: Sandbox;
let services: Services;
beforeAll(async () => {
  sandbox = await Sandbox.start();
});
afterAll(() => sandbox.stop());

/** Starts the app with an empty cache, and fetches all rows that live points change. */
async function start() {
  // Replaces the shared services, so all later reads use the new app and its cache.
  services = await startApp(sandbox.url);
  await load(reads.pickablePlayers, { ...scope, playerIds: [] }, services, 'neverUseCache');
  await load(reads.gamePeriods, { ...scope, parentIds: ['6'] }, services, 'neverUseCache');
  await load(reads.rosterSummaries, scope, services, 'neverUseCache');
  return teams('neverUseCache');
}

/**
 * Reads only the cache by default, so that a check sees what a live update stored and not the
 * result of another fetch.
 */
const teams = async (strategy: 'localDataOnly' | 'neverUseCache' = 'localDataOnly') =>
  (await load(reads.rosters, { ...weekend, type: 'team' }, services, strategy)).map((team) => ({
    score: team.gameweekScore,
    total: team.slotInfo?.overallScore,
    picks: team.pickedPlayers.map((pick) => pick.score),
  }));

/** The first team's points in the season, as the sum of its events. */
const slotPoints = async (strategy: 'localDataOnly' | 'neverUseCache' = 'localDataOnly') =>
  pointsOf(await load(reads.slotEvents, { ...scope, slot: 1, type: 'team' }, services, strategy));

test('live points update teams, slots, summaries and events, and count once if they are fetched twice', async () => {
  const before = await start();
  const pointsBefore = await slotPoints('neverUseCache');
  const update = () => fetchLiveScores({ ...weekend, isOverall: true }, services);
  // Before the lock the live route answers with errors. The update then gives null and must leave
  // the teams as they were.
  expect(await update()).toBeNull();
  expect(await teams()).toEqual(before);

  await sandbox.setClockAfterLock(25);
  // The second round would double the points if an update added to stored scores instead of
  // replacing them.
  for (const _ of ['once', 'twice']) expect(await update()).toBe(20); // seconds until the next update
  const live = await teams();
  const summaries = await load(reads.rosterSummaries, scope, services, 'localDataOnly');
  expect(new Set(summaries.map(({ seasonScore }) => seasonScore))).toEqual(new Set(live.map(({ total }) => total)));

  const [team] = await load(reads.rosters, { ...weekend, type: 'team' }, services, 'localDataOnly');
  const player = { ...scope, playerId: team?.turboPlayerId ?? '' };
  const eventsIn = async (gamePeriodId: string) =>
    (await load(reads.playerEvents, { ...player, gamePeriodId }, services, 'localDataOnly')).map(({ id }) => id).sort();
  // The events of the two days must make up those of the weekend exactly. One stored under both
  // days would appear twice on the left.
  const [saturday, sunday] = [await eventsIn('601'), await eventsIn('602')];
  expect(sunday.length).toBeGreaterThan(0);
  expect([...saturday, ...sunday].sort()).toEqual(await eventsIn('6'));

  const pointsNow = await slotPoints();
  expect(pointsNow).not.toBe(pointsBefore);
  // The cached sum was read first, because this fetch writes the cache again.
  expect(await slotPoints('neverUseCache')).toBe(pointsNow);

  expect(await start()).toEqual(live);
});

test("another user's team keeps its points when live answers have only the signed-in user's players", async () => {
  // Period 7 is odd, so the live route leaves out the scores of other players.
  await sandbox.setClockAfterLock(25, 7);
  services = await startApp(sandbox.url);
  const period = { ...scope, gamePeriodId: '7' };
  const rivalTeam = { ...period, userId: 'u2', userExternalId: '2', slot: 1, type: 'team' } as const;
  const points = async (strategy: 'localDataOnly' | 'neverUseCache') =>
    (await load(reads.entrantRoster, rivalTeam, services, strategy)).map((team) => team.gameweekScore);
  const [scored] = await points('neverUseCache');
  const { world, season } = sandbox;
  const [, user] = world.users;
  expect(scored).toBe(user && pickedScore(season, world, { user, slot: 1 }, 7));
  // With a score of 0, a lost score would go unnoticed.
  expect(scored).not.toBe(0);
  await fetchLiveScores({ ...period, isOverall: false }, services);
  // The cache is read before the fetch, which could otherwise repair it.
  expect([await points('localDataOnly'), await points('neverUseCache')]).toEqual([[scored], [scored]]);
});
