// The account service's doors: signing in and up, links from mails, passwords.
import {
  accountReply,
  forAccount,
  given,
  isAdult,
  newId,
  openAccountSession,
  passwordFaults,
  refuseFields,
  sendLink,
} from './account-answers';
import type { Answer, Routes } from './http';
import { type Account, type AccountWorld, moveMoney, newAccount } from './seed/accounts';
import type { World } from './world';

const wrongCredentials: Answer = { status: 401, body: { message: 'Invalid email or password' } };
const UNCONFIRMED = 1;

/** Who didn't get the answer to a renewal has this long to ask again. */
const OLD_TOKEN_MS = 600_000;

const withEmail = ({ accounts }: AccountWorld, email: unknown) =>
  accounts.find((account) => account.email === String(email).trim().toLowerCase());

/** Why an account may not sign in though the password is right. A suspension that has passed is lifted. */
function barOf(account: Account, now: number): Answer | undefined {
  const { suspended_at, suspended_until } = account;
  if (account.status === 'closed') return { status: 403, body: { status: 'closed' } };
  if (suspended_until && Date.parse(suspended_until) > now)
    return { status: 403, body: { status: 'suspended', suspended_at, suspended_until } };
  account.suspended_at = account.suspended_until = null;
  if (account.isConfirmed) return undefined;
  return { status: 422, body: { error_code: UNCONFIRMED, error: 'Confirm your e-mail address first' } };
}

function signUpFaults(service: AccountWorld, user: Record<string, unknown>, now: number) {
  const isName = (name: unknown) => typeof name === 'string' && name.length >= 2 && name.length <= 50;
  const faults: Record<string, string[]> = { ...passwordFaults(user.password, user.password) };
  if (!/^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(String(user.email))) faults.email = ['is not an e-mail address'];
  else if (withEmail(service, user.email)) faults.email = ['has already been taken'];
  for (const name of ['first_name', 'last_name']) if (!isName(user[name])) faults[name] = ['must have 2 to 50 letters'];
  if (!isAdult(user.date_of_birth, now)) faults.date_of_birth = ['must be at least 18 years ago'];
  return Object.keys(faults).length ? faults : undefined;
}

export const accountSessionRoutes: Routes<World> = {
  'POST /account/api/v1/sessions': (request, { accountService: service, now }) => {
    const { email, password } = given(request, 'user');
    const account = withEmail(service, email);
    if (account?.password !== password || !account) return wrongCredentials;
    return barOf(account, now) ?? accountReply(account, now, openAccountSession(service, account));
  },
  'POST /account/api/v1/sessions/operator': ({ headers }, { accountService: service, now }) => {
    // A host application vouches for a user by a token that holds the account's id.
    const account = service.accounts.find(({ id }) => headers['x-operator-jwt'] === `operator-${id}`);
    if (!account) return { status: 401, body: { errors: [{ detail: 'The token has expired' }] } };
    return barOf(account, now) ?? accountReply(account, now, openAccountSession(service, account));
  },
  'POST /account/api/v1/sessions/refresh': forAccount(({ request, account, service, world }) => {
    const old = String(request.headers.authorization);
    const fresh = openAccountSession(service, account);
    world.tokenEnds.set(old, Math.min(world.now + OLD_TOKEN_MS, world.tokenEnds.get(old) ?? Number.POSITIVE_INFINITY));
    const gameToken = world.gameTokens.get(old);
    if (gameToken) world.gameTokens.set(fresh, gameToken);
    return accountReply(account, world.now, fresh);
  }),
  'POST /account/api/v1/accounts': (request, { accountService: service, now }) => {
    const user = given(request, 'user');
    const errors = signUpFaults(service, user, now);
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
    service.accounts.push(account);
    sendLink(service, request, account, 'confirm');
    return { ...accountReply(account, now), status: 201 };
  },
  'POST /account/api/v1/accounts/request_password_reset': (request, { accountService: service }) => {
    const account = withEmail(service, given(request).email);
    if (account) sendLink(service, request, account, 'reset');
    return { status: 204 }; // whether an address is known is nobody's business
  },
  'PUT /account/api/v1/accounts/reset_password': (request, { accountService: service }) => {
    const { password, password_confirmation, reset_password_token } = given(request, 'user');
    const link = service.links.get(String(reset_password_token));
    if (link?.use !== 'reset' || link.isUsed) return refuseFields({ reset_password_token: ['is invalid'] });
    const faults = passwordFaults(password, password_confirmation);
    if (faults) return refuseFields(faults);
    link.isUsed = true;
    for (const account of service.accounts) if (account.id === link.accountId) account.password = String(password);
    return { status: 204 };
  },
  'PUT /account/api/v1/accounts/change_password': forAccount(({ request, account }) => {
    const { old_password, new_password, password_confirmation } = given(request);
    if (old_password !== account.password) return refuseFields({ old_password: ['is incorrect'] });
    const faults = passwordFaults(new_password, password_confirmation);
    if (faults) return refuseFields(faults);
    account.password = String(new_password);
    return { status: 204 };
  }),
  'POST /account/api/v1/email_verifications': (request, { accountService: service }) => {
    const { email, password } = given(request, 'user');
    const account = withEmail(service, email);
    if (account?.password !== password || !account) return wrongCredentials;
    if (!account.isConfirmed) sendLink(service, request, account, 'confirm');
    return { status: 204 };
  },
  'GET /account/api/v1/email_verifications': ({ query }, { accountService: service, now }) => {
    const link = service.links.get(query.get('confirmation_token') ?? '');
    const account = service.accounts.find(({ id }) => id === link?.accountId);
    if (link?.use !== 'confirm' || !account)
      return { status: 422, body: { error: { confirmation_token: ['is invalid'] } } };
    if (link.isUsed) return { status: 422, body: { error: { confirmation_token: ['was already used'] } } };
    link.isUsed = account.isConfirmed = true;
    return barOf(account, now) ?? accountReply(account, now, openAccountSession(service, account));
  },
};
