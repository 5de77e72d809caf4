// Whoever gets around by keyboard or by ear goes on from what has taken the place of what they acted on. Nobody is called back who is
// somewhere else by then.
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useDoubleTapGuard } from './double-tap';
import { currentOverlays, hasOpenOverlay, watchOverlays } from './overlays';

const isLost = () => document.activeElement === document.body;
const textField = 'input:not([type="radio"], [type="checkbox"]), textarea';

/** What names all that can be reached: the dialog on top, or the page's title. */
const title = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].at(-1) ??
  document.querySelector<HTMLElement>('h1[tabindex="-1"]');

/** A phone's keyboard would open over what has just come: there, a text field waits for its tap, and the title has the focus. */
function focusControl(control: HTMLElement | null | undefined, preventScroll = false) {
  const isKept = control && !(control.matches(textField) && matchMedia('(pointer: coarse)').matches);
  (isKept ? control : title())?.focus({ preventScroll: preventScroll || !isKept });
}

/** For who has lost the focus: it goes to the first field in there, or to a text that can take it. */
export function restoreFocusIn(place: Element | null | undefined, options: FocusOptions = {}) {
  if (isLost())
    focusControl(place?.querySelector<HTMLElement>('[tabindex="-1"], input:enabled'), options.preventScroll);
}

/**
 * For what shows one step after another: its element, in which the keyboard goes on with the first field, or with a text that can take
 * the focus. Nothing stands for a step that isn't known yet.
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

/** Notes where the focus is. If what is there goes and takes it along, a call gives it to what has come instead. */
export function rememberFocus(): () => void {
  const places: DomPosition[] = [];
  const page = document.activeElement?.closest('main, header, nav, [role="dialog"]');
  let child = document.activeElement;
  while (page && child && child !== page) {
    const parent = child.parentElement;
    if (parent) places.push({ parent, index: [...parent.children].indexOf(child) });
    child = parent;
  }
  // A menu is gone by the time that what it has opened closes, if not before that opens.
  if (!page || page.matches('[role="dialog"]'))
    places.push(...placesBelow.filter(({ parent }) => !page?.contains(parent)));
  placesBelow = places;
  return () => {
    if (isLost()) focusControl(places.map(controlAt).find((control) => control));
  };
}

/** For one of many things that may go while it is used, such as a card: its element. */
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
