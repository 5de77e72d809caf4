import { integer, type Row, real, table, text } from '../database/table';
import { isObject, type JsonObject, jsonToDoubleOrZero, jsonToIntOrZero, objectsOf } from './json';
import { readRankings } from './leaderboard-ranking';
import { type Reader, row, seasonOf } from './reader';

/** One leaderboard of a game for one game period. */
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
  return [isObject(found) ? found : { leaderboard_entrants: found }];
}

/** A leaderboard with its rankings. The user's own come beside the others, since they may stand further down. */
export const readLeaderboard: Reader = (item, context) => {
  const { search, ...asked } = context.options as unknown as LeaderboardOptions;
  const own = isObject(item.my_positions) ? Object.values(item.my_positions) : [];
  const rankings = readRankings(objectsOf([item.leaderboard_entrants, own].flat()), context);
  if (search) return rankings;
  const leaderboard = {
    ...seasonOf(context),
    ...asked,
    id: leaderboardId(asked),
    count: jsonToIntOrZero(item.entrants_count),
    maxPoints: jsonToDoubleOrZero(item.max_points),
    minPoints: jsonToDoubleOrZero(item.min_points),
  };
  return [row(leaderboards, leaderboard), ...rankings];
};
