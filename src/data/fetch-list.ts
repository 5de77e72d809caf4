// Fetches from the game back end, and writes replies to the cache.
import type { Transaction } from '../database/database';
import { isObject } from '../models/json';
import { readAll } from '../models/reader';
import { now } from '../shared/clock';
import { type GameCall, itemsOf } from './calls/game-call';
import type { Services } from './services';

export type Also = (write: Transaction) => void;

/** Fetches what a call asks for, a list or one model. Nothing is written when nothing is new, or for a user who has gone. */
export async function fetchList(services: Services, call: GameCall, also?: Also): Promise<void> {
  const { userId } = services.user();
  const { body } = await services.remote.send(call);
  if (body !== undefined && services.user().userId === userId) await storeReply(services, call, body, also);
}

/** Writes the rows of a reply, and what `also` adds, all or nothing. */
export function storeReply(services: Services, call: GameCall, reply: unknown, also?: Also): Promise<void> {
  const { reader, replace, scope, options = {}, replyKey = 'data' } = call;
  const items = reader ? itemsOf(call, reply) : [];
  const parent = isObject(reply) ? reply : { [replyKey]: reply };
  return services.database.transaction((write) => {
    const context = {
      competitionUuid: scope?.competitionUuid ?? '',
      seasonUuid: scope?.seasonUuid ?? '',
      userId: services.user().userId,
      now: new Date(now()),
      parent,
      index: 0,
      options,
      rows: write.rows,
      plain: services.plain,
    };
    const rows = reader ? readAll(reader, items, context, parent) : [];
    if (replace) write.delete(replace.table, replace.where);
    for (const { table, row } of rows) write.put(table, row);
    also?.(write);
  });
}
