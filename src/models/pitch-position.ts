/*
 * Defines the table of pitch positions, with a row for each id, competition and season, and turns
 * one item of a reply into one such row. The uuid and the slug aren't read from the item but
 * derived from its abbreviation and name, so they change when those do.
 */
import { seasonScopeOf } from '../database/scope';
import { flag, integer, type Row, table, text } from '../database/table';
import { toKebabCase } from '../shared/names';
import { jsonToBoolean, jsonToInt, jsonToNonNullString, requiredText } from './json';
import { type Reader, row } from './reader';

/** The roles that players fill in a team. */
export const pitchPositions = table('pitch_positions', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  uuid: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  name: text(1, 255),
  slug: text(1, 255),
  abbreviation: text(1, 32),
  isFlex: flag(),
  order: integer(0),
  quantity: integer(0),
});
export type PitchPosition = Row<typeof pitchPositions>;

/** The uuid of a position, from the abbreviation by which players, picks and streaks name it. */
export const positionUuid = (abbreviation: unknown) => String(abbreviation).toLowerCase();

export const readPitchPosition: Reader = (item, context) => {
  // Both are read first because other columns are derived from them. An abbreviation "DR" gives
  // the uuid "dr". If it is missing, `&&` passes the missing value on, since `positionUuid` would
  // turn undefined into the text "undefined".
  const [name, abbreviation] = [jsonToNonNullString(item.name), jsonToNonNullString(item.abbreviation)];
  const position = row(pitchPositions, {
    ...seasonScopeOf(context),
    id: requiredText(item, 'id'),
    uuid: abbreviation && positionUuid(abbreviation),
    name,
    slug: name && toKebabCase(name),
    abbreviation,
    isFlex: jsonToBoolean(item.is_flex),
    order: jsonToInt(item.pitch_position, 0),
    quantity: jsonToInt(item.quantity, 0),
  });
  return [position];
};
