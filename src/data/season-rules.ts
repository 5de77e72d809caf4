// Players and picks tell their streaks by the rules of their season, so that one has to be in the cache before them.
import { and, eq } from 'drizzle-orm';
import { select } from '../models/entities';
import { gameCalls } from './calls/game-calls';
import { fetchList } from './fetch-list';
import type { SeasonScope } from './remote';
import type { Services } from './services';

export async function ensureSeason(services: Services, { competitionUuid, seasonUuid }: SeasonScope) {
  const where = { competitionUuid, seasonUuid };
  const known = select(
    'seasons',
    services.user(),
    { fields: ['id'] },
    { where: (season) => and(eq(season.competitionUuid, competitionUuid), eq(season.uuid, seasonUuid)) },
  );
  if (!(await services.database.read(known)).length) await fetchList(services, gameCalls.season(where));
}
