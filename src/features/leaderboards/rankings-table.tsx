// The rows of a leaderboard. The user's teams that are far down are also at the top.
import { useCallback, useMemo } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useSession } from '../../foundation/store/session';
import { filterList, type StoreList } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { rosterTypeOf } from '../../shared/games';
import { OVERALL } from '../../shared/rosters';
import { StatTable } from '../../ui/kit/stat-table';
import { EmptyState } from '../../ui/kit/states';
import { useDeferredWhileTyping } from '../../ui/kit/use-deferred-while-typing';
import {
  isSameEntrant,
  type LeaderboardGame,
  type Ranking,
  SEARCH_DELAY,
  useBoardSearch,
  useLeaderboardView,
} from './leaderboard-view';
import { useRankingColumns } from './ranking-columns';

interface RankingsTableProps {
  game: LeaderboardGame;
  /** A game period's id, or "overall". */
  boardId: string;
  rankings: StoreList<Ranking>;
  /** How many there are, which may be more than are loaded. */
  count: number | undefined;
  /** The back end may have found more than it has sent. */
  hasMore?: boolean;
  onPress: (ranking: Ranking) => void;
}

/** How many rows are visible at once on any phone. */
const VISIBLE_ROWS = 5;
/** How many of the user's teams are repeated at the top. A tab shows all of them. */
const MAX_OWN_ROWS = 3;

/** The user's best teams that aren't visible without scrolling, then all teams. */
function withOwnFirst(rows: readonly Ranking[], userId: string | null | undefined): readonly Ranking[] {
  const ownRows = rows
    .slice(VISIBLE_ROWS)
    .filter((ranking) => ranking.userId === userId)
    .slice(0, MAX_OWN_ROWS);
  return ownRows.length ? [...ownRows.map((ranking) => ({ ...ranking, id: `own ${ranking.id}` })), ...rows] : rows;
}

export function RankingsTable({ game, boardId, rankings, count, hasMore, onPress }: RankingsTableProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const userId = useSession()?.userId;
  const { compared, ...view } = useLeaderboardView();
  const search = useBoardSearch()?.trim();
  const isSearch = Boolean(search);
  const latestView = useMemo(
    () => ({ rankings, isSearchResult: isSearch, isOwnOnly: view.isOwnOnly, count, hasMore }),
    [rankings, isSearch, view.isOwnOnly, count, hasMore],
  );
  const deferredView = useDeferredWhileTyping(latestView, SEARCH_DELAY); // new rows are rendered in parts, to keep scrolling and typing smooth
  const hasNoRows = !deferredView.rankings.rows.length && search === undefined; // the first rows are rendered at once
  const { rankings: list, isSearchResult, isOwnOnly, ...countProps } = hasNoRows ? latestView : deferredView;
  const columns = useRankingColumns({ game, isOverall: boardId === OVERALL, compared, ...countProps });
  const shownList = useMemo(() => {
    if (isOwnOnly) return filterList(list, (ranking) => ranking.userId === userId);
    return isSearchResult ? list : { ...list, rows: withOwnFirst(list.rows, userId) };
  }, [list, isOwnOnly, isSearchResult, userId]);
  const press = useCallback(
    (ranking: Ranking) => {
      const isCompared = compared?.some((one) => isSameEntrant(one, ranking));
      return {
        onPress: () => onPress(ranking),
        isOwn: ranking.userId === userId,
        selected: isCompared,
        enabled: !compared || isCompared || compared.length < 2,
      };
    },
    [compared, onPress, userId],
  );
  const items = formatNoun(t(`${rosterTypeOf(game)}s`));
  return (
    <ListStates
      list={shownList}
      resetKey={boardId}
      loading={<StatTable label={t('leaderboard')} columns={columns} />}
      empty={<EmptyState title={isSearchResult ? t('noResultsFound') : t('noEntrants', { items })} />}
    >
      {(lines) => <StatTable label={t('leaderboard')} columns={columns} rows={lines} press={press} />}
    </ListStates>
  );
}
