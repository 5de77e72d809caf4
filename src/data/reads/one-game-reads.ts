// One game with all that its page shows, what the user has entered, and the pictures that games can have.
import { desc, eq, or } from 'drizzle-orm';
import type { Transaction } from '../../database/database';
import { everybody, type SeasonContext } from '../../database/scope';
import { select } from '../../models/entities';
import { games } from '../../models/game';
import { gameEntries, ownEntries } from '../../models/game-entry';
import { leaderboards } from '../../models/leaderboard';
import { leaderboardRankings } from '../../models/leaderboard-ranking';
import { isNotFound } from '../../shared/errors';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { fetchOwnEntries } from './game-reads';
import { read, seasonRead } from './read';

/** Takes a game away, with its entries and results. */
function deleteGame(write: Transaction, context: SeasonContext, id: string) {
  const all = { ...context, ofUser: everybody };
  for (const table of [gameEntries, leaderboardRankings, leaderboards]) write.delete(table, all, eq(table.gameId, id));
  write.delete(games, all, eq(games.id, id));
}

const isGame = (game: typeof games, uid: string) => or(eq(game.id, uid), eq(game.slug, uid));

interface OneGame extends SeasonScope {
  /** Its id or its slug. */
  uid: string;
}

export const forgetGame = ({ uid, ...season }: OneGame, services: Services) =>
  services.database.transaction((write) => {
    const context = { ...season, ...services.user() };
    const gone = write.rows(select('games', context, { fields: ['id'], where: (game) => isGame(game, uid) }));
    for (const { id } of gone) deleteGame(write, context, id);
  });

/** One that the back end no longer has goes. */
export async function fetchGame({ uid, ...season }: OneGame, services: Services) {
  try {
    await fetchList(services, gameCalls.game({ ...season, id: uid }));
  } catch (error) {
    if (isNotFound(error)) await forgetGame({ ...season, uid }, services);
    throw error;
  }
}

export const oneGameReads = {
  /** By its id or its slug, with the user's entries and best rank. */
  game: read({
    freshness: 60,
    rows: ({ uid }: OneGame, context) =>
      select('games', context, {
        with: {
          avatar: {},
          cover: {},
          team: {},
          startGamePeriod: { with: { parent: {} } },
          endGamePeriod: {},
          chosenPeriods: { fields: ['name', 'shortName', 'order'] },
          entries: { fields: ['slot', 'rank'] },
        },
        extras: ownEntries(context),
        where: (game) => isGame(game, uid),
        orderBy: (game) => [desc(eq(game.id, uid))],
        limit: 1,
      }),
    fetch: fetchGame,
  }),
  /** Of the signed-in user, into leagues and contests. */
  gameEntries: seasonRead('gameEntries', { fetch: fetchOwnEntries, with: { game: {} } }),
  gameImages: seasonRead('images', { call: gameCalls.gameImages, freshness: 60 }),
};
