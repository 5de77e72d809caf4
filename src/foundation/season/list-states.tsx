// `ListStates` shows a list of the store in each of its states: loading, with rows, empty or failed. While a new filter loads, the
// rows of the previous one stay, so that nothing flickers.
//
//   const players = useStore('players', scope && { ...scope, period, position });
//   <ListStates list={players} resetKey={period} loading={<PlayerShapes />} empty={<NoPlayers />}>
//     {(rows) => <PlayerRows players={rows} />}
//   </ListStates>
import { type ReactNode, useEffect, useState } from 'react';
import { classNames } from '../../ui/kit/class-names';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { type StoreList, useStore } from '../store/use-store';
import styles from './list-states.module.css';
import { useSeasonScope } from './scope';

interface ListStatesProps<Row> {
  list: Pick<StoreList<Row>, 'rows' | 'status' | 'refresh'>;
  /** What the list is about besides the season: a period, an entrant, a game. When that changes, the old rows don't stay. */
  resetKey: string | undefined;
  /** Placeholders as large as the rows. */
  loading?: ReactNode;
  empty?: ReactNode;
  /** The error message for the user. */
  failed?: string;
  className?: string;
  children: (rows: readonly Row[]) => ReactNode;
}

export function ListStates<Row>({ resetKey, ...props }: ListStatesProps<Row>) {
  const { competitionUuid, seasonUuid } = useSeasonScope() ?? {};
  return <States key={JSON.stringify([competitionUuid, seasonUuid, resetKey])} {...props} />;
}

/** For content that needs the season: shows an error if that can't be loaded. */
export function SeasonStates({ children }: { children: ReactNode }) {
  const { status, refresh } = useStore('season', useSeasonScope());
  return status === 'error' ? <ErrorState onRetry={refresh} /> : children;
}

/** If the old rows stayed longer, the user would take them for those of the new filter. */
const OLD_ROWS_MS = 1000;

type StatesProps<Row> = Omit<ListStatesProps<Row>, 'resetKey'>;

function States<Row>({ list, loading, empty, failed, className, children }: StatesProps<Row>) {
  const [lastList, setLastList] = useState(list);
  if (list !== lastList && list.status !== 'loading') setLastList(list);
  const showsOldRows = list.status === 'loading' && lastList.status === 'ready';
  useEffect(() => {
    const timer = showsOldRows ? setTimeout(() => setLastList(list), OLD_ROWS_MS) : undefined;
    return () => clearTimeout(timer);
  }, [showsOldRows, list]);
  const { status, rows } = showsOldRows ? lastList : list;
  // All states are rendered in one place, so that React keeps a table when its rows arrive.
  const content = {
    ready: () => children(rows),
    loading: () => loading ?? <LoadingState />,
    empty: () => empty ?? <EmptyState />,
    error: () => <ErrorState message={failed} onRetry={list.refresh} />,
  }[status];
  return (
    <div className={classNames(styles.list, className)} aria-busy={showsOldRows}>
      {content()}
    </div>
  );
}
