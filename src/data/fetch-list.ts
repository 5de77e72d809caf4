// Fetches a list from the game back end and writes it to the cache.
import type { SQL } from 'drizzle-orm';
import type { AnyTable } from '../database/table';
import { isObject, type JsonObject } from '../models/json';
import { type Reader, readAll } from '../models/reader';
import { now } from '../shared/clock';
import type { RemoteRequest } from './remote';
import type { Services } from './services';

export interface ListFetch extends RemoteRequest {
  /** The key of the reply under which the items lie. */
  replyKey: string;
  /** Finds the items of a reply that doesn't hold them in one list. */
  items?: (body: unknown) => unknown;
  reader: Reader;
  options?: Record<string, unknown>;
  /** Rows that the reply replaces. They go in the transaction that writes the new ones, after all items were read. */
  replace?: { table: AnyTable; where?: SQL };
}

const listUnder = (replyKey: string) => (body: unknown) =>
  isObject(body) ? (replyKey in body ? body[replyKey] : 'data' in body ? body.data : []) : body;

/** The items of a reply: under its own key, else under "data", else the reply itself. */
function itemsOf(body: unknown, { replyKey, items: find = listUnder(replyKey) }: ListFetch): JsonObject[] {
  const items = find(body);
  if (!Array.isArray(items) || !items.every(isObject)) throw new TypeError(`The reply's "${replyKey}" is not a list`);
  return items;
}

export async function fetchList(services: Services, request: ListFetch): Promise<void> {
  const { userId } = services.user();
  const { body } = await services.remote.send(request);
  if (body === undefined) return;
  const parent = isObject(body) ? body : { [request.replyKey]: body };
  await services.database.transaction((write) => {
    const rows = readAll(
      request.reader,
      itemsOf(body, request),
      {
        competitionUuid: request.scope?.competitionUuid ?? '',
        seasonUuid: request.scope?.seasonUuid ?? '',
        userId,
        now: new Date(now()),
        parent,
        index: 0,
        options: request.options ?? {},
        rows: write.rows,
        plain: services.plain,
      },
      parent,
    );
    if (request.replace) write.delete(request.replace.table, request.replace.where);
    for (const { table, row } of rows) write.put(table, row);
  });
}
