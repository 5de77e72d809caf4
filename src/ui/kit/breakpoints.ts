// `useBreakpoint` tells the width class of the window; a component renders again only when the class changes.
import { useSyncExternalStore } from 'react';

export const breakpoints = [360, 400, 576, 768, 992, 1200, 1440, 1920] as const;
export type Breakpoint = (typeof breakpoints)[number];

/** The largest breakpoint that fits into the width, and the smallest for anything narrower. */
export const breakpointFor = (width: number): Breakpoint => breakpoints.findLast((start) => start <= width) ?? 360;

/** A large but low window, where headers give room to the page. */
export const isCompact = (width: number, height: number) => breakpointFor(width) >= 992 && height <= 720;

const onResize = (changed: () => void) => {
  addEventListener('resize', changed);
  return () => removeEventListener('resize', changed);
};

export const useBreakpoint = () => useSyncExternalStore(onResize, () => breakpointFor(innerWidth));
export const useCompactHeader = () => useSyncExternalStore(onResize, () => isCompact(innerWidth, innerHeight));
