// One timer for all countdowns to the same moment: `watchCountdown(deadline.getTime(), listener)`.
import { now, onClockShift } from '../../shared/clock';

const SECOND = 1000;

/** Called once a second with the milliseconds left, and with 0 once the countdown is over. */
type CountdownListener = (remaining: number) => void;

/** In milliseconds; 0 already in the last second, when a countdown shows only zeros. */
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

/** Also calls the listener at once, even if the countdown is over. Returns a function that ends the calls. */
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
