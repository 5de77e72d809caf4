// What stands over a list of players: the search, the positions, the filters, and what is set of them.
import { useSeasonScope } from '../../foundation/scope';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { RemovableChips } from '../../ui/kit/chip';
import { FilterButton } from '../../ui/kit/filter-button';
import { showPopover } from '../../ui/kit/overlays';
import { PositionTabs } from '../../ui/kit/position-tabs';
import { SearchField } from '../../ui/kit/search-field';
import { hasFilters, playersListState } from './players-list-state';
import styles from './players-list-toolbar.module.css';

export function PlayersListToolbar() {
  const sport = useSport();
  const list = useScreenStore(playersListState);
  const { setPitchPosition, setSearchTerm } = list.getState();
  const searchTerm = useScreen(playersListState, (state) => state.searchTerm);
  const pitchPosition = useScreen(playersListState, (state) => state.pitchPosition);
  const isFiltering = useScreen(playersListState, hasFilters);
  const positions = useStore('pitchPositions', useSeasonScope());
  const names = positions.rows.map((position) => ({ ...position, name: sport.positionFilterName(position) }));
  const openFilters = async (event: Element | null) => {
    const { PlayersFilterPanel } = await import('./players-filter-panel');
    await showPopover(
      event,
      () => (
        <playersListState.context value={list}>
          <PlayersFilterPanel />
        </playersListState.context>
      ),
      { width: 280, placement: 'bottom end' },
    );
  };
  return (
    <div className={styles.toolbar}>
      <div className={styles.search}>
        <SearchField query={searchTerm} onQuery={setSearchTerm} className={styles.field} />
        <FilterButton isActive={isFiltering} onPress={() => void openFilters(document.activeElement)} />
      </div>
      <PositionTabs
        positions={positions.status === 'loading' ? undefined : names}
        selected={pitchPosition}
        onSelect={setPitchPosition}
      />
      <ActiveFilters />
    </div>
  );
}

function ActiveFilters() {
  const t = useText();
  const { formatTeamValue } = useFormat();
  const list = useScreenStore(playersListState);
  const { pricesRange, selectedTeams } = useScreen(playersListState, (state) => state);
  const { clearFilters, setPricesRange, setTeamSelected } = list.getState();
  const chips = [
    ...(pricesRange
      ? [
          {
            label: pricesRange.map((price) => formatTeamValue(price)).join(' – '),
            onRemove: () => setPricesRange(undefined),
          },
        ]
      : []),
    ...selectedTeams.map((team) => ({ label: team.name, onRemove: () => setTeamSelected(team, false) })),
  ];
  if (!chips.length) return null;
  return (
    <RemovableChips
      label={t('filters')}
      chips={[{ label: t('clearFilters'), isForAll: true, onRemove: clearFilters }, ...chips]}
    />
  );
}
