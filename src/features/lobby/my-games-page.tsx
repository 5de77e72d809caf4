// My games: the leagues and contests that the user has entered or created.

import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { filterOf, useBrowse } from './browse';
import { GamesBrowser } from './games-browser';
import { GamesResults, SearchHint } from './games-results';
import { useSearchText, useWhichGames } from './which-games';

export function MyGamesPage() {
  const t = useText();
  return (
    <GamesBrowser title={t('myGames')} isOwn>
      <MyGames />
    </GamesBrowser>
  );
}

function MyGames() {
  const t = useText();
  const which = useWhichGames();
  const scope = useSeasonScope();
  const text = useSearchText();
  const filter = filterOf(useBrowse());
  const games = useStore('ownGames', scope && { ...scope, ...which, ...filter, ...(text && { search: text }) });
  if (text === '') return <SearchHint>{t('typeToSearch')}</SearchHint>;
  return <GamesResults games={games} which={which} isOwn />;
}
