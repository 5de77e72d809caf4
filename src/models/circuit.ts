import { integer, mapOf, type Row, real, table, text, textOrNull } from '../database/table';
import { jsonToDoubleOrZero, jsonToIntOrZero, jsonToString, objectOf, requiredText } from './json';
import { type Reader, row, seasonOf } from './reader';

/** When the sessions of a race weekend start. */
export type CircuitSchedule = Partial<
  Record<'practice_1' | 'practice_2' | 'practice_3' | 'qualifying' | 'sprint' | 'race', unknown>
>;

/** The circuit of a race weekend, with its facts, its picture and the weekend's session schedule. */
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

/** What the back end sends where nobody holds a record yet. */
const NO_RECORD = ' - ()';

/** The back end misspells the practice sessions of some seasons. Two weekends of a season may be on one circuit. */
export const readCircuit: Reader = (item, context) => [
  row(circuits, {
    ...seasonOf(context),
    id: [requiredText(item, 'id'), context.options.gamePeriodId].join(':'),
    gamePeriodId: String(context.options.gamePeriodId),
    countryId: jsonToString(item.country_iso) || null,
    name: requiredText(item, 'name'),
    shortName: requiredText(item, 'short_name'),
    record: item.lap_record === NO_RECORD ? null : jsonToString(item.lap_record) || null,
    timeOffset: jsonToString(item.gmt_offset),
    imageUrl: jsonToString(objectOf(item.circuit_image).url),
    schedule: {
      practice_1: item.practice_one ?? item.pratice_one,
      practice_2: item.practice_two ?? item.pratice_two,
      practice_3: item.practice_three ?? item.pratice_three,
      qualifying: item.qualifying,
      sprint: item.sprint_qualifying,
      race: item.race,
    },
    distance: jsonToDoubleOrZero(item.distance),
    length: jsonToDoubleOrZero(item.length),
    laps: jsonToIntOrZero(item.laps_total),
    yearDebut: jsonToIntOrZero(item.first_grand_prix),
  }),
];
