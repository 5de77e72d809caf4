// `useScroller` calls back whenever how a list is scrolled may have changed: scrolled, resized, or other content.
import { type RefObject, useEffect, useRef } from 'react';

export function useScroller(list: RefObject<HTMLElement | null>, onChange: (list: HTMLElement) => void) {
  const latest = useRef(onChange);
  const resizes = useRef<ResizeObserver | undefined>(undefined);

  useEffect(() => {
    const element = list.current;
    if (!element) return;
    const tell = () => latest.current(element);
    resizes.current = new ResizeObserver(tell);
    element.addEventListener('scroll', tell, { passive: true });
    return () => {
      resizes.current?.disconnect();
      element.removeEventListener('scroll', tell);
    };
  }, [list]);

  // An observer speaks when the browser has laid the page out. To measure here would make it do so for each list anew.
  useEffect(() => {
    latest.current = onChange;
    if (!list.current) return;
    resizes.current?.unobserve(list.current);
    resizes.current?.observe(list.current);
  });
}
