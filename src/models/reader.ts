// What turns a server's items into rows.
import type { SQL } from 'drizzle-orm';
import type { SeasonContext } from '../database/scope';
import { createSelect, type Select } from '../database/select';
import type { AnyTable, NewRow, Row } from '../database/table';
import type { JsonObject } from './json';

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
  plain(value: unknown): unknown;
}

export interface RowWrite {
  table: AnyTable;
  row: object;
}

/** Gives the rows of one item and of what lies inside it. */
export type Reader = (item: JsonObject, context: ReadContext) => RowWrite[];

/** Where a long list is read, spread other objects last: an object that begins with a spread takes far longer to make. */
export const row = <T extends AnyTable>(table: T, values: Partial<NewRow<T>>): RowWrite => ({ table, row: values });

/** The rows of a list that lies inside an item. */
export const readAll = (reader: Reader, items: readonly JsonObject[], context: ReadContext, parent: JsonObject) =>
  items.flatMap((item, index) => reader(item, { ...context, parent, index }));

export const seasonOf = ({ competitionUuid, seasonUuid }: ReadContext) => ({ competitionUuid, seasonUuid });

/** What the cache holds already of a table, within the context's competition, season and user. */
export function cachedRows<T extends AnyTable>(
  context: ReadContext,
  table: T,
  where?: (own: T) => SQL | undefined,
): Row<T>[] {
  const select = createSelect({ own: { table } });
  return context.rows(select('own', context, { where: where as (own: AnyTable) => SQL | undefined })) as Row<T>[];
}

/** A value that the back end may have enciphered and that is JSON, such as a list of prices. */
export function plainJson(context: ReadContext, value: unknown): unknown {
  const plain = context.plain(value);
  return typeof plain === 'string' ? JSON.parse(plain) : plain;
}

/** What all items of one reply share: found for the first of them, and kept as long as the reply. */
export function onceForReply<Value>(find: (context: ReadContext) => Value): (context: ReadContext) => Value {
  const found = new WeakMap<JsonObject, Value>();
  return (context) => {
    if (!found.has(context.parent)) found.set(context.parent, find(context));
    return found.get(context.parent) as Value;
  };
}
