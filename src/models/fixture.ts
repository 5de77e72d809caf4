import { instantOrNull, type Row, real, table, text, textOrNull } from '../database/table';

/** One fixture of a game period with its name, round, status, its two teams where it has teams, their scores and its start time. */
export const fixtures = table('fixtures', ['id'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  externalId: textOrNull(0, 255),
  awayTeamId: textOrNull(0, 255),
  homeTeamId: textOrNull(0, 255),
  name: text(1, 255),
  type: text(1, 64),
  status: text(1, 64),
  awayTeamScore: real(),
  homeTeamScore: real(),
  kickoffAt: instantOrNull(),
});
export type Fixture = Row<typeof fixtures>;
