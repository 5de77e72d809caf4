// Talks to the account service, and keeps what it said for a while.
import type { LeaveOut } from '../models/reader';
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
  read?: (reply: unknown, leaveOut: LeaveOut) => Result;
  readError: ErrorReader;
  /** For how many seconds the result serves who asks again. */
  keptFor?: number;
  /** What the result goes with, such as a balance: it doesn't serve who has another one. */
  keptWith?: unknown;
}

function accountUrlFor(settings: AppSettings, request: RemoteRequest): string {
  const [host, namespace] = [settings.get('tessary.api.host', 'text'), settings.get('tessary.api.namespace', 'text')];
  const address = `${host}/${namespace}/${pathText(request)}`;
  return request.query ? `${address}?${queryText(request.query)}` : address;
}

interface Kept {
  result: unknown;
  goesWith: unknown;
  until: number;
}

export class AccountClient {
  private kept = new Map<string, Kept>();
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
    this.kept = new Map();
  }

  async call<Result>(call: AccountCall<Result>): Promise<Result> {
    const { kept } = this;
    const url = accountUrlFor(this.settings, call);
    const found = call.keptFor ? kept.get(url) : undefined;
    if (found && found.goesWith === call.keptWith && now() <= found.until) return found.result as Result;
    const { body } = await this.remote.send({ ...call, readError: errorReaderOf(call) });
    if ((call.verb ?? 'get') !== 'get') this.forget();
    const odd = oddItems(this.report, pathText(call));
    const result = readAnswer(call, body, odd.leaveOut);
    odd.tell();
    if (call.keptFor) kept.set(url, { result, goesWith: call.keptWith, until: now() + call.keptFor * 1000 });
    return result;
  }
}

/** A change that was accepted is no failure because its answer can't be read: whoever sent it has to look what became of it. */
function readAnswer<Result>(call: AccountCall<Result>, body: unknown, leaveOut: LeaveOut): Result {
  try {
    return call.read?.(body, leaveOut) as Result;
  } catch (error) {
    if ((call.verb ?? 'get') === 'get') throw error;
    throw new AdapterError(failureCodes.noAnswer, 'Unreadable answer');
  }
}

const errorReaderOf =
  ({ asNobody, readError }: AccountCall<unknown>): ErrorReader =>
  (body, status) =>
    status === 401 && !asNobody ? new AdapterError(status, 'Unauthorized') : readError(body, status);
