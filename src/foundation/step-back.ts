// For a page that one goes through in steps: "back" leads to the step before, and away only from the first.
import { useEffect, useRef } from 'react';

let current: (() => void) | undefined;
let hear = () => {};

/** For the navigation: takes the step, if there is one to take. */
export const currentStepBack = () => current;

/** For the navigation: to hear when there is one. */
export const watchStepBack = (listener: () => void) => {
  hear = listener;
};

/** Without `onBack`, "back" leaves the page. */
export function useStepBack(onBack: (() => void) | undefined) {
  const latest = useRef(onBack);
  useEffect(() => {
    latest.current = onBack;
  });
  const isNeeded = onBack !== undefined;
  useEffect(() => {
    if (!isNeeded) return;
    const own = () => latest.current?.();
    current = own;
    hear();
    return () => {
      if (current === own) current = undefined; // what takes the place of a view may be there before it goes
    };
  }, [isNeeded]);
}
