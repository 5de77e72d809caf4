// `FilterPanel` filters the games. Each choice changes the list behind the panel at once.

import type { ReactNode } from 'react';
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import type { GameType } from '../../shared/game-filters';
import { Checkbox } from '../../ui/kit/checkbox';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { Switch } from '../../ui/kit/switch';
import styles from './filter-panel.module.css';
import {
  changeGamesQuery,
  type FilterOption,
  isChosen,
  isFiltering,
  toggled,
  useGamesQuery,
  withoutFilters,
} from './games-query';
import type { GamesSelection } from './games-selection';
import { optionLabel } from './labels';
import { PeriodRange, Slates } from './period-filters';

/** "trending" is an order, but users look for it among the filters. */
const options: readonly (FilterOption | 'trending')[] = [
  { set: 'attributes', value: 'multiplayer' },
  { set: 'attributes', value: 'one_on_one' },
  { set: 'entryKinds', value: 'single' },
  { set: 'entryKinds', value: 'double' },
  { set: 'entryKinds', value: 'triple' },
  { set: 'attributes', value: 'featured' },
  'trending',
  { set: 'attributes', value: 'prized' },
  { set: 'categories', value: 'teams' },
  { set: 'categories', value: 'countries' },
];
/**
 * All three are listed, but the panel marks each one except `fantasy` as coming, which disables
 * its checkbox.
 */
const formats: readonly FilterOption[] = [
  { set: 'formats', value: 'fantasy' },
  { set: 'formats', value: 'pickem' },
  { set: 'formats', value: 'predictor' },
];
/**
 * `single` is a value of `entryKinds` too. An option is therefore known by its set and value
 * together, and the value alone is enough as a key only within one of these lists.
 */
const slateTypes: readonly FilterOption[] = [
  { set: 'slateTypes', value: 'single' },
  { set: 'slateTypes', value: 'daily' },
  { set: 'slateTypes', value: 'weekly' },
];

/** Leagues run over several game periods, contests over one or a part of it. */
export function FilterPanel({ selection: { type, status } }: { selection: GamesSelection }) {
  const t = useText();
  const sport = useSport();
  // Read from the live query, so the footer with the clearing button comes with the first filter
  // and goes with the last one, while the panel stays open.
  const isFiltered = isFiltering(useGamesQuery());
  // The type decides on the groups: a contest gets formats, slate types and slates, a league gets
  // the range of periods, and the options are there for both. The status matters only to `Slates`,
  // which is told whether the list is of upcoming games.
  return (
    <ModalPanel
      title={t('filters')}
      padded={false}
      footer={
        isFiltered && (
          <KitButton
            variant="secondary"
            expanded
            label={t('clearResults')}
            onPress={() => changeGamesQuery(withoutFilters)}
          />
        )
      }
    >
      {type === 'contest' && (
        <>
          <FilterGroup title={t('gameFormats')}>
            {formats.map((option) => (
              <OptionRow key={option.value} option={option} type={type} isComing={option.value !== 'fantasy'} />
            ))}
            <InPlayRow />
          </FilterGroup>
          <FilterGroup title={t('slateType')}>
            {slateTypes.map((option) => (
              <OptionRow key={option.value} option={option} type={type} />
            ))}
          </FilterGroup>
          <FilterGroup title={t('slates')}>
            <Slates isUpcoming={status === 'upcoming'} />
          </FilterGroup>
        </>
      )}
      <FilterGroup title={t('options')}>
        {options.map((option) =>
          option === 'trending' ? (
            <TrendingRow key={option} />
          ) : (
            <OptionRow key={option.value} option={option} type={type} />
          ),
        )}
      </FilterGroup>
      {type === 'league' && (
        <FilterGroup title={sport.gamePeriodsWord}>
          <PeriodRange />
        </FilterGroup>
      )}
    </ModalPanel>
  );
}

/**
 * A `fieldset` with a `legend` lets a screen reader say the group's title along with the controls
 * in it.
 */
const FilterGroup = ({ title, children }: { title: string; children: ReactNode }) => (
  <fieldset className={styles.group}>
    <legend className={styles.title}>{title}</legend>
    {children}
  </fieldset>
);

interface OptionRowProps {
  option: FilterOption;
  /**
   * Only goes into the label; what is chosen doesn't depend on it.
   */
  type: GameType;
  /** Can't be played yet. */
  isComing?: boolean;
}

/**
 * Holds no state of its own: the tick is read from the query, and a press changes the query.
 * `toggled` both adds and removes, so the handler doesn't need the checkbox's new value. A coming
 * option has its label twice, as the checkbox's `label` and in the content that adds the note
 * below it.
 */
function OptionRow({ option, type, isComing }: OptionRowProps) {
  const t = useText();
  const isSelected = isChosen(useGamesQuery(), option);
  return (
    <Checkbox
      label={optionLabel(t, option, type)}
      enabled={!isComing}
      selected={isSelected}
      onChange={() => changeGamesQuery((query) => toggled(query, option))}
    >
      {isComing ? (
        <span className={styles.coming}>
          {optionLabel(t, option, type)}
          <small>{t('comingLater')}</small>
        </span>
      ) : undefined}
    </Checkbox>
  );
}

/**
 * Looks like a filter but writes `sort`. The query has room for one order, so a tick here replaces
 * another one, and taking the tick away leaves no order at all. From popularity, two presses lead
 * to trending and then to none, not back to popularity.
 */
function TrendingRow() {
  const t = useText();
  const isSelected = useGamesQuery().sort?.field === 'trending';
  // What the next press will set, worked out from the current state. `as const` keeps the two
  // strings as literal types, which the type of `sort` asks for.
  const sort = isSelected ? undefined : ({ field: 'trending', direction: 'desc' } as const);
  return (
    <Checkbox
      label={t('trending')}
      selected={isSelected}
      onChange={() => changeGamesQuery((query) => ({ ...query, sort }))}
    />
  );
}

/**
 * Off is stored as `undefined`, not `false`, the same as in a query where the switch was never
 * touched and as the chip above the list leaves it. The default of `false` is only for the switch,
 * which so gets a boolean in each case.
 */
function InPlayRow() {
  const t = useText();
  const { onlyInPlay = false } = useGamesQuery();
  return (
    <Switch
      label={t('inPlayOnly')}
      selected={onlyInPlay}
      onChange={(isOn) => changeGamesQuery((query) => ({ ...query, onlyInPlay: isOn || undefined }))}
    />
  );
}
