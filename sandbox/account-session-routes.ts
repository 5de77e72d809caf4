// Sessions at the account service: signing in and up, links from mails, passwords.
import {
  accountReply,
  bodyFields,
  forAccount,
  isAdult,
  newId,
  openAccountSession,
  passwordErrors,
  refuseFields,
  sendLink,
} from './account-answers';
import type { Answer, Routes } from './http';
import { type Account, type AccountWorld, moveMoney, newAccount } from './seed/accounts';
import type { World } from './world';

/**
 * Signs users in by password, operator token or confirmation link, renews their tokens, and
 * handles sign-up and passwords. Before a sign-in opens a session, signInRefusal must find nothing
 * against the account. Links for confirming and resetting are sent in one request and looked up by
 * their token in service.links in a later one, which marks them as used. Sign-up opens no session
 * itself; following the confirmation link does.
 */
const wrongCredentials: Answer = { status: 401, body: { message: 'Invalid email or password' } };
const UNCONFIRMED = 1;

/** An old token still works for so long after its renewal: the answer with the new one may have been lost. */
const TOKEN_GRACE_MS = 600_000;

/**
 * Only the given text is trimmed and put in lower case, so stored addresses must already have that
 * form to be found. A missing address becomes the text 'undefined' and matches no normal account.
 */
const accountByEmail = ({ accounts }: AccountWorld, email: unknown) =>
  accounts.find((account) => account.email === String(email).trim().toLowerCase());

/** Why an account may not sign in. A suspension that has passed is lifted. */
function signInRefusal(account: Account, now: number): Answer | undefined {
  // Read before the reset below, because the refusal reports both times.
  const { suspended_at, suspended_until } = account;
  // The order decides which reason the user sees: closed comes before suspended, and suspended
  // before unconfirmed.
  if (account.status === 'closed') return { status: 403, body: { status: 'closed' } };
  // A suspension that ends exactly now is already over.
  if (suspended_until && Date.parse(suspended_until) > now)
    return { status: 403, body: { status: 'suspended', suspended_at, suspended_until } };
  account.suspended_at = account.suspended_until = null;
  // Undefined means that sign-in may go on; callers continue with ?? and open the session.
  if (account.isConfirmed) return undefined;
  return { status: 422, body: { error_code: UNCONFIRMED, error: 'Confirm your e-mail address first' } };
}

function signUpErrors(service: AccountWorld, user: Record<string, unknown>, now: number) {
  const isName = (name: unknown) => typeof name === 'string' && name.length >= 2 && name.length <= 50;
  // Sign-up has no second password field, so the password serves as its own confirmation.
  // Spreading undefined adds nothing when the password is fine.
  const errors: Record<string, string[]> = { ...passwordErrors(user.password, user.password) };
  // Asks whether the address is taken only if it has the right form, so this field gets one
  // message at most.
  if (!/^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(String(user.email))) errors.email = ['is not an e-mail address'];
  else if (accountByEmail(service, user.email)) errors.email = ['has already been taken'];
  for (const name of ['first_name', 'last_name']) if (!isName(user[name])) errors[name] = ['must have 2 to 50 letters'];
  if (!isAdult(user.date_of_birth, now)) errors.date_of_birth = ['must be at least 18 years ago'];
  // Gives undefined instead of an empty object, so that the caller can simply test the result.
  return Object.keys(errors).length ? errors : undefined;
}

