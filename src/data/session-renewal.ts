// Keeps users signed in: a session is renewed in good time, by the first request that finds it old. So it happens at the
// start, when the app comes back to the front, and while it stays open.
import { createTabLock } from '../platform/tab-lock';
import { now } from '../shared/clock';
import { AdapterError, failureCodes } from '../shared/errors';
import type { SessionStore } from './session';

const HOUR = 3_600_000;
/** Half of its life: who opens the app once a day never meets one that has ended. */
const RENEWED_BEFORE_END = 24 * HOUR;
const RETRY_MS = 60_000;

let last: Promise<unknown> = Promise.resolve();
let lock: ReturnType<typeof createTabLock> | undefined;

/**
 * Holds up whoever else renews the tokens or judges them, in every tab. Two that renew at once would each make the other's
 * tokens worthless, and until the new ones are stored, the old ones look as if the session had ended.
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
  /** To be awaited before each request that the game's session stands behind. */
  fresh(): Promise<void>;
  /** To be awaited before one to the account service, whose old token is worth nothing once it has given a new one. */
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
      // By a clock that is days ahead, even the newest session has ended.
      if (left >= RENEWED_BEFORE_END || Math.abs(now() - renewedAt) < HOUR) return;
      if (left > 0) {
        // The session still serves. Should this fail, there are other requests to come.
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
