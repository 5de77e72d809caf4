// Other pages leave some of the events in the cache that a sum of points consists of.
import type { StoreList } from '../../foundation/use-store';

/** The list, unless its rows don't explain what they should and the back end hasn't told the others yet: then it still loads. */
export function loadingUntilComplete<Row>(
  list: StoreList<Row>,
  isComplete: (rows: readonly Row[]) => boolean,
): StoreList<Row> {
  if (list.isFetched || list.status !== 'ready' || isComplete(list.rows)) return list;
  return { ...list, rows: [], status: list.error ? 'error' : 'loading' };
}
