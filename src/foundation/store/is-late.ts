// Ends a page's wait for the back end, so that it goes on with what the cache holds.
import { useEffect, useState } from 'react';

export const REFRESH_TIMEOUT_MS = 3000;

/** True after `REFRESH_TIMEOUT_MS`. Another value of `awaited` begins the wait anew; undefined means that the page doesn't wait. */
export function useIsLate(awaited: string | undefined): boolean {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    if (awaited === undefined) return;
    const timer = setTimeout(() => setLate(true), REFRESH_TIMEOUT_MS);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [awaited]);
  return isLate && awaited !== undefined;
}
