// Signing up, in and out, and setting a new password.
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
import { withTokenLock } from '../session-renewal';
import { operation } from './operation';

const SESSION_HOURS = 48;

/** Unverified users can still sign in to their account, to get verified there. A host app has no pages for that. */
const isBarredFromGame = ({ settings }: Services, error: unknown) => isNotVerified(error) && !settings.isHosted;

/**
 * Opens or renews the game's session for an account. With `isAnonymous`, a 401 doesn't end the current session. The token is null if the
 * game requires a verified account, and undefined if the answer lacks it.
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

/** Signs an account in, and stores the session. */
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

const UNEXPECTED_ERROR = 'Unexpected error. Try again later. If it is not fixed then, please contact us.';
const signInFailed = () => new RequestException(failureCodes.unknown, { email: [UNEXPECTED_ERROR] });

const hasAccount = (reply: unknown) => isObject(objectOf(reply).data);

/** A confirmed address whose session couldn't be opened yet. A retry needs the reply, since the link works only once. */
let pendingConfirmation: { token: string; reply: unknown } | undefined;

/** Writes nothing if a back end refuses the user, unless the game only requires a verified account. */
async function completeSignIn(services: Services, reply: unknown) {
  const user = readAccountUser(reply);
  const externalHeaderToken = jsonToString(accountOf(reply).attributes.jwt) ?? '';
  const { headerToken, expireAt } = await restoreSession(services, externalHeaderToken, user, true);
  if (headerToken === undefined) throw signInFailed();
  pendingConfirmation = undefined; // also that of another user
  await endSessionOfOthers(services, user.id);
  // The user's row comes before the session: `forgetUser` in another tab, which may be late, then finds that the user is back.
  await storeUser(services, { ...user, expireAt });
  await writeSessionFromUser(services, user.id, { externalHeaderToken, headerToken, expireAt });
}

async function endSessionOfOthers(services: Services, id: string) {
  const { userId, state } = services.session;
  if (userId === null || userId === id) return;
  await services.session.reset();
  await forgetUser(services, state);
}

/** Fetches new tokens from both back ends. */
export async function renewTokens(services: Services) {
  const { account, session } = services;
  const { id, externalHeaderToken: earlierToken } = session.state;
  if (id === null) return;
  if (earlierToken === null) {
    await session.loseAccount();
    throw new AdapterError(401, 'Unauthorized');
  }
  const reply = await account.call(firstAccountCalls.refresh());
  if (session.state.externalHeaderToken !== earlierToken) return; // signed out meanwhile, or renewed while this tab was frozen
  const externalHeaderToken = jsonToString(accountOf(reply).attributes.jwt) ?? earlierToken;
  await session.update({ externalHeaderToken }); // stored first: even if the rest fails, the earlier token may be invalid now
  const user = readAccountUser(reply);
  const { headerToken, expireAt } = await restoreSession(services, externalHeaderToken, user);
  if (session.state.externalHeaderToken !== externalHeaderToken) return;
  await session.update({ expireAt, headerToken: headerToken === undefined ? session.state.headerToken : headerToken });
  await storeUser(services, { ...user, expireAt });
}

export const renewSession = (services: Services) => withTokenLock(() => renewTokens(services));

/** Stores in the session that the account is closed or suspended, for the page about that. */
async function saveAccountStatus({ session }: Services, error: unknown) {
  if (session.isSignedIn) return; // the error is about another account
  const [status, since = '', until = ''] = (error instanceof RequestException && error.errors.status) || [];
  if (status === 'closed') await session.update({ isClosed: true });
  if (status === 'suspended') {
    const [suspendedAt = null, suspendedUntil = null] = [since, until].map((time) =>
      time ? jsonToDateTime(time) : null,
    );
    await session.update({ isSuspended: true, suspendedAt, suspendedUntil });
  }
}

/** Sends an anonymous request. If the account is closed or suspended, the session remembers it. */
const callAndSaveStatus = <Result>(services: Services, call: AccountCall<Result>) =>
  services.account.call(call).catch(async (error: unknown) => {
    await saveAccountStatus(services, error);
    throw error;
  });

export const sessionOperations = {
  /** Whether a sign-in outlives the page. If not, the user should know. */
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

  /** Doesn't sign the user in: the service first sends a mail with a link. */
  signUp: operation((form: SignUpForm, services) => callAndSaveStatus(services, firstAccountCalls.signUp(form))),
  resendVerificationEmail: operation((credentials: Credentials, { account }) =>
    account.call(firstAccountCalls.resendVerificationEmail(credentials)),
  ),
  /** Confirms the address by the link of a mail, and signs in, unless another user is. Resolves to the address after a new sign-in. */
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

  /** For example, once the account is verified: the old tokens are still those of an unverified user. */
  renewSession: operation((_: null, services) => renewSession(services)),

  /** For a user who has to sign in again, and then goes on with the same page. */
  endSession: operation((_: null, { session }) => session.reset({ isEnded: true })),

  /** Always ends the session of this browser at once. The game back end is told afterwards, if it can be reached. */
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
