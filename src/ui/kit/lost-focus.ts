// When a focused element disappears, the focus is lost to the page's body. For keyboards and screen readers, these functions give it
// to what has replaced the element, unless the focus is elsewhere by then.
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useDoubleTapGuard } from './double-tap';
import { currentOverlays, hasOpenOverlay, watchOverlays } from './overlays';

const isFocusLost = () => document.activeElement === document.body;
const textField = 'input:not([type="radio"], [type="checkbox"]), textarea';

/** The dialog on top, or the page's title. */
const topDialogOrTitle = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].at(-1) ??
  document.querySelector<HTMLElement>('h1[tabindex="-1"]');

/** On a phone, a text field would open the keyboard over the new content: the dialog or the page's title gets the focus instead. */
function focusControl(control: HTMLElement | null | undefined, preventScroll = false) {
  const isSuitable = control && !(control.matches(textField) && matchMedia('(pointer: coarse)').matches);
  (isSuitable ? control : topDialogOrTitle())?.focus({ preventScroll: preventScroll || !isSuitable });
}

/** If the focus is lost, gives it to the first field in `container`, or to a text that can have it. */
export function restoreFocusIn(container: Element | null | undefined, options: FocusOptions = {}) {
  if (isFocusLost())
    focusControl(container?.querySelector<HTMLElement>('[tabindex="-1"], input:enabled'), options.preventScroll);
}

/**
 * Returns a ref for a view that shows one step after another. If the focus is lost at a new step, the view's first field gets it, or a
 * text that can have it. `step` is undefined while it isn't known.
 */
export function useStepFocus<View extends Element>(step: string | undefined): RefObject<View | null> {
  const view = useRef<View>(null);
  const previousStep = useRef(step);
  useDoubleTapGuard(step);
  useLayoutEffect(() => {
    const isNewStep = previousStep.current !== undefined && previousStep.current !== step;
    previousStep.current = step;
    if (!isNewStep) return;
    const restoreFocus = () => restoreFocusIn(view.current);
    if (!hasOpenOverlay()) return restoreFocus();
    const stop = watchOverlays(() => {
      if (currentOverlays().length) return;
      stop();
      restoreFocus();
    });
    return stop;
  }, [step]);
  return view;
}

const controls = 'a, button:enabled, input:enabled';

interface DomPosition {
  parent: Element;
  index: number;
}

/** Where the focus was at the last call of `rememberFocus`, as when an overlay opened. */
let lastPositions: readonly DomPosition[] = [];

function controlAt({ parent, index }: DomPosition) {
  const element = parent.isConnected ? (parent.children[index] ?? parent.lastElementChild) : undefined;
  return element?.matches(controls) ? (element as HTMLElement) : element?.querySelector<HTMLElement>(controls);
}

/** Remembers where the focus is. If it gets lost, the returned function gives it to what is there now. */
export function rememberFocus(): () => void {
  const positions: DomPosition[] = [];
  const page = document.activeElement?.closest('main, header, nav, [role="dialog"]');
  let child = document.activeElement;
  while (page && child && child !== page) {
    const parent = child.parentElement;
    if (parent) positions.push({ parent, index: [...parent.children].indexOf(child) });
    child = parent;
  }
  // A dialog that was opened from a menu outlives it: the focus then returns to what had opened the menu.
  if (!page || page.matches('[role="dialog"]'))
    positions.push(...lastPositions.filter(({ parent }) => !page?.contains(parent)));
  lastPositions = positions;
  return () => {
    if (isFocusLost()) focusControl(positions.map(controlAt).find((control) => control));
  };
}

/** Returns a ref for an element that may disappear while it has the focus, such as a card: what takes its position gets it. */
export function useFocusHandover<Target extends Element>(): RefObject<Target | null> {
  const element = useRef<Target>(null);
  useLayoutEffect(
    () => () => {
      if (element.current?.contains(document.activeElement)) queueMicrotask(rememberFocus());
    },
    [],
  );
  return element;
}
