// The lines of a leaderboard. Whoever stands far down finds their own teams first.
import { useCallback, useMemo } from 'react';
import { ListStates } from '../../foundation/list-states';
import { useSession } from '../../foundation/session';
import { filterList, type StoreList } from '../../foundation/use-store';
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
  /** How many there are, which may be more than the phone knows. */
  count: number | undefined;
  /** The back end may have found more than it has told of. */
  hasMore?: boolean;
  onPress: (ranking: Ranking) => void;
}

/** So many lines are in sight at once, whatever the phone. */
const VISIBLE_ROWS = 5;
/** How many own teams stand before the others; all of them have a tab. */
const MAX_OWN_ROWS = 3;

/** The best of the own teams that can't be seen without scrolling, then everybody. */
function withOwnFirst(rows: readonly Ranking[], userId: string | null | undefined): readonly Ranking[] {
  const own = rows
    .slice(VISIBLE_ROWS)
    .filter((ranking) => ranking.userId === userId)
    .slice(0, MAX_OWN_ROWS);
  return own.length ? [...own.map((ranking) => ({ ...ranking, id: `own ${ranking.id}` })), ...rows] : rows;
}

export function RankingsTable({ game, boardId, rankings, count, hasMore, onPress }: RankingsTableProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const userId = useSession()?.userId;
  const { compared, ...view } = useLeaderboardView();
  const search = useBoardSearch()?.trim();
  const isSearch = Boolean(search);
  const latest = useMemo(
    () => ({ rankings, isFound: isSearch, isOwnOnly: view.isOwnOnly, count, hasMore }),
    [rankings, isSearch, view.isOwnOnly, count, hasMore],
  );
  const earlier = useDeferredWhileTyping(latest, SEARCH_DELAY); // new lines are drawn in parts, so that scrolling and typing go on meanwhile
  const isFirst = !earlier.rankings.rows.length && search === undefined; // the first ones wait for nothing
  const { rankings: list, isFound, isOwnOnly, ...counted } = isFirst ? latest : earlier;
  const columns = useRankingColumns({ game, isOverall: boardId === OVERALL, compared, ...counted });
  const shown = useMemo(() => {
    if (isOwnOnly) return filterList(list, (ranking) => ranking.userId === userId);
    return isFound ? list : { ...list, rows: withOwnFirst(list.rows, userId) };
  }, [list, isOwnOnly, isFound, userId]);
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
  const items = formatNoun(t(rosterTypeOf(game) === 'team' ? 'teams' : 'lineups'));
  return (
    <ListStates
      list={shown}
      about={boardId}
      loading={<StatTable label={t('leaderboard')} columns={columns} />}
      empty={<EmptyState title={isFound ? t('noResultsFound') : t('noEntrants', { items })} />}
    >
      {(lines) => <StatTable label={t('leaderboard')} columns={columns} rows={lines} press={press} />}
    </ListStates>
  );
}
