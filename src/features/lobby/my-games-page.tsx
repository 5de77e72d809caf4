// My games: the leagues and contests that the user has entered or created.

import { useEffect } from 'react';
import { useIsLate } from '../../foundation/is-late';
import { navigate } from '../../foundation/navigation';
import { setExtra, useExtra } from '../../foundation/page-extra';
import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import type { GameStatus } from '../../shared/game-filters';
import { GamesBrowser } from './games-browser';
import { filterOf, useGamesQuery } from './games-query';
import { GamesResults, SearchHint } from './games-results';
import { staysOpen, useSearchText, useStatusWithGames, useWhichGames } from './which-games';

export function MyGamesPage() {
  const t = useText();
  return (
    <GamesBrowser title={t('myGames')} isOwn>
      <MyGames />
    </GamesBrowser>
  );
}

/**
 * The menu leads to the started games. If the user has none, as after entering a first game, this leads to a status with games. After
 * that, the tab stays, whatever happens to its games.
 */
function useRedirectToGames(status: GameStatus, found: GameStatus | undefined, isLate: boolean) {
  const scope = useSeasonScope();
  const isSettled = useExtra(staysOpen) || status !== 'started';
  const isElsewhere = !isSettled && found !== undefined && found !== status;
  // On a new phone, the user's games are loaded one after the other.
  const { isFetched, error } = useStore('enteredGames', isElsewhere ? scope : undefined);
  const canRedirect = isElsewhere && (isFetched || error !== undefined || isLate);
  useEffect(() => {
    if (canRedirect) void navigate('my-games', { params: { gameStatus: found } }, { replace: true });
    else if (!isSettled && found === status) setExtra(staysOpen, true);
  }, [canRedirect, isSettled, found, status]);
}

function MyGames() {
  const t = useText();
  const which = useWhichGames();
  const scope = useSeasonScope();
  const text = useSearchText();
  const filter = filterOf(useGamesQuery());
  const games = useStore('ownGames', scope && { ...scope, ...which, ...filter, ...(text && { search: text }) });
  const found = useStatusWithGames(which.type);
  const isLate = useIsLate(games.status === 'loading' && found ? `${which.type} ${which.status}` : undefined);
  useRedirectToGames(which.status, found, isLate);
  const isElsewhere = (games.status === 'error' || isLate) && found !== undefined; // without an answer, the cache decides
  if (text === '') return <SearchHint>{t('typeToSearch')}</SearchHint>;
  return <GamesResults games={isElsewhere ? { ...games, status: 'empty' } : games} which={which} isOwn />;
}
