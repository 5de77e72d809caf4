/*
 * Stores fixtures and turns reply items into rows. The back end's own id is kept in externalId,
 * while the row's id also carries the season and the game period. The status is not taken from the
 * item: it is worked out from the kick-off and the time of the read.
 */
import { seasonScopeOf } from '../database/scope';
import { inSeason } from '../database/select';
import { instantOrNull, type Row, real, table, text, textOrNull } from '../database/table';
import { fixtureStatus } from '../shared/fixture-status';
import { ifSent, jsonToDateTime, jsonToDoubleOrZero, jsonToNonNullString, jsonToString, requiredText } from './json';
import { type Reader, row } from './reader';

/** A match of two teams, or a session of a race weekend. */
export const fixtures = table('fixtures', ['id'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  externalId: textOrNull(0, 255),
  awayTeamId: textOrNull(0, 255),
  homeTeamId: textOrNull(0, 255),
  name: text(1, 255),
  type: text(1, 64),
  status: text(1, 64),
  awayTeamScore: real(),
  homeTeamScore: real(),
  kickoffAt: instantOrNull(),
});
export type Fixture = Row<typeof fixtures>;

export const fixtureRelations = {
  awayTeam: inSeason('teams', 'awayTeamId'),
  homeTeam: inSeason('teams', 'homeTeamId'),
};

/**
 * What a key needs besides the back end's id. The order in which the parts are joined must stay
 * the same, or a fixture that is read again gets a second row.
 */
interface FixtureKey {
  competitionUuid: string;
  seasonUuid: string;
  gamePeriodId: string;
}

/** The back end's ids are unique only within a season, and a weekend and its days have the same sessions. */
export const fixtureKey = (id: unknown, { competitionUuid, seasonUuid, gamePeriodId }: FixtureKey) =>
  [id, competitionUuid, seasonUuid, gamePeriodId].join(':');

const newFixture = { type: 'gameweek', status: 'unknown' };

export const readFixture: Reader = (item, context) => {
  const scope = { ...seasonScopeOf(context), gamePeriodId: String(context.options.gamePeriodId) };
  // Read before the row is put together, because the status depends on it too.
  const kickoffAt = jsonToDateTime(item.kickoff_at);
  const externalId = requiredText(item, 'id');
  // The same scope fills the columns and the key, so the two can't disagree. Id 12 in competition
  // c, season s and period 5 becomes 12:c:s:5.
  const fixture = {
    ...scope,
    id: fixtureKey(externalId, scope),
    externalId,
    awayTeamId: jsonToString(item.away_team_id),
    homeTeamId: jsonToString(item.home_team_id),
    name: jsonToNonNullString(item.name),
    type: jsonToNonNullString(item.round),
    status: ifSent(kickoffAt, () => fixtureStatus(kickoffAt, context.now.getTime())),
    awayTeamScore: jsonToDoubleOrZero(item.away_team_score),
    homeTeamScore: jsonToDoubleOrZero(item.home_team_score),
    kickoffAt,
  };
  return [row(fixtures, fixture, newFixture)];
};
