// `GameLeaderboard` shows the ranking of a game, overall or in a game period, with all teams or only the user's own.
import { type RefObject, useEffect, useMemo, useRef } from 'react';
import { flushSync } from 'react-dom';
import { useStepBack } from '../../foundation/navigation/back';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { useModel, useStore } from '../../foundation/store/use-store';
import { useKitText, useText } from '../../l10n';
import { hasStarted, rosterTypeOf } from '../../shared/games';
import { OVERALL } from '../../shared/rosters';
import { BarButton } from '../../ui/kit/bar-button';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { ListRow } from '../../ui/kit/list-row';
import { SearchField } from '../../ui/kit/search-field';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { useStableCallback } from '../../ui/kit/use-stable-callback';
import { VisuallyHidden } from '../../ui/kit/visually-hidden';
import { PeriodSelector } from '../../ui/shell/period-selector';
import { ComparisonBar } from './comparison-bar';
import styles from './game-leaderboard.module.css';
import {
  changeView,
  choosePeriod,
  hasOnePeriod,
  type LeaderboardGame,
  type Ranking,
  SEARCH_DELAY,
  setBoardSearch,
  toggleCompared,
  useBoardPeriods,
  useBoardSearch,
  useLeaderboardView,
} from './leaderboard-view';
import { MyTeamsPositionBar } from './my-teams-bar';
import { openComparison, openEntrant } from './open-entrant';
import { useCountLabel } from './ranking-columns';
import { RankingsTable } from './rankings-table';
import { isBeingUpdated, updateNotice } from './update-notice';

/**
 * During an update the board stays mounted and visible, but `inert` takes it out of reach for
 * pointer, keyboard and screen readers. The banner is outside that element, so it can still be
 * read out.
 */
export function GameLeaderboard({ game }: { game: LeaderboardGame }) {
  const t = useText();
  const isUpdating = isBeingUpdated(useSeason(), game);
  return (
    <section className={styles.board} aria-label={t('leaderboard')}>
      <div className={styles.content} inert={isUpdating}>
        <Board game={game} />
      </div>
      {isUpdating && (
        <p role="status" className={styles.banner} data-type={game.type}>
          {t('leaderboardsUpdating')}
        </p>
      )}
    </section>
  );
}

/**
 * Works out which period is meant and hands it to the selector, the user's own ranks, the tools,
 * the notice and the rankings. The choice itself is in the shared view, so the parts change it
 * there and not through this component.
 */
function Board({ game }: { game: LeaderboardGame }) {
  const season = useSeason();
  const { periodId, compared } = useLeaderboardView();
  const periods = useBoardPeriods(game);
  // What the user sees as selected, as opposed to `boardId`, which is what gets loaded. A contest
  // that starts in period "12" shows "12" and loads "overall"; in other games both are the chosen
  // period. A contest without a start period has "overall" for both.
  const shownPeriodId = hasOnePeriod(game) ? (game.startGamePeriodId ?? OVERALL) : periodId;
  const boardId = hasOnePeriod(game) ? OVERALL : periodId; // the back end has only an overall leaderboard for a contest
  const period =
    periods?.find(({ id }) => id === shownPeriodId) ?? (shownPeriodId === OVERALL ? overallPeriod : undefined);
  const hasBegun = hasStarted(game);
  // Marks the row of tools, to which `startSearch` scrolls. Both the search button and the row
  // below a shortened list start the search in this way.
  const tools = useRef<HTMLDivElement>(null);
  const isBesideTabs = useBreakpoint() >= 992;
  // An empty string opens the search without a query; undefined would mean closed. `flushSync`
  // puts the field on the page before the scrolling, which would otherwise go by the layout
  // without it.
  const startSearch = () => {
    flushSync(() => setBoardSearch(''));
    tools.current?.scrollIntoView({ block: isBesideTabs ? 'nearest' : 'start' }); // leaves room for the first results above a phone's keyboard
  };
  // Comparing is offered for a started game in a single period, not for "overall". An empty
  // `compared` list is truthy, so the bar appears as soon as comparing begins, before a team is
  // chosen.
  return (
    <>
      <PeriodSelector
        periods={periods}
        selected={shownPeriodId}
        onSelect={choosePeriod}
        hasOverall
        enabled={!hasOnePeriod(game) && hasBegun}
        className={styles.period}
      />
      {hasBegun && game.userEntriesCount > 0 && <OwnRanks game={game} boardId={boardId} />}
      <Tools ref={tools} game={game} canCompare={hasBegun && shownPeriodId !== OVERALL} onSearch={startSearch} />
      <Notice text={updateNotice(season, game, period)} />
      <Rankings game={game} boardId={boardId} periodId={shownPeriodId} onSearch={startSearch} />
      {compared && <ComparisonBar game={game} periodId={shownPeriodId} compared={compared} />}
    </>
  );
}

