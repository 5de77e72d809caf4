// `useBatchedRendering` renders a long list a few cards at a time, so that a slow phone can react in between.
import { useEffect, useState } from 'react';

/** How many cards a slow phone renders without a noticeable delay. */
const BATCH_SIZE = 4;

/** Time to show what is rendered. `requestAnimationFrame` would do, but rarely runs in a hidden tab. */
export const PAUSE_MS = 16;

/** Returns a function that says whether to render an item yet. Rendered items stay when the list changes. */
export function useBatchedRendering<Item extends { id: string }>(items: readonly Item[] = []) {
  const [renderedIds, setRenderedIds] = useState<ReadonlySet<string>>(() => new Set());
  const next = items.filter(({ id }) => !renderedIds.has(id)).slice(0, BATCH_SIZE);
  const ids = next.map(({ id }) => id).join(' ');
  useEffect(() => {
    if (!ids) return;
    const timer = setTimeout(() => setRenderedIds((before) => new Set([...before, ...ids.split(' ')])), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [ids]);
  return (item: Item) => renderedIds.has(item.id) || next.includes(item);
}
