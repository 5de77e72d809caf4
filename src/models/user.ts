// A user of the game back end.
import { seasonScopeOf } from '../database/scope';
import { flag, type Row, table, text, textOrNull, texts } from '../database/table';
import {
  ifSent,
  itemsIn,
  type JsonObject,
  jsonToBoolean,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToNonNullString,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  requiredText,
} from './json';
import { type ReadContext, type Reader, readAll, readEach, row, type Write } from './reader';
import { rosterId, rosters } from './roster';
import { rosterSlotId, rosterSlots } from './roster-slot';

export const users = table('users', ['id'], {
  id: text(1, 255),
  externalId: text(1, 255),
  countryId: textOrNull(0, 8),
  locale: textOrNull(0, 8),
  /** Empty if the account has none. */
  firstName: text(0, 255),
  lastName: text(0, 255),
  username: textOrNull(0, 255),
  favouriteCompetitions: texts(),
  canUploadImages: flag(true),
  teamOptedIn: flag(),
  optedIn: flag(),
  optInSeen: flag(),
});
export type User = Row<typeof users>;

/**
 * The name columns take no null, so a name sent as null is stored as an empty string. `ifSent`
 * keeps a name that wasn't sent apart from that.
 */
const nameOf = (sent: unknown) => jsonToString(sent) ?? '';

/** `id` is the id of the account, `externalId` that of the game back end. The profile for a season also has the user's teams. */
export const readUser: Reader = (item, context) => {
  // The profile comes either within `user` or as the item itself.
  const user = objectOf(item.user ?? item);
  // The names cross over here: the back end's `external_id` is our `id`, and its `id` is our
  // `externalId`. A reply with `external_id` 7 and `id` 42 gives the id 7 and the external id 42.
  // Without an `external_id`, the signed-in user of the context is meant.
  const id = requiredText({ id: user.external_id ?? context.userId }, 'id');
  const externalId = jsonToNonNullString(user.id);
  const uploadsDisabled = jsonToBoolean(user.disable_image_uploads);
  // Undefined marks what wasn't sent, and has to stay undefined. That's why `canUploadImages` is
  // negated just for a known value: `!undefined` would allow uploads that the reply says nothing
  // about.
  const profile = {
    id,
    externalId,
    countryId: jsonToString(user.sign_in_country_iso),
    locale: jsonToString(user.locale),
    firstName: ifSent(user.first_name, nameOf),
    lastName: ifSent(user.last_name, nameOf),
    username: jsonToString(user.username),
    favouriteCompetitions: context.seasonUuid ? undefined : favouritesOf(user, context),
    canUploadImages: uploadsDisabled === undefined ? undefined : !uploadsDisabled,
    teamOptedIn: jsonToBoolean(user.consented_to_favourite_team),
    optedIn: jsonToBoolean(user.z1_aroziri_email_consent),
    optInSeen: jsonToBoolean(user.seen_z1_aroziri_email_consent),
  };
  // These three columns take no null but may be undefined in `profile`, so `row` also gets empty
  // values for them.
  const writes = [row(users, profile, { firstName: '', lastName: '', favouriteCompetitions: [] })];
  // Slots and earlier teams belong to a season, so without one the user's own row is all there is
  // to write.
  if (!context.seasonUuid) return writes;
  return [...writes, ...slotsOf(user, id, context), ...pastTeamsOf(user, id, externalId, context)];
};

/** Favourites are for all seasons, so they come with the profile that isn't for a season. */
const favouritesOf = ({ favourite_competitions: favourites }: JsonObject, { onMalformedItem }: ReadContext) =>
  ifSent(favourites, () =>
    readEach(itemsIn(favourites), onMalformedItem, (favourite) =>
      requiredText(objectOf(objectOf(favourite).competition), 'slug'),
    ),
  );

/** The slots with the teams of the next game period or, if there are none, of the current one. */
function slotsOf(user: JsonObject, userId: string, context: ReadContext): Write[] {
  const nextTeams = objectOf(user.next_picked_teams_info);
  // The choice is for the whole map, not for each slot: with one team for the next period, no team
  // of the current period is read.
  const teams = Object.keys(nextTeams).length ? nextTeams : objectOf(user.current_picked_teams_info);
  const readSlot: Reader = ({ key, team: info }) => {
    const team = objectOf(info);
    // The slot's number comes from the team, with 1 if it has none, and makes up the row's id.
    // `key`, the team's place in the map, instead finds its scores and values in the sibling maps
    // of the profile.
    const slot = jsonToInt(team.slot, 1) ?? 1;
    const totalOf = (totals: unknown) => jsonToDoubleOrZero(objectOf(totals)[String(key)]);
    const values = objectOf(objectOf(user.last_week_team_values)[String(key)]);
    const slotRow = row(rosterSlots, {
      ...seasonScopeOf(context),
      id: rosterSlotId(context, userId, slot),
      userId,
      rosterId: rosterId(context, requiredText({ id: team.global_id ?? team.id }, 'id')),
      name: String(team.team_name),
      type: 'team',
      slot,
      overallScore: totalOf(user.picked_team_score_totals),
      initialOverallScore: totalOf(user.picked_team_score_totals_minus_live_scores),
      budget: jsonToScaledInt(values.total_budget),
      teamValue: jsonToScaledInt(values.team_value),
    });
    return [slotRow];
  };
  // Slots without a team name are left out. `readSlot` relies on that, since `String` would turn a
  // missing name into the text "undefined".
  const namedTeams = Object.entries(teams).filter(([, team]) => objectOf(team).team_name);
  return readAll(
    readSlot,
    namedTeams.map(([key, team]) => ({ key, team })),
    context,
    user,
  );
}

/** Earlier teams. The profile has neither their boosters nor their players: both come with the rosters. */
function pastTeamsOf(user: JsonObject, userId: string, userExternalId: string | undefined, context: ReadContext) {
  // The keys look like `slot_2`, which gives slot 2. All earlier teams under one key share its
  // `team_name`.
  return Object.entries(objectOf(user.historical_picked_teams_info)).flatMap(([key, value]) => {
    const { team_name, historical_team_info } = objectOf(value);
    const readTeam: Reader = (team) => {
      // A roster row needs its game period, so a team without one is skipped quietly, not treated
      // as malformed.
      if (!team.game_period_id) return [];
      // The global id goes first, as in `slotsOf`, so that both build the same `rosterId` for the
      // same team.
      const externalId = requiredText({ id: team.picked_team_global_id ?? team.picked_team_id }, 'id');
      const rosterRow = row(rosters, {
        ...seasonScopeOf(context),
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
      return [rosterRow];
    };
    return readAll(readTeam, historical_team_info, context, user);
  });
}

export type UserChange = Pick<User, 'id' | 'username' | 'locale' | 'countryId' | 'optedIn' | 'optInSeen'>;

/**
 * The keys are those that `readUser` reads, so change both together. The `id` isn't part of the
 * body.
 */
export const userBody = (user: UserChange) => ({
  username: user.username,
  locale: user.locale,
  sign_in_country_iso: user.countryId,
  z1_aroziri_email_consent: user.optedIn,
  seen_z1_aroziri_email_consent: user.optInSeen,
});
