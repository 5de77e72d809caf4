// The lobby: the public leagues and contests that a user can still enter, by section, or as found by a search or filters.
import { useLayoutEffect } from 'react';
import { navigate } from '../../foundation/navigation';
import { useCompetition, useSeason, useSeasonScope } from '../../foundation/scope';
import { currentSearch } from '../../foundation/search';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { SEARCH_LENGTH } from '../../shared/game-filters';
import { GamesBrowser } from './games-browser';
import { filterOf, hasFiltersOrOrder, useGamesQuery } from './games-query';
import { GamesResults, SearchHint } from './games-results';
import { KeepMounted } from './keep-mounted';
import { LobbySections } from './lobby-sections';
import { useSearchText, useWhichGames } from './which-games';

/** A finished season has no games to enter. An open search is kept. */
function RedirectToNewestSeason() {
  const season = useSeason();
  const newest = useCompetition()?.seasons[0];
  const isLate = season?.isFinished === true && newest !== undefined && newest !== season.uuid;
  useLayoutEffect(() => {
    if (isLate) void navigate('lobby', { params: { season: newest }, extra: currentSearch() }, { replace: true });
  }, [isLate, newest]);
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
  useStore('enteredGames', useSeasonScope());
  const text = useSearchText();
  const isSearching = text !== undefined;
  const isNarrowed = hasFiltersOrOrder(useGamesQuery());
  return (
    <>
      {!isNarrowed && (
        <KeepMounted isHidden={isSearching}>
          <LobbySections />
        </KeepMounted>
      )}
      {isSearching ? <Search text={text} /> : isNarrowed && <FoundGames />}
    </>
  );
}

function Search({ text }: { text: string }) {
  const t = useText();
  if (text.length < SEARCH_LENGTH) return <SearchHint>{t('typeMore', { count: SEARCH_LENGTH })}</SearchHint>;
  return <FoundGames text={text} />;
}

/**
 * A back end may find the contests of a day only by that day, not by its weekend. So the days of the chosen weekends are added to the
 * filter once they are loaded. Until then, an empty result counts as loading.
 */
function FoundGames({ text }: { text?: string }) {
  const which = useWhichGames();
  const scope = useSeasonScope();
  const { sortField, sortDirection, ...filter } = filterOf(useGamesQuery());
  const sort = { sortField, sortDirection };
  const parentIds = text ? undefined : filter.gamePeriodIds;
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds });
  const dayIds = days.isFetched ? days.rows.map(({ id }) => id) : [];
  const wanted = text
    ? { search: text }
    : { type: which.type, ...filter, gamePeriodIds: parentIds && [...parentIds, ...dayIds] };
  const found = useStore('foundGames', scope && { ...scope, status: which.status, ...sort, ...wanted });
  const isUnsure = parentIds && !days.isFetched && !days.error && found.status === 'empty';
  const games = isUnsure ? { ...found, status: 'loading' as const } : found;
  return <GamesResults games={games} which={which} hasChips={!text} />;
}
