// Asks the user before a page, or a sheet over it, is left with unsaved changes.
import { useEffect, useEffectEvent } from 'react';
import { isNewVersionLoading } from '../../platform/new-version';
import { useOverlayGuard } from '../../ui/kit/overlays';

type Ask = () => boolean | Promise<boolean>;

/** The last guard is asked first. */
let guards: readonly Ask[] = [];

export const isGuarded = () => guards.length > 0;

let answer: Promise<boolean> | undefined;

/** Resolves to true if every guard agrees. While a question is open, all calls wait for the same answer. */
export function mayLeave(): Promise<boolean> {
  answer ??= askAll().finally(() => {
    answer = undefined;
  });
  return answer;
}

/** The answer to the question that is open now: true if the user leaves. */
export const pendingAnswer = () => answer;

async function askAll() {
  for (const ask of guards.toReversed()) if (!(await ask())) return false;
  return true;
}

export function guardLeaving(ask: Ask): () => void {
  // Has the browser ask when the app is closed. Not if a newer version replaces it: the back ends accept nothing more from this one.
  const stay = (event: Event) => {
    if (!isNewVersionLoading) event.preventDefault();
  };
  guards = [...guards, ask];
  addEventListener('beforeunload', stay);
  return () => {
    guards = guards.filter((guard) => guard !== ask);
    removeEventListener('beforeunload', stay);
  };
}

/** While `isNeeded`, the page is left, and a sheet around the component closed, only if `ask` agrees. */
export function useLeaveGuard(isNeeded: boolean, ask: Ask) {
  const guardOverlay = useOverlayGuard();
  const callAsk = useEffectEvent(ask);
  useEffect(() => {
    if (!isNeeded) return;
    const askNow = () => callAsk();
    const releases = [guardLeaving(askNow), guardOverlay?.(askNow)];
    return () => {
      for (const release of releases) release?.();
    };
  }, [isNeeded, guardOverlay]);
}
