// Requests to `/sandbox`: tests and developers let calls fail, move its clock, and see what it received.
import type { ServerResponse } from 'node:http';
import { requestFault } from './contract/check';
import type { SandboxRequest } from './http';
import { PushService } from './push-service';
import { mailsPage } from './web-pages';
import { createWorld } from './world';

export interface Fault {
  method?: string;
  /** Affects requests whose path contains this text. */
  path: string;
  /** Affects the app's own files instead of the back ends. Its page is "/index.html". A path under "/assets/" must fit one of them. */
  isFile?: boolean;
  /** Replaces the back end's answer. The default `body` is an empty object. */
  status?: number;
  headers?: Record<string, string>;
  body?: unknown;
  delayMs?: number;
  /** The request waits for `POST /sandbox/release`. */
  isHeld?: boolean;
  drop?: boolean;
  /** The back end still does what was requested: only its answer is replaced or lost. */
  isAccepted?: boolean;
  /** How many requests it affects. All when left out. */
  times?: number;
}

export interface Received {
  method: string;
  path: string;
  query: Record<string, string | string[]>;
  /** The app's version and build number, as "0.1.0 (140)". */
  build: string;
  body?: unknown;
}

const MAX_RECEIVED = 1000;
const DAY_MS = 24 * 3_600_000;
const secret = /password|token|jwt|secret|key$|^iban$/i;

const withoutSecrets = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(withoutSecrets);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, inner]) => [key, secret.test(key) ? '(hidden)' : withoutSecrets(inner)]),
  );
};

/** The answer to a request that a fault affects. */
interface FaultAnswer {
  /** The back end still has to do what was requested. */
  isAccepted: boolean;
  answer(response: ServerResponse): void;
}

export class SandboxControls {
  readonly world = createWorld(Date.now());
  readonly contractFaults: string[] = [];
  readonly hasMalformedItems: boolean;
  private readonly assets: readonly string[];
  private clockOffset = 0;
  private faults: Fault[] = [];
  private readonly heldRequests: (() => void)[] = [];
  private received: Received[] = [];
  private remoteSettings: object = {};
  private readonly pushService = new PushService();
  private readonly clockFollowers = new Set<ServerResponse>();

  /** `assets` are the names of the app's files under "/assets/". */
  constructor(hasMalformedItems: boolean, assets: readonly string[]) {
    this.hasMalformedItems = hasMalformedItems;
    this.assets = assets;
  }

  now() {
    return Date.now() + this.clockOffset;
  }

  /** Records a request to a back end. Returns how it breaks the contract, if it does. */
  receive({ method, path, query, headers, body }: SandboxRequest): string | undefined {
    const values = Object.fromEntries(
      [...new Set(query.keys())].map((key) => [key, key.endsWith('[]') ? query.getAll(key) : (query.get(key) ?? '')]),
    );
    const build = `${headers['x-version']} (${headers['x-build']})`;
    const received = { method, path, query: values, build, ...(body !== undefined && { body }) };
    this.received.push(withoutSecrets(received) as Received);
    this.received = this.received.slice(-MAX_RECEIVED);
    const contractFault = requestFault(method, path, { query, headers, body });
    if (contractFault) this.reportContractFault(contractFault);
    return contractFault;
  }

  /** Prints the fault, since the app shows no reason for some refusals. */
  reportContractFault(fault: string) {
    this.contractFaults.push(fault);
    console.error(`Breaks the contract of the back ends: ${fault}`);
  }

  /** Applies the first fault that fits a request. Undefined if the back end is to answer as usual, perhaps after a delay. */
  async applyFault(method: string, path: string, isFile = false): Promise<FaultAnswer | undefined> {
    const matches = (one: Fault) => path.includes(one.path) && Boolean(one.isFile) === isFile;
    const fault = this.faults.find((one) => matches(one) && (one.method ?? method) === method);
    if (!fault) return undefined;
    if (fault.times !== undefined && --fault.times <= 0) this.faults = this.faults.filter((one) => one !== fault);
    if (fault.isHeld) await new Promise<void>((done) => this.heldRequests.push(done));
    if (fault.delayMs) await new Promise((done) => setTimeout(done, fault.delayMs));
    const { isAccepted = false, drop, status, headers, body = {} } = fault;
    if (drop) return { isAccepted, answer: (response) => void response.destroy() };
    if (!status) return undefined;
    return {
      isAccepted,
      answer: (response) =>
        void response.writeHead(status, { 'content-type': 'application/json', ...headers }).end(JSON.stringify(body)),
    };
  }

  serve(request: SandboxRequest, response: ServerResponse) {
    const { method, path, body, headers } = request;
    const fields = (body ?? {}) as Record<string, unknown>;
    const answer = (status: number, value?: unknown) =>
      void response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(value));
    switch (`${method} ${path}`) {
      case 'POST /sandbox/faults': {
        const { path, isFile } = fields;
        if (typeof path !== 'string') return answer(422, { error: 'A fault needs a path' });
        if (isFile && path.startsWith('/assets/') && !this.assets.some((name) => `/assets/${name}`.startsWith(path)))
          return answer(422, { error: `The app has no file ${path}` });
        this.faults.push(fields as unknown as Fault);
        return answer(200, this.faults);
      }
      case 'DELETE /sandbox/faults':
        this.faults = [];
        return answer(200, []);
      case 'POST /sandbox/release':
        for (const goOn of this.heldRequests.splice(0)) goOn();
        return answer(200, {});
      case 'POST /sandbox/clock': {
        const time = fields.days ? this.now() + Number(fields.days) * DAY_MS : Date.parse(String(fields.now));
        if (Number.isNaN(time)) return answer(422, { error: 'The clock needs an ISO time as "now", or "days" to add' });
        this.moveClock(time - Date.now());
        return answer(200, { now: new Date(this.now()).toISOString() });
      }
      case 'GET /sandbox/clock':
        if (headers.accept !== 'text/event-stream') return answer(200, { now: new Date(this.now()).toISOString() });
        return this.followClock(response);
      case 'GET /sandbox/settings':
        return answer(200, this.remoteSettings);
      case 'POST /sandbox/settings':
        this.remoteSettings = fields;
        return answer(200, fields);
      case 'GET /sandbox/push':
      case 'DELETE /sandbox/push':
        return this.pushService.connect(request, response);
      case 'POST /sandbox/push': {
        const devices = this.world.accountService.accounts.flatMap((account) => account.devices);
        const tokens = devices.map(({ fcm_token }) => fcm_token);
        this.pushService.send(fields, tokens);
        return answer(200, { devices: tokens.length });
      }
      case 'GET /sandbox/mails': {
        const { mails } = this.world.accountService;
        if (!headers.accept?.includes('text/html')) return answer(200, mails);
        return void response.writeHead(200, { 'content-type': 'text/html' }).end(mailsPage(mails));
      }
      case 'GET /sandbox/requests':
        return answer(200, this.received);
      default:
        return answer(404, { error: `The sandbox has no ${method} ${path}` });
    }
  }

  private moveClock(offset: number) {
    this.clockOffset = offset;
    for (const follower of this.clockFollowers) follower.write(`data: ${offset}\n\n`);
  }

  private followClock(response: ServerResponse) {
    response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-cache' });
    response.write(`data: ${this.clockOffset}\n\n`);
    this.clockFollowers.add(response);
    response.on('close', () => this.clockFollowers.delete(response));
  }
}
