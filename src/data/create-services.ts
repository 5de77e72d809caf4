// Creates the worker's services. Tests in Node do so with a cache and secrets in memory.
import type { Database } from '../database/database';
import { AdapterError, failureCodes, isUnanswered } from '../shared/errors';
import type { AppSettings } from '../shared/settings';
import { AccountClient } from './account-client';
import { forgetUser } from './forget-user';
import { ACCOUNT_TOKEN_HEADER, type Attest, authHeaderOf, requestHeaders } from './headers';
import { renewTokens } from './operations/session-operations';
import { protectedValueReader } from './protected-values';
import { fetchSettings } from './reads/user-reads';
import { type BackEnd, RemoteClient, type RemoteRequest, urlFor } from './remote';
import type { Services } from './services';
import type { SessionStore } from './session';
import { sessionRenewal, withTokenLock } from './session-renewal';
import { SettingsUpload } from './settings-upload';

/** The header that identifies the user to a back end, and its current value. */
type Credential = readonly [header: string, token: string | null];

interface Parts {
  settings: AppSettings;
  database: Database;
  session: SessionStore;
  attest?: Attest;
  report?: Services['report'];
}

export function createServices({
  settings,
  database,
  session,
  attest = async () => '',
  report = console.error,
}: Parts): Services {
  const renewal = sessionRenewal(session, () => renewTokens(services));
  /** A host app signs its user in again by itself. So once the session has ended, requests fail as if unanswered, and can be retried. */
  const retryableError = () => new AdapterError(failureCodes.noAnswer, 'The session is opened anew');
  const backEnd = (
    api: 'api' | 'tessary.api',
    credentialOf: (request: RemoteRequest) => Credential,
    waitForTokens: () => Promise<void>,
    /** Renews the session, or drops the refused token. */
    onTokenRefused: (request: RemoteRequest, isRepeated: boolean) => Promise<void>,
  ): Omit<BackEnd, 'urlFor'> => ({
    userId: () => session.userId,
    async headers(request) {
      const { isAnonymous, opensSession, allowsAnonymous, headers = {} } = request;
      const { userId } = session;
      if (!isAnonymous && !opensSession) await waitForTokens();
      const [header, token] = credentialOf(request);
      const isSigned = header in headers;
      const userToken = isSigned || isAnonymous || session.userId !== userId ? null : token; // not that of a user who has signed in since
      if (!isSigned && userToken === null && !isAnonymous && !allowsAnonymous)
        throw settings.isHosted ? retryableError() : new AdapterError(401, 'Unauthorized'); // its user has no token (any more)
      return requestHeaders(settings, api, userToken, attest);
    },
    // A late 401 to the last user's request, or to one from before a renewal, must not end the current session.
    async onUnauthorized(request, sentHeaders, isRepeated) {
      const [header] = credentialOf(request);
      const token = () => credentialOf(request)[1];
      const isCurrent = () => sentHeaders[header] === token();
      const handleRefusal = async () => {
        if (isCurrent()) await session.load();
        if (isCurrent() && !session.isLeaving) await onTokenRefused(request, isRepeated);
      };
      if (isCurrent()) await (request.opensSession ? handleRefusal() : withTokenLock(handleRefusal));
      if (settings.isHosted && !session.isSignedIn) throw retryableError();
      return !isCurrent() && token() !== null && !(header in (request.headers ?? {}));
    },
  });
  /** Renews the session before ending it: the token may be outdated because the answer to an earlier renewal was lost. */
  const renewOrEndSession = async ({ opensSession }: RemoteRequest, isRepeated: boolean) => {
    if (opensSession) return session.loseAccount();
    const refusedToken = session.state.headerToken;
    if (!isRepeated)
      await renewTokens(services).catch((error: unknown) => {
        if (isUnanswered(error)) throw error;
      });
    await session.load(); // another tab may have renewed the tokens while this one was frozen
    if (session.state.headerToken === refusedToken) await session.reset({ isEnded: true });
  };
  const remote = new RemoteClient(settings, {
    ...backEnd(
      'api',
      // A renewal doesn't send the token that it replaces, which may have expired.
      ({ opensSession }) =>
        opensSession
          ? [ACCOUNT_TOKEN_HEADER, session.state.externalHeaderToken]
          : [authHeaderOf(settings, 'api'), session.state.headerToken],
      renewal.renewIfNeeded,
      renewOrEndSession,
    ),
    urlFor,
  });
  const services: Services = {
    settings,
    database,
    session,
    remote,
    settingsUpload: new SettingsUpload(settings, database, remote, session, (season) =>
      fetchSettings(season, services),
    ),
    account: new AccountClient(
      settings,
      backEnd(
        'tessary.api',
        () => [authHeaderOf(settings, 'tessary.api'), session.state.externalHeaderToken],
        renewal.waitForRenewal,
        () => session.loseAccount(),
      ),
      session,
      report,
    ),
    user: () => ({ userId: session.userId }),
    decrypt: protectedValueReader(settings),
    report,
  };
  session.onChange((state, earlier) => {
    if (earlier.id === null || earlier.id === state.id) return;
    // The sign-out has to be stored first: clearing the cache may take a second, and the app may be closed meanwhile.
    void session
      .isKept()
      .then(() => forgetUser(services, earlier))
      .catch(report);
  });
  return services;
}
