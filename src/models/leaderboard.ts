// A leaderboard, which a game has for each of its periods.
import { and, eq, lt, ne, or } from 'drizzle-orm';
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

/**
 * Those of whom a reply would tell. Who stands further down than it goes was found by a search, and stays; so does who shares
 * the last place with others, since a reply may end among them.
 */
function isTold({ leaderboard_entrants: entrants, entrants_count: count }: JsonObject, { userId }: ReadContext) {
  const told = itemsIn(entrants).filter(isObject);
  if (told.length >= (jsonToIntOrZero(count) ?? 0)) return undefined;
  const places = told.map(({ rank, score }) => [jsonToIntOrZero(rank) ?? 0, jsonToDoubleOrZero(score) ?? 0] as const);
  const [last, points] = places.reduce((lowest, place) => (place[0] > lowest[0] ? place : lowest), [0, 0]);
  const { position, points: ownPoints, userId: ofUser } = leaderboardRankings;
  return or(lt(position, last), and(eq(position, last), ne(ownPoints, points)), eq(ofUser, userId ?? ''));
}
