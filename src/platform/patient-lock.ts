// A lock between the tabs of a browser that waits for nobody who is lost: who has it answers those who want it.

const ASK_EVERY_MS = 100;
/** Whoever has it and says nothing for so long, as a tab that the browser has frozen, never gives it back. */
const PATIENCE_MS = 4000;

interface PatientLock {
  /** Gives what releases the lock. Fails when it is never given back, unless it may be stolen then. One at a time in each tab. */
  take(options?: { maySteal?: boolean }): Promise<() => void>;
}

export function patientLock(name: string, onWanted?: () => void): PatientLock {
  const channel = new BroadcastChannel(`${name}:wanted`);
  let isHeld = false;
  let wait = () => {};

  channel.onmessage = ({ data }) => {
    if (data === 'coming') return wait();
    if (isHeld) channel.postMessage('coming'); // a busy tab is none that is lost
    onWanted?.();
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
      const asking = setInterval(() => channel.postMessage('wanted'), ASK_EVERY_MS);
      channel.postMessage('wanted');
      const end = new AbortController();
      let patience: ReturnType<typeof setTimeout> | undefined;
      wait = () => {
        clearTimeout(patience);
        patience = setTimeout(() => end.abort(new Error('Nobody gives the lock back')), PATIENCE_MS);
      };
      wait();
      try {
        return await request({ signal: end.signal });
      } catch (error) {
        if (!maySteal || !end.signal.aborted) throw error;
        return await request({ steal: true });
      } finally {
        clearInterval(asking);
        clearTimeout(patience);
        wait = () => {};
      }
    },
  };
}
