// Reads an account with its address, documents and notification settings.
import { eq } from 'drizzle-orm';
import type { AnyTable } from '../database/table';
import { accountOf, accounts, type VerificationStatuses } from './account';
import { addresses, readAddress } from './address';
import { documents, readDocument } from './document';
import {
  ifSent,
  isObject,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToDay,
  jsonToNonNullString,
  jsonToScaledInt,
  jsonToString,
  objectOf,
} from './json';
import { notificationActivations, readActivation } from './notification';
import { cachedRows, type Reader, readAndReplace, row } from './reader';

export function readVerificationStatuses(item: JsonObject): VerificationStatuses {
  // The key is a prefix before "verification_status": "selfie_" reads
  // `selfie_verification_status`, and the empty prefix reads the status of the account itself. A
  // missing status becomes null, so even an empty item gives an object with every key, which is
  // what a new account begins with.
  const status = (key: string) => jsonToString(item[`${key}verification_status`]) ?? null;
  return {
    current: status(''),
    personalDetails: status('personal_details_'),
    addressDetails: status('address_details_'),
    selfieDocument: status('selfie_'),
    identityDocument: status('identity_'),
    addressDocument: status('address_'),
  };
}

/** Takes the whole reply as its item. */
export const readAccount: Reader = (reply, context) => {
  const { id, attributes } = accountOf(reply);
  const { address, verification_statuses: statuses } = attributes;
  // An address may come without an id. The cached id then stands in, both in the account's
  // `addressId` and in the address row below, so that the two still refer to the same address.
  const [cachedAddress] = cachedRows(context, addresses, (addressRow) => eq(addressRow.accountId, id));
  // Gives undefined, not false, for a key that wasn't sent, so that a partial reply doesn't decide
  // the flag. With `has_free_play_access` the meaning is turned round: false makes
  // `needsMandatoryVerification` true.
  const flagEquals = (key: string, expected: boolean) =>
    ifSent(attributes[key], (sent) => jsonToBoolean(sent) === expected);
  /** Null if empty, so that the first step of the verification asks for it. */
  const name = (key: string) => ifSent(attributes[key], (sent) => jsonToString(sent) || null);
  const date = (key: string) => jsonToDateTime(attributes[key]);
  // `addressId` has three outcomes: undefined if no address was sent, null if what was sent isn't
  // an object, and otherwise the sent or cached id. The statuses are written as a whole, so a
  // status missing from a sent object becomes null and doesn't keep its earlier value.
  const account = row(
    accounts,
    {
      id,
      email: ifSent(attributes.email, (email) => jsonToString(email) ?? ''),
      addressId: ifSent(address, () =>
        isObject(address) ? (jsonToNonNullString(address.id) ?? cachedAddress?.id ?? null) : null,
      ),
      countryId: jsonToString(attributes.country_iso),
      avatar: jsonToString(attributes.avatar_image_url),
      cover: jsonToString(attributes.background_image_url),
      firstName: name('first_name'),
      lastName: name('last_name'),
      status: ifSent(statuses, () => readVerificationStatuses(objectOf(statuses))),
      balance: jsonToScaledInt(attributes.balance),
      weeklyDepositLimit: jsonToScaledInt(attributes.deposit_limit_weekly),
      isClosed: ifSent(attributes.status, (sent) => sent === 'closed'),
      isExcluded: flagEquals('gamstop_excluded', true),
      needsMandatoryVerification: flagEquals('has_free_play_access', false),
      bornAt: jsonToDay(attributes.date_of_birth),
      suspendedAt: date('suspended_at'),
      suspendedUntil: date('suspended_until'),
      lastVerificationCheckAt: date('last_verification_check'),
      statusChangedAt: date('status_changed_at'),
    },
    { email: '', status: readVerificationStatuses({}) },
  );
  // No `where` narrows the replacement, so it concerns the table as a whole and not only the rows
  // of this account.
  const readList = (reader: Reader, items: unknown, table: AnyTable) =>
    readAndReplace(reader, items, context, attributes, { table });
  // The single address is wrapped in a list to go through the same path as the documents. `address
  // &&` keeps a missing address from becoming a list with one undefined item.
  return [
    account,
    { table: accounts }, // deletes all other accounts
    ...readList(
      (item) => [row(addresses, readAddress({ id: cachedAddress?.id, ...item }, id))],
      address && [address],
      addresses,
    ),
    ...readList((item) => [row(documents, readDocument(item, id))], attributes.verification_documents, documents),
    ...readList(readActivation, attributes.notification_activations, notificationActivations),
  ];
};
