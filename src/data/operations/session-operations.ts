// Signing in and out, and the ways back in for who forgot the password.
import type { NewRow } from '../../database/table';
import { accountOf } from '../../models/account';
import { isObject, jsonToDateTime, jsonToString, objectOf } from '../../models/json';
import { readAccountUser, sessions, sessionUserToJson } from '../../models/session';
import { now } from '../../shared/clock';
import { AdapterError, failureCodes, isNotVerified, RequestException } from '../../shared/errors';
import type { AccountCall } from '../account-client';
import {
  type Captcha,
  type Credentials,
  firstAccountCalls,
  type PasswordReset,
  type SignUpForm,
} from '../calls/first-account-calls';
import { firstGameCalls } from '../calls/first-game-calls';
import { deleteCurrentDevice } from '../current-device';
import { forgetUser } from '../forget-user';
import { tokenHeader } from '../headers';
import type { Services } from '../services';
import type { SessionState } from '../session';
import { withTokens } from '../session-renewal';
import { operation } from './operation';

const SESSION_HOURS = 48;

/** Who can be told so on a page of the account stays signed in there; another app around this one has no such pages. */
const isBarredFromGame = ({ settings }: Services, error: unknown) =>
  isNotVerified(error) && !settings.isOptionEnabled('isNetworkApp');

/**
 * Opens the game's session for an account: for who signs in with it, whoever else may still be signed in, or anew. There is none before
 * the account is verified, where the game wants that, and nothing is known of it when the answer doesn't say.
 */
async function restoreSession(
  services: Services,
  accountToken: string,
  user: ReturnType<typeof readAccountUser>,
  isAnonymous = services.session.state.headerToken === null,
) {
  const call = firstGameCalls.openSession({ accountToken, body: sessionUserToJson(user) });
  try {
    const { body } = await services.remote.send({ ...call, isAnonymous });
    const { session_token, session_expiry } = objectOf(body);
    return {
      headerToken: jsonToString(session_token) ?? undefined,
      expireAt: jsonToDateTime(session_expiry) ?? new Date(now() + SESSION_HOURS * 3_600_000),
    };
  } catch (error) {
    if (!isBarredFromGame(services, error)) throw error;
    return { headerToken: null, expireAt: null };
  }
}

type Tokens = Pick<SessionState, 'headerToken' | 'externalHeaderToken' | 'expireAt'>;

/** Makes an account the app's session, which from now on outlives the app. */
const writeSessionFromUser = ({ session }: Services, id: string, tokens: Tokens) =>
  session.replace({
    id,
    ...tokens,
    isTransient: false,
    isClosed: false,
    isSuspended: false,
    suspendedAt: null,
    suspendedUntil: null,
    isEnded: false,
    leavingAt: null,
  });

const storeUser = ({ database }: Services, user: Partial<NewRow<typeof sessions>> & { id: string }) =>
  database.transaction((write) => write.put(sessions, user, { status: 'unverified' }));

const noAccount = 'Unexpected error. Try again later. If it is not fixed then, please contact us.';
const signInFailed = () => new RequestException(failureCodes.unknown, { email: [noAccount] });

const hasAccount = (reply: unknown) => isObject(objectOf(reply).data);

/** Whose address is confirmed while their session couldn't be opened yet: the link works only once. */
let pendingConfirmation: { token: string; reply: unknown } | undefined;

/** Nothing of the session is written before both back ends have let the user in. */
async function completeSignIn(services: Services, reply: unknown) {
  const user = readAccountUser(reply);
  const externalHeaderToken = jsonToString(accountOf(reply).attributes.jwt) ?? '';
  const { headerToken, expireAt } = await restoreSession(services, externalHeaderToken, user, true);
  if (headerToken === undefined) throw signInFailed();
  pendingConfirmation = undefined; // also that of somebody who gave up
  await endSessionOfOthers(services, user.id);
  // First of all, so that a tab which still forgets the last session finds that its user is back.
  await storeUser(services, { ...user, expireAt });
  await writeSessionFromUser(services, user.id, { externalHeaderToken, headerToken, expireAt });
}

async function endSessionOfOthers(services: Services, id: string) {
  const { userId, state } = services.session;
  if (userId === null || userId === id) return;
  await services.session.reset();
  await forgetUser(services, state);
}

