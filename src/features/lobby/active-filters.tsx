// `ActiveFilters` shows the chosen filters as chips above the list. A press on a chip removes its filter.
import { type AppText, useText } from '../../l10n';
import type { GameType } from '../../shared/game-filters';
import { RemovableChips } from '../../ui/kit/chip';
import styles from './active-filters.module.css';
import {
  changeGamesQuery,
  clearOrderThenFilters,
  type FilterOption,
  type GamesQuery,
  hasFiltersOrOrder,
  toggled,
  useGamesQuery,
} from './games-query';
import { optionLabel, sortRows } from './labels';

/**
 * A chip keeps its removal as a function from one query to the next. A press thus starts from the
 * query that `changeGamesQuery` hands over, not from a copy made when the chip was drawn.
 */
interface Chip {
  label: string;
  isForAll?: boolean;
  remove: (query: GamesQuery) => GamesQuery;
}

/**
 * A set that is absent from the query gives no chips. The cast is needed because TypeScript can't
 * see that a value read from `query[set]` belongs to that same set.
 */
const chosenOptions = (query: GamesQuery, set: 'entryKinds' | 'attributes' | 'categories' | 'slateTypes') =>
  (query[set] ?? []).map((value) => ({ set, value }) as FilterOption);

/**
 * Only the field counts, the direction isn't told. Trending and popularity have words of their
 * own; another field is named by its row in `sortRows`, after the words for "sorted by".
 */
function sortLabel(t: AppText, { field }: NonNullable<GamesQuery['sort']>) {
  if (field === 'trending') return t('trending');
  return field === 'popularity' ? t('popular') : t('sortedBy') + t(sortRows[field].label);
}

/**
 * The array fixes the order of the chips, whatever was chosen first: the one that clears all
 * leads, the sort order comes last. Options can share `toggled` with the filter panel, since a
 * chip exists only for a chosen option and toggling that takes it out.
 */
function chipsOf(t: AppText, query: GamesQuery, type: GameType): Chip[] {
  const { fromPeriod, toPeriod, gamePeriods = [], onlyInPlay, sort } = query;
  const option = (filterOption: FilterOption): Chip => ({
    label: optionLabel(t, filterOption, type),
    remove: (current) => toggled(current, filterOption),
  });
  // Lays `change` over the query, where `undefined` stands for "not set". With periods 4, 5 and 6
  // chosen, the chip of 5 carries a list of 4 and 6.
  const without = (label: string, change: Partial<GamesQuery>): Chip => ({
    label,
    remove: (current) => ({ ...current, ...change }),
  });
  return [
    { label: t('clearResults'), isForAll: true, remove: clearOrderThenFilters },
    ...(fromPeriod ? [without(t('fromPeriod', { period: fromPeriod.name }), { fromPeriod: undefined })] : []),
    ...(toPeriod ? [without(t('toPeriod', { period: toPeriod.name }), { toPeriod: undefined })] : []),
    ...gamePeriods.map((period) =>
      without(period.name, { gamePeriods: gamePeriods.filter(({ id }) => id !== period.id) }),
    ),
    ...chosenOptions(query, 'entryKinds').map(option),
    ...chosenOptions(query, 'attributes').map(option),
    ...(onlyInPlay ? [without(t('inPlay'), { onlyInPlay: undefined })] : []),
    ...chosenOptions(query, 'categories').map(option),
    ...chosenOptions(query, 'slateTypes').map(option),
    ...(sort ? [without(sortLabel(t, sort), { sort: undefined })] : []),
  ];
}

export function ActiveFilters({ type }: { type: GameType }) {
  const t = useText();
  const query = useGamesQuery();
  // `chipsOf` gives the clearing chip for an empty query too, so without this check it would stand
  // there alone.
  if (!hasFiltersOrOrder(query)) return null;
  const chips = chipsOf(t, query, type).map(({ remove, ...chip }) => ({
    ...chip,
    onRemove: () => changeGamesQuery(remove),
  }));
  return <RemovableChips label={t('filters')} chips={chips} className={styles.chips} />;
}
