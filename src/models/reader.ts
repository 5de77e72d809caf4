// Turns the items of a back end's replies into rows.
import type { SQL } from 'drizzle-orm';
import type { SeasonContext } from '../database/scope';
import { createSelect, type Select } from '../database/select';
import { type AnyTable, defaultsOf, type NewRow, type Row } from '../database/table';
import { InvalidRowError } from '../database/write';
import { isObject, itemsIn, type JsonObject, requiredText } from './json';

/** Everything besides the item that its rows depend on. Readers keep nothing of an earlier user, competition or season. */
export interface ReadContext extends SeasonContext {
  now: Date;
  /** The object that the item's list is in: the reply, or another item. */
  parent: JsonObject;
  /** The item's position in its list, from 0. */
  index: number;
  /** What the reply doesn't have, such as the slot or the game period of the request. */
  options: Readonly<Record<string, unknown>>;
  /** Rows that the cache holds already. */
  rows<Found>(select: Select<Found>): Found[];
  /** Decrypts a value. A plain one is returned as it is. */
  decrypt(value: unknown): unknown;
  /** Throws for a row that the cache would refuse. */
  check(write: RowWrite): void;
  onMalformedItem: OnMalformedItem;
}

/** Called for each malformed item, which is left out. */
export type OnMalformedItem = (reason: unknown, item: unknown) => void;

export interface RowWrite {
  table: AnyTable;
  /** Columns that are `undefined` weren't sent, and keep their stored values. */
  row: object;
  /** Values for the columns that the item leaves out, if the row is new to the cache. */
  forNew?: object;
}

/** Deletes the rows that aren't in the reply, for the reader's competition, season and user unless others are given here. */
export interface Replacement extends Partial<SeasonContext> {
  table: AnyTable;
  where?: SQL;
}

export type Write = RowWrite | Replacement;

/** Returns the rows of one item and of the items inside it. */
export type Reader = (item: JsonObject, context: ReadContext) => Write[];

/** In the reader of a long list, spread other objects last: an object that begins with a spread takes far longer to create. */
export const row = <T extends AnyTable>(
  table: T,
  values: Partial<NewRow<T>>,
  forNew?: Partial<NewRow<T>>,
): RowWrite => ({ table, row: values, forNew });

/** Leaves out undefined values, so that they don't overwrite others when the result is spread. */
export const omitUndefined = <Values extends object>(values: Values): Partial<Values> =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined)) as Partial<Values>;

/** For a row whose key is a position: columns that weren't sent get their defaults, not the values of the item that was there before. */
export const rowWithDefaults = <T extends AnyTable>(table: T, values: Partial<NewRow<T>>): RowWrite => ({
  table,
  row: { ...defaultsOf(table), ...omitUndefined(values) },
});

/** Whether an error comes from the content of an item. Any other, such as a full disk, concerns the whole reply. */
const isItemError = (error: unknown) =>
  [TypeError, RangeError, SyntaxError, InvalidRowError].some((kind) => error instanceof kind);

/** Applies `read` to each item of a list. Malformed items are reported and left out. */
export function readEach<Item, Value>(
  items: readonly Item[],
  onMalformedItem: OnMalformedItem,
  read: (item: Item, index: number) => Value,
): Value[] {
  const values: Value[] = [];
  for (const [index, item] of items.entries()) {
    try {
      values.push(read(item, index));
    } catch (error) {
      if (!isItemError(error)) throw error;
      onMalformedItem(error, item);
    }
  }
  return values;
}

/** The texts of a list, such as ids, which may come as numbers. */
export const readTexts = (items: unknown, { onMalformedItem }: Pick<ReadContext, 'onMalformedItem'>) =>
  readEach(itemsIn(items), onMalformedItem, (text) => requiredText({ text }, 'text'));

/** The rows of one item. Throws if the cache would refuse any of them. */
export function readOne(reader: Reader, item: unknown, context: ReadContext): Write[] {
  if (!isObject(item)) throw new TypeError('Not an object');
  const writes = reader(item, context);
  for (const write of writes) if ('row' in write) context.check(write);
  return writes;
}

/** The rows of a list. `parent` is the reply, or the item that the list is in. */
export const readAll = (reader: Reader, items: unknown, context: ReadContext, parent: JsonObject): Write[] =>
  readEach(itemsIn(items), context.onMalformedItem, (item, index) =>
    readOne(reader, item, { ...context, parent, index }),
  ).flat();

/** For a list that is complete: rows that it doesn't have are deleted, unless all of its items are invalid. */
export function readAndReplace(
  reader: Reader,
  items: unknown,
  context: ReadContext,
  parent: JsonObject,
  replacement: Replacement,
): Write[] {
  if (items === undefined) return []; // the list wasn't sent
  const writes = readAll(reader, items, context, parent);
  return writes.length || !itemsIn(items).length ? [...writes, replacement] : writes;
}

const selects = new WeakMap<AnyTable, ReturnType<typeof selectFrom>>();
const selectFrom = (table: AnyTable) => createSelect({ rows: { table } });

/** The rows that the cache has of a table, for the context's competition, season and user. */
export function cachedRows<T extends AnyTable>(
  context: ReadContext,
  table: T,
  where?: (columns: T) => SQL | undefined,
): Row<T>[] {
  const select = selects.get(table) ?? selectFrom(table);
  selects.set(table, select);
  return context.rows(select('rows', context, { where: where as (columns: AnyTable) => SQL | undefined })) as Row<T>[];
}

/** Parses JSON that may be encrypted, such as a list of prices. */
export function decryptJson(context: ReadContext, value: unknown): unknown {
  const plain = context.decrypt(value);
  return typeof plain === 'string' ? JSON.parse(plain) : plain;
}

/** Computes a value only once for all items with the same `parent`. */
export function memoizePerParent<Value>(find: (context: ReadContext) => Value): (context: ReadContext) => Value {
  const valueByParent = new WeakMap<JsonObject, Value>();
  return (context) => {
    if (!valueByParent.has(context.parent)) valueByParent.set(context.parent, find(context));
    return valueByParent.get(context.parent) as Value;
  };
}
