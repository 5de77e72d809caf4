// What "back" does, the browser's as well as the app's: it closes what lies over the page, then leads through the page's own steps,
// and then to the place before, unless something keeps the user on this one.
import { useEffect, useEffectEvent } from 'react';
import { ignoreSecondTap, isWithinDoubleTap } from '../ui/kit/double-tap';
import { goBackInTopOverlay, hasOpenOverlay, watchOverlays } from '../ui/kit/overlays';
import { addressBar } from './address-bar';
import { isGuarded, mayLeave } from './leave-guard';
import { currentPlace, lookUpOnNextVisit, navigate, syncWithAddressBar, type Target } from './navigation';
import { onResume } from './on-resume';
import type { RouteName } from './routes';

/** To the place that the user came from; to the given one when the app was opened here. */
export function goBack(otherwise: RouteName, target?: Target) {
  if (addressBar.canGoBack()) addressBar.goBack();
  else if (stepBack) stepBack();
  else void navigate(otherwise, target, { replace: true });
}

/** Takes the page's own step, if it has one to take. */
let stepBack: (() => void) | undefined;

/** For a page that one goes through in steps: "back" leads to the step before, and away only from the first, without `onBack`. */
export function useStepBack(onBack: (() => void) | undefined) {
  const latest = useEffectEvent(() => onBack?.());
  const isNeeded = onBack !== undefined;
  useEffect(() => {
    if (!isNeeded) return;
    const own = () => latest();
    stepBack = own;
    addressBar.trapBack();
    return () => {
      if (stepBack === own) stepBack = undefined; // what takes the place of a view may be there before it goes
    };
  }, [isNeeded]);
}

/** To be called once, when the app starts. */
export function startNavigation() {
  watchOverlays(() => hasOpenOverlay() && addressBar.trapBack());
  addEventListener('click', ignoreSecondTap, { capture: true });
  addressBar.listen(followUser);
  onResume(lookUpOnNextVisit);
}

/** What "back" is about on this page, before it leads away from it. */
const stepHere = () => (hasOpenOverlay() ? goBackInOverlay : stepBack);

async function followUser(steps: number, isOut: boolean) {
  const step = steps < 0 ? stepHere() : undefined;
  if (step) {
    const isHereAgain = isOut ? undefined : addressBar.go(-steps);
    if (step === stepBack) await isHereAgain; // what it sets on the page is kept with the page
    step();
    if (isOut && stepHere()) addressBar.trapBack(); // without anything left, the next "back" leaves the app
    return;
  }
  if (isOut) history.back();
  const staysOnPage = addressBar.read() === currentPlace()?.address;
  if (steps && !staysOnPage && isGuarded()) {
    const entry = addressBar.entry();
    await addressBar.go(-steps); // the question is asked where the user was
    if (!(await askToLeave())) return;
    if (steps < 0) await addressBar.go(steps);
    else addressBar.push(entry); // the question may have taken the place of all that lay ahead
  }
  syncWithAddressBar();
}

/** Since when the user is asked whether the page may be left. */
let askedAt: number | undefined;

const askToLeave = () => {
  askedAt = performance.now();
  return mayLeave().finally(() => {
    askedAt = undefined;
  });
};

function goBackInOverlay() {
  const isSecondTap = askedAt !== undefined && isWithinDoubleTap(askedAt); // is no answer to what the first has brought up
  if (!isSecondTap) goBackInTopOverlay();
}
