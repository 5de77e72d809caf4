import { eq } from 'drizzle-orm';
import { flag, type Row, table, text, textOrNull, texts } from '../database/table';
import {
  type JsonObject,
  jsonToBoolean,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  objectsOf,
} from './json';
import { cachedRows, type ReadContext, type Reader, type RowWrite, row, seasonOf } from './reader';
import { rosterId, rosters } from './roster';
import { rosterSlotId, rosterSlots } from './roster-slot';

/** One user of the game back end. */
export const users = table('users', ['id'], {
  id: text(1, 255),
  externalId: text(1, 255),
  countryId: textOrNull(0, 8),
  locale: textOrNull(0, 8),
  firstName: text(1, 255),
  lastName: text(1, 255),
  username: textOrNull(0, 255),
  favouriteCompetitions: texts(),
  canUploadImages: flag(true),
  teamOptedIn: flag(),
  optedIn: flag(),
  optInSeen: flag(),
});
export type User = Row<typeof users>;

/**
 * The account's id is the user's id here; the game back end's own id is the external one. A full profile also tells of the
 * user's teams in the season.
 */
export const readUser: Reader = (item, context) => {
  const user = objectOf(item.user ?? item);
  const id = String(user.external_id);
  const externalId = jsonToString(user.id) ?? undefined;
  const uploadsDisabled = jsonToBoolean(user.disable_image_uploads);
  const profile = row(users, {
    id,
    externalId,
    countryId: jsonToString(user.sign_in_country_iso),
    locale: jsonToString(user.locale),
    firstName: jsonToString(user.first_name) ?? undefined,
    lastName: jsonToString(user.last_name) ?? undefined,
    username: jsonToString(user.username),
    favouriteCompetitions: favouritesOf(user, id, context),
    canUploadImages: uploadsDisabled === undefined ? undefined : !uploadsDisabled,
    teamOptedIn: jsonToBoolean(user.consented_to_favourite_team),
    optedIn: jsonToBoolean(user.z1_aroziri_email_consent),
    optInSeen: jsonToBoolean(user.seen_z1_aroziri_email_consent),
  });
  if (!context.seasonUuid) return [profile];
  return [profile, ...slotsOf(user, id, context), ...pastTeamsOf(user, id, externalId, context)];
};

/** They hold for all seasons, and so does the reply that tells of them. */
function favouritesOf(user: JsonObject, id: string, context: ReadContext): string[] | undefined {
  if (user.favourite_competitions && !context.seasonUuid)
    return objectsOf(user.favourite_competitions).map(({ competition }) => String(objectOf(competition).slug));
  return cachedRows(context, users, (own) => eq(own.id, id)).length ? undefined : [];
}

/** The slots with the teams of the coming period, else of the current one. */
function slotsOf(user: JsonObject, userId: string, context: ReadContext): RowWrite[] {
  const next = objectOf(user.next_picked_teams_info);
  const teams = Object.keys(next).length ? next : objectOf(user.current_picked_teams_info);
  return Object.entries(teams).flatMap(([key, value]) => {
    const team = objectOf(value);
    if (!team.team_name) return [];
    const slot = jsonToInt(team.slot, 1) ?? 1;
    const totalOf = (totals: unknown) => jsonToDoubleOrZero(objectOf(totals)[key]);
    const values = objectOf(objectOf(user.last_week_team_values)[key]);
    return row(rosterSlots, {
      ...seasonOf(context),
      id: rosterSlotId(context, userId, slot),
      userId,
      rosterId: rosterId(context, String(team.global_id ?? team.id)),
      name: String(team.team_name),
      type: 'team',
      slot,
      overallScore: totalOf(user.picked_team_score_totals),
      initialOverallScore: totalOf(user.picked_team_score_totals_minus_live_scores),
      budget: jsonToScaledInt(values.total_budget),
      teamValue: jsonToScaledInt(values.team_value),
    });
  });
}

/** What the profile tells of earlier teams; their boosters and picks come with the rosters themselves. */
function pastTeamsOf(user: JsonObject, userId: string, userExternalId: string | undefined, context: ReadContext) {
  return Object.entries(objectOf(user.historical_picked_teams_info)).flatMap(([key, value]) => {
    const { team_name, historical_team_info } = objectOf(value);
    const known = objectsOf(historical_team_info).filter((team) => team.game_period_id);
    return known.map((team) => {
      const externalId = String(team.picked_team_global_id ?? team.picked_team_id);
      return row(rosters, {
        ...seasonOf(context),
        id: rosterId(context, externalId),
        externalId,
        userId,
        userExternalId,
        name: jsonToString(team_name),
        type: 'team',
        slot: jsonToInt(key.replace('slot_', ''), 1),
        gamePeriodId: String(team.game_period_id),
        gameweekScore: jsonToDoubleOrZero(team.score),
      });
    });
  });
}

export type UserChange = Pick<User, 'id' | 'username' | 'locale' | 'countryId' | 'optedIn' | 'optInSeen'>;

export const userBody = (user: UserChange) => ({
  username: user.username,
  locale: user.locale,
  sign_in_country_iso: user.countryId,
  z1_aroziri_email_consent: user.optedIn,
  seen_z1_aroziri_email_consent: user.optInSeen,
});
