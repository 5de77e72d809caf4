// Fetches what readers of other replies need in the cache, if it is missing: the season's rules, players, teams and boosters.
import { eq } from 'drizzle-orm';
import { type SeasonScope, seasonScopeOf } from '../database/scope';
import type { Select } from '../database/select';
import { select } from '../models/entities';
import type { players } from '../models/player';
import type { seasons } from '../models/season';
import { OVERALL } from '../shared/rosters';
import type { GameCall } from './calls/game-call';
import { gameCalls } from './calls/game-calls';
import { fetchShared } from './fetch-and-store';
import type { Services } from './services';

async function ensure(services: Services, cachedRows: Select<unknown>, call: GameCall) {
  if (!(await services.database.read(cachedRows)).length) await fetchShared(services, call);
}

export function ensureSeason(services: Services, args: SeasonScope) {
  const season = seasonScopeOf(args);
  const where = (table: typeof seasons) => eq(table.uuid, season.seasonUuid);
  const cachedSeason = select('seasons', { ...season, ...services.user() }, { fields: ['id'], where });
  return ensure(services, cachedSeason, gameCalls.season(season));
}

/** For teams and reports, which have only the ids of players. With `day`, the players with their prices for that day's lineups. */
export async function ensurePlayers(services: Services, { day, ...args }: SeasonScope & { day?: string }) {
  const season = seasonScopeOf(args);
  await ensureSeason(services, season);
  const where = (table: typeof players) => eq(table.gamePeriodId, day ?? OVERALL);
  const cachedPlayers = select('players', { ...season, ...services.user() }, { fields: ['id'], where, limit: 1 });
  await ensure(services, cachedPlayers, gameCalls.players({ ...season, gamePeriodId: day }));
}

/** Fetches the players and teams that other rows refer to. If it fails, only their names are missing. */
export async function ensurePlayersAndTeams(services: Services, args: SeasonScope) {
  const season = seasonScopeOf(args);
  const teams = select('teams', { ...season, ...services.user() }, { fields: ['id'], limit: 1 });
  const fetches = [ensurePlayers(services, season), ensure(services, teams, gameCalls.teams(season))];
  await Promise.all(fetches.map((fetch) => fetch.catch(services.report)));
}

/** Other users' teams have only the ids of their boosters. The boosters of the signed-in user have the details. */
export async function ensureBoosters(services: Services, args: SeasonScope) {
  const season = seasonScopeOf(args);
  await ensureSeason(services, season);
  const { userId } = services.user();
  if (userId === null) return;
  const cachedBoosters = select('boosters', { ...season, userId }, { fields: ['id'], limit: 1 });
  await ensure(services, cachedBoosters, gameCalls.boosters(season));
}
