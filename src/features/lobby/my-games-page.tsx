// My games: the leagues and contests that the user has entered or created.

import { useEffect } from 'react';
import { navigate } from '../../foundation/navigation/navigation';
import { setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useSeasonScope } from '../../foundation/season/scope';
import { useIsLate } from '../../foundation/store/is-late';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { GameStatus } from '../../shared/game-filters';
import { GamesBrowser } from './games-browser';
import { filterOf, useGamesQuery } from './games-query';
import { GamesResults, SearchHint } from './games-results';
import { staysOpen, useGamesSelection, useSearchText, useStatusWithGames } from './games-selection';

export function MyGamesPage() {
  const t = useText();
  return (
    <GamesBrowser title={t('myGames')} isOwn>
      <MyGames />
    </GamesBrowser>
  );
}

/**
 * During the season, the menu leads to the started games. If the user has none, as after entering a first game, this leads to a status
 * with games. After that, the tab stays, whatever happens to its games.
 */
function useRedirectToGames(status: GameStatus, statusWithGames: GameStatus | undefined, isLate: boolean) {
  const scope = useSeasonScope();
  const isSettled = useExtra(staysOpen) || status !== 'started';
  const hasGamesElsewhere = !isSettled && statusWithGames !== undefined && statusWithGames !== status;
  // On a new phone, the user's games are loaded one after the other.
  const { isFetched, error } = useStore('enteredGames', hasGamesElsewhere ? scope : undefined);
  const canRedirect = hasGamesElsewhere && (isFetched || error !== undefined || isLate);
  useEffect(() => {
    if (canRedirect) void navigate('my-games', { params: { gameStatus: statusWithGames } }, { replace: true });
    else if (!isSettled && statusWithGames === status) setExtra(staysOpen, true);
  }, [canRedirect, isSettled, statusWithGames, status]);
}

function MyGames() {
  const t = useText();
  const selection = useGamesSelection();
  const scope = useSeasonScope();
  const text = useSearchText();
  const filter = filterOf(useGamesQuery());
  const games = useStore('ownGames', scope && { ...scope, ...selection, ...filter, ...(text && { search: text }) });
  const statusWithGames = useStatusWithGames(selection.type);
  const isLate = useIsLate(
    games.status === 'loading' && statusWithGames ? `${selection.type} ${selection.status}` : undefined,
  );
  useRedirectToGames(selection.status, statusWithGames, isLate);
  const hasGamesElsewhere = (games.status === 'error' || isLate) && statusWithGames !== undefined; // without an answer, the cache decides
  if (text === '') return <SearchHint>{t('typeToSearch')}</SearchHint>;
  return <GamesResults games={hasGamesElsewhere ? { ...games, status: 'empty' } : games} selection={selection} isOwn />;
}
