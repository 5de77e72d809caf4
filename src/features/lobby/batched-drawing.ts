// `useBatchedDrawing` draws a long list a few cards at a time, so that a slow phone answers between them.
import { useEffect, useState } from 'react';

/** So many cards take a slow phone about as long as a user doesn't notice. */
const BATCH_SIZE = 4;

/** Time to show what has been drawn. A frame would do, but there are few of them in a tab behind another. */
export const PAUSE_MS = 16;

/** Says whether an item has its turn. What has been drawn stays, whatever else the list gets. */
export function useBatchedDrawing<Item extends { id: string }>(items: readonly Item[] = []) {
  const [drawn, setDrawn] = useState<ReadonlySet<string>>(() => new Set());
  const next = items.filter(({ id }) => !drawn.has(id)).slice(0, BATCH_SIZE);
  const ids = next.map(({ id }) => id).join(' ');
  useEffect(() => {
    if (!ids) return;
    const timer = setTimeout(() => setDrawn((before) => new Set([...before, ...ids.split(' ')])), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [ids]);
  return (item: Item) => drawn.has(item.id) || next.includes(item);
}
