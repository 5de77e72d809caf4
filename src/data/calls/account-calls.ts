// Every request to the account service.

import { type AddressForm, addressToJson, readAddress } from '../../models/address';
import { type DeviceForm, deviceToJson, readDevice } from '../../models/device';
import { readDocument } from '../../models/document';
import { objectOf, requiredText } from '../../models/json';
import { readVerificationStatuses } from '../../models/read-account';
import { readEach } from '../../models/reader';
import { readTransactions } from '../../models/transaction';
import { accountFailures } from '../../shared/errors';
import type { ErrorReader } from '../remote';
import { constantError, unknownError } from './account-errors';
import { call, firstAccountCalls, wholeReply } from './first-account-calls';
import {
  documentUploadError,
  FcmTokenTakenException,
  refusedFields,
  withdrawalCodeError,
  withdrawalError,
} from './form-errors';
import { itemsOf } from './game-call';

/** For results that aren't stored in the database, where each read decides when to refetch. */
const CACHE_SECONDS = 300;
/**
 * Part of the query, and so of the URL under which `AccountClient` caches each page.
 */
const PAGE_SIZE = 20;

export interface Details {
  firstName: string;
  lastName: string;
  /** A day such as "1990-05-31". */
  bornAt: string | null;
}

export interface PasswordChange {
  currentPassword: string;
  newPassword: string;
  newPasswordConfirmation: string;
}

/** What a document proves. */
export type DocumentKind = 'selfie' | 'identity' | 'address';
export type DocumentSide = 'front' | 'back';

export interface DocumentUpload {
  file: Blob;
  fileName: string;
  /**
   * When a document is replaced, this is also the last part of the request's path.
   */
  kind: DocumentKind;
  type: string;
  side: DocumentSide;
  countryId: string;
}

export interface WithdrawalRequest {
  /** In hundredths. */
  amount: number;
  password: string;
  accountName: string;
  iban: string;
  bicSwift: string;
}

/**
 * The fields are nested by name, so `side` is sent as `verification_document[side]`. The file has
 * the same word inside and outside the brackets.
 */
function documentForm({ file, fileName, kind, type, side, countryId }: DocumentUpload): FormData {
  const form = new FormData();
  const fields = { country_iso: countryId, side, doc_type: type, kind };
  for (const [name, value] of Object.entries(fields)) form.append(`verification_document[${name}]`, value);
  form.append('verification_document[verification_document]', file, fileName);
  return form;
}

/**
 * If the push token belongs to another registration, the refusal itself describes a device. It is
 * read as the current one and handed to the caller inside the exception.
 */
const deviceError =
  (userId: string): ErrorReader =>
  (body, status) => {
    // The key alone decides, whatever its messages are. A 409 about something else is an unknown
    // error like other refusals.
    const isTaken = status === 409 && 'fcm_token' in objectOf(body.errors);
    return isTaken
      ? new FcmTokenTakenException(readDevice(body, userId, true))
      : unknownError('StoreDevice')(body, status);
  };

/**
 * These functions only describe requests; nothing is sent until `AccountClient.call` gets the
 * description. Without `read`, the result is undefined. An answer to a verb other than get also
 * clears the client's cache. The requests added below aren't anonymous, so a 401 becomes an
 * "Unauthorized" error before their own `readError` is asked.
 */
