// Players and picks tell their streaks by the rules of their season, so that one has to be in the cache before them.
import { and, eq } from 'drizzle-orm';
import { select } from '../models/entities';
import { gameCalls } from './calls/game-calls';
import { fetchList } from './fetch-list';
import type { SeasonScope } from './remote';
import type { Services } from './services';

/** Several screens want the season at once when the app starts; one request serves them all. */
const underWay = new WeakMap<Services, Map<string, Promise<unknown>>>();

export async function ensureSeason(services: Services, { competitionUuid, seasonUuid }: SeasonScope) {
  const known = select(
    'seasons',
    services.user(),
    { fields: ['id'] },
    { where: (season) => and(eq(season.competitionUuid, competitionUuid), eq(season.uuid, seasonUuid)) },
  );
  if ((await services.database.read(known)).length) return;
  const fetches = underWay.get(services) ?? new Map<string, Promise<unknown>>();
  underWay.set(services, fetches);
  const key = `${competitionUuid}:${seasonUuid}`;
  const fetch =
    fetches.get(key) ??
    fetchList(services, gameCalls.season({ competitionUuid, seasonUuid })).finally(() => fetches.delete(key));
  fetches.set(key, fetch);
  await fetch;
}
