// Whoever taps twice on "next", on "back" or on a card means that, not what has taken its place meanwhile.
import { useLayoutEffect } from 'react';

/** So soon, in milliseconds, a second tap of the same thumb still means what lay there before. */
const DOUBLE_TAP = 350;

/** A slow phone hears of a tap long after it: then, its own time counts. */
export const isNewToThumb = (since: number, tap?: Event) => (tap?.timeStamp ?? performance.now()) - since < DOUBLE_TAP;

let changedAt = Number.NEGATIVE_INFINITY;

/** Something else lies under the thumb from now on. */
export const noteNewView = () => {
  changedAt = performance.now();
};

/** For what shows one thing after another in the same place, such as steps. */
export function useNewView(view: unknown) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is about the change alone
  useLayoutEffect(noteNewView, [view]);
}

export function ignoreSecondTap(event: MouseEvent) {
  if (event.detail < 2 || !isNewToThumb(changedAt, event)) return;
  event.stopPropagation();
  event.preventDefault();
}
