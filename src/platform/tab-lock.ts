// A lock between the tabs of a browser. The tab that holds it answers those that wait, so that none waits for a frozen tab.

const REQUEST_INTERVAL_MS = 100;
/** A tab that doesn't answer for this long was frozen by the browser, and won't release the lock. */
const HOLDER_TIMEOUT_MS = 4000;

interface TabLock {
  /** Resolves to a function that frees the lock. If a frozen tab holds it, rejects or, with `maySteal`, steals it. One call at a time. */
  take(options?: { maySteal?: boolean }): Promise<() => void>;
}

export function createTabLock(name: string, onOtherTabWaits?: () => void): TabLock {
  // A tab that waits for the lock sends "wanted". The tab that holds it answers "coming".
  const channel = new BroadcastChannel(`${name}:wanted`);
  let isHeld = false;
  let restartTimeout = () => {};

  channel.onmessage = ({ data }) => {
    if (data === 'coming') return restartTimeout();
    if (isHeld) channel.postMessage('coming'); // a busy tab answers, a frozen one can't
    onOtherTabWaits?.();
  };

  const request = (options: LockOptions) =>
    new Promise<() => void>((granted, failed) => {
      const hold = () =>
        new Promise<void>((done) => {
          isHeld = true;
          granted(() => {
            isHeld = false;
            done();
          });
        });
      navigator.locks.request(name, options, hold).catch(failed);
    });

  return {
    async take({ maySteal = false } = {}) {
      const requestTimer = setInterval(() => channel.postMessage('wanted'), REQUEST_INTERVAL_MS);
      channel.postMessage('wanted');
      const controller = new AbortController();
      let timeout: ReturnType<typeof setTimeout> | undefined;
      restartTimeout = () => {
        clearTimeout(timeout);
        timeout = setTimeout(() => controller.abort(new Error('The lock is not released')), HOLDER_TIMEOUT_MS);
      };
      restartTimeout();
      try {
        return await request({ signal: controller.signal });
      } catch (error) {
        if (!maySteal || !controller.signal.aborted) throw error;
        return await request({ steal: true });
      } finally {
        clearInterval(requestTimer);
        clearTimeout(timeout);
        restartTimeout = () => {};
      }
    },
  };
}
