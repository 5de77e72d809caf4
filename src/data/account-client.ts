// Sends requests to the account service, and caches some results in memory.
import type { OnMalformedItem } from '../models/reader';
import { now } from '../shared/clock';
import { AdapterError, failureCodes } from '../shared/errors';
import type { AppSettings } from '../shared/settings';
import { collectMalformedItems } from './malformed-items';
import { type BackEnd, type ErrorReader, pathText, queryText, RemoteClient, type RemoteRequest } from './remote';
import type { Services } from './services';
import type { SessionStore } from './session';

/** One request of the account service; `calls/account-calls.ts` lists them all. */
export interface AccountCall<Result = void> extends RemoteRequest {
  /** Leaves out the malformed items of a list. */
  read?: (reply: unknown, onMalformedItem: OnMalformedItem) => Result;
  readError: ErrorReader;
  /** How long the result is reused; not at all if undefined. */
  cacheSeconds?: number;
  /** The result isn't reused once this has changed, such as the balance for a list of transactions. */
  cacheVersion?: unknown;
}

function accountUrlFor(settings: AppSettings, request: RemoteRequest): string {
  const [host, namespace] = [settings.get('tessary.api.host', 'text'), settings.get('tessary.api.namespace', 'text')];
  const address = `${host}/${namespace}/${pathText(request)}`;
  return request.query ? `${address}?${queryText(request.query)}` : address;
}

interface CachedResult {
  result: unknown;
  version: unknown;
  until: number;
}

export class AccountClient {
  private cache = new Map<string, CachedResult>();
  private readonly settings: AppSettings;
  private readonly remote: RemoteClient;
  private readonly report: Services['report'];

  constructor(
    settings: AppSettings,
    backEnd: Omit<BackEnd, 'urlFor'>,
    session: SessionStore,
    report: Services['report'],
  ) {
    this.settings = settings;
    this.report = report;
    this.remote = new RemoteClient(settings, { ...backEnd, urlFor: accountUrlFor });
    session.onChange((state, earlier) => {
      if (state.id !== earlier.id) this.forget();
    });
  }

  /** Clears the cache. Answers that are still on their way aren't cached either. */
  forget() {
    this.cache = new Map();
  }

  async call<Result>(call: AccountCall<Result>): Promise<Result> {
    const { cache } = this;
    const url = accountUrlFor(this.settings, call);
    const cached = call.cacheSeconds ? cache.get(url) : undefined;
    if (cached && cached.version === call.cacheVersion && now() <= cached.until) return cached.result as Result;
    const { body } = await this.remote.send({ ...call, readError: errorReaderOf(call) });
    if ((call.verb ?? 'get') !== 'get') this.forget();
    const malformed = collectMalformedItems(this.report, pathText(call));
    const result = readAnswer(call, body, malformed.onMalformedItem);
    malformed.report();
    if (call.cacheSeconds)
      cache.set(url, { result, version: call.cacheVersion, until: now() + call.cacheSeconds * 1000 });
    return result;
  }
}

/** After a change, an unreadable answer counts as none: the change may be accepted, and the caller has to check. */
function readAnswer<Result>(call: AccountCall<Result>, body: unknown, onMalformedItem: OnMalformedItem): Result {
  try {
    return call.read?.(body, onMalformedItem) as Result;
  } catch (error) {
    if ((call.verb ?? 'get') === 'get') throw error;
    throw new AdapterError(failureCodes.noAnswer, 'Unreadable answer');
  }
}

const errorReaderOf =
  ({ isAnonymous, readError }: AccountCall<unknown>): ErrorReader =>
  (body, status) =>
    status === 401 && !isAnonymous ? new AdapterError(status, 'Unauthorized') : readError(body, status);
