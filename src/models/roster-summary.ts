import { flag, integer, type Row, real, table, text } from '../database/table';

/** One row per summary of a user's team slot for one game period. */
export const rosterSummaries = table('roster_summaries', ['id'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  userId: text(1, 255),
  megaPlayerBoosterUsed: flag(),
  wildcardBoosterUsed: flag(),
  slot: integer(0),
  score: real(),
  deductedScore: real(),
  seasonScore: real(),
  initialSeasonScore: real(),
  seasonDeductedScore: real(),
});
export type RosterSummary = Row<typeof rosterSummaries>;
