/*
 * Declares two tables of career records that share most columns, one for constructors and one for
 * drivers. Their id is that of the player: the relations of a player find both by it, within a
 * competition and season. Counts are integers, while championship points are real and so can have
 * fractions.
 */
import { integer, type Row, real, table, text, textOrNull } from '../database/table';

/** The career record of a constructor. */
export const constructorPlayerProfiles = table('constructor_player_profiles', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  bestFinish: integer(0),
  bestFinishesCount: integer(0),
  bestGrid: integer(0),
  bestGridsCount: integer(0),
  championshipsCount: integer(0),
  championshipPoints: real(),
  fastestLapsCount: integer(0),
  firstSeason: integer(0),
  podiums: integer(0),
  poles: integer(0),
});
export type ConstructorPlayerProfile = Row<typeof constructorPlayerProfiles>;

/** The career record of a driver. */
export const driverPlayerProfiles = table('driver_player_profiles', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  placeOfBirth: textOrNull(undefined, 255),
  bestFinish: integer(0),
  bestFinishesCount: integer(0),
  bestGrid: integer(0),
  bestGridsCount: integer(0),
  championshipsCount: integer(0),
  championshipPoints: real(),
  fastestLapsCount: integer(0),
  grandsPrixCount: integer(0),
  podiums: integer(0),
  poles: integer(0),
  wins: integer(0),
});
/**
 * Not interchangeable with the constructor's row: only this one has `wins`, `grandsPrixCount` and
 * `placeOfBirth`, and only the other has `firstSeason`.
 */
export type DriverPlayerProfile = Row<typeof driverPlayerProfiles>;
