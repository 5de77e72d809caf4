// The app's one clock. Everything that asks for the time asks here, so that a test can move it.

let offset = 0;
const listeners = new Set<() => void>();

export const now = () => Date.now() + offset;

/** Moves the clock by `milliseconds` against the device's; it goes on from there. */
export function shiftClock(milliseconds: number) {
  if (milliseconds === offset) return;
  offset = milliseconds;
  for (const listener of [...listeners]) listener();
}

/** Tells when the clock was moved, so that a running timer can look at it again. */
export function onClockShift(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
