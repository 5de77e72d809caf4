// `useScroller` calls back whenever the place in a scrolling list may have changed: scrolled, resized, or other content.
import { type RefObject, useEffect, useRef } from 'react';

export function useScroller(list: RefObject<HTMLElement | null>, onChange: (list: HTMLElement) => void) {
  const latest = useRef(onChange);
  useEffect(() => {
    latest.current = onChange;
    if (list.current) onChange(list.current);
  });
  useEffect(() => {
    const element = list.current;
    if (!element) return;
    const tell = () => latest.current(element);
    const resizes = new ResizeObserver(tell);
    resizes.observe(element);
    element.addEventListener('scroll', tell, { passive: true });
    return () => {
      resizes.disconnect();
      element.removeEventListener('scroll', tell);
    };
  }, [list]);
}
