// `SortBar` floats over the lower end of a list. It shows and changes the order, and leads back to the top. Place it after the rows,
// inside the element that scrolls.
import { useEffect, useRef } from 'react';
import { useText } from '../../l10n';
import { KitButton } from './kit-button';
import { scrollContainerOf } from './scroll-container';
import styles from './sort-bar.module.css';

export interface Sort<Field extends string = string> {
  field: Field;
  direction: 'asc' | 'desc';
}

interface SortOption<Field extends string = string> extends Sort<Field> {
  label: string;
}

interface SortBarProps<Field extends string> {
  /** What the list can be sorted by, each with the direction that it begins with. */
  options: readonly SortOption<Field>[];
  sort: Sort<NoInfer<Field>>;
  onSort: (sort: Sort<Field>) => void;
  /** How many rows the list has. */
  count?: number;
}

const goToTop = (list: Element | null, behavior?: 'smooth') => scrollContainerOf(list).scrollTo({ top: 0, behavior });

/** After a change of `sort`, the list scrolls to its top, also if the table's head has changed it. */
export function SortBar<Field extends string>({ options, sort, onSort, count }: SortBarProps<Field>) {
  const t = useText();
  const holder = useRef<HTMLDivElement>(null);
  const label = options.find(({ field }) => field === sort.field)?.label ?? '';
  const isDescending = sort.direction === 'desc';
  const order = `${sort.field} ${sort.direction}`;
  const lastOrder = useRef(order);
  useEffect(() => {
    if (lastOrder.current !== order) goToTop(holder.current);
    lastOrder.current = order;
  }, [order]);
  const choose = (chosen: Field) => {
    const option = options.find(({ field }) => field === chosen);
    if (option && chosen !== sort.field) onSort({ field: chosen, direction: option.direction });
  };
  return (
    <div ref={holder} className={styles.holder} data-sticky-footer>
      <div className={styles.bar}>
        {count !== undefined && (
          <span role="status" className={styles.count}>
            {t('resultsCount', { count })}
          </span>
        )}
        <KitButton
          kind="text"
          variant="white"
          size="sm"
          label={label}
          aria-label={t('sortedBy') + label}
          menu={{
            width: 250,
            placement: 'top',
            entries: [
              { heading: t('sortBy') },
              ...options.map(({ field, label: name }) => ({
                value: field,
                label: name,
                selected: field === sort.field,
              })),
            ],
            onSelected: choose,
          }}
        />
        <KitButton
          kind="text"
          variant="white"
          size="sm"
          icon={isDescending ? 'sortDescending' : 'sortAscending'}
          iconSize={18}
          aria-label={t(isDescending ? 'descending' : 'ascending')}
          onPress={() => onSort({ field: sort.field, direction: isDescending ? 'asc' : 'desc' })}
        />
        <span className={styles.top}>
          <KitButton
            kind="text"
            variant="white"
            size="sm"
            icon="scrollToTop"
            iconSize={18}
            aria-label={t('backToTop')}
            onPress={() => goToTop(holder.current, 'smooth')}
          />
        </span>
      </div>
    </div>
  );
}
