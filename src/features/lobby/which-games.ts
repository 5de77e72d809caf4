// Which games a page lists: what its address says, and what its search says.
import { useDeferredValue } from 'react';
import { type Target, useParams } from '../../foundation/navigation';
import { pageExtra } from '../../foundation/page-extra';
import { gameTypeOf, lobbyTypeOf } from '../../foundation/routes';
import { useSeasonScope } from '../../foundation/scope';
import { useSearch } from '../../foundation/search';
import { useStore } from '../../foundation/use-store';
import type { GameStatus, GameType } from '../../shared/game-filters';
import { currentGamesQuery, type GamesQuery, withGamesQuery } from './games-query';
import { gameStatuses, gameTypes } from './labels';

export interface WhichGames {
  type: GameType;
  status: GameStatus;
}

export function useWhichGames(): WhichGames {
  const { lobbyType, gameStatus } = useParams();
  const type = gameTypeOf(lobbyType);
  return {
    type: gameTypes.find((known) => known === type) ?? 'all',
    status: gameStatuses.find((known) => known === gameStatus) ?? 'upcoming',
  };
}

const statusesByUse: readonly GameStatus[] = ['started', 'upcoming', 'finished'];

/** Under which tab the user has games: those that are being played come first. */
export function useStatusWithGames(type: GameType): GameStatus | undefined {
  const scope = useSeasonScope();
  const { rows } = useStore('ownGameStatuses', scope && { ...scope, type });
  return statusesByUse.find((status) => rows.some((game) => game.status === status));
}

/** The user has chosen the tab, or there were games in it. */
export const staysOpen = pageExtra('staysOpen', false);

/** The filters go along, but to the list of all games, where they can't be changed. */
export const listOf = (type: GameType, query: GamesQuery = currentGamesQuery()): Target => ({
  params: { lobbyType: lobbyTypeOf(type) },
  extra: type === 'all' ? undefined : withGamesQuery(query),
});

/** What is searched for; absent while the search is closed. The header changes first, and the list right after it. */
export const useSearchText = () => useDeferredValue(useSearch());
