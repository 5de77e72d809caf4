// The points of a player in a running game period, or in a day of one.
import { type Row, real, table, text } from '../database/table';

export const liveScores = table('live_scores', ['playerId', 'gamePeriodId', 'competitionUuid', 'seasonUuid'], {
  playerId: text(1, 255),
  gamePeriodId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  score: real(),
});
export type LiveScore = Row<typeof liveScores>;
