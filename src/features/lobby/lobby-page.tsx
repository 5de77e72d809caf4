// The lobby: the public leagues and contests that a user can still enter, by section or as the user looks for them.
import { useEffect } from 'react';
import { useText } from '../../l10n';
import { useSeasonScope } from '../../page/scope';
import { ScreenScope } from '../../page/screen-state';
import { search } from '../../page/search';
import { useStore } from '../../page/use-store';
import { SEARCH_LENGTH } from '../../shared/game-filters';
import { filterOf, isBrowsing, useBrowse } from './browse';
import { GamesBrowser } from './games-browser';
import { useGamesPlace, useSearchText } from './games-place';
import { GamesResults, SearchHint } from './games-results';
import { forgetSections, LobbySections } from './lobby-sections';

export function LobbyPage() {
  const t = useText();
  return (
    <ScreenScope of={search}>
      <GamesBrowser title={t('lobby')}>
        <Lobby />
      </GamesBrowser>
    </ScreenScope>
  );
}

function Lobby() {
  const t = useText();
  const text = useSearchText();
  const isNarrowed = isBrowsing(useBrowse());
  const isSearching = text !== undefined;
  useEffect(() => {
    if (isSearching) forgetSections();
  }, [isSearching]);
  if (isSearching && text.length < SEARCH_LENGTH)
    return <SearchHint>{t('typeMore', { count: SEARCH_LENGTH })}</SearchHint>;
  return isNarrowed || text ? <FoundGames text={text} /> : <LobbySections />;
}

function FoundGames({ text }: { text: string | undefined }) {
  const place = useGamesPlace();
  const scope = useSeasonScope();
  const { sortField, sortDirection, ...filter } = filterOf(useBrowse());
  const sort = { sortField, sortDirection };
  const wanted = text ? { search: text } : { type: place.type, ...filter };
  const games = useStore('foundGames', scope && { ...scope, status: place.status, ...sort, ...wanted });
  return <GamesResults games={games} place={place} hasChips={!text} />;
}
