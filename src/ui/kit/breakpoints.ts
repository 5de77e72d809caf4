// `useBreakpoint` tells the width class of the window; a component renders again only when the class changes.
import { useSyncExternalStore } from 'react';

const breakpoints = [360, 400, 576, 768, 992, 1200, 1440, 1920] as const;
export type Breakpoint = (typeof breakpoints)[number];

/** The largest breakpoint that fits into the width, and the smallest for anything narrower. */
export const breakpointFor = (width: number): Breakpoint => breakpoints.findLast((start) => start <= width) ?? 360;

const onResize = (changed: () => void) => {
  addEventListener('resize', changed);
  return () => removeEventListener('resize', changed);
};

let size: { width: number; height: number } | undefined;
let isWatched = false;

/** The browser lays out the page before it tells its window's size, so it is asked once for each. */
export function windowSize() {
  if (!isWatched) {
    isWatched = true;
    const forget = () => {
      size = undefined;
    };
    addEventListener('resize', forget, { capture: true }); // before anybody asks again
  }
  size ??= { width: innerWidth, height: innerHeight };
  return size;
}

export const useBreakpoint = () => useSyncExternalStore(onResize, () => breakpointFor(windowSize().width));

/** A window of a laptop, in which there is less height than a tablet has. */
export const useIsShortWindow = () =>
  useSyncExternalStore(onResize, () => windowSize().height < 800 && windowSize().width >= 768);
