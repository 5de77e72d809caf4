// Keeps users signed in: a session is renewed in good time, by the first request that finds it old. So it happens at the
// start, when the app comes back to the front, and while it stays open.
import { now } from '../shared/clock';
import { AdapterError, failureCodes } from '../shared/errors';
import type { SessionStore } from './session';

const HOUR = 3_600_000;
/** Half of its life: who opens the app once a day never meets one that has ended. */
const RENEWED_BEFORE_END = 24 * HOUR;
const TRIED_AGAIN_AFTER = 60_000;

/** Two tabs that renew at once would each make the other's tokens worthless. */
const oneTabAtATime = async (work: () => Promise<void>) => {
  const { locks } = globalThis.navigator ?? {};
  if (locks) await locks.request('session-renewal', work);
  else await work();
};

/** To be awaited before each request that a session stands behind. */
export function sessionRenewal(session: SessionStore, renew: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | undefined;
  let triedAt = Number.NEGATIVE_INFINITY;

  const timeLeft = () => {
    const { expireAt } = session.state;
    return session.isSignedIn && expireAt ? expireAt.getTime() - now() : Number.POSITIVE_INFINITY;
  };
  const renewIfOld = () =>
    oneTabAtATime(async () => {
      await session.load();
      if (timeLeft() < RENEWED_BEFORE_END) await renew();
    });
  const start = () => {
    triedAt = now();
    running = renewIfOld().finally(() => {
      running = undefined;
    });
    return running;
  };

  return async () => {
    const left = timeLeft();
    if (left >= RENEWED_BEFORE_END) return;
    if (left > 0) {
      // The session still serves. Should this fail, there are other requests to come.
      if (!running && now() - triedAt > TRIED_AGAIN_AFTER) start().catch(() => undefined);
      return;
    }
    await (running ?? start()).catch((error: unknown) => {
      if (session.isSignedIn) throw new AdapterError(failureCodes.noAnswer, 'The session could not be renewed');
      throw error;
    });
  };
}
