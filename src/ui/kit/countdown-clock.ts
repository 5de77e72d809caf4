// One clock for everything that counts down to the same moment: `watchCountdown(deadline.getTime(), listener)`.
import { now, onClockShift } from '../../shared/clock';

const SECOND = 1000;

/** Hears once a second how much is left, in milliseconds; 0 says that it is over, and is the last word. */
type CountdownListener = (remaining: number) => void;

/** With less than a second left it is over: a countdown that shows zeros has ended. */
export const remainingUntil = (target: number) => {
  const remaining = target - now();
  return remaining < SECOND ? 0 : remaining;
};

const clocks = new Map<number, ReturnType<typeof startClock>>();

function startClock(target: number) {
  const listeners = new Set<CountdownListener>();
  let timer: ReturnType<typeof setTimeout> | undefined;

  const tick = () => {
    clearTimeout(timer);
    const remaining = remainingUntil(target);
    // The next tick falls on a whole second of the countdown, so that no second is shown twice or left out.
    timer = remaining ? setTimeout(tick, remaining % SECOND || SECOND) : undefined;
    for (const listener of [...listeners]) if (listeners.has(listener)) listener(remaining);
  };
  const unsubscribe = onClockShift(tick);
  tick();

  return {
    listeners,
    stop() {
      clearTimeout(timer);
      unsubscribe();
    },
  };
}

/** Tells the listener at once, also that it is over already. Gives what ends the watch. */
export function watchCountdown(target: number, listener: CountdownListener): () => void {
  const clock = clocks.get(target) ?? startClock(target);
  clocks.set(target, clock);
  clock.listeners.add(listener);
  listener(remainingUntil(target));
  return () => {
    clock.listeners.delete(listener);
    if (clock.listeners.size || clocks.get(target) !== clock) return;
    clock.stop();
    clocks.delete(target);
  };
}
