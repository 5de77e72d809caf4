// `useScrollListener` calls back when a list was scrolled or resized, or may have other content.
import { type RefObject, useEffect, useRef } from 'react';

export function useScrollListener(list: RefObject<HTMLElement | null>, onChange: (list: HTMLElement) => void) {
  const latest = useRef(onChange);
  const resizeObserver = useRef<ResizeObserver | undefined>(undefined);

  useEffect(() => {
    const element = list.current;
    if (!element) return;
    const notify = () => latest.current(element);
    resizeObserver.current = new ResizeObserver(notify);
    element.addEventListener('scroll', notify, { passive: true });
    return () => {
      resizeObserver.current?.disconnect();
      element.removeEventListener('scroll', notify);
    };
  }, [list]);

  // Calls back after each render, once the browser has laid out the page. Measuring here would force a layout for each list.
  useEffect(() => {
    latest.current = onChange;
    if (!list.current) return;
    resizeObserver.current?.unobserve(list.current);
    resizeObserver.current?.observe(list.current);
  });
}
