import { flag, integer, type Row, table, text } from '../database/table';

/** One row per pitch position, the role that a player fills in a lineup, of a competition's season. */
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
