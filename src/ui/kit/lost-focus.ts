// When a focused element disappears, the focus is lost to the page's body. For keyboards and screen readers, these functions give it
// to what has replaced the element, unless the focus is elsewhere by then.
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useDoubleTapGuard } from './double-tap';
import { currentOverlays, hasOpenOverlay, watchOverlays } from './overlays';

const isLost = () => document.activeElement === document.body;
const textField = 'input:not([type="radio"], [type="checkbox"]), textarea';

/** The dialog on top, or the page's title. */
const title = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].at(-1) ??
  document.querySelector<HTMLElement>('h1[tabindex="-1"]');

/** On a phone, a text field would open the keyboard over the new content: there, the title gets the focus instead. */
function focusControl(control: HTMLElement | null | undefined, preventScroll = false) {
  const isKept = control && !(control.matches(textField) && matchMedia('(pointer: coarse)').matches);
  (isKept ? control : title())?.focus({ preventScroll: preventScroll || !isKept });
}

/** If the focus is lost, gives it to the first field in `place`, or to a text that can have it. */
export function restoreFocusIn(place: Element | null | undefined, options: FocusOptions = {}) {
  if (isLost())
    focusControl(place?.querySelector<HTMLElement>('[tabindex="-1"], input:enabled'), options.preventScroll);
}

/**
 * For a view that shows one step after another: returns a ref for its element. If the focus is lost at a new step, the first field in
 * there gets it, or a text that can have it. `step` is undefined while it isn't known.
 */
export function useStepFocus<Place extends Element>(step: string | undefined): RefObject<Place | null> {
  const place = useRef<Place>(null);
  const last = useRef(step);
  useDoubleTapGuard(step);
  useLayoutEffect(() => {
    const isNext = last.current !== undefined && last.current !== step;
    last.current = step;
    if (!isNext) return;
    const restoreFocus = () => restoreFocusIn(place.current);
    if (!hasOpenOverlay()) return restoreFocus();
    const stop = watchOverlays(() => {
      if (currentOverlays().length) return;
      stop();
      restoreFocus();
    });
    return stop;
  }, [step]);
  return place;
}

const controls = 'a, button:enabled, input:enabled';

interface DomPosition {
  parent: Element;
  index: number;
}

/** Where the focus was when the last overlay opened. */
let placesBelow: readonly DomPosition[] = [];

function controlAt({ parent, index }: DomPosition) {
  const there = parent.isConnected ? (parent.children[index] ?? parent.lastElementChild) : undefined;
  return there?.matches(controls) ? (there as HTMLElement) : there?.querySelector<HTMLElement>(controls);
}

/** Remembers where the focus is. If it gets lost, the returned function gives it to what is there now. */
export function rememberFocus(): () => void {
  const places: DomPosition[] = [];
  const page = document.activeElement?.closest('main, header, nav, [role="dialog"]');
  let child = document.activeElement;
  while (page && child && child !== page) {
    const parent = child.parentElement;
    if (parent) places.push({ parent, index: [...parent.children].indexOf(child) });
    child = parent;
  }
  // A dialog that was opened from a menu outlives it: the focus then returns to what had opened the menu.
  if (!page || page.matches('[role="dialog"]'))
    places.push(...placesBelow.filter(({ parent }) => !page?.contains(parent)));
  placesBelow = places;
  return () => {
    if (isLost()) focusControl(places.map(controlAt).find((control) => control));
  };
}

/** Returns a ref for an element that may disappear while it has the focus, such as a card: what takes its position gets it. */
export function useFocusHandover<Place extends Element>(): RefObject<Place | null> {
  const place = useRef<Place>(null);
  useLayoutEffect(
    () => () => {
      if (place.current?.contains(document.activeElement)) queueMicrotask(rememberFocus());
    },
    [],
  );
  return place;
}