/**
 * Outside the component, so that it is the same object in each render.
 */
const overallPeriod = { id: OVERALL, state: 'results' };

interface BoardProps {
  game: LeaderboardGame;
  /** A game period's id, or "overall". */
  boardId: string;
}

/** A leaderboard's loaded rankings, and how many there are in all. */
function useAllRankings({ game, boardId }: BoardProps) {
  const scope = useSeasonScope();
  // Without a scope there are no arguments, and both reads below have nothing to ask for.
  // `Rankings` adds its query to the same object, so a search stays within the same game and
  // board.
  const args = scope && { ...scope, gameId: game.id, gamePeriodId: boardId };
  const strategy = game.isDestroyed ? 'localDataOnly' : 'localDataFirst';
  // The board's record and its rows are two reads with the same arguments. The record has the
  // count and shows that the board itself was loaded, which the rows alone can't prove.
  const { model: board, status } = useModel('leaderboard', args, strategy);
  const storedRankings = useStore('leaderboardRankings', args, strategy);
  // Opening an entrant caches single rankings, even of a leaderboard that was never loaded. They aren't shown.
  const allRankings = useMemo(
    () => (board ? storedRankings : { ...storedRankings, rows: [], status }),
    [board, storedRankings, status],
  );
  // Undefined until there is a board. Then the first number other than 0 counts: a board that says
  // 0 in a game with 120 rosters gives 120, and if that is 0 too, the number of loaded rows is
  // used.
  return { args, board, allRankings, count: board && (board.count || game.rostersCount || allRankings.rows.length) };
}

/**
 * Picks the user's rows from the same rankings that the table shows, whatever is being searched
 * for. `Board` draws it only if the user has an entry in the game.
 */
function OwnRanks(boardProps: BoardProps) {
  const userId = useSession()?.userId;
  const { allRankings, count } = useAllRankings(boardProps);
  return <MyTeamsPositionBar teams={allRankings.rows.filter((ranking) => ranking.userId === userId)} total={count} />;
}

/**
 * Chooses between the full ranking and the search results, and decides what a press on a row does.
 * `boardId` says which rankings are loaded, while `periodId` is the period that opens from a row.
 */
