// `useBreakpoint` returns the largest breakpoint that fits into the window. A component renders again only when that changes.
import { useSyncExternalStore } from 'react';

const breakpoints = [360, 400, 576, 768, 992, 1200, 1440, 1920] as const;
export type Breakpoint = (typeof breakpoints)[number];

/** The largest breakpoint that fits into the width, and the smallest for anything narrower. */
export const breakpointFor = (width: number): Breakpoint => breakpoints.findLast((start) => start <= width) ?? 360;

const onResize = (listener: () => void) => {
  addEventListener('resize', listener);
  return () => removeEventListener('resize', listener);
};

let size: { width: number; height: number } | undefined;
let isWatched = false;

/** Cached until the window is resized: the browser lays out the page before it returns `innerWidth`. */
export function windowSize() {
  if (!isWatched) {
    isWatched = true;
    const forget = () => {
      size = undefined;
    };
    addEventListener('resize', forget, { capture: true }); // before other listeners read the size
  }
  size ??= { width: innerWidth, height: innerHeight };
  return size;
}

export const useBreakpoint = () => useSyncExternalStore(onResize, () => breakpointFor(windowSize().width));

/** Whether the window is wide but low, as on a laptop. */
export const useIsShortWindow = () =>
  useSyncExternalStore(onResize, () => windowSize().height < 800 && windowSize().width >= 768);
