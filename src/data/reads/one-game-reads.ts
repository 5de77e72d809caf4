// One game with all that its page shows, what the user has entered, and the pictures that games can have.
import { desc, eq, or, sql } from 'drizzle-orm';
import type { Transaction } from '../../database/database';
import { allUsers, type SeasonContext, type SeasonScope, seasonScopeOf } from '../../database/scope';
import { cacheEntries, GAME_SLUG } from '../../models/cache-entry';
import { select } from '../../models/entities';
import { games } from '../../models/game';
import { gameEntries, ownEntries } from '../../models/game-entry';
import { leaderboards } from '../../models/leaderboard';
import { leaderboardRankings } from '../../models/leaderboard-ranking';
import { isNotFound } from '../../shared/errors';
import { gameCalls } from '../calls/game-calls';
import { fetchAndStore } from '../fetch-and-store';
import type { Services } from '../services';
import { fetchOwnEntries } from './game-reads';
import { read, seasonRead } from './read';

function deleteGame(write: Transaction, context: SeasonContext, id: string) {
  const all = { ...context, ofUser: allUsers };
  for (const table of [gameEntries, leaderboardRankings, leaderboards]) write.delete(table, all, eq(table.gameId, id));
  write.delete(games, all, eq(games.id, id));
}

interface OneGame extends SeasonScope {
  /** Its id or its slug. */
  uid: string;
}

/** The cache entry with the id of the game that has, or had, this slug. */
const slugKey = ({ competitionUuid, seasonUuid, uid }: OneGame) =>
  `${GAME_SLUG}${competitionUuid}:${seasonUuid}:${uid}`.slice(0, 255);

/** The back end may change the slug with the game's name. Open pages, and those in the history, still have the old one. */
export const rememberSlug = (write: Transaction, game: OneGame, id: string) =>
  write.put(cacheEntries, { key: slugKey(game), value: id });

function matchesUid({ id, slug }: typeof games, game: OneGame) {
  const idBySlug = sql`(select ${cacheEntries.value} from ${cacheEntries} where ${eq(cacheEntries.key, slugKey(game))})`;
  return or(eq(id, game.uid), eq(slug, game.uid), eq(id, idBySlug));
}

/** A game with this id comes first, then one with this slug, then one that had it. */
const byUid = ({ id, slug }: typeof games, { uid }: OneGame) => [desc(eq(id, uid)), desc(eq(slug, uid))];

const selectGame = (requested: OneGame, { user }: Services) =>
  select(
    'games',
    { ...requested, ...user() },
    { fields: ['id'], where: (game) => matchesUid(game, requested), orderBy: (game) => byUid(game, requested) },
  );

export const forgetGame = (game: OneGame, services: Services) =>
  services.database.transaction((write) => {
    for (const { id } of write.rows(selectGame(game, services))) deleteGame(write, { ...game, ...services.user() }, id);
  });

/** Fetches a game, or deletes it from the cache if the back end no longer has it. */
export async function fetchGame(requested: OneGame, services: Services) {
  const { uid } = requested;
  const [cachedGame] = await services.database.read(selectGame(requested, services));
  const id = cachedGame?.id ?? uid;
  const call = gameCalls.game({ ...seasonScopeOf(requested), id });
  try {
    await fetchAndStore(services, call, (write) => id !== uid && rememberSlug(write, requested, id));
  } catch (error) {
    if (isNotFound(error)) await forgetGame({ ...requested, uid: id }, services);
    throw error;
  }
}

export const oneGameReads = {
  /** By its id or its slug, with the user's entries and best rank. */
  game: read({
    freshness: 60,
    rows: (requested: OneGame, context) =>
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
        where: (game) => matchesUid(game, requested),
        orderBy: (game) => byUid(game, requested),
        limit: 1,
      }),
    fetch: fetchGame,
  }),
  /** The user's entries in leagues and contests. */
  gameEntries: seasonRead('gameEntries', { fetch: fetchOwnEntries, with: { game: {} } }),
  gameImages: seasonRead('images', { call: gameCalls.gameImages, freshness: 60 }),
};
