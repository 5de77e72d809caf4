// What "back" does, the browser's as well as the app's: it closes an overlay, else takes a step back within the page, else leads to the
// page before, unless a leave guard refuses.
import { useEffect, useEffectEvent } from 'react';
import { ignoreSecondTap, isWithinDoubleTap } from '../../ui/kit/double-tap';
import { goBackInTopOverlay, hasOpenOverlay, watchOverlays } from '../../ui/kit/overlays';
import { onResume } from '../store/on-resume';
import { addressBar } from './address-bar';
import { isGuarded, mayLeave } from './leave-guard';
import { currentLocation, lookUpOnNextVisit, navigate, syncWithAddressBar, type Target } from './navigation';
import type { RouteName } from './routes';

/** Like the browser's "back", but if the app was opened on this page, it leads to the given one. */
export function goBack(otherwise: RouteName, target?: Target) {
  if (addressBar.canGoBack()) addressBar.goBack();
  else if (stepBack) stepBack();
  else void navigate(otherwise, target, { replace: true });
}

/** Undefined unless the page has a step to go back to. */
let stepBack: (() => void) | undefined;

/** For a page with steps: "back" calls `onBack`. Without it, as on the first step, "back" leaves the page. */
export function useStepBack(onBack: (() => void) | undefined) {
  const callOnBack = useEffectEvent(() => onBack?.());
  const isNeeded = onBack !== undefined;
  useEffect(() => {
    if (!isNeeded) return;
    const takeStep = () => callOnBack();
    stepBack = takeStep;
    addressBar.trapBack();
    return () => {
      if (stepBack === takeStep) stepBack = undefined; // the next component may have set its own already
    };
  }, [isNeeded]);
}

/** Called once, when the app starts. */
export function startNavigation() {
  watchOverlays(() => hasOpenOverlay() && addressBar.trapBack());
  addEventListener('click', ignoreSecondTap, { capture: true });
  addressBar.listen(handleUserSteps);
  onResume(lookUpOnNextVisit);
}

/** What "back" does before it leaves the page. */
const stepWithinPage = () => (hasOpenOverlay() ? goBackInOverlay : stepBack);

async function handleUserSteps(steps: number, wouldLeaveApp: boolean) {
  const step = steps < 0 ? stepWithinPage() : undefined;
  if (step) {
    const arrival = wouldLeaveApp ? undefined : addressBar.go(-steps);
    if (step === stepBack) await arrival; // the step may change what is stored with this history entry
    step();
    if (wouldLeaveApp && stepWithinPage()) addressBar.trapBack(); // once nothing is open, the next "back" leaves the app
    return;
  }
  if (wouldLeaveApp) history.back();
  const staysOnPage = addressBar.read() === currentLocation()?.address;
  if (steps && !staysOnPage && isGuarded()) {
    const [address, entry] = [addressBar.read(), addressBar.entry()];
    await addressBar.go(-steps); // the user is asked on the page that may be left
    if (!(await askToLeave())) return;
    if (steps < 0) await addressBar.go(steps);
    else addressBar.push(address, entry); // the question may have pushed an entry, which deletes those ahead
  }
  syncWithAddressBar();
}

/** When the question that is open now was asked. */
let askedAt: number | undefined;

const askToLeave = () => {
  askedAt = performance.now();
  return mayLeave().finally(() => {
    askedAt = undefined;
  });
};

function goBackInOverlay() {
  const isSecondTap = askedAt !== undefined && isWithinDoubleTap(askedAt); // doesn't close the question that the first has opened
  if (!isSecondTap) goBackInTopOverlay();
}
