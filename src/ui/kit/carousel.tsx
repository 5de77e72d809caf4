// `Carousel` shows cards in one row, as wide as the page: scrolled by touch, or by arrows at its ends with a mouse.
import { type FocusEvent, useLayoutEffect, useRef, useState } from 'react';
import styles from './carousel.module.css';
import { classNames } from './class-names';
import { KitScrollIndicator } from './scroll-indicator';
import { Tiles, type TilesProps } from './tiles';
import tileStyles from './tiles.module.css';
import { useScrollListener } from './use-scroll-listener';

type CarouselProps<Item> = TilesProps<Item> & {
  /** Unique in the app: keeps the scroll position for when the user comes back to the page. */
  storageKey?: string;
};

const scrollPositions = new Map<string, number>();

export function Carousel<Item extends { id: string }>(props: CarouselProps<Item>) {
  const { label, items, children, storageKey, className } = props;
  const list = useRef<HTMLUListElement>(null);
  const [hasMore, setHasMore] = useState({ before: false, after: false });
  const isLoaded = items !== undefined;

  useLayoutEffect(() => {
    const left = storageKey && scrollPositions.get(storageKey);
    if (isLoaded && left) list.current?.scrollTo({ left, behavior: 'instant' });
  }, [storageKey, isLoaded]);

  useScrollListener(list, ({ scrollLeft, scrollWidth, clientWidth }) => {
    const before = scrollLeft > 1;
    const after = scrollLeft + clientWidth < scrollWidth - 1;
    if (before !== hasMore.before || after !== hasMore.after) setHasMore({ before, after });
    if (storageKey && isLoaded) scrollPositions.set(storageKey, scrollLeft);
  });

  return (
    <div className={classNames(styles.carousel, tileStyles.tiles, className)}>
      <ul
        ref={list}
        className={styles.list}
        aria-label={label}
        aria-busy={!isLoaded}
        data-moved={hasMore.before || undefined}
        onFocus={showCard}
      >
        <Tiles items={items}>{children}</Tiles>
      </ul>
      {isLoaded && (
        <>
          <Arrow side="start" shown={hasMore.before} onPress={() => list.current && step(list.current, -1)} />
          <Arrow side="end" shown={hasMore.after} onPress={() => list.current && step(list.current, 1)} />
        </>
      )}
      <KitScrollIndicator list={list} />
    </div>
  );
}

/** Scrolls to the focused card: by itself, the browser only shows a part of its control, and the row snaps back. */
function showCard({ target, currentTarget: list }: FocusEvent<HTMLElement>) {
  const card = target.closest<HTMLElement>('li');
  if (!card || !target.matches(':focus-visible')) return;
  requestAnimationFrame(() => {
    const left = card.offsetLeft - ((list.firstElementChild as HTMLElement | null)?.offsetLeft ?? 0);
    const isFullyVisible =
      left >= list.scrollLeft - 1 && card.offsetLeft + card.offsetWidth <= list.scrollLeft + list.clientWidth;
    if (!isFullyVisible) list.scrollTo({ left });
  });
}

/** Scrolls by one card, and by one more when pressed again while the row still moves. */
function step(list: HTMLElement, direction: 1 | -1) {
  const [first, second] = list.children as HTMLCollectionOf<HTMLElement>;
  if (!first || !second) return;
  const width = second.offsetLeft - first.offsetLeft;
  const position = list.scrollLeft / width;
  const card = direction > 0 ? Math.ceil(position - 0.05) + 1 : Math.floor(position + 0.05) - 1;
  list.scrollTo({ left: card * width });
}

type ArrowProps = { side: 'start' | 'end'; shown: boolean; onPress: () => void };

/** Only for a mouse: the keyboard moves the focus from card to card, and the row follows. */
const Arrow = ({ side, shown, onPress }: ArrowProps) => (
  <button
    type="button"
    className={styles.arrow}
    data-side={side}
    data-shown={shown || undefined}
    disabled={!shown}
    tabIndex={-1}
    aria-hidden="true"
    onClick={onPress}
  >
    <svg
      width="13"
      height="63"
      viewBox="0 0 13 63"
      fill="none"
      stroke="currentcolor"
      strokeWidth="3"
      aria-hidden="true"
    >
      <path d="M2 2l9 29.5L2 61" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  </button>
);
