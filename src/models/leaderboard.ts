import { integer, type Row, real, table, text } from '../database/table';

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
