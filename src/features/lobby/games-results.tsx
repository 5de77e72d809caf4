// `GamesResults` is the body of a page that lists games: the chosen filters, the games, and what they are sorted by.
import type { ReactNode } from 'react';
import type { StoreList } from '../../foundation/use-store';
import { Icon } from '../../ui/kit/icon';
import { ActiveFilters } from './active-filters';
import { useGamesLayout } from './games-layout';
import { GamesList } from './games-list';
import type { GamesPlace } from './games-place';
import styles from './games-results.module.css';
import type { ListedGame } from './listed-game';
import { SortBar } from './sort-bar';

interface GamesResultsProps {
  games: StoreList<ListedGame>;
  place: GamesPlace;
  isOwn?: boolean;
  hasChips?: boolean;
}

export function GamesResults({ games, place, isOwn, hasChips }: GamesResultsProps) {
  const layout = useGamesLayout();
  return (
    <div className={styles.results} data-own={isOwn || undefined}>
      {hasChips && <ActiveFilters type={place.type} />}
      <div className={styles.games}>
        <GamesList key={`${place.type} ${place.status}`} games={games} layout={layout} place={place} />
      </div>
      {games.rows.length > 1 && <SortBar isOwn={isOwn} />}
    </div>
  );
}

export const SearchHint = ({ children }: { children: ReactNode }) => (
  <p className={styles.hint}>
    <Icon name="search" size={32} />
    {children}
  </p>
);
