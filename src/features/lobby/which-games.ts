// Which games a page lists: what its address says, and what its search says.
import { useDeferredValue } from 'react';
import { type Target, useParams } from '../../foundation/navigation';
import { gameTypeOf, lobbyTypeOf } from '../../foundation/routes';
import { useSearch } from '../../foundation/search';
import type { GameStatus, GameType } from '../../shared/game-filters';
import { type Browse, browsing, currentBrowse } from './browse';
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

/** The filters go along, but to the list of all games, where they can't be changed. */
export const listOf = (type: GameType, browse: Browse = currentBrowse()): Target => ({
  params: { lobbyType: lobbyTypeOf(type) },
  extra: type === 'all' ? undefined : browsing(browse),
});

/** What is searched for; absent while the search is closed. The header changes first, and the list right after it. */
export const useSearchText = () => useDeferredValue(useSearch());
