// The app's clock. All rules that depend on the time use it, so that tests and the sandbox can move it.

let offset = 0;
const listeners = new Set<() => void>();

export const now = () => Date.now() + offset;

/** Sets how far the clock is ahead of the device's. */
export function shiftClock(milliseconds: number) {
  if (milliseconds === offset) return;
  offset = milliseconds;
  for (const listener of [...listeners]) listener();
}

/** Lets running timers adjust when the clock was moved. */
export function onClockShift(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
