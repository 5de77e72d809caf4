// What the account service's routes share: a request's account, the reply with an account, mails and refusals.
import type { Answer, SandboxRequest } from './http';
import type { Account, AccountWorld, Mail } from './seed/accounts';
import type { World } from './world';

/** Refuses a form with messages for its fields. */
export const refuseFields = (errors: Record<string, string[]>, status = 422): Answer => ({ status, body: { errors } });

/**
 * The same answer for a missing, unknown or expired token.
 */
const unauthorized: Answer = { status: 401, body: { message: 'You need to sign in' } };

type Route = (request: SandboxRequest, world: World) => Answer | Promise<Answer>;

export interface AccountContext {
  request: SandboxRequest;
  account: Account;
  service: AccountWorld;
  world: World;
}

/** The account of a token. Undefined if the token is unknown or has expired. */
export function accountByToken(token: string, { accountService, tokenEnds, now }: World): Account | undefined {
  // A token without an end counts as ending now, and now is not before now, so it stays valid. One
  // with an end is still valid in that very millisecond.
  if ((tokenEnds.get(token) ?? now) < now) return undefined;
  // An unknown token gives undefined, which matches no account's id.
  const id = accountService.tokens.get(token);
  return accountService.accounts.find((account) => account.id === id);
}

/** Refuses anonymous requests. */
export const forAccount =
  (answer: (context: AccountContext) => Answer | Promise<Answer>): Route =>
  (request, world) => {
    // The header is the bare token, without a scheme in front. A missing header becomes the text
    // "undefined", which is no known token, and so is refused.
    const account = accountByToken(String(request.headers.authorization), world);
    return account ? answer({ request, account, service: world.accountService, world }) : unauthorized;
  };

/** The map under a key of the body, or the body itself. */
export function bodyFields({ body }: SandboxRequest, key?: string): Record<string, unknown> {
  // A missing body or plain text counts as an empty map, so routes can read fields without
  // checking first. The values remain unknown and have to be checked by the route.
  const whole = (typeof body === 'object' && body !== null ? body : {}) as Record<string, unknown>;
  return key ? ((whole[key] ?? {}) as Record<string, unknown>) : whole;
}

/**
 * Counts up before returning: after 7 the next id is 8, and 8 is stored as the last one.
 */
export const newId = (service: AccountWorld) => ++service.lastId;
export const newToken = () => crypto.randomUUID();

/**
 * Adds a token without touching earlier ones, so an account can be signed in on several devices.
 * No end is set here, so the token does not expire by itself.
 */
export function openAccountSession(service: AccountWorld, account: Account): string {
  const token = `jwt-${newToken()}`;
  service.tokens.set(token, account.id);
  return token;
}

export const isAdult = (born: unknown, now: number) => {
  // The day of the 18th birthday counts, from midnight UTC. Someone born on 29 February 2008 comes
  // of age on 1 March 2026, as 2026 has no such day. A missing or unreadable date gives NaN, and
  // the comparison is then false.
  const day = new Date(String(born));
  day.setUTCFullYear(day.getUTCFullYear() + 18);
  return day.getTime() <= now;
};

/** Signs a closed or suspended account out everywhere, also at the game back end. */
export function endSessions({ accountService, tokens }: World, { id }: Account) {
  // Both maps lead from a token to its owner's id. Deleting from a map while looping over it is
  // allowed in JavaScript and skips no other entry.
  for (const sessions of [accountService.tokens, tokens])
    for (const [token, owner] of sessions) if (owner === id) sessions.delete(token);
}

/** Checking the documents takes a minute. */
const CHECK_MS = 60_000;
const documentKinds = ['selfie', 'identity', 'address'];

/**
 * There is no timer: the check is decided when someone asks for the result after the minute is
 * over, and is then stored in the account. Reading the statuses can therefore change the account.
 */
