// The circuit of a race weekend.
import { integer, mapOf, type Row, real, table, text, textOrNull } from '../database/table';

/** When the sessions of a race weekend start. */
export type CircuitSchedule = Partial<
  Record<'practice_1' | 'practice_2' | 'practice_3' | 'qualifying' | 'sprint' | 'race', unknown>
>;

/**
 * The key has three columns, so a circuit has a row of its own in each season of a competition.
 * `gamePeriodId` isn't part of the key: within one season, a circuit can belong to only one game
 * period.
 */
export const circuits = table('circuits', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  countryId: textOrNull(2, 8),
  gamePeriodId: text(1, 255),
  name: text(1, 255),
  shortName: text(1, 127),
  record: textOrNull(0, 127),
  timeOffset: textOrNull(0, 16),
  imageUrl: textOrNull(),
  schedule: mapOf<CircuitSchedule>(),
  distance: real(),
  length: real(),
  laps: integer(0),
  yearDebut: integer(0),
});
export type Circuit = Row<typeof circuits>;
