// The players of a team: a row for each place that isn't empty.
import { integer, listOf, type Row, real, table, text } from '../database/table';
import type { StreakProgressStep } from './player';

export const pickedPlayers = table(
  'picked_players',
  ['rosterId', 'slot', 'pitchPositionId', 'competitionUuid', 'seasonUuid'],
  {
    id: text(1, 255),
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    pitchPositionId: text(1, 255),
    playerId: text(1, 255),
    gamePeriodId: text(1, 255),
    /** Empty if it wasn't sent: the player's own row has it. */
    teamId: text(0, 255),
    rosterId: text(1, 255),
    streaks: listOf<StreakProgressStep>(),
    score: real(),
    price: integer(0),
    index: integer(0),
    slot: integer(0),
  },
);
export type PickedPlayer = Row<typeof pickedPlayers>;
