// A booster that a user has for a team.
import { and, gt, isNull, lte, or } from 'drizzle-orm';
import { nowSeconds } from '../database/select';
import {
  type AnyTable,
  flag,
  instantOrNull,
  integer,
  type Row,
  table,
  text,
  textOrNull,
  texts,
} from '../database/table';
import type { BoosterKind } from '../shared/boosters';

export const boosters = table('boosters', ['id'], {
  id: text(1, 255),
  /** The back end's id. `id` also has the user and the slot. */
  uid: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
  rosterId: textOrNull(undefined, 255),
  type: text<BoosterKind>(1, 32),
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

/** Whether a booster is in force, by default when the query runs. Without a start, it always is; with one, it needs an end, too. */
export const inForce = ({ from, to }: AnyTable, at: Date | typeof nowSeconds = nowSeconds) =>
  or(isNull(from), and(lte(from, at), gt(to, at)));
