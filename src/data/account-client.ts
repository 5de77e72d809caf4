// Talks to the account service, and keeps what it said for a while.
import { now } from '../shared/clock';
import { AdapterError } from '../shared/errors';
import type { AppSettings } from '../shared/settings';
import { type BackEnd, type ErrorReader, pathText, queryText, RemoteClient, type RemoteRequest } from './remote';
import type { SessionStore } from './session';

/** One request of the account service; `calls/account-calls.ts` lists them all. */
export interface AccountCall<Result = void> extends RemoteRequest {
  read?: (reply: unknown) => Result;
  readError: ErrorReader;
  /** For how many seconds the result serves who asks again. */
  keptFor?: number;
}

function accountUrlFor(settings: AppSettings, request: RemoteRequest): string {
  const [host, namespace] = [settings.get('tessary.api.host', 'text'), settings.get('tessary.api.namespace', 'text')];
  const address = `${host}/${namespace}/${pathText(request)}`;
  return request.query ? `${address}?${queryText(request.query)}` : address;
}

interface Kept {
  result: unknown;
  until: number;
}

export class AccountClient {
  private kept = new Map<string, Kept>();
  private readonly settings: AppSettings;
  private readonly remote: RemoteClient;

  constructor(settings: AppSettings, backEnd: Omit<BackEnd, 'urlFor'>, session: SessionStore) {
    this.settings = settings;
    this.remote = new RemoteClient(settings, { ...backEnd, urlFor: accountUrlFor });
    session.onChange((state, earlier) => {
      if (state.id !== earlier.id) this.forget();
    });
  }

  /** What is asked next goes to the service. An answer that is still on its way serves only who waits for it. */
  forget() {
    this.kept = new Map();
  }

  async call<Result>(call: AccountCall<Result>): Promise<Result> {
    const { kept } = this;
    const url = accountUrlFor(this.settings, call);
    const found = call.keptFor ? kept.get(url) : undefined;
    if (found && now() <= found.until) return found.result as Result;
    const { body } = await this.remote.send({ ...call, readError: errorReaderOf(call) });
    if ((call.verb ?? 'get') !== 'get') this.forget();
    const result = call.read?.(body) as Result;
    if (call.keptFor) kept.set(url, { result, until: now() + call.keptFor * 1000 });
    return result;
  }
}

const errorReaderOf =
  ({ asNobody, readError }: AccountCall<unknown>): ErrorReader =>
  (body, status) =>
    status === 401 && !asNobody ? new AdapterError(status, 'Unauthorized') : readError(body, status);
