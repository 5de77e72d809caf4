// What players have scored for: each row is a kind of event of a player in a fixture, with how often it happened.
import { integer, type Row, real, table, text } from '../database/table';
import { playerBy } from './relations';

export const events = table('events', ['id'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  fixtureId: text(1, 255),
  fixtureType: text(1, 32),
  playerId: text(1, 255),
  name: text(1, 255),
  type: text(1, 255),
  points: real(),
  count: integer(0),
});
export type Event = Row<typeof events>;

/** Ties a scoring event to a roster kind and team slot of a season. */
export const eventRosterSlots = table(
  'event_roster_slots',
  ['competitionUuid', 'seasonUuid', 'eventId', 'type', 'slot'],
  {
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    eventId: text(1, 255),
    type: text(1, 255),
    slot: integer(0),
  },
);
export type EventRosterSlot = Row<typeof eventRosterSlots>;

export const eventRelations = { player: playerBy('playerId') };
