// `GamesResults` is the body of a page that lists games: the chosen filters, the games, and their order.
import type { ReactNode } from 'react';
import { useIsSearching } from '../../foundation/navigation/search';
import { ListStates } from '../../foundation/season/list-states';
import type { StoreList } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { SortField } from '../../shared/game-filters';
import { Icon } from '../../ui/kit/icon';
import { type Sort, SortBar } from '../../ui/kit/sort-bar';
import { NothingFound } from '../../ui/kit/states';
import { ActiveFilters } from './active-filters';
import { GameGrid, GameRows } from './game-lists';
import { useGamesLayout } from './games-layout';
import { changeGamesQuery, useGamesQuery } from './games-query';
import styles from './games-results.module.css';
import type { GamesSelection } from './games-selection';
import { gamesLabel, sortRows } from './labels';
import type { ListedGame } from './listed-game';
import { NoGames } from './no-games';

/**
 * `isOwn` marks the user's own games. It changes the styling, the message for an empty list and
 * the orders on offer.
 */
interface GamesResultsProps {
  games: StoreList<ListedGame>;
  selection: GamesSelection;
  isOwn?: boolean;
  hasChips?: boolean;
}

export function GamesResults({ games, selection, isOwn = false, hasChips }: GamesResultsProps) {
  const t = useText();
  // Chosen once for the placeholder and the loaded list, so the layout doesn't change when the
  // games arrive.
  const View = useGamesLayout() === 'grid' ? GameGrid : GameRows;
  const label = gamesLabel(t, selection.type);
  // While searching, the sort bar is shown with the number of results even for one game. Otherwise
  // it needs at least two games, as a single one has no order.
  const isSearching = useIsSearching();
  // `data-own` is undefined rather than false, because React would write false out as the text
  // "false", and a selector for the attribute would still match. `resetKey` changes with the type
  // or the status, as from "league upcoming" to "league started".
  return (
    <div className={styles.results} data-own={isOwn || undefined}>
      {isSearching && <NothingFound when={games.status === 'empty'} />}
      {hasChips && <ActiveFilters type={selection.type} />}
      <ListStates
        list={games}
        resetKey={`${selection.type} ${selection.status}`}
        loading={<View label={label} />}
        empty={<NoGames selection={selection} isOwn={isOwn} />}
        failed={t('gamesNotLoaded')}
        className={styles.games}
      >
        {(rows) => (
          <>
            <View label={label} games={rows} />
            {(rows.length > 1 || isSearching) && (
              <GamesSortBar isOwn={isOwn} count={isSearching ? rows.length : undefined} />
            )}
          </>
        )}
      </ListStates>
    </div>
  );
}

/**
 * Shown as the current order while the query has none, in the lobby as well as in the user's own
 * games.
 */
const defaultSort: Sort<SortField> = { field: 'popularity', direction: 'desc' };

/** My games are sorted by popularity by default, so this order isn't kept as a choice there. */
function GamesSortBar({ isOwn, count }: { isOwn: boolean; count: number | undefined }) {
  const t = useText();
  // The bar follows the order of the keys in `sortRows`. Orders marked `isOwnOnly`, such as the
  // rank, are offered only for the user's own games.
  const options = (Object.keys(sortRows) as SortField[])
    .filter((field) => isOwn || !sortRows[field].isOwnOnly)
    .map((field) => ({ field, label: t(sortRows[field].label), direction: sortRows[field].direction }));
  const setSort = (sort: Sort<SortField>) => {
    // Field and direction must both match. In the user's own games, popularity "desc" is stored as
    // no order, but "asc" is kept. In the lobby, popularity "desc" is kept too, and `isFiltering`
    // then counts it as a filter.
    const isDefault = isOwn && sort.field === defaultSort.field && sort.direction === defaultSort.direction;
    // Only the order is replaced. The spread keeps the chosen filters.
    changeGamesQuery((query) => ({ ...query, sort: isDefault ? undefined : sort }));
  };
  return <SortBar options={options} sort={useGamesQuery().sort ?? defaultSort} onSort={setSort} count={count} />;
}

export const SearchHint = ({ children }: { children: ReactNode }) => (
  <p className={styles.hint}>
    <Icon name="search" size={32} />
    {children}
  </p>
);
