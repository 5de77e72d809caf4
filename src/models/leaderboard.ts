// A leaderboard, which a game has for each of its periods.
import { integer, type Row, real, table, text } from '../database/table';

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

/** What a request for a leaderboard is about. */
export interface LeaderboardOptions {
  gameId: string;
  gamePeriodId: string;
  /** A part of a team's or a user's name. The reply then has only the rankings that match. */
  search?: string;
}

export const leaderboardId = ({ gameId, gamePeriodId }: LeaderboardOptions) => `${gameId}:${gamePeriodId}`;
