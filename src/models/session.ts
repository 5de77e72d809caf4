import { flag, instantOrNull, integer, type NewRow, type Row, table, text, textOrNull } from '../database/table';
import { accountOf } from './account';
import { ifSent, type JsonObject, jsonToBoolean, jsonToDay, jsonToScaledInt, jsonToString, objectOf } from './json';

/** The signed-in user of the account service, as the sign-in reply has it. The columns for tokens are empty: the secret store has those. */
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

/** "suspended" comes before any other status. An open account has the status of its verification. */
function readAccountStatus({ suspended_at, status, verification_statuses }: JsonObject): string {
  if (suspended_at) return 'suspended';
  const shownStatus = status === 'open' ? objectOf(verification_statuses).verification_status : status;
  return jsonToString(shownStatus) ?? 'unverified';
}

/** What the game back end needs to open a session for the user. */
export const sessionUserToJson = ({ bornAt, email, firstName, lastName }: Partial<NewRow<typeof sessions>>) => ({
  user: {
    date_of_birth: bornAt?.toISOString() ?? null,
    email: email?.toLowerCase() ?? null,
    first_name: firstName ?? null,
    last_name: lastName ?? null,
  },
});

/** The user in the reply to a sign-in or a renewal. Fields that weren't sent are undefined, and keep their stored values. */
export function readAccountUser(reply: unknown) {
  const { id, attributes } = accountOf(reply);
  const text = (key: string) => ifSent(attributes[key], (sent) => jsonToString(sent) || null);
  const flagEquals = (key: string, expected: boolean) =>
    ifSent(attributes[key], (sent) => jsonToBoolean(sent) === expected);
  return {
    id,
    countryId: text('sign_in_country_iso') ?? text('country_iso'),
    firstName: text('first_name'),
    lastName: text('last_name'),
    email: text('email'),
    status: ifSent(attributes.suspended_at || attributes.status, () => readAccountStatus(attributes)),
    selfExcluded: flagEquals('gamstop_excluded', true),
    needsMandatoryVerification: flagEquals('has_free_play_access', false),
    balance: jsonToScaledInt(attributes.balance),
    depositLimit: jsonToScaledInt(attributes.deposit_limit_weekly, 0, 1), // not in hundredths: stored as it was sent
    bornAt: jsonToDay(attributes.date_of_birth),
  };
}
