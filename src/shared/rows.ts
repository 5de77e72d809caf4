// How rows are sent from the worker to the page: each as one array, with related rows as arrays inside it.
import { type Kind, readValue } from './values';

/** Which value stands where in a row's array. */
export interface Shape {
  names: string[];
  kinds: (Kind | null)[];
  /** The related rows, after the row's own values. */
  related: [name: string, shape: Shape][];
  /** A list of such rows, not one. */
  isList?: boolean;
}

export type RowArray = unknown[];

export function readRow(shape: Shape, values: RowArray): Record<string, unknown> {
  const row: Record<string, unknown> = {};
  const { names, kinds, related } = shape;
  for (let i = 0; i < names.length; i++) {
    const kind = kinds[i];
    row[names[i] as string] = kind ? readValue(kind, values[i]) : values[i];
  }
  for (let i = 0; i < related.length; i++) {
    const [name, inner] = related[i] as [string, Shape];
    const relatedValues = values[names.length + i] as RowArray | null;
    if (inner.isList) row[name] = (relatedValues as RowArray[]).map((item) => readRow(inner, item));
    else row[name] = relatedValues && readRow(inner, relatedValues);
  }
  return row;
}

/**
 * A list, compared with the one before: a number stands for the row at that index of the earlier list. So unchanged rows aren't sent
 * again, and stay the same objects.
 */
export type ListChange = (number | RowArray)[];

export function applyChange<Row>(
  shape: Shape,
  earlier: readonly Row[],
  change: Readonly<ListChange>,
  reusableRows?: ReusableRows<Row>,
): Row[] {
  return change.map((item) =>
    typeof item === 'number' ? (earlier[item] as Row) : (reusableRows?.find(item) ?? (readRow(shape, item) as Row)),
  );
}

/** The rows of other lists with the same shape. An unchanged row stays the same object in the next list. */
export class ReusableRows<Row> {
  private readonly idAt: number;
  private readonly byId = new Map<unknown, [values: RowArray, row: Row]>();

  constructor(shape: Shape) {
    this.idAt = shape.names.indexOf('id');
  }

  add(values: readonly RowArray[], rows: readonly Row[]): void {
    if (this.idAt < 0) return;
    for (let i = 0; i < values.length; i++) {
      const array = values[i] as RowArray;
      this.byId.set(array[this.idAt], [array, rows[i] as Row]);
    }
  }

  find(values: RowArray): Row | undefined {
    const [knownValues, row] = this.byId.get(values[this.idAt]) ?? [];
    return knownValues && isSame(knownValues, values) ? row : undefined;
  }
}

const isSame = (one: unknown, other: unknown): boolean =>
  one === other ||
  (Array.isArray(one) &&
    Array.isArray(other) &&
    one.length === other.length &&
    one.every((value, index) => isSame(value, other[index])));
