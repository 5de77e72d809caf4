// How long a page waits for news before it goes on with what the cache holds.
import { useEffect, useState } from 'react';

/** How long a page waits for the back end, where the cache may be out of date. */
export const REFRESH_TIMEOUT_MS = 3000;

/** True once the back end has kept a page waiting for so long. `awaited` names what for; it is undefined while the page doesn't wait. */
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
