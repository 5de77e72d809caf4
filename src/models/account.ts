// An account of the account service, and how far its checks are.
import {
  type AnyTable,
  flag,
  instantOrNull,
  integer,
  mapOf,
  type Row,
  table,
  text,
  textOrNull,
} from '../database/table';
import { addresses, readAddress } from './address';
import { documents, readDocument } from './document';
import {
  ifSent,
  isObject,
  type JsonObject,
  jsonToDateTime,
  jsonToScaledInt,
  jsonToString,
  jsonToText,
  objectOf,
} from './json';
import { notificationActivations, readActivation } from './notification';
import { type Reader, readWhole, row } from './reader';

/** How far the checks of an account are. */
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
  email: text(1, 255).unique(),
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

export function readVerificationStatuses(item: JsonObject): VerificationStatuses {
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

/** The id and the attributes of the envelope in which the service sends an account. */
export function accountOf(reply: unknown): { id: string; attributes: JsonObject } {
  const { id, attributes } = objectOf(objectOf(reply).data);
  if (id === undefined || id === null || !isObject(attributes)) throw new TypeError('The reply holds no account');
  return { id: String(id), attributes };
}

/** An account with all that belongs to it, out of the whole reply. */
export const readAccount: Reader = (reply, context) => {
  const { id, attributes } = accountOf(reply);
  const { address, verification_statuses: statuses } = attributes;
  const is = (key: string, value: unknown) => ifSent(attributes[key], (sent) => sent === value);
  /** The first step of getting verified asks for those that are missing. */
  const name = (key: string) => ifSent(attributes[key], (sent) => jsonToString(sent) || null);
  const date = (key: string) => jsonToDateTime(attributes[key]);
  const account = row(
    accounts,
    {
      id,
      email: jsonToText(attributes.email),
      addressId: ifSent(address, () => (isObject(address) ? String(address.id) : null)),
      countryId: jsonToString(attributes.country_iso),
      avatar: jsonToString(attributes.avatar_image_url),
      cover: jsonToString(attributes.background_image_url),
      firstName: name('first_name'),
      lastName: name('last_name'),
      status: ifSent(statuses, () => readVerificationStatuses(objectOf(statuses))),
      balance: jsonToScaledInt(attributes.balance),
      weeklyDepositLimit: jsonToScaledInt(attributes.deposit_limit_weekly),
      isClosed: is('status', 'closed'),
      isExcluded: is('gamstop_excluded', true),
      needsMandatoryVerification: is('has_free_play_access', false),
      bornAt: date('date_of_birth'),
      suspendedAt: date('suspended_at'),
      suspendedUntil: date('suspended_until'),
      lastVerificationCheckAt: date('last_verification_check'),
      statusChangedAt: date('status_changed_at'),
    },
    { status: readVerificationStatuses({}) },
  );
  const all = (reader: Reader, items: unknown, table: AnyTable) =>
    readWhole(reader, items, context, attributes, { table });
  return [
    account,
    { table: accounts },
    ...all((item) => [row(addresses, readAddress(item, id))], address && [address], addresses),
    ...all((item) => [row(documents, readDocument(item, id))], attributes.verification_documents, documents),
    ...all(readActivation, attributes.notification_activations, notificationActivations),
  ];
};
