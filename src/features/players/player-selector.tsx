// `PlayerSelector` is the list to choose players from. It needs a `ScreenScope` of `playersListState` around it.
import { type ReactNode, useCallback, useDeferredValue, useEffect, useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { ListStates } from '../../foundation/season/list-states';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { filterList, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { SortBar } from '../../ui/kit/sort-bar';
import { StatTable } from '../../ui/kit/stat-table';
import { EmptyState, NothingFound } from '../../ui/kit/states';
import { useStableCallback } from '../../ui/kit/use-stable-callback';
import { usePlayerColumns, useSortOptions } from './player-columns';
import { hasFilters, type PlayersQuery, playersListState, queryOf } from './players-list-state';
import { PlayersListToolbar } from './players-list-toolbar';
import type { ShownPlayer } from './shown-player';
import { sortPlayers } from './sort-players';
import { useKeptFocus } from './use-kept-focus';
import { usePlayersList } from './use-players-list';

interface PlayerSelectorProps {
  /** The button at the end of a row. Pass a stable function, or all rows rerender. */
  action?: (player: ShownPlayer) => ReactNode;
  /** Renders a price, if that depends on more than the player. Also a stable function. */
  price?: (player: ShownPlayer) => ReactNode;
  onPress: (player: ShownPlayer) => void;
  /** For the players of a day, whose prices may differ from the season's. */
  gamePeriodId?: string;
  /** Which players are offered at all, whatever the filters; all by default. Pass a stable function, or "loading" while it is unknown. */
  isOffered?: ((player: ShownPlayer) => boolean) | 'loading';
  /** The list has less room than the window. */
  isNarrow?: boolean;
  /** Shown if the list is empty without filters or a search. */
  empty?: ReactNode;
}

export function PlayerSelector(props: PlayerSelectorProps) {
  const isEmpty = useScreen(playersListState, ({ playersCount }) => playersCount === 0);
  return (
    <>
      <PlayersListToolbar gamePeriodId={props.gamePeriodId} />
      <NothingFound when={isEmpty} />
      <Players {...props} />
    </>
  );
}

function Players({ action, price, onPress, gamePeriodId, isOffered, isNarrow, empty }: PlayerSelectorProps) {
  const t = useText();
  const streakTypes = useSeason()?.streakTypes;
  const list = useScreenStore(playersListState);
  const { setSort, setPlayersCount } = list.getState();
  const query = useDeferredValue(useScreen(playersListState, useShallow(queryOf)));
  const { pitchPosition, searchTerm, sort } = query;
  const foundPlayers = useFoundPlayers(query, gamePeriodId);
  const offeredPlayers = useMemo(() => {
    if (isOffered === 'loading') return { ...foundPlayers, rows: [], status: 'loading' as const };
    return isOffered ? filterList(foundPlayers, isOffered) : foundPlayers;
  }, [foundPlayers, isOffered]);
  const players = useDeferredValue(offeredPlayers); // new rows are rendered in parts, so that they don't block typing
  const isOfDay = gamePeriodId !== undefined;
  const playerColumns = usePlayerColumns({
    day: gamePeriodId,
    isOfPosition: pitchPosition !== undefined,
    sortField: sort.field,
    isNarrow,
    price,
  });
  const columns = useMemo(
    () =>
      action ? [...playerColumns, { id: 'action', label: '', width: 44, isAction: true, cell: action }] : playerColumns,
    [playerColumns, action],
  );
  const open = useStableCallback(onPress);
  const press = useCallback(
    (player: ShownPlayer) => ({ onPress: () => open(player), enabled: !player.isBlank }), // a player who isn't announced yet has no panel
    [open],
  );
  const options = useSortOptions(pitchPosition, isOfDay);
  const isLoaded = players.status !== 'loading';
  useEffect(() => {
    if (isLoaded) setPlayersCount(players.rows.length);
  }, [isLoaded, players.rows.length, setPlayersCount]);
  const canClear = hasFilters(query) || searchTerm !== '';
  return (
    <ListStates
      list={players}
      resetKey={gamePeriodId}
      loading={<StatTable label={t('players')} columns={columns} sort={sort} onSort={setSort} />}
      empty={(!canClear && empty) || <NoPlayers canClear={canClear} />}
    >
      {(rows) => (
        <Rows rows={rows}>
          <StatTable
            label={t('players')}
            columns={columns}
            rows={sortPlayers(rows, sort, streakTypes)}
            sort={sort}
            onSort={setSort}
            press={press}
          />
          <SortBar options={options} sort={sort} onSort={setSort} count={rows.length} />
        </Rows>
      )}
    </ListStates>
  );
}

/** If the back end doesn't answer, an empty result is no failure as long as the cache has any players to filter. */
function useFoundPlayers(query: PlayersQuery, gamePeriodId: string | undefined) {
  const scope = useSeasonScope();
  const allPlayers = scope && { ...scope, gamePeriodId, sort: query.sort };
  const foundPlayers = usePlayersList(
    allPlayers && {
      ...allPlayers,
      positionId: query.pitchPosition,
      prices: query.pricesRange,
      teamIds: query.selectedTeams.map(({ id }) => id),
      search: query.searchTerm,
    },
  );
  const cachedPlayers = useStore(
    'playersList',
    foundPlayers.status === 'error' ? allPlayers : undefined,
    'localDataOnly',
  );
  const isFilteredOut = cachedPlayers.rows.length > 0;
  return useMemo(
    () => (isFilteredOut ? { ...foundPlayers, status: 'empty' as const } : foundPlayers),
    [foundPlayers, isFilteredOut],
  );
}

const Rows = ({ rows, children }: { rows: readonly ShownPlayer[]; children: ReactNode }) => (
  <div {...useKeptFocus<HTMLDivElement>(rows)}>{children}</div>
);

function NoPlayers({ canClear }: { canClear: boolean }) {
  const t = useText();
  const { reset } = useScreenStore(playersListState).getState();
  return (
    <EmptyState
      title={t('noResultsFound')}
      action={canClear && <KitButton kind="outlined" variant="dark" label={t('clearFilters')} onPress={reset} />}
    />
  );
}