export function verificationStatuses(account: Account, now: number) {
  const { documents, address } = account;
  if (account.verification === 'submitted' && now >= account.submittedAt + CHECK_MS) {
    // Needs an address and at least one document of each kind; several of the same kind don't make
    // up for a missing one.
    const isComplete = address && documentKinds.every((kind) => documents.some((document) => document.kind === kind));
    account.verification = isComplete ? 'verified' : 'rejected';
  }
  // Read after the step above, which may just have changed it.
  const { verification } = account;
  const isRejected = verification === 'rejected';
  // After a rejection, the parts show what was lacking: with an address and a selfie but no
  // identity document, those two are "verified" and the identity is "rejected". Otherwise a
  // provided part shares the status of the whole, and a missing one is "unverified".
  const statusOf = (isProvided: boolean) => {
    if (isRejected) return isProvided ? 'verified' : 'rejected';
    return isProvided ? verification : 'unverified';
  };
  // A verified account counts as having all documents, even if none are stored for it.
  const hasDocument = (kind: string) =>
    documents.some((document) => document.kind === kind) || verification === 'verified';
  return {
    verification_status: verification,
    personal_details_verification_status: statusOf(true),
    address_details_verification_status: statusOf(address !== null),
    selfie_verification_status: statusOf(hasDocument('selfie')),
    identity_verification_status: statusOf(hasDocument('identity')),
    address_verification_status: statusOf(hasDocument('address')),
  };
}

/** Some accounts have to be verified first. */
export const mayPlay = (account: Account, now: number) =>
  !account.needsVerification || verificationStatuses(account, now).verification_status === 'verified';

/** An account as it is sent. `jwt` is the token, if the reply signs the user in. */
export const accountReply = (account: Account, now: number, jwt?: string): Answer => ({
  body: {
    data: {
      id: account.id,
      attributes: {
        jwt,
        email: account.email,
        first_name: account.first_name,
        last_name: account.last_name,
        date_of_birth: account.date_of_birth,
        country_iso: account.country_iso,
        sign_in_country_iso: account.country_iso,
        status: account.status,
        suspended_at: account.suspended_at,
        suspended_until: account.suspended_until,
        balance: account.balance.toFixed(2),
        deposit_limit_weekly: 100,
        gamstop_excluded: false,
        has_free_play_access: mayPlay(account, now),
        last_verification_check: null,
        status_changed_at: null,
        avatar_image_url: null,
        background_image_url: null,
        verification_statuses: verificationStatuses(account, now),
        address: account.address,
        verification_documents: account.documents,
        notification_activations: account.activations.map(({ isActive, ...application }) => ({
          ...application,
          notifications_enabled: isActive,
          application_hidden: false,
        })),
      },
    },
  },
});

/**
 * Puts the newest mail first, where the journeys look for it. `void` drops the new length that
 * `unshift` returns.
 */
export const sendMail = (service: AccountWorld, mail: Mail) => void service.mails.unshift(mail);

/** Sends a mail with a link into the app that made the request. */
export function sendLink(
  service: AccountWorld,
  { headers }: SandboxRequest,
  account: Account,
  purpose: 'confirm' | 'reset',
) {
  const token = newToken();
  // Stores what the link is for and that it is unused, so that the token alone identifies the
  // account and the purpose.
  service.links.set(token, { accountId: account.id, use: purpose, isUsed: false });
  const [page, subject] =
    purpose === 'confirm' ? ['verify-email', 'Confirm your e-mail address'] : ['reset-password', 'Set a new password'];
  // Uses the host of the request, so the link leads back to the address under which the app was
  // opened, whatever the port.
  const link = `http://${headers.host}/#/${page}/${token}`;
  sendMail(service, { to: account.email, subject, text: `${subject}: ${link}`, link });
}

/**
 * Returns undefined if all is well, otherwise messages by field in the form that `refuseFields`
 * takes. Only one problem is reported at a time, the length first.
 */
export function passwordErrors(password: unknown, confirmation: unknown): Record<string, string[]> | undefined {
  // Both limits are included: 7 characters are refused, 8 and 50 accepted, 51 refused. The type is
  // checked first, since the value comes unchecked from a request.
  if (typeof password !== 'string' || password.length < 8 || password.length > 50)
    return { password: ['must have 8 to 50 characters'] };
  // A missing confirmation is undefined and so differs from any password that got this far.
  return password === confirmation ? undefined : { password_confirmation: ["doesn't match the password"] };
}
