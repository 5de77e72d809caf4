import { colorOrNull, flag, type Row, table, text, textOrNull } from '../database/table';

/** One row per team of a competition's season. */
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
