// `useScrollListener` calls back whenever how a list is scrolled may have changed: scrolled, resized, or other content.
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

  // An observer speaks when the browser has laid the page out. To measure here would make it do so for each list anew.
  useEffect(() => {
    latest.current = onChange;
    if (!list.current) return;
    resizeObserver.current?.unobserve(list.current);
    resizeObserver.current?.observe(list.current);
  });
}
