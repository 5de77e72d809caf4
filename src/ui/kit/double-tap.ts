// Whoever taps twice on "next", on "back" or on a card means that, not what has taken its place meanwhile.
import { useLayoutEffect } from 'react';

/** So soon, in milliseconds, a second tap of the same thumb still means what lay there before. */
const DOUBLE_TAP_MS = 350;

/** A slow phone hears of a tap long after it: then, its own time counts. */
export const isWithinDoubleTap = (since: number, tap?: Event) =>
  (tap?.timeStamp ?? performance.now()) - since < DOUBLE_TAP_MS;

let changedAt = Number.NEGATIVE_INFINITY;

/** Something else lies under the thumb from now on. */
export const startDoubleTapGuard = () => {
  changedAt = performance.now();
};

/** For what shows one thing after another in the same place, such as steps. */
export function useDoubleTapGuard(view: unknown) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is about the change alone
  useLayoutEffect(startDoubleTapGuard, [view]);
}

export function ignoreSecondTap(event: MouseEvent) {
  if (event.detail < 2 || !isWithinDoubleTap(changedAt, event)) return;
  event.stopPropagation();
  event.preventDefault();
}
