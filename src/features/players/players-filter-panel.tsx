// Filters a list of players by price and team. Each choice changes the list at once.

import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSeasonScope } from '../../foundation/season/scope';
import { useModel, useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { Checkbox } from '../../ui/kit/checkbox';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { Slider } from '../../ui/kit/slider';
import { TeamImage } from '../../ui/kit/team-image';
import styles from './players-filter-panel.module.css';
import { hasFilters, type PriceRange, playersListState } from './players-list-state';

/** With a `gamePeriodId`, for the players of a day, whose prices may differ. */
interface FilterPanelProps {
  gamePeriodId?: string;
}

export function PlayersFilterPanel({ gamePeriodId }: FilterPanelProps) {
  const t = useText();
  return (
    <ModalPanel title={t('filters')} padded={false} footer={<ClearButton />}>
      <h3 className={styles.title}>{t('price')}</h3>
      <PriceRangeFilter gamePeriodId={gamePeriodId} />
      <h3 className={styles.title}>{t('team')}</h3>
      <Teams />
    </ModalPanel>
  );
}

/** Disabled rather than hidden while no filter is set: otherwise, the first choice would move the panel under the user's thumb. */
function ClearButton() {
  const t = useText();
  const { clearFilters } = useScreenStore(playersListState).getState();
  const isFiltering = useScreen(playersListState, hasFilters);
  const count = useScreen(playersListState, (state) => state.playersCount);
  const label = isFiltering && count !== undefined ? t('clearResultsCount', { count }) : t('clearFilters');
  return (
    <KitButton kind="outlined" variant="dark" expanded label={label} enabled={isFiltering} onPress={clearFilters} />
  );
}

/** In hundredths. */
const PRICE_STEP = 10;

function PriceRangeFilter({ gamePeriodId }: FilterPanelProps) {
  const t = useText();
  const { formatTeamValue } = useFormat();
  const { setPricesRange } = useScreenStore(playersListState).getState();
  const range = useScreen(playersListState, (state) => state.pricesRange);
  const scope = useSeasonScope();
  const { model: prices } = useModel('priceRange', scope && { ...scope, gamePeriodId });
  if (!prices) return null;
  // The ends are rounded to steps, or the slider would leave out players who cost a little more than the last one.
  const fullRange = [
    Math.floor(prices.lowest / PRICE_STEP) * PRICE_STEP,
    Math.ceil(prices.highest / PRICE_STEP) * PRICE_STEP,
  ] as const;
  const setRange = (next: PriceRange) => {
    const isFullRange = next[0] <= fullRange[0] && next[1] >= fullRange[1];
    setPricesRange(isFullRange ? undefined : next);
  };
  return (
    <Slider
      label={t('price')}
      min={fullRange[0]}
      max={fullRange[1]}
      step={PRICE_STEP}
      value={range ?? fullRange}
      onChange={setRange}
      format={(price) => formatTeamValue(price)}
      className={styles.prices}
    />
  );
}

function Teams() {
  const { setTeamSelected } = useScreenStore(playersListState).getState();
  const selected = useScreen(playersListState, (state) => state.selectedTeams);
  const teams = useStore('teams', useSeasonScope()).rows;
  return teams
    .toSorted((a, b) => a.shortName.localeCompare(b.shortName))
    .map((team) => (
      <div key={team.id} className={styles.team}>
        <Checkbox
          label={team.name}
          selected={selected.some(({ id }) => id === team.id)}
          onChange={(isSelected) => setTeamSelected(team, isSelected)}
        >
          <TeamImage team={team} width={24} /> {team.shortName}
        </Checkbox>
      </div>
    ));
}
