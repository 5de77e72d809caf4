// A leaderboard, which a game has for each of its periods.
import { and, eq, lte, or } from 'drizzle-orm';
import { everybody } from '../database/scope';
import { integer, type Row, real, table, text } from '../database/table';
import {
  ifSent,
  isObject,
  isPresent,
  itemsIn,
  type JsonObject,
  jsonToDoubleOrZero,
  jsonToIntOrZero,
  objectOf,
} from './json';
import { leaderboardRankings, readRanking } from './leaderboard-ranking';
import { type ReadContext, type Reader, readAll, readWhole, row, seasonOf } from './reader';

export const leaderboards = table('leaderboards', ['id', 'seasonUuid', 'competitionUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gameId: text(1, 255),
  gamePeriodId: text(1, 255),
  count: integer(0),
  maxPoints: real(),
  minPoints: real(),
});
export type Leaderboard = Row<typeof leaderboards>;

/** What every leaderboard and its rankings are asked for. */
export interface LeaderboardOptions {
  gameId: string;
  gamePeriodId: string;
  /** A part of a team's or a user's name. The reply says nothing of the leaderboard itself then. */
  search?: string;
}

export const leaderboardId = ({ gameId, gamePeriodId }: LeaderboardOptions) => `${gameId}:${gamePeriodId}`;

/** A search is answered with the rankings alone. */
export function leaderboardsOf(reply: unknown): JsonObject[] {
  const found = isObject(reply) ? (reply.leaderboard ?? reply) : reply;
  return [isObject(found) ? found : { leaderboard_entrants: found }].filter((board) => Object.keys(board).length);
}

/** A leaderboard with its rankings. The user's own come beside the others, since they may stand further down. */
export const readLeaderboard: Reader = (item, context) => {
  const { search, ...asked } = context.options as unknown as LeaderboardOptions;
  const own = Object.values(objectOf(item.my_positions)).filter(isPresent);
  const rankings = ifSent(item.leaderboard_entrants, (entrants) => [...itemsIn(entrants), ...own]);
  if (search) return readAll(readRanking, rankings, context, item);
  const id = leaderboardId(asked);
  const leaderboard = {
    ...seasonOf(context),
    ...asked,
    id,
    count: jsonToIntOrZero(item.entrants_count),
    maxPoints: jsonToDoubleOrZero(item.max_points),
    minPoints: jsonToDoubleOrZero(item.min_points),
  };
  const where = and(eq(leaderboardRankings.leaderboardId, id), isTold(item, context));
  const board = { table: leaderboardRankings, where, ofUser: everybody };
  return [row(leaderboards, leaderboard), ...readWhole(readRanking, rankings, context, item, board)];
};

/** Those of whom a reply would tell. Who stands further down than it goes was found by a search, and stays. */
function isTold({ leaderboard_entrants: entrants, entrants_count: count }: JsonObject, { userId }: ReadContext) {
  const told = itemsIn(entrants).filter(isObject);
  if (told.length >= (jsonToIntOrZero(count) ?? 0)) return undefined;
  const last = Math.max(0, ...told.map(({ rank }) => jsonToIntOrZero(rank) ?? 0));
  return or(lte(leaderboardRankings.position, last), eq(leaderboardRankings.userId, userId ?? ''));
}
