// What a request of the game back end is: where it goes, and how its answer becomes rows.
import { isObject, isPresent, objectOf } from '../../models/json';
import type { Reader, Replacement } from '../../models/reader';
import type { CaptchaAction } from '../../platform/captcha';
import type { Query, RemoteRequest, SeasonScope } from '../remote';

export interface GameCall extends RemoteRequest {
  /** The key of the reply under which the items lie; "data" when not given. */
  replyKey?: string;
  /** The reply holds one item, and may be that item itself. When that one can't be read, the request has failed. */
  isOne?: boolean;
  /** Finds the items of a reply that is laid out in another way; nothing when it doesn't mention them. */
  items?: (reply: unknown) => readonly unknown[] | undefined;
  /** Without a reader, nothing of the reply is kept. */
  reader?: Reader;
  /** What the reader must know of the request, where the reply doesn't say it. */
  options?: Record<string, unknown>;
  /** Of these, in its season and of the signed-in user, the reply has all there are: others have gone. */
  replace?: Replacement;
}

/** What most requests need: the season that they lie under, and the parameters that they pass on. */
export interface InSeason extends SeasonScope {
  query?: Query;
}

type CallDetails = Omit<GameCall, 'path' | 'scope' | 'query'>;

/** A request under the season. Where a part of its path is given from outside, the path comes in parts. */
export const at =
  (path: string | readonly string[], rest: CallDetails = {}) =>
  ({ query, competitionUuid, seasonUuid }: InSeason): GameCall => {
    const parts = typeof path === 'string' ? path.split('/').filter(Boolean) : path;
    return { scope: { competitionUuid, seasonUuid }, path: parts, query, ...rest };
  };

export interface OfPeriod {
  gamePeriodId: string;
}

/** A request for one game period, or for the whole season when none is named. */
export const ofPeriod =
  (path: string, rest: Partial<GameCall>) =>
  ({ gamePeriodId, query, ...season }: InSeason & Partial<OfPeriod>): GameCall =>
    at(path, { ...rest, options: { gamePeriodId } })({ ...season, query: { game_period_id: gamePeriodId, ...query } });

/** The lists that grow long tell nobody anything of the user. */
export const forEverybody = { isSameForAll: true };

/** What a person did, with the proof that it is one where the back end wants it. */
export interface Save extends SeasonScope {
  /** Absent as long as the back end doesn't know the record. */
  id?: string;
  body: object;
  captcha?: { token?: string; action: CaptchaAction };
}

/** Creates a record, or changes the one that has an id. */
export const saveAt =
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

/** For a save whose reply needn't say anything: what was sent holds. */
export const acceptedAs = (sent: object): CallDetails => ({ items: () => [sent], isOne: true });

export const removeAt =
  (path: string, rest: CallDetails = {}) =>
  ({ id, ...scope }: SeasonScope & { id: string }): GameCall => ({ scope, verb: 'delete', path: [path, id], ...rest });

/** The back end says "nothing" with an empty object, too. */
const isNotEmpty = (item: unknown) => !isObject(item) || Object.keys(item).length > 0;

/** The items of a reply, which may also be a list without any key. Absent when the reply doesn't mention them. */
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
  const found = inner === undefined && isObject(reply) ? reply.data : inner;
  if (found === undefined || found === null) return found === null ? [] : undefined;
  if (!Array.isArray(found)) throw new TypeError(`The reply's "${replyKey}" is not a list`);
  return found.filter(isNotEmpty);
}
