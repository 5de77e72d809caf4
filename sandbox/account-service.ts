// The account service: accounts with their addresses, documents, devices and money.
import {
  type AccountContext,
  accountReply,
  bodyFields,
  endSessions,
  forAccount,
  isAdult,
  newId,
  newToken,
  refuseFields,
  sendMail,
  verificationStatuses,
} from './account-answers';
import { accountSessionRoutes } from './account-session-routes';
import { pageOf, withMalformedItems } from './answers';
import type { Answer, Routes } from './http';
import { type Device, moveMoney, type VerificationDocument } from './seed/accounts';
import type { World } from './world';

/**
 * Answers the account service's requests by changing the account held in memory, and joins the
 * session routes into the same route table. Each handler gets a context from forAccount with the
 * request, the account, the service and the world. The forms collect their errors first and write
 * only if there are none, so a refused form leaves the account as it was. A withdrawal takes two
 * requests: the first stores an amount with a mailed code, the second moves the money when that
 * code comes back. Times come from world.now, so they follow the sandbox's clock.
 */
const notFound: Answer = { status: 404, body: { error: 'Not Found' } };
const noContent: Answer = { status: 204 };

/**
 * Blank means falsy: undefined, null and '' are errors, while a text of spaces passes. The result
 * is an object even without errors, so callers must count its keys instead of testing the object
 * itself.
 */
const blankErrors = (values: Record<string, unknown>, required: readonly string[]) =>
  Object.fromEntries(required.filter((key) => !values[key]).map((key) => [key, ["can't be blank"]]));

/**
 * Takes the id first and the context second. Someone else's id gets the same 404 as an unknown
 * one.
 */
const isOwnAccount = (id: string | undefined) => (context: AccountContext) => context.account.id === id;

/**
 * Serves both POST, which has no id, and PUT, which has one. An account holds a single address, so
 * a POST over an existing one replaces its values but keeps its id.
 */
function saveAddress({ request, account, service }: AccountContext): Answer {
  // The cast checks nothing at run time, hence the test for blanks below. Only address_2 may be
  // left out; it is then stored as null.
  const {
    address_1,
    address_2 = null,
    city,
    region,
    postcode,
    country,
  } = bodyFields(request, 'address') as Record<string, string>;
  const errors = blankErrors({ address_1, city, region, postcode, country }, [
    'address_1',
    'city',
    'region',
    'postcode',
    'country',
  ]);
  if (Object.keys(errors).length) return refuseFields(errors);
  const { id } = request.params;
  // Ids in paths are text, so the stored id is turned into text before the strict comparison.
  if (id && String(account.address?.id) !== id) return notFound;
  const values = { address_1, address_2, city, region, postcode, country } as NonNullable<typeof account.address>;
  account.address = { ...values, id: account.address?.id ?? newId(service) };
  return { status: id ? 200 : 201, body: account.address };
}

const pictureTypes = ['image/jpg', 'image/jpeg', 'image/gif', 'image/png'];

/**
 * Keeps at most one document for each pair of kind and side. A second upload of the same pair
 * takes the place of the first with a new id and picture, but keeps its created_at and answers 200
 * instead of 201.
 */
function saveDocument({ request, account, service, world }: AccountContext): Answer {
  if (!(request.body instanceof FormData)) return refuseFields({ verification_document: ["can't be blank"] });
  // The type test is repeated because TypeScript doesn't carry the narrowing of request.body into
  // a nested function. field('side') reads the form field verification_document[side].
  const field = (name: string) =>
    request.body instanceof FormData && request.body.get(`verification_document[${name}]`);
  // A missing field gives null and a plain text gives a string, so both fail the File test below.
  const file = field('verification_document');
  if (!(file instanceof File) || !pictureTypes.includes(file.type))
    return refuseFields({ verification_document: ['Document type must be one of image/jpg,image/gif,image/png'] });
  const [kind, side] = [String(field('kind')), String(field('side'))];
  const isSame = (one: VerificationDocument) => one.kind === kind && one.side === side;
  const earlier = account.documents.find(isSame);
  const time = new Date(world.now).toISOString();
  // This path is both the key in documentFiles and the end of the document's url, so the two have
  // to stay equal.
  const picture = `/sandbox/papers/${newToken()}`;
  service.documentFiles.set(picture, file);
  const document: VerificationDocument = {
    id: newId(service),
    verification_document_url: `http://${request.headers.host}${picture}`,
    kind,
    side,
    doc_type: String(field('doc_type')),
    country_iso: String(field('country_iso')),
    created_at: earlier?.created_at ?? time,
    updated_at: time,
    expiry_date: null,
  };
  account.documents = [...account.documents.filter((one) => !isSame(one)), document];
  return { status: earlier ? 200 : 201, body: document };
}

