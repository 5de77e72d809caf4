/*
 * Defines the table that caches the standings of a season's competition, and the relations that
 * lead from a row to its team and its player.
 */
import { inSeason } from '../database/select';
import { integer, type Row, real, table, text, textOrNull } from '../database/table';
import { playerBy } from './relations';

export const standings = table('standings', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  playerId: textOrNull(0, 255),
  teamId: textOrNull(0, 255),
  group: textOrNull(0, 255),
  subgroup: textOrNull(0, 255),
  defeats: integer(0),
  wins: integer(0),
  position: integer(0),
  subposition: integer(0),
  points: real(),
  pointsAgainst: real(),
  pointsDiff: real(),
  percentage: real(),
});
export type Standing = Row<typeof standings>;

/**
 * Both ids may be null in a row, so a reader can't count on either relation.
 */
export const standingRelations = { team: inSeason('teams', 'teamId'), player: playerBy('playerId') };
