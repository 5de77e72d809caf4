// `useVirtualRows` returns the indexes of the rows to render in a long list: those in the window and a few around them. All rows have one
// height, so the list is as tall as all of them from the start: the browser can scroll anywhere, and "back" finds the old position. The
// list may scroll in any element.
import { type RefObject, useEffect, useRef, useState } from 'react';

/** New rows that are rendered at a time. A slow phone can react to taps in between. */
const BATCH_SIZE = 3;
/** How many rows are ready above and below the window. */
const OVERSCAN = 6;
/** The range moves by so many rows at once, since each move costs a render. */
const RANGE_STEP = 3;

export function useVirtualRows(
  list: RefObject<HTMLElement | null>,
  rows: readonly { id: string }[],
  rowHeight: number,
): readonly number[] {
  const range = useVisibleRange(list, rowHeight);
  const first = Math.min(Math.max(0, range.first), rows.length - 1);
  const end = Math.max(first + 1, range.end); // at least one, so that the keyboard can enter a list that is out of sight
  const renderedIds = useRef<ReadonlySet<string>>(new Set());
  const [, renderNextBatch] = useState(0);
  const idOf = (index: number) => rows[index]?.id ?? '';
  const isNew = (index: number) => !renderedIds.current.has(idOf(index));
  const rowsBetween = (from: number, to: number) =>
    Array.from(
      { length: Math.max(0, Math.min(to, rows.length) - Math.max(from, 0)) },
      (_, step) => Math.max(from, 0) + step,
    );

  const inWindow = rowsBetween(first, end);
  const nearWindow = rowsBetween(end, end + OVERSCAN).concat(rowsBetween(first - OVERSCAN, first));
  const missing = [...inWindow, ...nearWindow].filter(isNew);
  const nextBatch = new Set(missing.slice(0, BATCH_SIZE));
  const rowIndexes = rowsBetween(first - OVERSCAN, end + OVERSCAN).filter(
    (index) => !isNew(index) || nextBatch.has(index),
  );
  useEffect(() => {
    renderedIds.current = new Set(rowIndexes.map(idOf));
    if (missing.length <= BATCH_SIZE) return;
    const nextStep = setTimeout(() => renderNextBatch((step) => step + 1)); // lets other pending tasks run first
    return () => clearTimeout(nextStep);
  });
  return rowIndexes;
}

/** The rows in the window, from `first` up to the one before `end`. */
function useVisibleRange(list: RefObject<HTMLElement | null>, rowHeight: number) {
  const [range, setRange] = useState(() => ({ first: 0, end: Math.ceil(innerHeight / rowHeight) }));
  useEffect(() => {
    if (!list.current) return;
    const updateRange = () => {
      const top = list.current?.getBoundingClientRect().top ?? 0;
      const first = Math.floor(-top / rowHeight / RANGE_STEP) * RANGE_STEP;
      const end = Math.ceil((innerHeight - top) / rowHeight / RANGE_STEP) * RANGE_STEP;
      setRange((before) => (before.first === first && before.end === end ? before : { first, end }));
    };
    // Calls back once the browser has laid out the page: measuring earlier would force a second layout.
    const resizeObserver = new ResizeObserver(updateRange);
    // What opens or closes above the list moves it, too, but only resizes their common parents.
    for (let box: Element | null = list.current; box; box = box.parentElement) resizeObserver.observe(box);
    // Scroll events don't bubble, but `capture` gets those of every element around the list.
    addEventListener('scroll', updateRange, { capture: true, passive: true });
    addEventListener('resize', updateRange);
    return () => {
      resizeObserver.disconnect();
      removeEventListener('scroll', updateRange, { capture: true });
      removeEventListener('resize', updateRange);
    };
  }, [list, rowHeight]);
  return range;
}
