// `Pager` shows one page at a time. The user swipes to another one, or presses its dot.
import { useEffect, useRef, useState } from 'react';
import { Tab, TabList, TabPanel, Tabs } from 'react-aria-components/Tabs';
import { classNames } from './class-names';
import styles from './pager.module.css';
import type { TabRow } from './tabs';

type PagerProps<Id extends string> = {
  /** What the pages are about, for screen readers. */
  label: string;
  /** A page's label names its dot. */
  pages: readonly TabRow<Id>[];
  /** When left out, the pager keeps its own page and begins with the first. */
  selected?: Id;
  /** Called with the new page: at once for a dot, after a swipe once the page stands still. */
  onChange?: (id: Id) => void;
  className?: string;
};

export function Pager<Id extends string>({ label, pages, selected, onChange, className }: PagerProps<Id>) {
  const [ownPage, setOwnPage] = useState(pages[0]?.id);
  const currentIndex = Math.max(
    0,
    pages.findIndex(({ id }) => id === (selected ?? ownPage)),
  );
  const choose = (index: number) => {
    const page = pages[index];
    if (!page || index === currentIndex) return;
    setOwnPage(page.id);
    onChange?.(page.id);
  };
  const scroller = usePages(currentIndex, choose);

  return (
    <Tabs
      className={classNames(styles.pager, className)}
      selectedKey={pages[currentIndex]?.id}
      onSelectionChange={(id) => choose(pages.findIndex((page) => page.id === id))}
    >
      <TabList className={styles.dots} aria-label={label} data-single={pages.length < 2 || undefined}>
        {pages.map((page) => (
          <Tab key={page.id} id={page.id} className={styles.dot} aria-label={page.label} />
        ))}
      </TabList>
      <div ref={scroller} className={styles.pages}>
        {pages.map(({ id, content }) => (
          <TabPanel key={id} id={id} shouldForceMount className={styles.page}>
            {content}
          </TabPanel>
        ))}
      </div>
    </Tabs>
  );
}

/** In browsers without a `scrollend` event, scrolling has ended after a pause of so many milliseconds. */
const SCROLL_PAUSE_MS = 120;

/** Scrolls to the current page, also when the width changes, and reports another page that was swiped to. */
function usePages(currentIndex: number, onSwiped: (index: number) => void) {
  const scroller = useRef<HTMLDivElement>(null);
  const latest = useRef({ currentIndex, onSwiped });
  useEffect(() => {
    latest.current = { currentIndex, onSwiped };
  });

  useEffect(() => {
    const element = scroller.current;
    element?.scrollTo({ left: currentIndex * element.clientWidth });
  }, [currentIndex]);

  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    let width = 0;
    const resizeObserver = new ResizeObserver(() => {
      if (element.clientWidth === width) return;
      width = element.clientWidth;
      element.scrollTo({ left: latest.current.currentIndex * width, behavior: 'instant' });
    });
    const settle = () => {
      const position = element.scrollLeft / element.clientWidth;
      const index = Math.round(position);
      if (Math.abs(position - index) < 0.02) latest.current.onSwiped(index);
    };
    let pause: ReturnType<typeof setTimeout> | undefined;
    const wait = () => {
      clearTimeout(pause);
      pause = setTimeout(settle, SCROLL_PAUSE_MS);
    };
    resizeObserver.observe(element);
    const event = 'onscrollend' in element ? 'scrollend' : 'scroll';
    const listener = event === 'scroll' ? wait : settle;
    element.addEventListener(event, listener, { passive: true });
    return () => {
      clearTimeout(pause);
      resizeObserver.disconnect();
      element.removeEventListener(event, listener);
    };
  }, []);
  return scroller;
}
