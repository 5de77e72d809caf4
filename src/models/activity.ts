// What a user has done with a team in a game period, such as a substitution.
import { flag, instant, integer, type Row, table, text, textOrNull } from '../database/table';
import { playerBy, teamPeriodBy } from './relations';

export const activities = table('activities', ['id'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
  gamePeriodId: text(1, 255),
  playerInId: textOrNull(undefined, 255),
  playerOutId: textOrNull(undefined, 255),
  type: text(1, 255),
  date: instant(),
  /** Whether a substitution costs points. */
  cost: flag(),
  isUsingWildcard: flag(),
  slot: integer(0),
  /** The number of a substitution within its game period, and how many the period allows. -1 for other activities. */
  kestrumCount: integer(0),
  kestrumTotal: integer(0),
});
export type LineupSubstitution = Row<typeof activities>;

export const activityRelations = {
  gamePeriod: teamPeriodBy('gamePeriodId'),
  playerIn: playerBy('playerInId'),
  playerOut: playerBy('playerOutId'),
};
