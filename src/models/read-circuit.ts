import { eq } from 'drizzle-orm';
import { seasonScopeOf } from '../database/scope';
import { type CircuitSchedule, circuits } from './circuit';
import {
  ifSent,
  type JsonObject,
  jsonToDoubleOrZero,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToPictureUrl,
  jsonToString,
  requiredText,
} from './json';
import { cachedRows, omitUndefined, type Reader, row } from './reader';

/** The back end sends this for a circuit without a lap record. */
const NO_RECORD = ' - ()';

/** The back end misspells the practice sessions of some seasons. */
const scheduleOf = (item: JsonObject): CircuitSchedule =>
  omitUndefined({
    practice_1: item.practice_one ?? item.pratice_one,
    practice_2: item.practice_two ?? item.pratice_two,
    practice_3: item.practice_three ?? item.pratice_three,
    qualifying: item.qualifying,
    sprint: item.sprint_qualifying,
    race: item.race,
  });

const textOrNone = (value: unknown) =>
  ifSent(value, (text) => (text === NO_RECORD ? null : jsonToString(text) || null));

/** The id has the game period, too: two weekends of a season may be on one circuit. */
export const readCircuit: Reader = (item, context) => {
  const id = [requiredText(item, 'id'), context.options.gamePeriodId].join(':');
  const [cachedCircuit] = cachedRows(context, circuits, (circuit) => eq(circuit.id, id));
  const circuit = {
    ...seasonScopeOf(context),
    id,
    gamePeriodId: String(context.options.gamePeriodId),
    countryId: textOrNone(item.country_iso),
    name: jsonToNonNullString(item.name),
    shortName: jsonToNonNullString(item.short_name),
    record: textOrNone(item.lap_record),
    timeOffset: jsonToString(item.gmt_offset),
    imageUrl: jsonToPictureUrl(item.circuit_image),
    schedule: { ...cachedCircuit?.schedule, ...scheduleOf(item) },
    distance: jsonToDoubleOrZero(item.distance),
    length: jsonToDoubleOrZero(item.length),
    laps: jsonToIntOrZero(item.laps_total),
    yearDebut: jsonToIntOrZero(item.first_grand_prix),
  };
  return [row(circuits, circuit)];
};
