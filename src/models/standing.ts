import { inSeason } from '../database/select';
import { integer, type Row, real, table, text, textOrNull } from '../database/table';
import { itemsIn, jsonToDoubleOrZero, jsonToIntOrZero, jsonToString, objectOf, requiredText, withCommon } from './json';
import { type Reader, row, seasonOf } from './reader';
import { playerBy } from './relations';

/** One row per entry of a season's standings. */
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

export const standingRelations = { team: inSeason('teams', 'teamId'), player: playerBy('playerId') };

/** Each sport has lists of its own: conferences in basketball, constructors and drivers in motorsport. */
export function standingsOf(reply: unknown): readonly unknown[] | undefined {
  if (Array.isArray(reply)) return reply;
  const lists = objectOf(reply);
  if (!Object.keys(lists).some((key) => key.endsWith('standings'))) return undefined;
  const conference = (group: string) => withCommon(lists[`${group}_conference_standings`], { group });
  return [
    ...itemsIn(lists.season_standings ?? lists.team_standings),
    ...conference('eastern'),
    ...conference('western'),
    ...itemsIn(lists.constructor_standings),
    ...itemsIn(lists.driver_standings),
  ];
}

/** Each sport has its own words for the same numbers. */
export const readStanding: Reader = (item, context) => {
  const scope = seasonOf(context);
  const ranked = requiredText(item, 'player_id' in item ? 'player_id' : 'team_id');
  return [
    row(standings, {
      ...scope,
      id: ['standing', scope.competitionUuid, scope.seasonUuid, ranked].join(':'),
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
