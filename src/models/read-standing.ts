/*
 * Flattens the lists of a standings reply into one, then turns each item into a row for a team or
 * a player. The two steps depend on each other: `readStanding` ranks by player unless `player_id`
 * is undefined, so `standingsOf` has to clear that field in team lists first.
 */
import { seasonScopeOf } from '../database/scope';
import { extendEach, itemsIn, jsonToDoubleOrZero, jsonToIntOrZero, jsonToString, objectOf, requiredText } from './json';
import { type Reader, row } from './reader';
import { standings } from './standing';

/** Each sport has lists of its own: conferences in basketball, constructors and drivers in motorsport. */
export function standingsOf(reply: unknown): readonly unknown[] | undefined {
  if (Array.isArray(reply)) return reply;
  const lists = objectOf(reply);
  // Undefined means that the reply has no standings at all, whereas an empty list of standings
  // gives an empty result.
  if (!Object.keys(lists).some((key) => key.endsWith('standings'))) return undefined;
  const teamItems = (list: unknown, common = {}) => extendEach(list, { ...common, player_id: undefined }); // sent as null by some lists
  const conference = (group: string) => teamItems(lists[`${group}_conference_standings`], { group });
  // Season standings replace the team standings: if both were sent, the latter are ignored.
  return [
    ...(lists.season_standings ? itemsIn(lists.season_standings) : teamItems(lists.team_standings)),
    ...conference('eastern'),
    ...conference('western'),
    ...itemsIn(lists.constructor_standings),
    ...itemsIn(lists.driver_standings),
  ];
}

/** Each sport has its own field names for the same numbers. */
export const readStanding: Reader = (item, context) => {
  const scope = seasonScopeOf(context);
  const rankedId = requiredText(item, item.player_id === undefined ? 'team_id' : 'player_id');
  // The id leaves out the group, so the same team in two groups gets one id. Among alternative
  // names, the first value that isn't null or undefined wins: `conference_rank` 3 with `position`
  // 12 gives 3.
  return [
    row(standings, {
      ...scope,
      id: ['standing', scope.competitionUuid, scope.seasonUuid, rankedId].join(':'),
      playerId: jsonToString(item.player_id),
      teamId: jsonToString(item.team_id),
      group: jsonToString(item.group),
      subgroup: jsonToString(item.subgroup),
      defeats: jsonToIntOrZero(item.losses ?? item.defeats),
      wins: jsonToIntOrZero(item.wins),
      position: jsonToIntOrZero(item.conference_rank ?? item.position_number ?? item.position),
      subposition: jsonToIntOrZero(item.division_rank ?? item.subposition),
      points: jsonToDoubleOrZero(item.championship_points ?? item.points),
      pointsAgainst: jsonToDoubleOrZero(item.pointsAgainst),
      pointsDiff: jsonToDoubleOrZero(item.pointsDiff),
      percentage: jsonToDoubleOrZero(item.percentage),
    }),
  ];
};