export const accountSessionRoutes: Routes<World> = {
  'POST /account/api/v1/sessions': (request, { accountService: service, now }) => {
    const { email, password } = bodyFields(request, 'user');
    const account = accountByEmail(service, email);
    // The second test is needed: without an account the left side is undefined, which equals a
    // password that was not sent. An unknown address and a wrong password get the same answer.
    if (account?.password !== password || !account) return wrongCredentials;
    // The right side of ?? runs only without a refusal, so a refused sign-in creates no token.
    return signInRefusal(account, now) ?? accountReply(account, now, openAccountSession(service, account));
  },
  'POST /account/api/v1/sessions/operator': ({ headers }, { accountService: service, now }) => {
    // A host app signs its user in by a token, which contains the account's id.
    const account = service.accounts.find(({ id }) => headers['x-operator-jwt'] === `operator-${id}`);
    if (!account) return { status: 401, body: { errors: [{ detail: 'The token has expired' }] } };
    return signInRefusal(account, now) ?? accountReply(account, now, openAccountSession(service, account));
  },
  'POST /account/api/v1/sessions/refresh': forAccount(({ request, account, service, world }) => {
    const oldToken = String(request.headers.authorization);
    const newToken = openAccountSession(service, account);
    // Taking the smaller time keeps a repeated renewal from extending the old token. Renewed at
    // second 0, it ends at 600; renewed again at 300, it still ends at 600, not 900. A token
    // without an end counts as infinite.
    world.tokenEnds.set(
      oldToken,
      Math.min(world.now + TOKEN_GRACE_MS, world.tokenEnds.get(oldToken) ?? Number.POSITIVE_INFINITY),
    );
    // The new token takes over the game session. The old entry stays, as the old token may still
    // be in use during its grace period.
    const gameToken = world.gameTokens.get(oldToken);
    if (gameToken) world.gameTokens.set(newToken, gameToken);
    return accountReply(account, world.now, newToken);
  }),
  'POST /account/api/v1/accounts': (request, { accountService: service, now }) => {
    const user = bodyFields(request, 'user');
    const errors = signUpErrors(service, user, now);
    if (errors) return { status: 422, body: { data: { attributes: { errors } } } };
    const { email, password, first_name, last_name, date_of_birth } = user as Record<string, string>;
    const account = newAccount({
      id: `u${newId(service)}`,
      email: String(email),
      password: String(password),
      first_name: String(first_name),
      last_name: String(last_name),
      date_of_birth: String(date_of_birth),
      country_iso: 'GB',
    });
    moveMoney(account, {
      id: newId(service),
      amount: 50,
      balance_type: 'bonus_credit',
      description: 'For your first contests',
      time: now,
    });
    // Must come after signUpErrors, which would otherwise find this very account and call its
    // address taken.
    service.accounts.push(account);
    sendLink(service, request, account, 'confirm');
    // No token is passed, so the reply brings no new session. The status stands after the spread
    // to replace the one from accountReply.
    return { ...accountReply(account, now), status: 201 };
  },
  'POST /account/api/v1/accounts/request_password_reset': (request, { accountService: service }) => {
    const account = accountByEmail(service, bodyFields(request).email);
    if (account) sendLink(service, request, account, 'reset');
    return { status: 204 }; // also for an unknown address, so as not to reveal which ones have an account
  },
  'PUT /account/api/v1/accounts/reset_password': (request, { accountService: service }) => {
    const { password, password_confirmation, reset_password_token } = bodyFields(request, 'user');
    const link = service.links.get(String(reset_password_token));
    // Refuses unknown tokens, used links and links that were sent for confirming an address.
    if (link?.use !== 'reset' || link.isUsed) return refuseFields({ reset_password_token: ['is invalid'] });
    const errors = passwordErrors(password, password_confirmation);
    if (errors) return refuseFields(errors);
    // Marked only once the new password is accepted, so that after a refused one the same link
    // still works.
    link.isUsed = true;
    for (const account of service.accounts) if (account.id === link.accountId) account.password = String(password);
    return { status: 204 };
  },
  'PUT /account/api/v1/accounts/change_password': forAccount(({ request, account }) => {
    const { old_password, new_password, password_confirmation } = bodyFields(request);
    // Checked first, so a wrong old password is the only error reported, whatever the new one is
    // like.
    if (old_password !== account.password) return refuseFields({ old_password: ['is incorrect'] });
    const errors = passwordErrors(new_password, password_confirmation);
    if (errors) return refuseFields(errors);
    account.password = String(new_password);
    return { status: 204 };
  }),
  'POST /account/api/v1/email_verifications': (request, { accountService: service }) => {
    const { email, password } = bodyFields(request, 'user');
    const account = accountByEmail(service, email);
    if (account?.password !== password || !account) return wrongCredentials;
    // A confirmed account gets no mail but the same 204.
    if (!account.isConfirmed) sendLink(service, request, account, 'confirm');
    return { status: 204 };
  },
  'GET /account/api/v1/email_verifications': ({ query }, { accountService: service, now }) => {
    const link = service.links.get(query.get('confirmation_token') ?? '');
    const account = service.accounts.find(({ id }) => id === link?.accountId);
    if (link?.use !== 'confirm' || !account)
      return { status: 422, body: { error: { confirmation_token: ['is invalid'] } } };
    // Comes after the test for invalid links, so that a link followed twice gets its own message.
    if (link.isUsed) return { status: 422, body: { error: { confirmation_token: ['was already used'] } } };
    link.isUsed = account.isConfirmed = true;
    // Confirming also signs in. A closed or suspended account is still refused here, though its
    // address is now confirmed.
    return signInRefusal(account, now) ?? accountReply(account, now, openAccountSession(service, account));
  },
};
