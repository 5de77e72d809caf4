import { integer, type Row, real, table, text, textOrNull } from '../database/table';
import { toKebabCase } from '../shared/names';
import { isObject, type JsonObject, jsonToDoubleOrZero, jsonToIntOrZero, jsonToString, requiredText } from './json';
import { type ReadContext, type RowWrite, row, seasonOf } from './reader';

/** The career record of a constructor, joined to players like the driver profile and returned as the player's constructor profile. */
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
export type DriverPlayerProfile = Row<typeof driverPlayerProfiles>;

const readCareer = (profile: JsonObject) => ({
  bestFinish: jsonToIntOrZero(profile.best_finish),
  bestFinishesCount: jsonToIntOrZero(profile.best_finish_count),
  bestGrid: jsonToIntOrZero(profile.best_grid),
  bestGridsCount: jsonToIntOrZero(profile.best_grid_count),
  championshipsCount: jsonToIntOrZero(profile.titles),
  championshipPoints: jsonToDoubleOrZero(profile.championship_points),
  fastestLapsCount: jsonToIntOrZero(profile.fastest_laps),
  podiums: jsonToIntOrZero(profile.podiums),
  poles: jsonToIntOrZero(profile.poles),
});

/** The career of a constructor or of whoever drives or rides, where the back end tells it; it shares the player's id. */
export function readPlayerProfile(player: JsonObject, context: ReadContext): RowWrite[] {
  const key = { ...seasonOf(context), id: requiredText(player, 'id') };
  const isConstructor = toKebabCase(requiredText(player, 'position')) === 'constructor';
  const profile = isConstructor ? player.constructor_data : player.driver_data;
  if (!isObject(profile)) return [];
  const career = { ...readCareer(profile), ...key };
  if (isConstructor) {
    return [row(constructorPlayerProfiles, { firstSeason: jsonToIntOrZero(profile.first_season), ...career })];
  }
  return [
    row(driverPlayerProfiles, {
      placeOfBirth: jsonToString(profile.place_of_birth),
      grandsPrixCount: jsonToIntOrZero(profile.grands_prix_entered),
      wins: jsonToIntOrZero(profile.wins),
      ...career,
    }),
  ];
}
