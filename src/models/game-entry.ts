import { eq, sql } from 'drizzle-orm';
import { from, type SeasonContext, seasonScopeOf } from '../database/scope';
import { inSeason, type Relation } from '../database/select';
import { type AnyTable, flag, integer, type Row, table, text } from '../database/table';
import { readGame } from './game';
import { jsonToBoolean, jsonToInt, jsonToNonNullString, objectOf, requiredText } from './json';
import { type Reader, readAll, row } from './reader';
import { readUserGlobalId } from './user-global-id';

export const gameEntries = table('game_entries', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  remoteId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gameId: text(1, 255),
  userId: text(1, 255),
  type: text(1, 32),
  slot: integer(-1),
  rank: integer(-1),
  verified: flag(),
});
export type GameEntry = Row<typeof gameEntries>;

export const gameEntryRelations = {
  game: inSeason('games', 'gameId'),
} satisfies Record<string, Relation>;

export const readGameEntry: Reader = (item, context) => {
  const season = seasonScopeOf(context);
  const game = objectOf(item.league);
  const gameId = requiredText({ game: game.id ?? item.league_id }, 'game');
  const userId = readUserGlobalId(item).userId ?? context.userId;
  const slot = jsonToInt(item.slot, -1) ?? -1;
  const entry = {
    ...season,
    id: [season.competitionUuid, season.seasonUuid, userId, gameId, slot].join(':'),
    remoteId: jsonToNonNullString(item.global_id ?? item.id),
    gameId,
    userId: userId ?? undefined,
    type: jsonToNonNullString(item.type ?? context.options.type),
    slot,
    rank: jsonToInt(item.current_overall_leaderboard_position, -1),
    verified: jsonToBoolean(item.is_verified_entrant),
  };
  const type = jsonToBoolean(game.is_contest) ? 'contest' : 'league';
  return [...readAll(readGame, [game], context, item), row(gameEntries, entry, { type })];
};

/** The body of the request that enters a roster into a game. A private game needs its code. */
export const toEntryPayload = (gameId: string, code: string | null, roster: { externalId: string; slot: number }) => ({
  league_id: gameId,
  code,
  picked_team_id: roster.externalId,
  picked_team_global_id: roster.externalId,
  slot: roster.slot,
});

/** Computed columns of a read of games: how many entries the signed-in user has in each, and the best rank among them. */
export const ownEntries = (context: SeasonContext) => (game: AnyTable) => {
  const fromOwnEntries = from(gameEntries, context, eq(gameEntries.gameId, game.id));
  return {
    userEntriesCount: sql<number>`(select count(*) ${fromOwnEntries})`,
    /** -1 if no entry has a rank yet, null if there are no entries. */
    userTopRank: sql<
      number | null
    >`(select coalesce(min(nullif(${gameEntries.rank}, -1)), min(${gameEntries.rank})) ${fromOwnEntries})`,
  };
};
