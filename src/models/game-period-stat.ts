import { instant, type Row, real, table, text } from '../database/table';

/** The statistics of one game period of a season. */
export const gamePeriodStats = table('game_period_stats', ['id', 'competitionUuid', 'seasonUuid', 'gamePeriodId'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  highestScore: real(),
  averageScore: real(),
  updatedAt: instant(),
});
export type GamePeriodStat = Row<typeof gamePeriodStats>;
