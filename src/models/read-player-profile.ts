/*
 * Turns the career numbers nested in a player's item into at most one row, in the table for
 * constructors or in the one for drivers. The position decides both which nested object is read
 * and which table gets the row. Numbers that both kinds share go through one helper, and each
 * branch adds its own.
 */
import { seasonScopeOf } from '../database/scope';
import { toKebabCase } from '../shared/names';
import { isObject, type JsonObject, jsonToDoubleOrZero, jsonToIntOrZero, jsonToString, requiredText } from './json';
import { constructorPlayerProfiles, driverPlayerProfiles } from './player-profile';
import { type ReadContext, type RowWrite, row } from './reader';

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

/** The career of a constructor or of a driver, if the back end sends it. The row has the player's id. */
export function readPlayerProfile(player: JsonObject, context: ReadContext): RowWrite[] {
  const key = { ...seasonScopeOf(context), id: requiredText(player, 'id') };
  // Any position other than constructor takes the driver branch.
  const isConstructor = toKebabCase(requiredText(player, 'position')) === 'constructor';
  const profile = isConstructor ? player.constructor_data : player.driver_data;
  // Without an object for the player's own kind there is no row, even if the other kind's object
  // was sent.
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
