// `useVirtualRows` says which rows of a long list to draw: those in the window and a few around them. All rows have one height, so
// that the list is as tall as all of them from the start: the browser can scroll anywhere, and "back" finds its place. It doesn't
// matter what the list scrolls in.
import { type RefObject, useEffect, useRef, useState } from 'react';

/** So many new rows at a time: a slow phone answers between them. */
const BATCH_SIZE = 3;
/** How many rows are ready above and below the window. */
const OVERSCAN = 6;
/** The range moves by so many rows, as each move costs something. */
const RANGE_STEP = 3;

/** Gives the indexes of the rows in the list. */
export function useVirtualRows(
  list: RefObject<HTMLElement | null>,
  rows: readonly { id: string }[],
  height: number,
): readonly number[] {
  const range = useWindow(list, height);
  const first = Math.min(Math.max(0, range.first), rows.length - 1);
  const end = Math.max(first + 1, range.end); // out of sight it has a row, too, for who comes to it by keyboard
  const drawn = useRef<ReadonlySet<string>>(new Set());
  const [, drawNextBatch] = useState(0);
  const idOf = (index: number) => rows[index]?.id ?? '';
  const isNew = (index: number) => !drawn.current.has(idOf(index));
  const within = (from: number, to: number) =>
    Array.from(
      { length: Math.max(0, Math.min(to, rows.length) - Math.max(from, 0)) },
      (_, step) => Math.max(from, 0) + step,
    );

  const inWindow = within(first, end);
  const around = within(end, end + OVERSCAN).concat(within(first - OVERSCAN, first));
  const missing = [...inWindow, ...around].filter(isNew);
  const next = new Set(missing.slice(0, BATCH_SIZE));
  const shown = within(first - OVERSCAN, end + OVERSCAN).filter((index) => !isNew(index) || next.has(index));
  useEffect(() => {
    drawn.current = new Set(shown.map(idOf));
    if (missing.length <= BATCH_SIZE) return;
    const nextStep = setTimeout(() => drawNextBatch((step) => step + 1)); // what else waits for its time comes first
    return () => clearTimeout(nextStep);
  });
  return shown;
}

/** Which rows the window shows; the last one is the first that it doesn't. */
function useWindow(list: RefObject<HTMLElement | null>, height: number) {
  const [range, setRange] = useState(() => ({ first: 0, end: Math.ceil(innerHeight / height) }));
  useEffect(() => {
    if (!list.current) return;
    const updateRange = () => {
      const top = list.current?.getBoundingClientRect().top ?? 0;
      const first = Math.floor(-top / height / RANGE_STEP) * RANGE_STEP;
      const end = Math.ceil((innerHeight - top) / height / RANGE_STEP) * RANGE_STEP;
      setRange((before) => (before.first === first && before.end === end ? before : { first, end }));
    };
    // It speaks once the browser has laid the page out: to ask earlier would make it do so twice.
    const sizes = new ResizeObserver(updateRange);
    // What opens or closes above the list moves it, too, and is only heard of from what is around both.
    for (let box: Element | null = list.current; box; box = box.parentElement) sizes.observe(box);
    // Whatever scrolls around the list is heard on its way down.
    addEventListener('scroll', updateRange, { capture: true, passive: true });
    addEventListener('resize', updateRange);
    return () => {
      sizes.disconnect();
      removeEventListener('scroll', updateRange, { capture: true });
      removeEventListener('resize', updateRange);
    };
  }, [list, height]);
  return range;
}
