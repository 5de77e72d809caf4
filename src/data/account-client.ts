// Talks to the account service, and keeps what it said for a while.
import type { OnInvalidItem } from '../models/reader';
import { now } from '../shared/clock';
import { AdapterError, failureCodes } from '../shared/errors';
import type { AppSettings } from '../shared/settings';
import { oddItems } from './odd-items';
import { type BackEnd, type ErrorReader, pathText, queryText, RemoteClient, type RemoteRequest } from './remote';
import type { Services } from './services';
import type { SessionStore } from './session';

/** One request of the account service; `calls/account-calls.ts` lists them all. */
export interface AccountCall<Result = void> extends RemoteRequest {
  /** An odd item of a list is left out. */
  read?: (reply: unknown, onInvalidItem: OnInvalidItem) => Result;
  readError: ErrorReader;
  /** For how many seconds the result serves who asks again. */
  cacheSeconds?: number;
  /** What the result goes with, such as a balance: it doesn't serve who has another one. */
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

  /** What is asked next goes to the service. An answer that is still on its way serves only who waits for it. */
  forget() {
    this.cache = new Map();
  }

  async call<Result>(call: AccountCall<Result>): Promise<Result> {
    const { cache } = this;
    const url = accountUrlFor(this.settings, call);
    const found = call.cacheSeconds ? cache.get(url) : undefined;
    if (found && found.version === call.cacheVersion && now() <= found.until) return found.result as Result;
    const { body } = await this.remote.send({ ...call, readError: errorReaderOf(call) });
    if ((call.verb ?? 'get') !== 'get') this.forget();
    const odd = oddItems(this.report, pathText(call));
    const result = readAnswer(call, body, odd.onInvalidItem);
    odd.report();
    if (call.cacheSeconds)
      cache.set(url, { result, version: call.cacheVersion, until: now() + call.cacheSeconds * 1000 });
    return result;
  }
}

/** A change that was accepted is no failure because its answer can't be read: whoever sent it has to look what became of it. */
function readAnswer<Result>(call: AccountCall<Result>, body: unknown, onInvalidItem: OnInvalidItem): Result {
  try {
    return call.read?.(body, onInvalidItem) as Result;
  } catch (error) {
    if ((call.verb ?? 'get') === 'get') throw error;
    throw new AdapterError(failureCodes.noAnswer, 'Unreadable answer');
  }
}

const errorReaderOf =
  ({ isAnonymous, readError }: AccountCall<unknown>): ErrorReader =>
  (body, status) =>
    status === 401 && !isAnonymous ? new AdapterError(status, 'Unauthorized') : readError(body, status);
