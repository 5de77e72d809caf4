// Competitions and what belongs to their calendar.
import { and, eq } from 'drizzle-orm';
import { select } from '../../models/entities';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { read } from './read';

export const competitionReads = {
  competitions: read({
    key: () => 'competitions',
    rows: (_: null, user) =>
      select('competitions', user, {}, { where: (own) => eq(own.isHidden, false), orderBy: (own) => [own.name] }),
    fetch: (_, services) => fetchList(services, gameCalls.competitions(services.settings.find('competitions', 'list'))),
  }),
  season: read({
    key: ({ competitionUuid, seasonUuid }: SeasonScope) => `season:${competitionUuid}:${seasonUuid}`,
    freshness: 60,
    rows: ({ competitionUuid, seasonUuid }, user) =>
      select(
        'seasons',
        user,
        {},
        { where: (own) => and(eq(own.competitionUuid, competitionUuid), eq(own.uuid, seasonUuid)) },
      ),
    fetch: (scope, services) => fetchList(services, gameCalls.season(scope)),
  }),
};
