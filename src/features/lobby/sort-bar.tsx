// `SortBar` floats over the end of a list: what it is sorted by, and the way back to its top.
import { useText } from '../../l10n';
import type { SortField } from '../../shared/game-filters';
import { KitButton } from '../../ui/kit/kit-button';
import type { KitMenuEntry } from '../../ui/kit/kit-menu';
import { changeBrowse, type Sort, useBrowse } from './browse';
import { sortRows } from './labels';
import styles from './sort-bar.module.css';

/**
 * Taken when the query holds no order. `setSort` also compares with it.
 */
const usual: Sort = { field: 'popularity', direction: 'desc' };

/** `isOwn`: my games are always sorted by popularity, so that this order counts as no choice. */
export function SortBar({ isOwn = false }: { isOwn?: boolean }) {
  // The field and the direction are always stored as a pair, so both buttons go through `setSort`
  // and pass on the part that they don't change.
  const t = useText();
  const { field, direction } = useBrowse().sort ?? usual;
  const setSort = (sort: Sort) => {
    // In the user's own games, choosing popularity, descending, removes the order from the state
    // instead of storing it. In the lobby the same choice is stored like any other.
    const isUsual = isOwn && sort.field === usual.field && sort.direction === usual.direction;
    changeBrowse((browse) => ({ ...browse, sort: isUsual ? undefined : sort }));
  };
  // Fields marked `isOwnOnly` are offered only in the user's own games.
  const fields = (Object.keys(sortRows) as SortField[]).filter((one) => isOwn || !sortRows[one].isOwnOnly);
  const entries = fields.map(
    (value): KitMenuEntry<SortField> => ({ value, label: t(sortRows[value].label), selected: value === field }),
  );
  const isDescending = direction === 'desc';
  return (
    <div className={styles.place}>
      <div className={styles.bar}>
        <KitButton
          kind="text"
          variant="white"
          size="sm"
          label={t(sortRows[field].label)}
          aria-label={`${t('sortedBy')}${t(sortRows[field].label)}`}
          menu={{
            width: 250,
            placement: 'top',
            entries: [{ heading: t('sortBy') }, ...entries],
            // A newly chosen field starts with its own direction from `sortRows`, not with the
            // current one. Choosing the current field again does nothing, so a direction that the
            // user has reversed stays: popularity, ascending, remains ascending.
            onSelected: (chosen) =>
              chosen !== field && setSort({ field: chosen, direction: sortRows[chosen].direction }),
          }}
        />
        <KitButton
          kind="text"
          variant="white"
          size="sm"
          icon={isDescending ? 'sortDescending' : 'sortAscending'}
          iconSize={18}
          aria-label={t(isDescending ? 'descending' : 'ascending')}
          onPress={() => setSort({ field, direction: isDescending ? 'asc' : 'desc' })}
        />
        <span className={styles.top}>
          <KitButton
            kind="text"
            variant="white"
            size="sm"
            icon="scrollToTop"
            iconSize={18}
            aria-label={t('backToTop')}
            onPress={() => scrollTo({ top: 0, behavior: 'smooth' })}
          />
        </span>
      </div>
    </div>
  );
}
