// One game with all that its page shows, what the user has entered, and the pictures that games can have.
import { and, desc, eq, or } from 'drizzle-orm';
import { select } from '../../models/entities';
import { gameEntries, ownEntries } from '../../models/game-entry';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { read } from './read';
import { isInSeason } from './season-condition';

/** Fetches all entries of the user; those that have gone since leave the cache. */
export async function fetchOwnEntries({ competitionUuid, seasonUuid }: SeasonScope, services: Services) {
  const { userId } = services.user();
  if (userId === null) return;
  const season = { competitionUuid, seasonUuid };
  const replaced = (type: 'league' | 'contest') => ({
    table: gameEntries,
    where: and(isInSeason(gameEntries, season), eq(gameEntries.userId, userId), eq(gameEntries.type, type)),
  });
  await Promise.all([
    fetchList(services, { ...gameCalls.gameEntries(season), replace: replaced('league') }),
    fetchList(services, { ...gameCalls.contestEntries(season), replace: replaced('contest') }),
  ]);
}

export const oneGameReads = {
  /** By its id or its slug, with the user's number of entries and best rank. */
  game: read({
    key: ({ competitionUuid, seasonUuid, uid }: SeasonScope & { uid: string }) =>
      `game:${competitionUuid}:${seasonUuid}:${uid}`,
    rows: ({ uid, ...season }, user) =>
      select(
        'games',
        user,
        {
          with: {
            avatar: {},
            cover: {},
            team: {},
            startGamePeriod: { with: { parent: {} } },
            endGamePeriod: {},
          },
        },
        {
          extras: ownEntries(user),
          where: (game) => and(isInSeason(game, season), or(eq(game.id, uid), eq(game.slug, uid))),
          orderBy: (game) => [desc(eq(game.id, uid))],
          limit: 1,
        },
      ),
    fetch: ({ uid, ...season }, services) => fetchList(services, gameCalls.game({ ...season, id: uid })),
  }),
  /** Of the signed-in user, into leagues and contests. */
  gameEntries: read({
    key: ({ competitionUuid, seasonUuid }: SeasonScope) => `game-entries:${competitionUuid}:${seasonUuid}`,
    rows: (season, user) =>
      select(
        'gameEntries',
        user,
        { with: { game: {} } },
        { where: (entry) => and(isInSeason(entry, season), eq(entry.userId, user.userId ?? '')) },
      ),
    fetch: fetchOwnEntries,
  }),
  gameImages: read({
    key: ({ competitionUuid, seasonUuid }: SeasonScope) => `game-images:${competitionUuid}:${seasonUuid}`,
    freshness: 60,
    rows: (season, user) => select('images', user, {}, { where: (image) => isInSeason(image, season) }),
    fetch: (season, services) => fetchList(services, gameCalls.gameImages(season)),
  }),
};
