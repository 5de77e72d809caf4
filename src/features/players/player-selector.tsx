// `PlayerSelector` is the list out of which a team is filled. It stands in a screen with `playersListState`.
import { type ReactNode, useCallback, useDeferredValue, useMemo } from 'react';
import { ListStates } from '../../foundation/list-states';
import { useSeason, useSeasonScope } from '../../foundation/scope';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import type { PlayerSortField } from '../../shared/player-list';
import { KitButton } from '../../ui/kit/kit-button';
import { SortBar } from '../../ui/kit/sort-bar';
import { StatTable } from '../../ui/kit/stat-table';
import { EmptyState } from '../../ui/kit/states';
import { useStable } from '../../ui/kit/use-stable';
import { type ListedPlayer, usePlayerColumns, useSortOptions } from './player-columns';
import { playersListState } from './players-list-state';
import { PlayersListToolbar } from './players-list-toolbar';
import { sortPlayers } from './sort-players';

interface PlayerSelectorProps {
  /** The button at the end of a row. */
  action: (player: ListedPlayer) => ReactNode;
  onPress: (player: ListedPlayer) => void;
}

export function PlayerSelector(props: PlayerSelectorProps) {
  return (
    <>
      <PlayersListToolbar />
      <Players {...props} />
    </>
  );
}

function Players({ action, onPress }: PlayerSelectorProps) {
  const t = useText();
  const scope = useSeasonScope();
  const season = useSeason();
  const list = useScreenStore(playersListState);
  const state = useDeferredValue(useScreen(playersListState, (current) => current));
  const { pitchPosition, pricesRange, selectedTeams, searchTerm, sort } = state;
  const players = useStore(
    'playersList',
    scope && {
      ...scope,
      sort,
      ...(pitchPosition && { positionId: pitchPosition }),
      ...(pricesRange && { prices: pricesRange }),
      ...(selectedTeams.length && { teamIds: selectedTeams.map(({ id }) => id) }),
      ...(searchTerm && { search: searchTerm }),
    },
  );
  const shown = usePlayerColumns();
  const columns = useMemo(
    () => [...shown, { id: 'action', label: '', width: 44, isAction: true, cell: action }],
    [shown, action],
  );
  const open = useStable(onPress);
  const press = useCallback((player: ListedPlayer) => ({ onPress: () => open(player) }), [open]);
  const options = useSortOptions(pitchPosition);
  return (
    <ListStates
      list={players}
      about=""
      loading={<StatTable label={t('players')} columns={columns} />}
      empty={<Nobody />}
    >
      {(rows) => (
        <>
          <StatTable
            label={t('players')}
            columns={columns}
            rows={sortPlayers(rows, sort, season?.streakTypes)}
            sort={sort}
            onSort={({ field, direction }) => list.getState().setSort({ field: field as PlayerSortField, direction })}
            press={press}
          />
          <SortBar options={options} sort={sort} onSort={list.getState().setSort} />
        </>
      )}
    </ListStates>
  );
}

function Nobody() {
  const t = useText();
  const list = useScreenStore(playersListState);
  const reset = () => {
    list.getState().clearFilters();
    list.getState().setSearchTerm('');
  };
  return (
    <EmptyState
      title={t('noResultsFound')}
      action={<KitButton kind="outlined" variant="dark" label={t('clearFilters')} onPress={reset} />}
    />
  );
}
