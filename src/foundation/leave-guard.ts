// Asks before a page is left whose changes would be lost.
import { useEffect, useRef } from 'react';

type Ask = () => boolean | Promise<boolean>;

let current: Ask | undefined;

export const isGuarded = () => current !== undefined;

/** True when nothing stands against it, or the user says so. */
export const mayLeave = async () => !current || (await current());

export function guardLeaving(ask: Ask): () => void {
  const stay = (event: Event) => event.preventDefault(); // the browser's own question, when the app is closed
  current = ask;
  addEventListener('beforeunload', stay);
  return () => {
    if (current === ask) current = undefined;
    removeEventListener('beforeunload', stay);
  };
}

/** While `isNeeded`, nothing leads away from the page unless `ask` agrees. */
export function useLeaveGuard(isNeeded: boolean, ask: Ask) {
  const latest = useRef(ask);
  useEffect(() => {
    latest.current = ask;
  });
  useEffect(() => (isNeeded ? guardLeaving(() => latest.current()) : undefined), [isNeeded]);
}
