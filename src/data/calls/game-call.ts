// What a request of the game back end is: where it goes, and how its answer becomes rows.
import type { SQL } from 'drizzle-orm';
import type { everybody } from '../../database/scope';
import type { AnyTable } from '../../database/table';
import { isObject, type JsonObject } from '../../models/json';
import type { Reader } from '../../models/reader';
import type { Query, RemoteRequest, SeasonScope } from '../remote';

export interface GameCall extends RemoteRequest {
  /** The key of the reply under which the items lie; "data" when not given. */
  replyKey?: string;
  /** The reply holds one item, and may be that item itself. */
  isOne?: boolean;
  /** Finds the items of a reply that is laid out in another way. */
  items?: (reply: unknown) => JsonObject[];
  /** Without a reader, nothing of the reply is kept. */
  reader?: Reader;
  /** What the reader must know of the request, where the reply doesn't say it. */
  options?: Record<string, unknown>;
  /**
   * Rows that the reply replaces, of its season and of the signed-in user unless it says otherwise. They go in the transaction
   * that writes the new ones, after all items were read.
   */
  replace?: {
    table: AnyTable;
    where?: SQL | ((items: readonly JsonObject[]) => SQL | undefined);
    ofUser?: typeof everybody;
  };
}

/** What most requests need: the season that they lie under, and the parameters that they pass on. */
export interface InSeason extends SeasonScope {
  query?: Query;
}

type Rest = Omit<GameCall, 'path' | 'scope' | 'query'>;

/** A request under the season. Where a part of its path is given from outside, the path comes in parts. */
export const at =
  (path: string | readonly string[], rest: Rest = {}) =>
  ({ query, ...scope }: InSeason): GameCall => {
    const parts = typeof path === 'string' ? path.split('/').filter(Boolean) : path;
    return { scope, path: parts, query, ...rest };
  };

/** What a person did, with the proof that it is one where the back end wants it. */
export interface Save extends SeasonScope {
  /** Absent as long as the back end doesn't know the record. */
  id?: string;
  body: object;
  captcha?: { token: string; action: string };
}

/** Creates a record, or changes the one that has an id. */
export const saveAt =
  (path: string, replyKey: string, rest: Rest = {}) =>
  ({ id, body, captcha, ...scope }: Save): GameCall => ({
    scope,
    verb: id === undefined ? 'post' : 'put',
    path: [...path.split('/'), id],
    body: {
      [replyKey]: body,
      ...(captcha && { captcha_token_v3: captcha.token, captcha_action_v3: captcha.action }),
    },
    replyKey,
    isOne: true,
    ...rest,
  });

export const removeAt =
  (path: string) =>
  ({ id, ...scope }: SeasonScope & { id: string }): GameCall => ({ scope, verb: 'delete', path: [path, id] });

/** The items of a reply, which may also be a list without any key. */
export function itemsOf({ replyKey = 'data', isOne, items }: GameCall, reply: unknown): JsonObject[] {
  if (items) return items(reply);
  const found = isObject(reply) ? (reply[replyKey] ?? (isOne ? reply : (reply.data ?? []))) : reply;
  const list = isOne ? [found].flat().slice(0, 1) : found;
  if (!Array.isArray(list) || !list.every(isObject)) throw new TypeError(`The reply's "${replyKey}" is not a list`);
  return list.filter((item) => Object.keys(item).length);
}