function Rankings({ periodId, onSearch, ...boardProps }: BoardProps & { periodId: string; onSearch: () => void }) {
  const t = useText();
  const { game, boardId } = boardProps;
  const { isOwnOnly, compared } = useLeaderboardView();
  const userId = useSession()?.userId;
  const search = useBoardSearch()?.trim(); // phones put a space behind each word
  const { args, board, allRankings, count } = useAllRankings(boardProps);
  // The effect below depends on the game's count alone, and the stable callback lets it read the
  // current board all the same. It also runs on mount, where it does nothing if the board isn't
  // there or the counts agree.
  const refetchIfOutdated = useStableCallback(() => {
    if (board && board.count !== game.rostersCount) allRankings.refresh();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new entry changes the game's own count first
  useEffect(refetchIfOutdated, [game.rostersCount]);
  // Falls back to 0 while the season is unknown; a game with any rosters then counts as
  // incomplete.
  const pageSize = useSeason()?.leaderboardPageSize ?? 0;
  // With a page size of 50, a game of 40 rosters is complete on the first page and one of 51
  // isn't. A destroyed game counts as complete whatever its size.
  const isComplete = game.isDestroyed || game.rostersCount <= pageSize; // then a search needs no request
  // The hook is called without a search too, then with undefined instead of arguments, and its
  // result is dropped by the next statement.
  const searchedRankings = useStore(
    'leaderboardRankings',
    search && args ? { ...args, search } : undefined,
    isComplete ? 'localDataOnly' : 'localDataFirst',
  );
  // A query that is empty or consists of spaces is "" after trimming, so the full ranking stays
  // until something is typed.
  const searchResults = search ? searchedRankings : undefined;
  // While loading or after an error, rows from the cache may already be there, but their number
  // says nothing about how many match. The count is therefore undefined until there is an answer,
  // and 0 means that nothing was found.
  const isAnswered = searchResults?.status === 'ready' || searchResults?.status === 'empty';
  const foundCount = isAnswered
    ? searchResults.rows.filter((ranking) => !isOwnOnly || ranking.userId === userId).length
    : undefined;
  // A full page suggests that more exist: with a page size of 50, 50 rows set this and 49 don't.
  const hasMore = searchResults && !isComplete && !isOwnOnly && searchResults.rows.length >= pageSize; // the user's own teams are always loaded
  // True if the table ends before the ranking does, for example with 50 rows loaded of 120. The
  // row that leads to the search then follows it. A count that isn't known yet is taken as 0 and
  // gives false.
  const isTruncated =
    !isComplete && !search && !isOwnOnly && allRankings.rows.length > 0 && allRankings.rows.length < (count ?? 0);
  // `compared` is the selection before the press and `pair` the one after it. The comparison opens
  // only on the step from fewer than two to two; a press that leaves two teams where there were
  // two just changes the selection.
  const press = useStableCallback((ranking: Ranking) => {
    if (!compared) return openEntrant(ranking, game, periodId);
    const pair = toggleCompared(ranking);
    if (pair.length === 2 && compared.length < 2) openComparison(pair, game, periodId);
  });
  // If a search fails with rows from the cache, they stay in the table under a message with a
  // retry. Without such rows the table alone gets the error, as part of the list it is given.
  return (
    <>
      <FoundCount game={game} count={foundCount} hasMore={hasMore} />
      {searchResults?.error && searchResults.rows.length > 0 && <PartlyFound onRetry={searchResults.refresh} />}
      <RankingsTable
        key={boardId} // doesn't show the points of another game period while loading
        game={game}
        boardId={boardId}
        rankings={searchResults ?? allRankings}
        count={searchResults ? foundCount : count}
        hasMore={hasMore}
        onPress={press}
      />
      {isTruncated && <ListRow icon="search" title={t('othersBySearch')} onPress={onSearch} />}
    </>
  );
}

interface ToolsProps {
  ref: RefObject<HTMLDivElement | null>;
  game: LeaderboardGame;
  canCompare: boolean;
  onSearch: () => void;
}

/**
 * The switch, the search and the comparison all write to the shared view or search state, which
 * `Rankings` and `Board` read. Nothing is passed up except the start of a search, since that also
 * scrolls.
 */
function Tools({ ref, game, canCompare, onSearch }: ToolsProps) {
  const t = useText();
  const kit = useKitText();
  const { isOwnOnly, compared } = useLeaderboardView();
  // Not trimmed, unlike in `Rankings`, so the field keeps the spaces while the user types. An
  // empty string is an open field, hence the comparison with undefined.
  const search = useBoardSearch();
  const isSearching = search !== undefined;
  // Undefined turns comparing off and drops the chosen teams; an empty list means that it is on
  // with none chosen.
  const stopComparing = () => changeView({ compared: undefined });
  const stopSearch = () => setBoardSearch(undefined);
  // One step back undoes one thing, and comparing goes first. With both open, the first step ends
  // the comparison and the second closes the search; after that no step is registered here.
  useStepBack(compared ? stopComparing : isSearching ? stopSearch : undefined);
  // The switch counts its options from 0, so `isOwnOnly` is turned into 0 or 1 and index 1 back
  // into true.
  return (
    <>
      <div ref={ref} className={styles.tools}>
        <SegmentedSwitch
          label={t('leaderboard')}
          labels={[t('all'), t(rosterTypeOf(game) === 'team' ? 'ownTeams' : 'ownLineups')]}
          selected={Number(isOwnOnly)}
          onTap={(index) => changeView({ isOwnOnly: index === 1 })}
          className={styles.scope}
        />
        <BarButton
          icon="search"
          aria-label={kit(isSearching ? 'closeSearch' : 'search')}
          selected={isSearching}
          onPress={isSearching ? stopSearch : onSearch}
        />
        {canCompare && (
          <BarButton
            icon="swap"
            aria-label={t(compared ? 'stopComparing' : 'compareTeams')}
            selected={compared !== undefined}
            onPress={compared ? stopComparing : () => changeView({ compared: [] })}
          />
        )}
      </div>
      {isSearching && (
        <SearchField query={search} onQuery={setBoardSearch} delay={SEARCH_DELAY} autoFocus className={styles.search} />
      )}
    </>
  );
}

function Notice({ text }: { text: ReturnType<typeof updateNotice> }) {
  const t = useText();
  // Without a text no paragraph is drawn, so the notice leaves no empty box behind.
  return text && <p className={styles.notice}>{t(text)}</p>;
}

/** Tells screen readers how many entrants are found. */
function FoundCount(countProps: Parameters<typeof useCountLabel>[0]) {
  const t = useText();
  // Takes the same values as the label hook, so they can be passed through whole. The label is
  // used for a count above 0 only.
  const label = useCountLabel(countProps);
  // The status element is there even without a count, then empty, because screen readers announce
  // changes within an existing region more reliably than a region that is newly added. 0 has a
  // sentence of its own, and undefined says nothing.
  return (
    <VisuallyHidden role="status">
      {countProps.count ? label : countProps.count === 0 && t('noResultsFound')}
    </VisuallyHidden>
  );
}

/** For a search without an answer: the cache may have only some of the entrants. */
function PartlyFound({ onRetry }: { onRetry: () => void }) {
  const t = useText();
  const kit = useKitText();
  // An alert and not a status, as the rows on screen may be incomplete and the user has to act to
  // get the rest.
  return (
    <div role="alert" className={styles.notice}>
      {t('searchUnanswered')} <KitButton kind="text" label={kit('tryAgain')} onPress={onRetry} />
    </div>
  );
}
