// One game with all that its page shows, what the user has entered, and the pictures that games can have.
import { desc, eq, or } from 'drizzle-orm';
import { select } from '../../models/entities';
import { ownEntries } from '../../models/game-entry';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { read, seasonRead } from './read';

/** Fetches all entries of the user; those that have gone since leave the cache. */
export async function fetchOwnEntries({ competitionUuid, seasonUuid }: SeasonScope, services: Services) {
  if (services.user().userId === null) return;
  const calls = [gameCalls.gameEntries, gameCalls.contestEntries];
  await Promise.all(calls.map((call) => fetchList(services, call({ competitionUuid, seasonUuid }))));
}

export const oneGameReads = {
  /** By its id or its slug, with the user's number of entries and best rank. */
  game: read({
    rows: ({ uid }: SeasonScope & { uid: string }, context) =>
      select('games', context, {
        with: {
          avatar: {},
          cover: {},
          team: {},
          startGamePeriod: { with: { parent: {} } },
          endGamePeriod: {},
        },
        extras: ownEntries(context),
        where: (game) => or(eq(game.id, uid), eq(game.slug, uid)),
        orderBy: (game) => [desc(eq(game.id, uid))],
        limit: 1,
      }),
    fetch: ({ uid, ...season }, services) => fetchList(services, gameCalls.game({ ...season, id: uid })),
  }),
  /** Of the signed-in user, into leagues and contests. */
  gameEntries: seasonRead('gameEntries', { fetch: fetchOwnEntries, with: { game: {} } }),
  gameImages: seasonRead('images', { call: gameCalls.gameImages, freshness: 60 }),
};
