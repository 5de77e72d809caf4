// `ActiveFilters` are the chosen filters as chips over the list; a press on one takes it back.
import { type AppText, useText } from '../../l10n';
import type { GameType } from '../../shared/game-filters';
import { RemovableChips } from '../../ui/kit/chip';
import styles from './active-filters.module.css';
import { type Browse, changeBrowse, cleared, type FilterOption, isBrowsing, toggled, useBrowse } from './browse';
import { optionLabel, sortRows } from './labels';

interface Chip {
  label: string;
  isForAll?: boolean;
  remove: (browse: Browse) => Browse;
}

const chosenOf = (browse: Browse, set: 'entryKinds' | 'attributes' | 'categories' | 'slateTypes') =>
  (browse[set] ?? []).map((value) => ({ set, value }) as FilterOption);

function sortLabel(t: AppText, { field }: NonNullable<Browse['sort']>) {
  if (field === 'trending') return t('trending');
  return field === 'popularity' ? t('popular') : t('sortedBy') + t(sortRows[field].label);
}

function chipsOf(t: AppText, browse: Browse, type: GameType): Chip[] {
  const { fromPeriod, toPeriod, gamePeriods = [], onlyInPlay, sort } = browse;
  const option = (chosen: FilterOption): Chip => ({
    label: optionLabel(t, chosen, type),
    remove: (current) => toggled(current, chosen),
  });
  const without = (label: string, change: Partial<Browse>): Chip => ({
    label,
    remove: (current) => ({ ...current, ...change }),
  });
  return [
    { label: t('clearResults'), isForAll: true, remove: cleared },
    ...(fromPeriod ? [without(t('fromPeriod', { period: fromPeriod.name }), { fromPeriod: undefined })] : []),
    ...(toPeriod ? [without(t('toPeriod', { period: toPeriod.name }), { toPeriod: undefined })] : []),
    ...gamePeriods.map((period) =>
      without(period.name, { gamePeriods: gamePeriods.filter(({ id }) => id !== period.id) }),
    ),
    ...chosenOf(browse, 'entryKinds').map(option),
    ...chosenOf(browse, 'attributes').map(option),
    ...(onlyInPlay ? [without(t('inPlay'), { onlyInPlay: undefined })] : []),
    ...chosenOf(browse, 'categories').map(option),
    ...chosenOf(browse, 'slateTypes').map(option),
    ...(sort ? [without(sortLabel(t, sort), { sort: undefined })] : []),
  ];
}

export function ActiveFilters({ type }: { type: GameType }) {
  const t = useText();
  const browse = useBrowse();
  if (!isBrowsing(browse)) return null;
  const chips = chipsOf(t, browse, type).map(({ remove, ...chip }) => ({
    ...chip,
    onRemove: () => changeBrowse(remove),
  }));
  return <RemovableChips label={t('filters')} chips={chips} className={styles.chips} />;
}
