// What a request of the game back end is: where it goes, and how its answer becomes rows.
import { type SeasonScope, seasonScopeOf } from '../../database/scope';
import { isObject, isPresent, objectOf } from '../../models/json';
import type { Reader, Replacement } from '../../models/reader';
import type { CaptchaAction } from '../../platform/captcha';
import type { Query, RemoteRequest } from '../remote';

export interface GameCall extends RemoteRequest {
  /** The reply's key for the items; "data" by default. */
  replyKey?: string;
  /** The reply has a single item, or is that item. If it is invalid, a fetch fails. */
  isOne?: boolean;
  /** Finds the items of a reply with another structure; undefined if it has no list of them. */
  items?: (reply: unknown) => readonly unknown[] | undefined;
  /** Without a reader, nothing of the reply is kept. */
  reader?: Reader;
  /** What the reader must know of the request, where the reply doesn't say it. */
  options?: Record<string, unknown>;
  /** The reply has all of these rows for the season and the signed-in user: others are deleted. */
  replace?: Replacement;
}

/** What most requests need: their season and query. */
export interface SeasonArgs extends SeasonScope {
  query?: Query;
}

type CallDetails = Omit<GameCall, 'path' | 'scope' | 'query'>;

/** A request in a season. Pass a path with variable parts as a list, which isn't split at slashes. */
export const seasonCall =
  (path: string | readonly string[], rest: CallDetails = {}) =>
  ({ query, ...args }: SeasonArgs): GameCall => {
    const parts = typeof path === 'string' ? path.split('/').filter(Boolean) : path;
    return { scope: seasonScopeOf(args), path: parts, query, ...rest };
  };

export interface PeriodArgs {
  gamePeriodId: string;
}

/** A request for one game period, or for the whole season when none is named. */
export const periodCall =
  (path: string, rest: Partial<GameCall>) =>
  ({ gamePeriodId, query, ...season }: SeasonArgs & Partial<PeriodArgs>): GameCall =>
    seasonCall(path, { ...rest, options: { gamePeriodId } })({
      ...season,
      query: { game_period_id: gamePeriodId, ...query },
    });

/** For long replies without personal data: the browser may cache them. */
export const sameForAllUsers = { isSameForAll: true };

/** A record to save, with a captcha where the back end requires one. */
export interface Save extends SeasonScope {
  /** Undefined for a new record. */
  id?: string;
  body: object;
  captcha?: { token?: string; action: CaptchaAction };
}

/** Creates a record, or changes the one that has an id. */
export const saveCall =
  (path: string, replyKey: string, rest: CallDetails = {}) =>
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

/** For a save whose reply may be empty: stores what was sent. */
export const storeAsSent = (sent: object): CallDetails => ({ items: () => [sent], isOne: true });

export const removeCall =
  (path: string, rest: CallDetails = {}) =>
  ({ id, ...scope }: SeasonScope & { id: string }): GameCall => ({ scope, verb: 'delete', path: [path, id], ...rest });

/** Where there is no item, the back end may send an empty object. */
const isNotEmpty = (item: unknown) => !isObject(item) || Object.keys(item).length > 0;

/** The items of a reply, which may be the list itself. Undefined if the reply has no list. */
export function itemsOf(
  { replyKey = 'data', isOne, items }: CallDetails,
  reply: unknown,
): readonly unknown[] | undefined {
  if (items) return items(reply);
  const inner = isObject(reply) ? reply[replyKey] : reply;
  if (isOne) {
    const one = [inner === undefined ? (objectOf(reply).data ?? reply) : inner].flat().slice(0, 1);
    return one.filter((item) => isPresent(item) && isNotEmpty(item));
  }
  const list = inner === undefined && isObject(reply) ? reply.data : inner;
  if (list === undefined || list === null) return list === null ? [] : undefined;
  if (!Array.isArray(list)) throw new TypeError(`The reply's "${replyKey}" is not a list`);
  return list.filter(isNotEmpty);
}
