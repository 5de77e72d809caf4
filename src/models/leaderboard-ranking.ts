import { flag, integer, type Row, real, table, text, textOrNull } from '../database/table';

/** One row of a leaderboard. */
export const leaderboardRankings = table('leaderboard_rankings', ['id', 'seasonUuid', 'competitionUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  leaderboardId: text(1, 255),
  gamePeriodId: text(1, 255),
  gameId: text(1, 255),
  countryId: text(2, 8),
  userId: text(1, 255),
  userExternalId: text(1, 255),
  megaBoosterId: textOrNull(0, 255),
  wildcardBoosterId: textOrNull(0, 255),
  username: textOrNull(0, 255),
  teamName: text(1, 255),
  isVerified: flag(),
  slot: integer(0),
  position: integer(0),
  budget: integer(0),
  points: real(),
});
export type LeaderboardRanking = Row<typeof leaderboardRankings>;
