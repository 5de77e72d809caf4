// The toolbar of a list of players: the search, the positions, the filters, and chips for those that are set.
import { useRef } from 'react';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { type RemovableChip, RemovableChips } from '../../ui/kit/chip';
import { FilterButton } from '../../ui/kit/filter-button';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showPopover, useThisScreen } from '../../ui/kit/overlays';
import { PositionTabs } from '../../ui/kit/position-tabs';
import { SearchField } from '../../ui/kit/search-field';
import { hasFilters, playersListState } from './players-list-state';
import styles from './players-list-toolbar.module.css';

/**
 * The panel's code is imported dynamically, apart from the toolbar's. The import yields a whole
 * module, so the named export has to be picked from it.
 */
const PlayersFilterPanel = lazyComponent(async () => (await import('./players-filter-panel')).PlayersFilterPanel);

/**
 * The toolbar passes nothing to the list beside it. Both use `playersListState`, so a search,
 * position or filter set here reaches the list through that state, and they must stand in the same
 * `ScreenScope`.
 */
export function PlayersListToolbar({ gamePeriodId }: { gamePeriodId?: string }) {
  const t = useText();
  const sport = useSport();
  // Taken from the state once, without subscribing. That works because the state's updates replace
  // its data and leave these functions alone.
  const { setPitchPosition, setSearchTerm } = useScreenStore(playersListState).getState();
  const searchTerm = useScreen(playersListState, (state) => state.searchTerm);
  const pitchPosition = useScreen(playersListState, (state) => state.pitchPosition);
  const isFiltering = useScreen(playersListState, hasFilters);
  const positions = useStore('pitchPositions', useSeasonScope());
  // Adds the sport's own filter name to each position. While the positions load, the tabs get
  // undefined rather than this list, which would look like a sport without positions.
  const names = positions.rows.map((position) => ({ ...position, name: sport.positionFilterName(position) }));
  // Anchors the popover to the whole search row, not to the filter button.
  const bar = useRef<HTMLDivElement>(null);
  // Read during render, because a hook can't be called later in `openFilters`.
  const screen = useThisScreen();
  const openFilters = () =>
    showPopover(bar.current, () => <PlayersFilterPanel gamePeriodId={gamePeriodId} />, {
      label: t('filters'),
      width: 280,
      placement: 'bottom end',
      screen,
    });
  return (
    <div className={styles.toolbar}>
      <div ref={bar} className={styles.search}>
        <SearchField query={searchTerm} onQuery={setSearchTerm} className={styles.field} />
        <FilterButton isActive={isFiltering} onPress={() => void openFilters()} />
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

/** The search has its own field. It has a chip only beside filters, since "Clear Filters" clears it, too. */
function ActiveFilters() {
  const t = useText();
  const { formatDecimal } = useFormat();
  // Selects the whole state, so the chips rerender on changes of the sort or the count as well.
  // The rest, `list`, provides the functions that remove them.
  const { pricesRange, selectedTeams, searchTerm, ...list } = useScreen(playersListState, (state) => state);
  // A search or a position alone shows no chips. The return has to stay below the hooks, whose
  // calls must be the same on each render.
  if (!hasFilters({ pricesRange, selectedTeams })) return null;
  // Prices are in hundredths: a range of 450 to 1200 is formatted from 4.5 and 12. Without a
  // range, both names are undefined and the chip is left out. They are tested as text, so a lowest
  // price of 0 still gets its chip.
  const [min, max] = (pricesRange ?? []).map((price) => formatDecimal(price / 100));
  // The first chip uses `reset`, which clears the search along with the filters but keeps the
  // position and the sort. The others each undo one setting.
  const chips: RemovableChip[] = [
    { label: t('clearFilters'), isForAll: true, onRemove: list.reset },
    ...(searchTerm ? [{ label: `“${searchTerm}”`, onRemove: () => list.setSearchTerm('') }] : []),
    ...(min && max ? [{ label: t('priceRange', { min, max }), onRemove: () => list.setPricesRange(undefined) }] : []),
    ...selectedTeams.map((team) => ({ label: team.name, onRemove: () => list.setTeamSelected(team, false) })),
  ];
  return <RemovableChips label={t('filters')} chips={chips} />;
}
