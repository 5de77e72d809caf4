import { flag, instantOrNull, integer, type Row, table, text, textOrNull, texts } from '../database/table';

/** One row per booster of a user per roster slot. */
export const boosters = table('boosters', ['id'], {
  id: text(1, 255),
  uid: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
  rosterId: textOrNull(undefined, 255),
  type: text(1, 32),
  disallowedPitchPositions: texts(),
  allowedRosterTypes: texts(),
  slot: integer(0),
  index: integer(0),
  order: integer(0),
  value: integer(0),
  threshold: integer(0),
  used: flag(),
  required: flag(),
  from: instantOrNull(),
  to: instantOrNull(),
});
export type Booster = Row<typeof boosters>;
