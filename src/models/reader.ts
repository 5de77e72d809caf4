// What turns a server's items into rows.
import type { SQL } from 'drizzle-orm';
import type { SeasonContext } from '../database/scope';
import { createSelect, type Select } from '../database/select';
import { type AnyTable, defaultsOf, type NewRow, type Row } from '../database/table';
import { InvalidRowError } from '../database/write';
import { isObject, itemsIn, type JsonObject, requiredText } from './json';

/**
 * Everything besides the item that its rows depend on. It comes with every call, so nothing of an earlier user,
 * competition or season is kept.
 */
export interface ReadContext extends SeasonContext {
  now: Date;
  /** What the item lies in: the reply, or the item that holds a list of others. */
  parent: JsonObject;
  /** The item's place in its list. */
  index: number;
  /** What the request was for, where the reply doesn't say it: a slot, a game, a game period. */
  options: Readonly<Record<string, unknown>>;
  /** Rows that the cache holds already. */
  rows<Found>(select: Select<Found>): Found[];
  /** A value that the back end may have enciphered, as plain text. */
  decrypt(value: unknown): unknown;
  /** Throws for a row that the cache would refuse. */
  check(write: RowWrite): void;
  onInvalidItem: OnInvalidItem;
}

/** Hears of an odd item, which costs only itself. */
export type OnInvalidItem = (reason: unknown, item: unknown) => void;

export interface RowWrite {
  table: AnyTable;
  /** What isn't sent is `undefined`, and stays as it is stored. */
  row: object;
  /** What a row begins with that the cache doesn't have yet, where the item leaves it out. */
  forNew?: object;
}

/** Says that a reply tells of all rows that meet a condition, within the reader's context but for what is named here. */
export interface Replacement extends Partial<SeasonContext> {
  table: AnyTable;
  where?: SQL;
}

export type Write = RowWrite | Replacement;

/** Gives the rows of one item and of what lies inside it. */
export type Reader = (item: JsonObject, context: ReadContext) => Write[];

/** Where a long list is read, spread other objects last: an object that begins with a spread takes far longer to make. */
export const row = <T extends AnyTable>(
  table: T,
  values: Partial<NewRow<T>>,
  forNew?: Partial<NewRow<T>>,
): RowWrite => ({ table, row: values, forNew });

/** Without what is undefined, so that it can be laid over other values. */
export const omitUndefined = <Values extends object>(values: Values): Partial<Values> =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined)) as Partial<Values>;

/** A row whose key is a place: what stood there before says nothing of what isn't sent now. */
export const rowWithDefaults = <T extends AnyTable>(table: T, values: Partial<NewRow<T>>): RowWrite => ({
  table,
  row: { ...defaultsOf(table), ...omitUndefined(values) },
});

/** Whether a failure lies in what an item says. Any other, such as a full disk, concerns the whole reply. */
const isItemError = (error: unknown) =>
  [TypeError, RangeError, SyntaxError, InvalidRowError].some((kind) => error instanceof kind);

/** What `read` makes of each item of a list; nothing of an odd one. */
export function readEach<Item, Value>(
  items: readonly Item[],
  onInvalidItem: OnInvalidItem,
  read: (item: Item, index: number) => Value,
): Value[] {
  const made: Value[] = [];
  for (const [index, item] of items.entries()) {
    try {
      made.push(read(item, index));
    } catch (error) {
      if (!isItemError(error)) throw error;
      onInvalidItem(error, item);
    }
  }
  return made;
}

/** The texts of a list, such as ids, which may come as numbers. */
export const readTexts = (items: unknown, { onInvalidItem }: Pick<ReadContext, 'onInvalidItem'>) =>
  readEach(itemsIn(items), onInvalidItem, (text) => requiredText({ text }, 'text'));

/** The rows of one item. It fails as a whole when the cache would refuse one of them. */
export function readOne(reader: Reader, item: unknown, context: ReadContext): Write[] {
  if (!isObject(item)) throw new TypeError('Not an object');
  const writes = reader(item, context);
  for (const write of writes) if ('row' in write) context.check(write);
  return writes;
}

/** The rows of a list, which may lie inside an item. */
export const readAll = (reader: Reader, items: unknown, context: ReadContext, parent: JsonObject): Write[] =>
  readEach(itemsIn(items), context.onInvalidItem, (item, index) =>
    readOne(reader, item, { ...context, parent, index }),
  ).flat();

export const seasonOf = ({ competitionUuid, seasonUuid }: ReadContext) => ({ competitionUuid, seasonUuid });

/** The rows of a list that has all there are of a kind. Nothing goes when none of its items can be read. */
export function readAndReplace(
  reader: Reader,
  items: unknown,
  context: ReadContext,
  parent: JsonObject,
  replacement: Replacement,
): Write[] {
  if (items === undefined) return []; // one that isn't sent says nothing
  const writes = readAll(reader, items, context, parent);
  return writes.length || !itemsIn(items).length ? [...writes, replacement] : writes;
}

const selects = new WeakMap<AnyTable, ReturnType<typeof selectFrom>>();
const selectFrom = (table: AnyTable) => createSelect({ own: { table } });

/** What the cache holds already of a table, within the context's competition, season and user. */
export function cachedRows<T extends AnyTable>(
  context: ReadContext,
  table: T,
  where?: (own: T) => SQL | undefined,
): Row<T>[] {
  const select = selects.get(table) ?? selectFrom(table);
  selects.set(table, select);
  return context.rows(select('own', context, { where: where as (own: AnyTable) => SQL | undefined })) as Row<T>[];
}

/** A value that the back end may have enciphered and that is JSON, such as a list of prices. */
export function decryptJson(context: ReadContext, value: unknown): unknown {
  const plain = context.decrypt(value);
  return typeof plain === 'string' ? JSON.parse(plain) : plain;
}

/** What all items of one reply share: found for the first of them, and kept as long as the reply. */
export function memoizePerReply<Value>(find: (context: ReadContext) => Value): (context: ReadContext) => Value {
  const found = new WeakMap<JsonObject, Value>();
  return (context) => {
    if (!found.has(context.parent)) found.set(context.parent, find(context));
    return found.get(context.parent) as Value;
  };
}
