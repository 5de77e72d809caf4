// Signs in the user of the host app, which embeds this one: at the start if needed, and again when the session has ended.
import { appSettings } from '../foundation/app-settings';
import { knownSession, onSessionChange } from '../foundation/store/session';
import { operate } from '../foundation/store/use-store';
import { createHostApp } from '../platform/host-app';
import { firstErrorMessage, isNotVerified, RequestException } from '../shared/errors';
import { setHostCondition } from './host-condition';

/** A session that ends sooner isn't renewed: if each one ended at once, the host app would be asked for tokens forever. */
const SHORT_SESSION_MS = 60_000;

const host = createHostApp(appSettings);
let signedInAt = Number.NEGATIVE_INFINITY;

const isBarred = (error: unknown) => error instanceof RequestException && error.errors.status !== undefined;

/** With a `reason`, the host app is asked for a new token: the last one is no longer valid, or there was none. */
async function signIn(reason?: string): Promise<void> {
  const jwt = await (reason === undefined ? host.getAuthToken() : host.requestNewAuthToken(reason));
  if (!jwt && reason === undefined) return signIn('There is no token');
  if (!jwt) throw new Error('The host app has no user');
  try {
    await operate('signIn', { jwt });
    signedInAt = Date.now();
  } catch (error) {
    if (reason !== undefined || !(error instanceof RequestException) || isBarred(error)) throw error;
    const [refusal = error.message] = Object.values(error.errors).flat();
    await signIn(refusal);
  }
}

function conditionAfter(error: unknown) {
  if (isBarred(error)) return 'barred';
  return isNotVerified(error) ? { reason: firstErrorMessage(error) ?? '' } : 'refused';
}

async function trySignIn(reason?: string) {
  setHostCondition('fine');
  try {
    await signIn(reason);
  } catch (error) {
    console.warn('The host app could not sign in its user', error);
    setHostCondition(conditionAfter(error));
  }
}

const SESSION_ENDED = 'The session has ended';

/** For the retry button after a failure. */
export const signInAgain = () => trySignIn(SESSION_ENDED);

export async function followHost(): Promise<void> {
  onSessionChange((session, earlier) => {
    if (!earlier?.userId || session?.userId) return;
    if (Date.now() - signedInAt < SHORT_SESSION_MS) setHostCondition('refused');
    else void trySignIn(SESSION_ENDED);
  });
  if ((await knownSession()).userId === null) await trySignIn();
}
