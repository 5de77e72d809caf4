/*
 * Holds the teams of each season: the table, the reader that turns a sent team into one row of it,
 * and an SQL condition that tells whether a team is a favourite. Competition and season are part
 * of the key, and the reader takes them from its context, not from the sent team. The condition
 * looks up the favourites of a season's context by the team's id, so a query can select it as a
 * column beside those of the table.
 */
import { eq, type SQL, sql } from 'drizzle-orm';
import { from, type SeasonContext, seasonScopeOf } from '../database/scope';
import { colorOrNull, flag, type Row, table, text, textOrNull } from '../database/table';
import { favouriteTeams } from './favourite';
import { hexToColor, jsonToBoolean, jsonToNonNullString, jsonToPictureUrl, jsonToString, requiredText } from './json';
import { type Reader, row } from './reader';

export const teams = table('teams', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  slug: text(1, 255),
  name: text(1, 255),
  shortName: text(1, 255),
  abbreviation: text(1, 32),
  badgeImageUrl: textOrNull(),
  jerseyImageUrl: textOrNull(),
  logoImageUrl: textOrNull(),
  marketingOptInMessage: textOrNull(),
  primaryColor: colorOrNull(),
  onPrimaryColor: colorOrNull(),
  marketingOptInEnabled: flag(),
});
export type Team = Row<typeof teams>;

/** As a JSON boolean: computed columns aren't converted, and `exists` alone would give 1 or 0. */
export const isFavouriteTeam = (team: typeof teams, context: SeasonContext): SQL<boolean> =>
  sql`json(case when exists (select 1 ${from(favouriteTeams, context, eq(favouriteTeams.teamId, team.id))})
    then 'true' else 'false' end)`;

/**
 * Double quotes in the marketing text become single ones: `Join "Reds"` is stored as `Join
 * 'Reds'`.
 */
export const readTeam: Reader = (item, context) => [
  row(teams, {
    ...seasonScopeOf(context),
    id: requiredText(item, 'id'),
    slug: jsonToNonNullString(item.slug),
    name: jsonToNonNullString(item.name),
    shortName: jsonToNonNullString(item.short_name),
    abbreviation: jsonToNonNullString(item.abbreviation),
    badgeImageUrl: jsonToPictureUrl(item.team_badge_image),
    jerseyImageUrl: jsonToPictureUrl(item.jersey_image),
    logoImageUrl: jsonToPictureUrl(item.team_logo_image),
    marketingOptInMessage: jsonToString(item.marketing_modal_text)?.replaceAll('"', "'"),
    marketingOptInEnabled: jsonToBoolean(item.show_marketing_modal),
    primaryColor: hexToColor(item.primary_colour_hex),
    onPrimaryColor: hexToColor(item.on_primary_colour_hex),
  }),
];
