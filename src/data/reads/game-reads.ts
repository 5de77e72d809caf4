// Leagues and contests.
import { and, desc, eq, isNull, lt, or, sql } from 'drizzle-orm';
import { nowSeconds } from '../../database/select';
import { select } from '../../models/entities';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { read } from './read';

export const gameReads = {
  lobbyGames: read({
    key: ({ competitionUuid, seasonUuid }: SeasonScope) => `lobby:${competitionUuid}:${seasonUuid}:upcoming:all`,
    freshness: 60,
    rows: (scope, user) =>
      select(
        'games',
        user,
        {
          fields: ['id', 'type', 'name', 'entrantsCount', 'rostersCount', 'rostersLimit', 'hasPrizes', 'isFeatured'],
          with: { startGamePeriod: { fields: ['name', 'startsAt'] } },
        },
        {
          where: (game) =>
            and(
              eq(game.competitionUuid, scope.competitionUuid),
              eq(game.seasonUuid, scope.seasonUuid),
              eq(game.isPublic, true),
              or(isNull(game.rostersLimit), lt(game.rostersCount, game.rostersLimit)),
              sql`${game.syncedAt} >= ${nowSeconds} - 900`,
            ),
          orderBy: (game) => [desc(game.rostersCount), game.name],
          limit: 25,
        },
      ),
    fetch: (scope, services) =>
      fetchList(
        services,
        gameCalls.lobbyGames({
          ...scope,
          status: 'upcoming',
          query: { page: 1, per_page: 25, statuses: 'upcoming', sort_by: 'popularity:desc' },
        }),
      ),
  }),
};
