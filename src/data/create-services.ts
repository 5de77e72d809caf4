// Puts together what the worker stands on; tests in Node do the same with a cache and secrets in memory.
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
import { sessionRenewal, withTokens } from './session-renewal';
import { SettingsUpload } from './settings-upload';

/** The header by which a back end knows who sends a request, and what it has to hold now. */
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
  /** The app around this one signs its user in again. No log-in page says what has become of a save, so it must be tried again. */
  const isHosted = settings.isOptionEnabled('isNetworkApp');
  const retryableError = () => new AdapterError(failureCodes.noAnswer, 'The session is opened anew');
  const backEnd = (
    api: 'api' | 'tessary.api',
    credentialOf: (request: RemoteRequest) => Credential,
    isReady: () => Promise<void>,
    /** Draws the consequences of a token that isn't known any more. */
    onTokenRefused: (request: RemoteRequest, isRepeated: boolean) => Promise<void>,
  ): Omit<BackEnd, 'urlFor'> => ({
    userId: () => session.userId,
    async headers(request) {
      const { isAnonymous, opensSession, allowsAnonymous, headers = {} } = request;
      const { userId } = session;
      if (!isAnonymous && !opensSession) await isReady();
      const [header, token] = credentialOf(request);
      const isSigned = header in headers;
      const own = isSigned || isAnonymous || session.userId !== userId ? null : token; // not that of who has signed in meanwhile
      if (!isSigned && own === null && !isAnonymous && !allowsAnonymous)
        throw isHosted ? retryableError() : new AdapterError(401, 'Unauthorized'); // the user has just left
      return requestHeaders(settings, api, own, attest);
    },
    // A late answer to the last user's request may not sign the next one out, nor one from before a renewal.
    async onUnauthorized(request, sent, isRepeated) {
      const [header] = credentialOf(request);
      const token = () => credentialOf(request)[1];
      const isCurrent = () => sent[header] === token();
      const judge = async () => {
        if (isCurrent()) await session.load();
        if (isCurrent() && !session.isLeaving) await onTokenRefused(request, isRepeated);
      };
      if (isCurrent()) await (request.opensSession ? judge() : withTokens(judge));
      if (isHosted && !session.isSignedIn) throw retryableError();
      return !isCurrent() && token() !== null && !(header in (request.headers ?? {}));
    },
  });
  /** The answer to a renewal may have been lost, and with it the token that has taken the place of this one. */
  const renewOrEndSession = async ({ opensSession }: RemoteRequest, isRepeated: boolean) => {
    if (opensSession) return session.loseAccount();
    const lost = session.state.headerToken;
    if (!isRepeated)
      await renewTokens(services).catch((error: unknown) => {
        if (isUnanswered(error)) throw error;
      });
    await session.load(); // another tab may have renewed them while this one was frozen
    if (session.state.headerToken === lost) await session.reset({ isEnded: true });
  };
  const remote = new RemoteClient(settings, {
    ...backEnd(
      'api',
      // A renewal goes without the token that it is about to replace, which may have ended.
      ({ opensSession }) =>
        opensSession
          ? [ACCOUNT_TOKEN_HEADER, session.state.externalHeaderToken]
          : [authHeaderOf(settings, 'api'), session.state.headerToken],
      renewal.fresh,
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
        renewal.settled,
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
    // Clearing the cache may hold this worker up for a second: an app that is closed in it must have logged out.
    void session
      .isKept()
      .then(() => forgetUser(services, earlier))
      .catch(report);
  });
  return services;
}
