// biome-ignore-all lint/a11y/useSemanticElements: a `<table>` can't be rendered in parts
// biome-ignore-all lint/a11y/useFocusableInteractive: the controls in the rows take the focus
// The rows of a `StatTable`. Only those near the window and the focused one are rendered, and arrow keys lead from row to row.
import { type KeyboardEvent, type MouseEvent, memo, type ReactNode, type RefObject, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { classNames } from './class-names';
import { type RowPress, RowTarget } from './row-target';
import type { StatColumn, StatTableProps } from './stat-table';
import styles from './stat-table.module.css';
import { useVirtualRows } from './use-virtual-rows';

type StatRowsProps<Row> = Pick<StatTableProps<Row>, 'columns' | 'press'> & {
  rows: readonly Row[];
  rowHeight: number;
  /** An element after the table, from which Tab moves on when it leaves the rows. */
  end: RefObject<HTMLElement | null>;
};

export function StatRows<Row extends { id: string }>(props: StatRowsProps<Row>) {
  const { rows, rowHeight, press, end } = props;
  const columns = useStableColumns(props.columns);
  const list = useRef<HTMLDivElement>(null);
  /** The id of the row that has the focus, or had it last: this row stays rendered, however far away it is scrolled. */
  const [focusedId, setFocusedId] = useState<string>();
  const virtualRows = useVirtualRows(list, rows, rowHeight);
  const focusedIndex = focusedId === undefined ? -1 : rows.findIndex(({ id }) => id === focusedId);
  const renderedIndexes =
    focusedIndex < 0 || virtualRows.includes(focusedIndex) ? virtualRows : [...virtualRows, focusedIndex];

  /** The column in which the arrows lead up and down, also past rows without a control there. */
  const lastMove = useRef<{ control?: HTMLElement; column: number }>(undefined);

  const focus = (index: number, column: number) => {
    flushSync(() => setFocusedId(rows[index]?.id));
    const row = list.current?.querySelector(`[aria-rowindex="${index + FIRST_ROW_INDEX}"]`);
    const distance = (control: HTMLElement) => Math.abs(columnOf(control) - column);
    const [control] = row ? controlsOf(row).sort((a, b) => distance(a) - distance(b)) : [];
    lastMove.current = { control, column };
    focusAndReveal(control);
    row?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  };

  const moveByKey = (event: KeyboardEvent<HTMLElement>) => {
    const { key, shiftKey } = event;
    const row = rowOf(event.target);
    if (!row || event.altKey || event.metaKey) return; // Alt or Cmd with an arrow is the browser's "back"
    if (key === 'Tab') return (shiftKey ? list : end).current?.focus({ preventScroll: true }); // the browser moves on from there
    const index = Number(row.ariaRowIndex) - FIRST_ROW_INDEX;
    const control = event.target as HTMLElement;
    const page = Math.floor(innerHeight / 2 / rowHeight);
    const steps = { ArrowDown: 1, ArrowUp: -1, PageDown: page, PageUp: -page, Home: -rows.length, End: rows.length }[
      key
    ];
    const sideways = { ArrowRight: 1, ArrowLeft: -1 }[key];
    if (!steps && !sideways) return;
    event.preventDefault();
    if (steps) {
      const column = lastMove.current?.control === control ? lastMove.current.column : columnOf(control);
      return focus(Math.min(Math.max(0, index + steps), rows.length - 1), column);
    }
    const controls = controlsOf(row);
    if (sideways) focusAndReveal(controls.at((controls.indexOf(control) + sideways) % controls.length));
  };

  return (
    <div
      ref={list}
      role="rowgroup"
      tabIndex={-1}
      className={styles.rows}
      style={{ height: rows.length * rowHeight }}
      onClick={press && pressRow}
      onKeyDown={moveByKey}
      onFocus={({ target }) =>
        rowOf(target) && setFocusedId(rows[Number(rowOf(target)?.ariaRowIndex) - FIRST_ROW_INDEX]?.id)
      }
    >
      {renderedIndexes.map((index) => {
        const row = rows[index];
        return row && <StatRow key={row.id} row={row} index={index} columns={columns} press={press} />;
      })}
    </div>
  );
}

/** Returns the previous columns if only their heads have changed, so that no row is rendered again. */
function useStableColumns<Row>(columns: readonly StatColumn<Row>[]) {
  const [lastColumns, setLastColumns] = useState(columns);
  const isSame = ({ cell, align }: StatColumn<Row>, index: number) =>
    cell === lastColumns[index]?.cell && align === lastColumns[index]?.align;
  if (columns === lastColumns || (columns.length === lastColumns.length && columns.every(isSame))) return lastColumns;
  setLastColumns(columns);
  return columns;
}

/** The `aria-rowindex` of the first row. The table's head has 1. */
const FIRST_ROW_INDEX = 2;
const rowOf = (element: EventTarget) => (element as Element).closest('[role="row"]');
const controlsOf = (row: Element) => [...row.querySelectorAll<HTMLElement>('a, button:enabled, input:enabled')];
const columnOf = (control: Element) =>
  [...(rowOf(control)?.children ?? [])].findIndex((cell) => cell.contains(control));

/** The browser alone wouldn't scroll to a control that is half out of sight, or under the row's name. */
function focusAndReveal(control: HTMLElement | undefined) {
  control?.focus({ preventScroll: true });
  control?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

/** A press beside the row's controls counts as one on its name. */
function pressRow(event: MouseEvent<HTMLElement>) {
  const element = event.target as Element;
  if (element.closest('a, button, label, input') || getSelection()?.type === 'Range') return;
  const name = rowOf(element)?.querySelector<HTMLElement>('[data-stays="start"] :is(a, button)');
  name?.focus({ preventScroll: true });
  name?.click();
}

type StatRowProps<Row> = Pick<StatRowsProps<Row>, 'columns' | 'press'> & { row: Row; index: number };

const StatRow = memo(function StatRow<Row>({ row, index, columns, press }: StatRowProps<Row>) {
  const rowPress = press?.(row);
  return (
    <div
      role="row"
      className={styles.row}
      style={{ top: `calc(${index} * var(--row))` }}
      aria-rowindex={index + FIRST_ROW_INDEX}
      data-pressable={(rowPress && rowPress.enabled !== false) || undefined}
      data-selected={rowPress?.selected || undefined}
      data-own={rowPress?.isOwn || undefined}
      data-disabled={rowPress?.enabled === false || undefined}
    >
      <Cells row={row} columns={columns} press={press} />
    </div>
  );
}) as <Row>(props: StatRowProps<Row>) => ReactNode;

/** Memoised apart from the row: if a search or a sort only moves the row, its cells don't render again. */
const Cells = memo(function Cells<Row>({ row, columns, press }: Omit<StatRowProps<Row>, 'index'>) {
  return columns.map((column) => (
    <div
      key={column.id}
      role={column.isName ? 'rowheader' : press ? 'gridcell' : 'cell'}
      data-align={column.align}
      data-stays={stickySideOf(column)}
    >
      {column.isName ? <Name press={press?.(row)}>{column.cell(row)}</Name> : column.cell(row)}
    </div>
  ));
}) as <Row>(props: Omit<StatRowProps<Row>, 'index'>) => ReactNode;

const Name = ({ press, children }: { press?: RowPress; children: ReactNode }) =>
  press ? <RowTarget {...press}>{children}</RowTarget> : <span>{children}</span>;

/** At which end of the window a column stays in sight while the others scroll sideways. */
export const stickySideOf = <Row,>({ isName, isAction }: StatColumn<Row>) =>
  isName ? 'start' : isAction ? 'end' : undefined;

/** Placeholders for as many rows as a long phone shows. For speed, each column is one element. */
export const LoadingRows = <Row,>({ columns }: { columns: readonly StatColumn<Row>[] }) => (
  <div className={classNames(styles.rows, styles.loading)} aria-hidden="true">
    <div className={styles.row}>
      {columns.map(({ id }) => (
        <span key={id} />
      ))}
    </div>
  </div>
);
