// My games: the leagues and contests that the user has entered or created.

import { useEffect } from 'react';
import { navigate, setExtra, useExtra } from '../../foundation/navigation';
import { useSeasonScope } from '../../foundation/scope';
import { type StoreList, useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { filterOf, useBrowse } from './browse';
import { GamesBrowser } from './games-browser';
import { GamesResults, SearchHint } from './games-results';
import { staysOpen, useSearchText, useStatusWithGames, useWhichGames, type WhichGames } from './which-games';

export function MyGamesPage() {
  const t = useText();
  return (
    <GamesBrowser title={t('myGames')} isOwn>
      <MyGames />
    </GamesBrowser>
  );
}

/**
 * The menu opens the started games. Who has none of them, as after entering a first game, finds those that there are. From then on the
 * tab stays, whatever becomes of its games.
 */
function useTabWithGames(
  { type, status }: WhichGames,
  { isFetched, error }: Pick<StoreList<unknown>, 'isFetched' | 'error'>,
) {
  const isSettled = useExtra(staysOpen) || status !== 'started';
  const found = useStatusWithGames(type);
  const entries = useStore('enteredGames', useSeasonScope(), 'localDataOnly').rows;
  const isKnown = isFetched || error !== undefined || entries.length > 0; // the lobby may have brought a game that the user has made
  useEffect(() => {
    if (isSettled || !found) return;
    if (found === status) setExtra(staysOpen, true);
    else if (isKnown) void navigate('my-games', { params: { gameStatus: found } }, { replace: true });
  }, [isSettled, isKnown, found, status]);
}

function MyGames() {
  const t = useText();
  const which = useWhichGames();
  const scope = useSeasonScope();
  const text = useSearchText();
  const filter = filterOf(useBrowse());
  const games = useStore('ownGames', scope && { ...scope, ...which, ...filter, ...(text && { search: text }) });
  useTabWithGames(which, games);
  if (text === '') return <SearchHint>{t('typeToSearch')}</SearchHint>;
  return <GamesResults games={games} which={which} isOwn />;
}
