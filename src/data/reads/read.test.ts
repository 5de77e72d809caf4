/*
 * Checks when reads share a fetch, first by comparing the keys from `fetchKey` and then by
 * counting the requests that parallel loads send. Equal keys mean one shared fetch, so a key that
 * is too broad would leave a screen without its rows, and one that is too narrow would repeat
 * requests.
 */
import { eq } from 'drizzle-orm';
import { expect, test } from 'vitest';
import type { GameFilter, LobbySectionKey } from '../../shared/game-filters';
import { gameCalls } from '../calls/game-calls';
import type { SeasonScope } from '../remote';
import { testServices } from '../test-services';
import { calendarReads } from './calendar-reads';
import { gameReads } from './game-reads';
import { playerReads } from './player-reads';
import { fetchKey, load, seasonRead } from './read';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const upcoming = { type: 'all', status: 'upcoming' } as const;

test('reads share a fetch if their filters have the same values in any order, and not otherwise', async () => {
  const { services } = await testServices();
  const keyOf = (filter: GameFilter) => fetchKey('foundGames', gameReads.foundGames, { ...scope, ...filter }, services);
  const sectionOf = (section: LobbySectionKey, season = scope) =>
    fetchKey('lobbySection', gameReads.lobbySection, { ...season, section, ...upcoming }, services);
  const period = { id: '5', order: 1 };
  expect(keyOf({ categories: ['teams', 'countries'] })).toBe(keyOf({ categories: ['countries', 'teams'] }));
  // The period is the same in both, so the name of the filter has to be part of the key, not just
  // its value.
  expect(keyOf({ fromPeriod: period })).not.toBe(keyOf({ toPeriod: period }));
  expect(sectionOf('prized')).toBe(sectionOf('mostPopular'));
  // `fetchKey` puts the competition and the season before the key of any read, so seasons stay
  // apart even where sections share a fetch.
  expect(sectionOf('prized')).not.toBe(sectionOf('prized', { ...scope, seasonUuid: '2025' }));
});

test('reads that are filtered differently share a request, unless the request has the filter', async () => {
  const { services } = await testServices();
  // Declares `call` but no `sharedFetchKey`, so its key is built from the request's path and
  // query. `teamId` only narrows the rows and is in neither, hence the equal keys for teams 1 and
  // 2.
  const teamStandings = seasonRead('standings', {
    call: gameCalls.standings,
    where: (standing, { teamId }: SeasonScope & { teamId: string }) => eq(standing.teamId, teamId),
  });
  const keyOf = (teamId: string) => fetchKey('ofTeam', teamStandings, { ...scope, teamId }, services);
  const fixturesOf = (gamePeriodId: string) =>
    fetchKey('fixtures', calendarReads.fixtures, { ...scope, gamePeriodId }, services);
  expect(keyOf('1')).toBe(keyOf('2'));
  expect(fixturesOf('1')).not.toBe(fixturesOf('2'));
});

test('standings that are opened beside the players and teams do not fetch those once more', async () => {
  const { services, sent } = await testServices();
  const loadArgs = [services, 'neverUseCache'] as const;
  const sort = { field: 'points', direction: 'desc' } as const;
  // Started together, so that the loads overlap and have to share requests that are still under
  // way.
  await Promise.all([
    load(calendarReads.standings, scope, ...loadArgs),
    load(playerReads.playersList, { ...scope, sort }, ...loadArgs),
    load(playerReads.teams, scope, ...loadArgs),
  ]);
  const requests = sent.map(({ path }) => path.split('/').at(-1));
  // Sorted because parallel requests have no fixed order. `toEqual` on the whole list also fails
  // if one of the four is sent twice.
  expect(requests.sort()).toEqual(['', 'players', 'standings', 'teams']); // the path of the season ends with a slash
});
