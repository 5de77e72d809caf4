import { flag, instantOrNull, integer, type Row, table, text, textOrNull } from '../database/table';

/** The signed-in user of the account service, one row per user id, with the user's details as the sign-in reply gives them and the tokens of the session. */
export const sessions = table('sessions', ['id'], {
  id: text(1),
  countryId: textOrNull(0, 8),
  firstName: textOrNull(1, 255),
  lastName: textOrNull(1, 255),
  email: textOrNull(1, 255),
  status: text(1, 255),
  cookieToken: textOrNull(),
  headerToken: textOrNull(),
  externalHeaderToken: textOrNull(),
  selfExcluded: flag(),
  optedIn: flag(),
  needsMandatoryVerification: flag(),
  balance: integer(0),
  depositLimit: integer(0),
  expireAt: instantOrNull(),
  bornAt: instantOrNull(),
});
export type TessaryUser = Row<typeof sessions>;
