// Asks before a page, or a sheet over it, is left whose changes would be lost.
import { useEffect, useEffectEvent } from 'react';
import { isNewVersionLoading } from '../platform/new-version';
import { useOverlayGuard } from '../ui/kit/overlays';

type Ask = () => boolean | Promise<boolean>;

/** What lies on top last. */
let guards: readonly Ask[] = [];

export const isGuarded = () => guards.length > 0;

let answer: Promise<boolean> | undefined;

/** True when nothing stands against it, or the user says so: once, for all that leads away meanwhile. */
export function mayLeave(): Promise<boolean> {
  answer ??= askAll().finally(() => {
    answer = undefined;
  });
  return answer;
}

/** What comes of a question that is open just now: whether its user leaves. */
export const openQuestion = () => answer;

async function askAll() {
  for (const ask of guards.toReversed()) if (!(await ask())) return false;
  return true;
}

export function guardLeaving(ask: Ask): () => void {
  // The browser's own question, when the app is closed. The back ends take nothing more from one that makes way for a newer one.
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

/** While `isNeeded`, nothing leads away from the page unless `ask` agrees, and nothing closes the sheet that this stands in. */
export function useLeaveGuard(isNeeded: boolean, ask: Ask) {
  const guardOverlay = useOverlayGuard();
  const latest = useEffectEvent(ask);
  useEffect(() => {
    if (!isNeeded) return;
    const askLatest = () => latest();
    const releases = [guardLeaving(askLatest), guardOverlay?.(askLatest)];
    return () => {
      for (const release of releases) release?.();
    };
  }, [isNeeded, guardOverlay]);
}