/**
 * Creates a device without an id in the path and updates one with it. The ping route comes here
 * too, so a ping must also send the name and the token.
 */
function saveDevice({ request, account, service, world }: AccountContext): Answer {
  const { id } = request.params;
  const sent = bodyFields(request, 'device') as Partial<Device>;
  const errors = blankErrors(sent, ['name', 'fcm_token']);
  if (Object.keys(errors).length) return refuseFields(errors);
  // Looks through all accounts, because a device may still belong to the account that used it
  // before.
  const allDevices = service.accounts.flatMap(({ devices }) => devices);
  // The device being updated is left out, or it would conflict with itself. If device 7 has token
  // T, a PUT to 7 with T passes, but a POST with T gets 409 and device 7's data.
  const tokenOwner = allDevices.find((device) => device.fcm_token === sent.fcm_token && String(device.id) !== id);
  if (tokenOwner) return { status: 409, body: { ...tokenOwner, errors: { fcm_token: ['has already been taken'] } } };
  const existing = allDevices.find((device) => String(device.id) === id);
  if (id && !existing) return notFound;
  const time = new Date(world.now).toISOString();
  // The order of the spreads matters: sent values replace stored ones, an existing created_at
  // replaces the new one, and id and updated_at come last so that a request can't set them.
  const device = {
    created_at: time,
    ...existing,
    ...sent,
    id: existing?.id ?? newId(service),
    updated_at: time,
  } as Device;
  // A device belongs only to the account that saved it last.
  for (const one of service.accounts) one.devices = one.devices.filter((other) => other.id !== device.id);
  account.devices.push(device);
  return { status: existing ? 200 : 201, body: device };
}

/**
 * Only notes the wish and mails a code; the balance stays as it is until verifyWithdrawal. A
 * second request overwrites the first, whose code then no longer works.
 */
function withdraw({ request, account, service }: AccountContext): Answer {
  const sent = bodyFields(request, 'manual_withdrawal_request');
  const amount = Number(sent.amount);
  const errors: Record<string, string[]> = blankErrors(sent, ['account_name', 'iban', 'bic_swift']);
  if (sent.password !== account.password) errors.password = ['The password is incorrect.'];
  // Written as a negation so that NaN, from a missing or unreadable amount, is refused as well.
  // With a balance of 40, 9.99 is too little, 40 passes and 40.01 is too much.
  if (!(amount >= 10)) errors.amount = ['The amount must be at least 10.'];
  else if (amount > account.balance) errors.amount = ['This is more than your balance.'];
  if (Object.keys(errors).length) return refuseFields(errors);
  // Adding the id to 100,000 gives six digits for ids below 900,000: id 57 becomes '100057'. It is
  // kept as text because the query parameter is compared strictly.
  const code = String(100_000 + newId(service));
  account.withdrawal = { amount, code };
  sendMail(service, { to: account.email, subject: 'Your withdrawal', text: `Your verification code: ${code}` });
  return noContent;
}

const CODE_EXPIRED = 10;
const WRONG_CODE = 11;

function verifyWithdrawal({ request, account, service, world }: AccountContext): Answer {
  const { withdrawal } = account;
  // A repeated code ends here too, since a successful one clears the withdrawal.
  if (!withdrawal) return { status: 422, body: { error_code: CODE_EXPIRED, error: 'Nothing is to be withdrawn' } };
  // A wrong code leaves the withdrawal in place, so the user can try again.
  if (request.query.get('code') !== withdrawal.code)
    return { status: 422, body: { error_code: WRONG_CODE, error: 'This is not the code that we sent.' } };
  account.withdrawal = null;
  // Money that leaves is booked as a negative amount: a withdrawal of 30 becomes a change of -30.
  moveMoney(account, {
    id: newId(service),
    amount: -withdrawal.amount,
    balance_type: 'withdrawal',
    status: 'pending',
    description: 'Withdrawal to a bank account',
    time: world.now,
  });
  return noContent;
}

/**
 * Fixed paths such as accounts/close also fit the pattern accounts/:id and stand before it here.
 * Keep that order when adding routes.
 */
