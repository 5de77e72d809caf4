// What a player has scored so far in a game period that runs, or in a day of one.
import { type Row, real, table, text } from '../database/table';

export const liveScores = table('live_scores', ['playerId', 'gamePeriodId', 'competitionUuid', 'seasonUuid'], {
  playerId: text(1, 255),
  gamePeriodId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  score: real(),
});
export type LiveScore = Row<typeof liveScores>;
