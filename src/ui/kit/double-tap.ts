// After a double tap on "next", "back" or a card, the second tap must not hit what has replaced it on the screen.
import { useLayoutEffect } from 'react';

/** Within this time after a change of the screen, a second tap is ignored. */
const DOUBLE_TAP_MS = 350;

/** Compares `since` with the time of `tap`, which a slow phone may handle much later; without `tap`, with the present time. */
export const isWithinDoubleTap = (since: number, tap?: Event) =>
  (tap?.timeStamp ?? performance.now()) - since < DOUBLE_TAP_MS;

let changedAt = Number.NEGATIVE_INFINITY;

/** To be called when something else appears under the user's finger. */
export const startDoubleTapGuard = () => {
  changedAt = performance.now();
};

/** For a component that shows one `view` after another, such as steps. */
export function useDoubleTapGuard(view: unknown) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs at each change of `view`
  useLayoutEffect(startDoubleTapGuard, [view]);
}

export function ignoreSecondTap(event: MouseEvent) {
  if (event.detail < 2 || !isWithinDoubleTap(changedAt, event)) return;
  event.stopPropagation();
  event.preventDefault();
}
