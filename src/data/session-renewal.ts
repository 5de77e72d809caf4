// Keeps users signed in: the first request in the last 24 hours of a session renews it.
import { createTabLock } from '../platform/tab-lock';
import { now } from '../shared/clock';
import { AdapterError, failureCodes } from '../shared/errors';
import type { SessionStore } from './session';

const HOUR = 3_600_000;
/** Half of a session's life: it never ends for a user who opens the app once a day. */
const RENEWED_BEFORE_END = 24 * HOUR;
const RETRY_MS = 60_000;

let last: Promise<unknown> = Promise.resolve();
let lock: ReturnType<typeof createTabLock> | undefined;

/**
 * Runs work that renews or checks the tokens, one at a time in all tabs. Two renewals at once would invalidate each other's tokens, and
 * until new ones are stored, the old ones look as if the session had ended.
 */
export function withTokens(work: () => Promise<void>): Promise<void> {
  const turn = last.then(async () => {
    if (!globalThis.navigator?.locks) return work();
    lock ??= createTabLock('session-renewal');
    const release = await lock.take({ maySteal: true });
    await work().finally(release);
  });
  last = turn.catch(() => undefined);
  return turn;
}

interface SessionRenewal {
  /** Await it before each request that needs the game's session. */
  fresh(): Promise<void>;
  /** Await it before a request to the account service, whose old token becomes invalid during a renewal. */
  settled(): Promise<void>;
}

export function sessionRenewal(session: SessionStore, renew: () => Promise<void>): SessionRenewal {
  let running: Promise<void> | undefined;
  let triedAt = Number.NEGATIVE_INFINITY;
  let renewedAt = Number.NEGATIVE_INFINITY;

  const timeLeft = () => {
    const { expireAt } = session.state;
    return session.isSignedIn && expireAt ? expireAt.getTime() - now() : Number.POSITIVE_INFINITY;
  };
  const renewIfOld = () =>
    withTokens(async () => {
      await session.load();
      if (timeLeft() < RENEWED_BEFORE_END) await renew();
      renewedAt = now();
    });
  const start = () => {
    triedAt = now();
    running = renewIfOld().finally(() => {
      running = undefined;
    });
    return running;
  };

  return {
    async fresh() {
      const left = timeLeft();
      // If the device's clock is days ahead, even a new session seems to have ended: don't renew it each time.
      if (left >= RENEWED_BEFORE_END || Math.abs(now() - renewedAt) < HOUR) return;
      if (left > 0) {
        // The session is still valid, so the request doesn't wait. If the renewal fails, a later request retries it.
        if (!running && now() - triedAt > RETRY_MS) start().catch(() => undefined);
        return;
      }
      await (running ?? start()).catch((error: unknown) => {
        if (session.isSignedIn) throw new AdapterError(failureCodes.noAnswer, 'The session could not be renewed');
        throw error;
      });
    },
    settled: async () => running?.catch(() => undefined),
  };
}
