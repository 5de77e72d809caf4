// The type and the status of the games that a page lists, from its address, and its search text.
import { useDeferredValue } from 'react';
import { type Target, useParams } from '../../foundation/navigation/navigation';
import { pageExtra } from '../../foundation/navigation/page-extra';
import { gameTypeOf, lobbyTypeOf } from '../../foundation/navigation/routes';
import { useSearch } from '../../foundation/navigation/search';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import type { GameStatus, GameType } from '../../shared/game-filters';
import { currentGamesQuery, type GamesQuery, withGamesQuery } from './games-query';
import { gameStatuses, gameTypes } from './labels';

export interface GamesSelection {
  type: GameType;
  status: GameStatus;
}

export function useGamesSelection(): GamesSelection {
  const { lobbyType, gameStatus } = useParams();
  const type = gameTypeOf(lobbyType);
  return {
    type: gameTypes.find((known) => known === type) ?? 'all',
    status: gameStatuses.find((known) => known === gameStatus) ?? 'upcoming',
  };
}

const statusesByUse: readonly GameStatus[] = ['started', 'upcoming', 'finished'];

/** The first status in which the user has games: started, upcoming or finished. */
export function useStatusWithGames(type: GameType): GameStatus | undefined {
  const scope = useSeasonScope();
  const { rows } = useStore('ownGameStatuses', scope && { ...scope, type });
  return statusesByUse.find((status) => rows.some((game) => game.status === status));
}

/** Whether the user has chosen the tab, or it has had games. Then no redirect leaves it. */
export const staysOpen = pageExtra('staysOpen', false);

/** A list of games with the current filters, except that of all games, where filters can't be changed. */
export const targetOfList = (type: GameType, query: GamesQuery = currentGamesQuery()): Target => ({
  params: { lobbyType: lobbyTypeOf(type) },
  extra: type === 'all' ? undefined : withGamesQuery(query),
});

/** The search text. Undefined while the search is closed. Deferred, so that the header changes before the list. */
export const useSearchText = () => useDeferredValue(useSearch());
