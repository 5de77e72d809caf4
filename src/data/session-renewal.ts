// Keeps users signed in: the first request in the last 24 hours of a session renews it.
import { createTabLock } from '../platform/tab-lock';
import { now } from '../shared/clock';
import { AdapterError, failureCodes } from '../shared/errors';
import type { SessionStore } from './session';

const HOUR = 3_600_000;
/** Half of a session's life: it never ends for a user who opens the app once a day. */
const RENEWED_BEFORE_END = 24 * HOUR;
const RETRY_MS = 60_000;

let lastTurn: Promise<unknown> = Promise.resolve();
let lock: ReturnType<typeof createTabLock> | undefined;

/**
 * Runs work that renews or checks the tokens, one at a time in all tabs. Two renewals at once would invalidate each other's tokens, and
 * until new ones are stored, the old ones look as if the session had ended.
 */
export function withTokenLock(work: () => Promise<void>): Promise<void> {
  const turn = lastTurn.then(async () => {
    if (!globalThis.navigator?.locks) return work();
    lock ??= createTabLock('session-renewal');
    const release = await lock.take({ maySteal: true });
    await work().finally(release);
  });
  lastTurn = turn.catch(() => undefined);
  return turn;
}

interface SessionRenewal {
  /** Await it before each request that needs the game's session. */
  renewIfNeeded(): Promise<void>;
  /** Await it before a request to the account service, whose old token becomes invalid during a renewal. */
  waitForRenewal(): Promise<void>;
}

export function sessionRenewal(session: SessionStore, renew: () => Promise<void>): SessionRenewal {
  let renewal: Promise<void> | undefined;
  let triedAt = Number.NEGATIVE_INFINITY;
  let renewedAt = Number.NEGATIVE_INFINITY;

  const timeLeft = () => {
    const { expireAt } = session.state;
    return session.isSignedIn && expireAt ? expireAt.getTime() - now() : Number.POSITIVE_INFINITY;
  };
  const renewIfOld = () =>
    withTokenLock(async () => {
      await session.load();
      if (timeLeft() < RENEWED_BEFORE_END) await renew();
      renewedAt = now();
    });
  const start = () => {
    triedAt = now();
    renewal = renewIfOld().finally(() => {
      renewal = undefined;
    });
    return renewal;
  };

  return {
    async renewIfNeeded() {
      const left = timeLeft();
      // If the device's clock is days ahead, even a new session seems to have ended: don't renew it each time.
      if (left >= RENEWED_BEFORE_END || Math.abs(now() - renewedAt) < HOUR) return;
      if (left > 0) {
        // The session is still valid, so the request doesn't wait. If the renewal fails, a later request retries it.
        if (!renewal && now() - triedAt > RETRY_MS) start().catch(() => undefined);
        return;
      }
      await (renewal ?? start()).catch((error: unknown) => {
        if (session.isSignedIn) throw new AdapterError(failureCodes.noAnswer, 'The session could not be renewed');
        throw error;
      });
    },
    waitForRenewal: async () => renewal?.catch(() => undefined),
  };
}
