import { flag, type Row, table, text, textOrNull, texts } from '../database/table';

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
