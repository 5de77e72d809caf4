// Whoever gets around by keyboard or by ear goes on from what has taken the place of what they acted on. Nobody is called back who is
// somewhere else by then.
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useNewView } from './double-tap';
import { currentOverlays, hasOpenOverlay, watchOverlays } from './overlays';

const isLost = () => document.activeElement === document.body;

/**
 * For what shows one step after another: its element, in which the keyboard goes on with the first field, or with a text that can take
 * the focus. Nothing stands for a step that isn't known yet.
 */
export function useNextStep<Place extends Element>(step: string | undefined): RefObject<Place | null> {
  const place = useRef<Place>(null);
  const last = useRef(step);
  useNewView(step);
  useLayoutEffect(() => {
    const isNext = last.current !== undefined && last.current !== step;
    last.current = step;
    if (!isNext) return;
    const goOn = () => isLost() && place.current?.querySelector<HTMLElement>('[tabindex="-1"], input:enabled')?.focus();
    if (!hasOpenOverlay()) return void goOn();
    const stop = watchOverlays(() => {
      if (currentOverlays().length) return;
      stop();
      goOn();
    });
    return stop;
  }, [step]);
  return place;
}

const controls = 'a, button:enabled, input:enabled';

/** Notes where the focus is. If what is there goes and takes it along, a call gives it to what has come instead. */
export function noteFocus(): () => void {
  const places: { parent: Element; index: number }[] = [];
  const page = document.activeElement?.closest('main, [role="dialog"]');
  let child = document.activeElement;
  while (page && child && child !== page) {
    const parent = child.parentElement;
    if (parent) places.push({ parent, index: [...parent.children].indexOf(child) });
    child = parent;
  }
  return () => {
    if (!isLost()) return;
    const next = places
      .filter(({ parent }) => parent.isConnected)
      .map(({ parent, index }) =>
        (parent.children[index] ?? parent.lastElementChild)?.querySelector<HTMLElement>(controls),
      );
    next.find((control) => control)?.focus();
  };
}

/** For one of many things that may go while it is used, such as a card: its element. */
export function useHandover<Place extends Element>(): RefObject<Place | null> {
  const place = useRef<Place>(null);
  useLayoutEffect(
    () => () => {
      if (place.current?.contains(document.activeElement)) queueMicrotask(noteFocus());
    },
    [],
  );
  return place;
}
