/*
 * Defines the table of a user's team slots and the id of its rows, which joins competition,
 * season, user and slot number, so that the same slot leads to the same id whenever it is read.
 */
import { integer, type Row, real, table, text } from '../database/table';
import type { ReadContext } from './reader';

export const rosterSlots = table('roster_slots', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
  rosterId: text(1, 255),
  name: text(1, 255),
  type: text(1, 16),
  teamValue: integer(0),
  budget: integer(0),
  slot: integer(0),
  overallScore: real(),
  /** `overallScore` without the points of the running game period. */
  initialOverallScore: real(),
});
export type RosterSlot = Row<typeof rosterSlots>;

export const rosterSlotId = ({ competitionUuid, seasonUuid }: ReadContext, userId: string, slot: number) =>
  [competitionUuid, seasonUuid, userId, slot].join(':');
