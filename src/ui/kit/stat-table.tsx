// biome-ignore-all lint/a11y/useSemanticElements: a `<table>` can't be rendered in parts
// biome-ignore-all lint/a11y/useFocusableInteractive: the controls in the rows take the focus
// `StatTable` shows thousands of rows of figures. Its head stays in sight, and so does the name of a row while the other columns scroll
// sideways. The table doesn't sort: `onSort` reports the order that the user has chosen in the head.
//
//   <StatTable label={t('players')} rows={rows} columns={columns} press={(player) => ({ onPress: () => show(player) })} />
//
// The rows are one Tab stop: arrow keys lead from row to row, and to the star or button within a row.
import {
  type CSSProperties,
  type FocusEvent,
  type ReactNode,
  type RefObject,
  type UIEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import { windowSize } from './breakpoints';
import { Icon } from './icon';
import type { RowPress } from './row-target';
import { scrollContainerOf } from './scroll-container';
import type { Sort } from './sort-bar';
import { LoadingRows, StatRows, stickySideOf } from './stat-rows';
import styles from './stat-table.module.css';
import { Tooltip } from './tooltip';
import { useScrollListener } from './use-scroll-listener';
import { watchHeaderHeight } from './watch-header-height';

export type StatColumn<Row> = {
  /** Also the field to sort by. */
  id: string;
  label: string;
  /** Explains a short label in a tooltip, if the head can't sort by it. */
  explanation?: string;
  cell: (row: Row) => ReactNode;
  /** In pixels. */
  width: number;
  /** A share of the width that is left; `width` is then the minimum. By default 1 for the name, 0 for others. */
  flex?: number;
  /** `end` for figures. */
  align?: 'start' | 'center' | 'end';
  /** The cell names the row and becomes its button or link, so it can't contain other controls. */
  isName?: boolean;
  /** The last column, with a row's button. Stays in sight, as the name does. */
  isAction?: boolean;
  /** The head can sort by this column, and begins with this direction. */
  sort?: Sort['direction'];
};

export type StatTableProps<Row, Field extends string = string> = {
  label: string;
  columns: readonly StatColumn<Row>[];
  /** Left out while they are loading. */
  rows?: readonly Row[];
  /** In pixels, at least 44. */
  rowHeight?: number;
  /** What a press on a row does, and whether the row is selected or disabled. */
  press?: (row: Row) => RowPress;
  sort?: Sort<NoInfer<Field>>;
  onSort?: (sort: Sort<Field>) => void;
};

/** Pixels between two columns, and at each side of the table. */
const gap = 8;
const edge = 12;

/** The user's font size, compared to the default of browsers. */
const textScale = () => Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 16;

/** Figures get their full width: cut, they would read as smaller ones. Names may be cut, to leave room for a figure beside them. */
function widthIn(scale: number, { width, isName, isAction }: StatColumn<never>) {
  if (isAction) return width;
  const maxWidth = isName ? Math.max(width, windowSize().width * 0.45) : Number.POSITIVE_INFINITY;
  return Math.round(Math.min(width * scale, maxWidth));
}

const trackIn = (scale: number, column: StatColumn<never>) => {
  const { isName, flex = isName ? 1 : 0 } = column;
  const width = widthIn(scale, column);
  return flex ? `minmax(${width}px, ${flex}fr)` : `${width}px`;
};

export function StatTable<Row extends { id: string }, Field extends string>(props: StatTableProps<Row, Field>) {
  const { label, columns, rows, press, sort, onSort } = props;
  const [scale] = useState(textScale);
  const rowHeight = Math.round((props.rowHeight ?? 56) * scale);
  const head = useRef<HTMLDivElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const table = useRef<HTMLDivElement>(null);
  const end = useRef<HTMLSpanElement>(null);
  useStickyHead(head);
  useScrollListener(body, ({ scrollLeft, clientWidth, scrollWidth }) =>
    table.current?.toggleAttribute('data-has-more', scrollLeft + clientWidth < scrollWidth - 1),
  );
  const columnIds = columns.map(({ id }) => id).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: with other columns, the table scrolls back to the first one
  useEffect(() => {
    body.current?.scrollTo({ left: 0 });
  }, [columnIds]);
  const minWidth = columns.reduce((sum, column) => sum + widthIn(scale, column) + gap, 2 * edge - gap);
  const nameColumn = columns.find(({ isName }) => isName);
  const actionColumn = columns.find(({ isAction }) => isAction);
  const measures = {
    '--columns': columns.map((column) => trackIn(scale, column)).join(' '),
    '--min-width': `${minWidth}px`,
    '--name': `${nameColumn ? widthIn(scale, nameColumn) : 0}px`,
    '--action': `${actionColumn?.width ?? 0}px`,
    '--gap': `${gap}px`,
    '--edge': `${edge}px`,
    '--row': `${rowHeight}px`,
  } as CSSProperties;

  /** Head and body scroll sideways together. An event that one causes in the other may be late, and would undo the next step. */
  const lastScrollLeft = useRef(0);
  const syncScroll = ({ currentTarget: { scrollLeft } }: UIEvent<HTMLElement>) => {
    if (scrollLeft === lastScrollLeft.current) return;
    lastScrollLeft.current = scrollLeft;
    for (const { current } of [head, body]) {
      if (current && current.scrollLeft !== scrollLeft) current.scrollLeft = scrollLeft;
      current?.toggleAttribute('data-moved', scrollLeft > 0);
    }
  };

  return (
    <>
      {/* biome-ignore lint/a11y/useAriaPropsSupportedByRole: `grid` and `table` support them all */}
      <div
        ref={table}
        className={styles.table}
        style={measures}
        role={press ? 'grid' : 'table'}
        aria-label={label}
        aria-busy={!rows}
        data-is-large={scale > 1 || undefined}
        data-is-tight={windowSize().width < 240 * scale || undefined}
        aria-rowcount={rows && rows.length + 1}
      >
        <div ref={head} className={styles.head} onScroll={syncScroll}>
          <div role="row" className={styles.row} aria-rowindex={1}>
            {columns.map((column) => (
              <ColumnHead key={column.id} column={column} sort={sort} onSort={onSort} />
            ))}
          </div>
        </div>
        <div ref={body} className={styles.body} onScroll={syncScroll}>
          {rows ? (
            <StatRows columns={columns} rows={rows} rowHeight={rowHeight} press={press} end={end} />
          ) : (
            <LoadingRows columns={columns} />
          )}
        </div>
      </div>
      <span ref={end} className={styles.end} tabIndex={-1} />
    </>
  );
}

/** Where the table scrolls with the page, its head sticks under the page's header. */
function useStickyHead(head: RefObject<HTMLElement | null>) {
  useEffect(
    () =>
      watchHeaderHeight((height) => {
        const headTop = scrollContainerOf(head.current) === window ? height : 0;
        head.current?.style.setProperty('--top', `${headTop}px`); // on the whole table, it would change the styles of each row
      }),
    [head],
  );
}

/** The name's column may cover the focused button. After a tap nothing scrolls, or the press would miss the button. */
function revealFocused({ target }: FocusEvent<HTMLElement>) {
  if (target.matches(':focus-visible')) target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

type ColumnHeadProps<Row, Field extends string> = Pick<StatTableProps<Row, Field>, 'sort' | 'onSort'> & {
  column: StatColumn<Row>;
};

function ColumnHead<Row, Field extends string>({ column, sort, onSort }: ColumnHeadProps<Row, Field>) {
  const { id, label, explanation, sort: firstDirection, align } = column;
  const direction = sort?.field === id ? sort.direction : undefined;
  const oppositeDirection = direction === 'asc' ? 'desc' : 'asc';
  return (
    <div
      role="columnheader"
      data-align={align}
      data-stays={stickySideOf(column)}
      aria-sort={direction && (direction === 'asc' ? 'ascending' : 'descending')}
    >
      {firstDirection && onSort ? (
        <button
          type="button"
          className={styles.sorter}
          onClick={() => onSort({ field: id as Field, direction: direction ? oppositeDirection : firstDirection })}
          onFocus={revealFocused}
        >
          <span className={styles.label}>{label}</span>
          {direction && <Icon name={direction === 'asc' ? 'chevronUp' : 'chevronDown'} size={12} />}
        </button>
      ) : explanation ? (
        <Tooltip text={explanation} letters={label}>
          <span className={styles.short}>{label}</span>
        </Tooltip>
      ) : (
        <span className={styles.label}>{label}</span>
      )}
    </div>
  );
}
