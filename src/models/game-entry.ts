import { flag, integer, type Row, table, text } from '../database/table';

/** One entry of a user into a game. */
export const gameEntries = table('game_entries', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  remoteId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gameId: text(1, 255),
  userId: text(1, 255),
  type: text(1, 32),
  slot: integer(-1),
  rank: integer(-1),
  verified: flag(),
});
export type GameEntry = Row<typeof gameEntries>;