export const accountCalls = {
  ...firstAccountCalls,

  account: (id: string) => call({ path: ['accounts', id], read: wholeReply, readError: unknownError('Account') }),
  saveDetails: (id: string, { firstName, lastName, bornAt }: Details) =>
    call({
      verb: 'put',
      path: ['accounts', id],
      body: { user: { first_name: firstName, last_name: lastName, date_of_birth: bornAt } },
      read: wholeReply,
      readError: refusedFields({ first_name: 'firstName', last_name: 'lastName', date_of_birth: 'bornAt' }),
    }),
  // A refusal counts as a wrong current password without a look at its body. Exceptions are a 401,
  // a 429 and statuses from 500, which say nothing about the password and become an
  // `AdapterError`.
  changePassword: ({ currentPassword, newPassword, newPasswordConfirmation }: PasswordChange) =>
    call({
      verb: 'put',
      path: ['accounts', 'change_password'],
      body: {
        new_password: newPassword,
        old_password: currentPassword,
        password_confirmation: newPasswordConfirmation,
      },
      readError: constantError(accountFailures.wrongPassword, { current_password: ['The password is incorrect.'] }),
    }),
  // No form shows a refusal of this, so its body is ignored and the caller gets the same error
  // code whatever the reason.
  closeAccount: () => call({ verb: 'put', path: ['accounts', 'close'], readError: unknownError('CloseAccount') }),
  /** The service expects a UTC time without a time zone. */
  suspendAccount: (until: Date) =>
    call({
      verb: 'put',
      path: ['accounts', 'suspend'],
      body: { user: { suspended_until: until.toISOString().replace('Z', '') } },
      readError: unknownError('SuspendAccount'),
    }),
  // The `id` decides between changing and creating: with one, the address is put under its own
  // path, otherwise it is posted. The body is built the same way for both.
  saveAddress: (address: AddressForm, accountId: string) =>
    call({
      verb: address.id ? 'put' : 'post',
      path: ['addresses', address.id],
      body: { address: addressToJson(address, accountId) },
      // What the answer leaves out is as it was sent.
      read: (body) => {
        // Later entries win: what was sent comes first, then the answer, then the id. A new
        // address gets its id from the answer; a changed one keeps its own if the answer has none.
        const returned = objectOf(body);
        return readAddress(
          { ...addressToJson(address, accountId), ...returned, id: returned.id ?? address.id },
          accountId,
        );
      },
      readError: refusedFields({ address_1: 'line1', address_2: 'line2' }),
    }),

  // Has no `cacheSeconds`, so each call asks the service again and a change of status shows at
  // once.
  verificationStatuses: () =>
    call({
      path: ['verifications', 'current'],
      read: (body) => readVerificationStatuses(objectOf(objectOf(body).verification_statuses)),
      readError: unknownError('AccountStatus'),
    }),
  submitVerification: () => call({ verb: 'post', path: ['verifications'], readError: unknownError('VerifyAccount') }),
  /** `isNew` if the account has no document of this side and kind. */
  uploadDocument: (upload: DocumentUpload, accountId: string, isNew: boolean) =>
    call({
      verb: isNew ? 'post' : 'put',
      path: ['verification_documents', isNew ? undefined : upload.kind],
      body: documentForm(upload),
      read: (body) => readDocument(objectOf(body), accountId),
      readError: documentUploadError,
    }),

  devices: () =>
    call({
      path: ['devices'],
      read: wholeReply,
      readError: unknownError('FetchDevices'),
    }),
  /** With `isPing`, only reports that a registered device is still in use. */
  saveDevice: (device: DeviceForm & { id?: string; isCurrent: boolean }, userId: string, isPing = false) =>
    call({
      verb: device.id ? 'put' : 'post',
      path: ['devices', device.id, isPing ? 'ping' : undefined],
      body: { device: deviceToJson(device, isPing) },
      // As in `saveAddress`, the answer is laid over what was sent. For a new device `device.id`
      // is undefined, so the id has to come from the answer. Whether the device is the current one
      // is known only here, so it is passed on separately.
      read: (body) =>
        readDevice({ ...deviceToJson(device, isPing), id: device.id, ...objectOf(body) }, userId, device.isCurrent),
      readError: deviceError(userId),
    }),

  notificationPermissions: () =>
    call({
      path: ['notification_permissions'],
      // Gives one flat list of names without duplicates, in the order of their first appearance. A
      // reply without items gives an empty list.
      read: (body, onMalformedItem) => {
        // An item stands for one or two names. With the identifier "a" and the permission type "b"
        // it gives ["a", "b"], and with an empty or missing permission type just ["a"].
        const namesOf = (item: unknown) => {
          const { permission_type, ...rest } = objectOf(item);
          const type = requiredText(rest, 'notification_type_identifier');
          return permission_type ? [type, String(permission_type)] : [type];
        };
        // `flat` joins the names of all items before the set drops repeats: [["a", "b"], ["a",
        // "c"]] becomes ["a", "b", "c"].
        return [...new Set(readEach(itemsOf({}, body) ?? [], onMalformedItem, namesOf).flat())];
      },
      readError: unknownError('FetchNotificationPermissions'),
    }),
  setNotificationActivation: ({ appUuid, isActive }: { appUuid: string; isActive: boolean }) =>
    call({
      verb: 'put',
      path: ['notification_activations'],
      query: { active: isActive, application_uid: appUuid },
      readError: unknownError('StoreNotificationActivation'),
    }),

  /** With another `balance`, there are new transactions, so the cached ones aren't used. */
  transactions: (page: number, balance?: number) =>
    call({
      path: ['balance_changes'],
      query: { page, per_page: PAGE_SIZE },
      // The client caches what this returns, not the raw reply. If page 1 was cached with a
      // balance of 5000 and is asked for with 4500 ten seconds later, the versions differ and it
      // is fetched again. Without a balance on both occasions, only the time limit counts.
      read: (body, onMalformedItem) => readTransactions(objectOf(body), onMalformedItem),
      readError: unknownError('ListingTransactions'),
      cacheSeconds: CACHE_SECONDS,
      cacheVersion: balance,
    }),
  // The service takes whole units with decimals, so an amount of 1250 is sent as 12.5. Callers
  // must pass hundredths, or the sum is wrong by a factor of 100.
  withdraw: ({ amount, password, accountName, iban, bicSwift }: WithdrawalRequest) =>
    call({
      verb: 'post',
      path: ['manual_withdrawal_requests'],
      body: {
        manual_withdrawal_request: {
          amount: amount / 100,
          password,
          account_name: accountName,
          iban,
          bic_swift: bicSwift,
        },
      },
      readError: withdrawalError,
    }),
  // The code travels in the query, and there is no body. As this is a put, its answer clears the
  // cache, so transactions listed afterwards are fetched anew.
  verifyWithdrawal: (code: string) =>
    call({
      verb: 'put',
      path: ['manual_withdrawal_requests', 'verify'],
      query: { code },
      isSlow: true, // after a timeout, nothing shows whether the money was paid
      readError: withdrawalCodeError,
    }),
};
