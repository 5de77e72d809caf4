import { flag, instantOrNull, integer, mapOf, type NewRow, type Row, table, text, textOrNull } from '../database/table';
import { addresses, readAddress } from './address';
import { documents, readDocument } from './document';
import { isObject, type JsonObject, jsonToDateTime, jsonToScaledInt, jsonToString, objectOf, objectsOf } from './json';
import { notificationActivations, readActivation } from './notification';
import { type RowWrite, row } from './reader';

/** How far the checks of an account are. */
export interface VerificationStatuses {
  current: string | null;
  personalDetails: string | null;
  addressDetails: string | null;
  selfieDocument: string | null;
  identityDocument: string | null;
  addressDocument: string | null;
}

/** One row per account of the account service, as read with its includes. */
export const accounts = table('accounts', ['id'], {
  id: text(1, 255),
  email: text(1, 255).unique(),
  addressId: textOrNull(0, 255),
  countryId: textOrNull(0, 8),
  avatar: textOrNull(),
  cover: textOrNull(),
  firstName: text(1, 255),
  lastName: text(1, 255),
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

/** An account with all that belongs to it. */
export function readAccount(reply: unknown): RowWrite[] {
  const { id, attributes } = accountOf(reply);
  const { address, verification_documents, notification_activations } = attributes;
  if (!Array.isArray(verification_documents) || !Array.isArray(notification_activations))
    throw new TypeError('The account comes without its documents or activations');
  const date = (key: string) => jsonToDateTime(attributes[key]) ?? null;
  const account: Partial<NewRow<typeof accounts>> = {
    id,
    email: jsonToString(attributes.email) ?? undefined,
    addressId: isObject(address) ? String(address.id) : null,
    countryId: jsonToString(attributes.country_iso),
    avatar: jsonToString(attributes.avatar_image_url),
    cover: jsonToString(attributes.background_image_url),
    firstName: jsonToString(attributes.first_name) ?? undefined,
    lastName: jsonToString(attributes.last_name) ?? undefined,
    status: readVerificationStatuses(objectOf(attributes.verification_statuses)),
    balance: jsonToScaledInt(attributes.balance),
    weeklyDepositLimit: jsonToScaledInt(attributes.deposit_limit_weekly),
    isClosed: attributes.status === 'closed',
    isExcluded: attributes.gamstop_excluded === true,
    needsMandatoryVerification: attributes.has_free_play_access === false,
    bornAt: date('date_of_birth'),
    suspendedAt: date('suspended_at'),
    suspendedUntil: date('suspended_until'),
    lastVerificationCheckAt: date('last_verification_check'),
    statusChangedAt: date('status_changed_at'),
  };
  return [
    row(accounts, account),
    ...(isObject(address) ? [row(addresses, readAddress(address, id))] : []),
    ...objectsOf(verification_documents).map((item) => row(documents, readDocument(item, id))),
    ...objectsOf(notification_activations).map((item) => row(notificationActivations, readActivation(item))),
  ];
}
