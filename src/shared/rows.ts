// Rows on their way from the cache to a screen: each crosses as one array, related rows as arrays inside it.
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
    const found = values[names.length + i] as RowArray | null;
    if (inner.isList) row[name] = (found as RowArray[]).map((item) => readRow(inner, item));
    else row[name] = found && readRow(inner, found);
  }
  return row;
}

/**
 * A list as it follows an earlier one: a number stands for the row at that index of the earlier list, so unchanged rows
 * neither cross again nor become new objects.
 */
export type ListChange = (number | RowArray)[];

export function applyChange<Row>(shape: Shape, earlier: readonly Row[], change: Readonly<ListChange>): Row[] {
  return change.map((item) => (typeof item === 'number' ? (earlier[item] as Row) : (readRow(shape, item) as Row)));
}