export const accountService: Routes<World> = {
  ...accountSessionRoutes,
  'PUT /account/api/v1/accounts/close': forAccount(({ account, world }) => {
    // The account stays in the list, so its address remains taken for sign-ups and signInRefusal
    // can answer that it is closed.
    account.status = 'closed';
    endSessions(world, account);
    return noContent;
  }),
  'PUT /account/api/v1/accounts/suspend': forAccount(({ request, account, world }) => {
    // The appended Z makes the sent time count as UTC. A missing or unreadable time gives NaN,
    // which the negated comparison below refuses.
    const until = Date.parse(`${bodyFields(request, 'user').suspended_until}Z`);
    if (!(until > world.now)) return refuseFields({ suspended_until: ['must be in the future'] });
    account.suspended_at = new Date(world.now).toISOString();
    account.suspended_until = new Date(until).toISOString();
    endSessions(world, account);
    return noContent;
  }),
  'GET /account/api/v1/accounts/:id': forAccount((context) =>
    isOwnAccount(context.request.params.id)(context) ? accountReply(context.account, context.world.now) : notFound,
  ),
  'PUT /account/api/v1/accounts/:id': forAccount((context) => {
    const { request, account, world } = context;
    if (!isOwnAccount(request.params.id)(context)) return notFound;
    const { first_name, last_name, date_of_birth } = bodyFields(request, 'user') as Record<string, string>;
    const errors: Record<string, string[]> = blankErrors({ first_name, last_name }, ['first_name', 'last_name']);
    if (!isAdult(date_of_birth, world.now)) errors.date_of_birth = ['must be at least 18 years ago'];
    if (Object.keys(errors).length) return refuseFields(errors);
    // Copies just these three fields, so other values in the request, such as a balance, never
    // reach the account.
    Object.assign(account, { first_name, last_name, date_of_birth });
    return accountReply(account, world.now);
  }),
  'POST /account/api/v1/addresses': forAccount(saveAddress),
  'PUT /account/api/v1/addresses/:id': forAccount(saveAddress),

  'POST /account/api/v1/verifications': forAccount(({ account, world }) => {
    // A verified account stays verified when it submits again; only the time of submission
    // changes.
    if (account.verification !== 'verified') account.verification = 'submitted';
    account.submittedAt = world.now;
    return noContent;
  }),
  'GET /account/api/v1/verifications/current': forAccount(({ account, world }) => ({
    body: { requires_session_refresh: false, verification_statuses: verificationStatuses(account, world.now) },
  })),
  'POST /account/api/v1/verification_documents': forAccount(saveDocument),
  'PUT /account/api/v1/verification_documents/:kind': forAccount(saveDocument),

  'GET /account/api/v1/devices': forAccount(({ account }) => ({ body: withMalformedItems(account.devices) })),
  'POST /account/api/v1/devices': forAccount(saveDevice),
  'PUT /account/api/v1/devices/:id': forAccount(saveDevice),
  'PUT /account/api/v1/devices/:id/ping': forAccount(saveDevice),
  'DELETE /account/api/v1/devices/:id': forAccount(({ request, account }) => {
    const rest = account.devices.filter(({ id }) => String(id) !== request.params.id);
    // An unchanged length means that no device had this id. Another account's device counts as not
    // found.
    if (rest.length === account.devices.length) return notFound;
    account.devices = rest;
    return noContent;
  }),

  'GET /account/api/v1/notification_permissions': forAccount(({ account }) => ({
    body: account.permissions.map((permission_type) => ({
      notification_type_identifier: permission_type.split('_')[0],
      permission_type,
    })),
  })),
  'PUT /account/api/v1/notification_activations': forAccount(({ request, account }) => {
    const activation = account.activations.find((one) => one.application_uid === request.query.get('application_uid'));
    if (!activation) return notFound;
    // Only the exact text 'true' switches on; a missing value switches off.
    activation.isActive = request.query.get('active') === 'true';
    return noContent;
  }),

  'GET /account/api/v1/balance_changes': forAccount(({ request: { query }, account: { changes } }) => ({
    body: {
      data: withMalformedItems(pageOf(changes, query)),
      meta: {
        page: Number(query.get('page') ?? 1),
        total_pages: Math.ceil(changes.length / Number(query.get('per_page') ?? 25)),
        total_items: changes.length,
      },
    },
  })),
  'POST /account/api/v1/manual_withdrawal_requests': forAccount(withdraw),
  'PUT /account/api/v1/manual_withdrawal_requests/verify': forAccount(verifyWithdrawal),
};
