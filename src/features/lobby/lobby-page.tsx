// The lobby: the public leagues and contests that a user can still enter, by section, or as found by a search or filters.
import { useLayoutEffect } from 'react';
import { navigate } from '../../foundation/navigation/navigation';
import { currentSearch } from '../../foundation/navigation/search';
import { useCompetition, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { MIN_SEARCH_LENGTH } from '../../shared/game-filters';
import { GamesBrowser } from './games-browser';
import { filterOf, hasFiltersOrOrder, useGamesQuery } from './games-query';
import { GamesResults, SearchHint } from './games-results';
import { useGamesSelection, useSearchText } from './games-selection';
import { KeepMounted } from './keep-mounted';
import { LobbySections } from './lobby-sections';

/** A finished season has no games to enter. An open search is kept. */
function RedirectToNewestSeason() {
  const season = useSeason();
  const newest = useCompetition()?.seasons[0];
  const isRedirecting = season?.isFinished === true && newest !== undefined && newest !== season.uuid;
  useLayoutEffect(() => {
    if (isRedirecting)
      void navigate('lobby', { params: { season: newest }, extra: currentSearch() }, { replace: true });
  }, [isRedirecting, newest]);
  return null;
}

export function LobbyPage() {
  const t = useText();
  return (
    <GamesBrowser title={t('lobby')}>
      <RedirectToNewestSeason />
      <Lobby />
    </GamesBrowser>
  );
}

function Lobby() {
  useStore('enteredGames', useSeasonScope()); // the lobby leaves out the games that the user has entered
  const text = useSearchText();
  const isSearching = text !== undefined;
  const isFilteredOrSorted = hasFiltersOrOrder(useGamesQuery());
  return (
    <>
      {!isFilteredOrSorted && (
        <KeepMounted isHidden={isSearching}>
          <LobbySections />
        </KeepMounted>
      )}
      {isSearching ? <Search text={text} /> : isFilteredOrSorted && <FoundGames />}
    </>
  );
}

function Search({ text }: { text: string }) {
  const t = useText();
  if (text.length < MIN_SEARCH_LENGTH) return <SearchHint>{t('typeMore', { count: MIN_SEARCH_LENGTH })}</SearchHint>;
  return <FoundGames text={text} />;
}

/**
 * A back end may find the contests of a day only by that day, not by its weekend. So the days of the chosen weekends are added to the
 * filter once they are loaded. Until then, an empty result counts as loading.
 */
function FoundGames({ text }: { text?: string }) {
  const selection = useGamesSelection();
  const scope = useSeasonScope();
  const { sortField, sortDirection, ...filter } = filterOf(useGamesQuery());
  const sort = { sortField, sortDirection };
  const parentIds = text ? undefined : filter.gamePeriodIds;
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds });
  const dayIds = days.isFetched ? days.rows.map(({ id }) => id) : [];
  const criteria = text
    ? { search: text }
    : { type: selection.type, ...filter, gamePeriodIds: parentIds && [...parentIds, ...dayIds] };
  const foundGames = useStore('foundGames', scope && { ...scope, status: selection.status, ...sort, ...criteria });
  const areDaysMissing = parentIds && !days.isFetched && !days.error && foundGames.status === 'empty';
  const games = areDaysMissing ? { ...foundGames, status: 'loading' as const } : foundGames;
  return <GamesResults games={games} selection={selection} hasChips={!text} />;
}
