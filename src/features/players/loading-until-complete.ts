// The cache may hold only some of the events behind a sum of points, from other pages.
import type { StoreList } from '../../foundation/store/use-store';

/** Shows a list as loading while its cached rows are incomplete and the back end hasn't answered yet. */
export function loadingUntilComplete<Row>(
  list: StoreList<Row>,
  isComplete: (rows: readonly Row[]) => boolean,
): StoreList<Row> {
  if (list.isFetched || list.status !== 'ready' || isComplete(list.rows)) return list;
  return { ...list, rows: [], status: list.error ? 'error' : 'loading' };
}
