// An account of the account service.
import { flag, instantOrNull, integer, mapOf, type Row, table, text, textOrNull } from '../database/table';
import { isObject, type JsonObject, objectOf } from './json';

/**
 * How far the parts of a verification have come, kept together as one map in the `status` column
 * of `accounts`. The values are plain strings, so the compiler doesn't notice a comparison with a
 * misspelt status.
 */
export interface VerificationStatuses {
  current: string | null;
  personalDetails: string | null;
  addressDetails: string | null;
  selfieDocument: string | null;
  identityDocument: string | null;
  addressDocument: string | null;
}

export const accounts = table('accounts', ['id'], {
  id: text(1, 255),
  /** Empty if the account has none. */
  email: text(0, 255).unique(),
  addressId: textOrNull(0, 255),
  countryId: textOrNull(0, 8),
  avatar: textOrNull(),
  cover: textOrNull(),
  firstName: textOrNull(1, 255),
  lastName: textOrNull(1, 255),
  status: mapOf<VerificationStatuses>(),
  balance: integer(0),
  weeklyDepositLimit: integer(-1),
  isClosed: flag(),
  isExcluded: flag(),
  needsMandatoryVerification: flag(),
  bornAt: instantOrNull(),
  suspendedAt: instantOrNull(),
  suspendedUntil: instantOrNull(),
  lastVerificationCheckAt: instantOrNull(),
  statusChangedAt: instantOrNull(),
});
export type AccountRow = Row<typeof accounts>;

/**
 * Takes the account out of the reply's `data` and leaves its attributes as raw JSON for the caller
 * to convert. The id becomes text to fit the key of `accounts`: 42 gives "42". Only undefined and
 * null are refused as ids, so 0 passes as "0".
 */
export function accountOf(reply: unknown): { id: string; attributes: JsonObject } {
  const { id, attributes } = objectOf(objectOf(reply).data);
  if (id === undefined || id === null || !isObject(attributes)) throw new TypeError('The reply holds no account');
  return { id: String(id), attributes };
}