/** Takes new tokens of both back ends. */
export async function renewTokens(services: Services) {
  const { account, session } = services;
  const { id, externalHeaderToken: earlier } = session.state;
  if (id === null) return;
  if (earlier === null) {
    await session.loseAccount();
    throw new AdapterError(401, 'Unauthorized');
  }
  const reply = await account.call(firstAccountCalls.refresh());
  if (session.state.externalHeaderToken !== earlier) return; // signed out meanwhile, or renewed while this tab was frozen
  const externalHeaderToken = jsonToString(accountOf(reply).attributes.jwt) ?? earlier;
  await session.update({ externalHeaderToken }); // the earlier one may be worth nothing now, whatever becomes of the rest
  const user = readAccountUser(reply);
  const { headerToken, expireAt } = await restoreSession(services, externalHeaderToken, user);
  if (session.state.externalHeaderToken !== externalHeaderToken) return;
  await session.update({ expireAt, headerToken: headerToken === undefined ? session.state.headerToken : headerToken });
  await storeUser(services, { ...user, expireAt });
}

export const renewSession = (services: Services) => withTokens(() => renewTokens(services));

/** A closed or suspended account has its own page, which asks the session for the dates. */
async function saveAccountStatus({ session }: Services, error: unknown) {
  if (session.isSignedIn) return; // it is somebody else's account
  const [status, since = '', until = ''] = (error instanceof RequestException && error.errors.status) || [];
  if (status === 'closed') await session.update({ isClosed: true });
  if (status === 'suspended') {
    const [suspendedAt = null, suspendedUntil = null] = [since, until].map((time) =>
      time ? jsonToDateTime(time) : null,
    );
    await session.update({ isSuspended: true, suspendedAt, suspendedUntil });
  }
}

/** Asks for somebody who isn't signed in, and remembers what the service says of their account. */
const callAndSaveStatus = <Result>(services: Services, call: AccountCall<Result>) =>
  services.account.call(call).catch(async (error: unknown) => {
    await saveAccountStatus(services, error);
    throw error;
  });

export const sessionOperations = {
  /** Whether a sign-in outlives the page: if not, the user should know. */
  isStoragePersistent: operation((_: null, { session }) => session.isKept()),

  /** By e-mail and password, or by the token that a host application hands over. */
  signIn: operation(async (credentials: Credentials | { jwt: string }, services) => {
    const call =
      'jwt' in credentials
        ? firstAccountCalls.signInByOperator(credentials.jwt)
        : firstAccountCalls.signIn(credentials);
    const reply = await callAndSaveStatus(services, call);
    if (!hasAccount(reply)) throw signInFailed();
    await completeSignIn(services, reply);
  }),

  /** Nobody is signed in by it: the service sends a mail with a link first. */
  signUp: operation((form: SignUpForm, services) => callAndSaveStatus(services, firstAccountCalls.signUp(form))),
  resendVerificationEmail: operation((credentials: Credentials, { account }) =>
    account.call(firstAccountCalls.resendVerificationEmail(credentials)),
  ),
  /** Follows the link of that mail, and signs in, unless somebody else is signed in. Gives the address of who is in only by that. */
  verifyEmail: operation(async ({ token }: { token: string }, services) => {
    if (pendingConfirmation?.token !== token)
      pendingConfirmation = { token, reply: await callAndSaveStatus(services, firstAccountCalls.confirmEmail(token)) };
    const { reply } = pendingConfirmation;
    const { userId } = services.session;
    const isForUser = hasAccount(reply) && (userId === null || userId === accountOf(reply).id);
    if (isForUser) await completeSignIn(services, reply);
    pendingConfirmation = undefined;
    return isForUser && userId === null ? readAccountUser(reply).email : undefined;
  }),

  requestPasswordReset: operation((request: Captcha & { email: string }, services) =>
    callAndSaveStatus(services, firstAccountCalls.requestPasswordReset(request)),
  ),
  resetPassword: operation((reset: PasswordReset, { account }) => account.call(firstAccountCalls.resetPassword(reset))),

  /** As after the account was verified: the new tokens tell of it. */
  renewSession: operation((_: null, services) => renewSession(services)),

  /** For who must log in again: they go on where they are. */
  endSession: operation((_: null, { session }) => session.reset({ isEnded: true })),

  /** The session of this browser ends at once and in any case. The back ends are told afterwards, if they can be reached. */
  signOut: operation(async ({ unregistersDevice = false }: { unregistersDevice?: boolean }, services) => {
    const { session, settings, remote, settingsUpload } = services;
    const { headerToken, externalHeaderToken } = session.state;
    if (!session.isSignedIn) return;
    const finalRequests = [
      settingsUpload.flush(true),
      unregistersDevice && deleteCurrentDevice(services, tokenHeader(settings, 'tessary.api', externalHeaderToken)),
    ];
    await session.reset();
    void Promise.allSettled(finalRequests)
      .then(async () => {
        if (headerToken !== null)
          await remote.send(firstGameCalls.endSession(tokenHeader(settings, 'api', headerToken)));
      })
      .catch(() => undefined);
  }),
};
