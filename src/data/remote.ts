// Sends requests to the back ends: their addresses, verbs, headers and failures.
import type { SeasonScope } from '../database/scope';
import { isObject, isPresent, type JsonObject, objectOf } from '../models/json';
import { AdapterError, type FieldErrors, failureCodes, type RequestException } from '../shared/errors';
import type { AppSettings } from '../shared/settings';
import { upload } from './upload';

export type { SeasonScope };

type QueryValue = string | number | boolean;
export type Query = { readonly [key: string]: QueryValue | readonly QueryValue[] | undefined };

const verbs = ['get', 'post', 'put', 'delete'] as const;
type Verb = (typeof verbs)[number];

/** Turns the body and status of a refusal into an error. */
export type ErrorReader = (body: JsonObject, status: number) => AdapterError | RequestException;

export interface RemoteRequest {
  /** "get" by default. */
  verb?: Verb;
  /** The parts of the path after the season. Undefined ones are left out. */
  path: readonly (string | undefined)[];
  query?: Query;
  /** The competition and season with which the path begins. A few requests have none. */
  scope?: SeasonScope;
  /** Sent as JSON, or as it is if it is a `FormData`. */
  body?: object;
  readError?: ErrorReader;
  /** Additional headers. */
  headers?: RequestHeaders;
  /** True for a request that opens or renews a session, and so can't wait for a renewal. */
  opensSession?: boolean;
  /** Sent without a token. A 401 is a refusal like any other then, and doesn't end the session. */
  isAnonymous?: boolean;
  /** Also sent while no user is signed in. Others that need the session's token fail then, unsent. */
  allowsAnonymous?: boolean;
  /** The browser may cache the answer, and revalidates it. Others aren't cached: the next user must not find them. */
  isSameForAll?: boolean;
  /** True for a small request that must arrive even if the page is closed. */
  outlivesPage?: boolean;
  /** The answer may take a minute. */
  isSlow?: boolean;
  /** Gets the share of the body that has been sent, from 0 to 1. */
  onProgress?: (share: number) => void;
}

interface RemoteReply {
  /** Undefined after a 304: nothing is new. */
  body?: unknown;
}

/** In milliseconds. If no answer begins, the connection may be dead, and a retry succeed at once. An answer that has begun gets longer. */
const timeouts = { untilAnswer: 20_000, untilItsEnd: 60_000 };

export function queryText(query: Query): string {
  const pair = (key: string, value: QueryValue) => `${key}=${encodeURIComponent(value)}`;
  return Object.entries(query)
    .flatMap(([key, value]) => {
      if (value === undefined) return [];
      const name = encodeURIComponent(key);
      return Array.isArray(value) ? value.map((item) => pair(`${name}[]`, item)) : pair(name, value as QueryValue);
    })
    .join('&');
}

function pathPart(part: string) {
  if (part === '.' || part === '..') throw new TypeError('A path part may not lead elsewhere');
  return encodeURIComponent(part);
}

export const pathText = ({ path, scope }: RemoteRequest) =>
  [scope?.competitionUuid, scope?.seasonUuid, ...path]
    .filter((part) => part !== undefined)
    .map(pathPart)
    .join('/');

export function urlFor(settings: AppSettings, request: RemoteRequest): string {
  const namespace = settings.find('api.namespace', 'text');
  const address = [settings.get('api.host', 'text'), namespace, pathText(request)].filter(Boolean).join('/');
  const actingAs = import.meta.env.DEV && request.scope ? settings.find('temp.forceUserId', 'text') : undefined;
  const query = queryText({
    v: settings.get('api.buster', 'text', '1'),
    ...request.query,
    force_user_external_id: actingAs,
  });
  return `${address}?${query}`;
}

function isServerVersionSupported(settings: AppSettings, headers: Headers): boolean {
  const [major = ''] = (headers.get('x-api-version') ?? '1.0.0').split('.');
  return settings.get('api.version', 'number', 1) >= Number.parseInt(major, 10);
}

/** The standard texts of HTTP statuses, which don't give a reason for a refusal. */
const standardTexts =
  /^(bad request|unauthorized|forbidden|not found|method not allowed|not acceptable|request timeout|conflict|gone|locked|unprocessable (entity|content)|too many requests|internal server error|bad gateway|service unavailable|gateway timeout)\.?$/i;

/** The texts of a message, a titled error, or a list of them. */
const textsIn = (messages: unknown): string[] =>
  [messages].flat().flatMap((one) => {
    if (isObject(one)) return [one.title, one.detail].map(textsIn).find((texts) => texts.length) ?? [];
    const text = String(one ?? '').trim();
    return text && !standardTexts.test(text) ? [text] : [];
  });

/**
 * The messages of a refusal by field, or as "base". If there are none, `error` may have the reason, beside a code. With a 5xx, `error` is
 * only about the server.
 */
function messagesOf({ errors, error_code: code, error }: JsonObject, status: number): FieldErrors {
  const byField = Object.entries(isObject(errors) ? errors : { base: errors });
  const messages = byField
    .map(([field, value]) => [field, textsIn(value)] as const)
    .filter(([, texts]) => texts.length);
  const reason = isPresent(code) && status < 500 ? textsIn(error) : [];
  return messages.length || !reason.length ? Object.fromEntries(messages) : { base: reason };
}

/** The number that a back end gives a refusal, if it has one. */
export function codeOf({ error_code: code }: JsonObject): number | undefined {
  const number = isPresent(code) && code !== '' ? Number(code) : Number.NaN;
  return Number.isInteger(number) ? number : undefined;
}

const NOT_VERIFIED = 'User has not got free play access';

/** The default `readError`, for the game back end. */
const readGameError: ErrorReader = (body, status) => {
  const errors = messagesOf(body, status);
  if (body.error === NOT_VERIFIED)
    return new AdapterError(failureCodes.notVerified, NOT_VERIFIED, { base: [NOT_VERIFIED] });
  if (status === 401) return new AdapterError(status, 'Unauthorized', errors);
  const code = codeOf(body);
  if (code !== undefined) return new AdapterError(code, String(body.error), errors);
  if (status === 422) return new AdapterError(status, 'Unprocessable Entity', errors);
  return new AdapterError(400, 'Bad Request', errors);
};

export type RequestHeaders = Record<string, string>;

const isSuccess = (status: number) => status === 304 || (status >= 200 && status < 300);

/** Only `error` counts: a success may have `errors`, too, which say what isn't there yet. */
export const isOnlyError = (body: JsonObject) =>
  'error' in body && Object.keys(body).every((key) => key === 'error' || key === 'error_code');

/**
 * Corrects a status by the body: a success with nothing but an error is a 404. A 401 means that the session has ended, so one that is
 * about a form, or about what the account may do, becomes a 422.
 */
function effectiveStatus(status: number, body: JsonObject, isAnonymous = false): number {
  if (status !== 401) return isSuccess(status) && isOnlyError(body) ? 404 : status;
  const isAboutAccount = body.error === NOT_VERIFIED;
  const isAboutForm = isAnonymous && body.message === 'Invalid email or password';
  return isAboutAccount || isAboutForm ? 422 : 401;
}

/** What a client needs to know of its back end and the user. */
export interface BackEnd {
  urlFor(settings: AppSettings, request: RemoteRequest): string;
  headers(request: RemoteRequest): Promise<RequestHeaders>;
  userId(): string | null;
  /**
   * Called after a 401 to a request with these headers. Resolves to whether the user has another token by now, with which the request can
   * be repeated. With `isRepeated`, it already was, and the session isn't renewed again.
   */
  onUnauthorized(request: RemoteRequest, headers: RequestHeaders, isRepeated: boolean): Promise<boolean>;
}

/**
 * Parses a body. Undefined if something else than the back end has answered, such as the login page of a train's network. But a change may
 * be accepted with a plain "OK".
 */
function parse(text: string, isRead: boolean): unknown {
  try {
    return text.trim() ? JSON.parse(text) : {};
  } catch {
    return isRead || text.trim().startsWith('<') ? undefined : {};
  }
}

function refusalOf(statusOrCode: number, body: unknown, readError = readGameError) {
  if (statusOrCode === failureCodes.versionNoLongerServed)
    return new AdapterError(statusOrCode, 'Api Version Unsupported');
  if (!isSuccess(statusOrCode)) return readError(objectOf(body), statusOrCode);
  return body === undefined ? new AdapterError(failureCodes.noAnswer, 'Unreadable answer') : undefined;
}

export class RemoteClient {
  /** How many changes the back end has accepted. */
  private acceptedChanges = 0;
  private readonly settings: AppSettings;
  private readonly backEnd: BackEnd;
  constructor(settings: AppSettings, backEnd: BackEnd) {
    this.settings = settings;
    this.backEnd = backEnd;
  }

  async send(request: RemoteRequest, isRepeated = false): Promise<RemoteReply> {
    const { verb = 'get', isAnonymous, isSameForAll, outlivesPage } = request;
    const path = pathText(request);
    if (!verbs.includes(verb))
      throw new TypeError(`The HTTP method ${verb} is not supported by this endpoint: ${path}`);
    const isRead = verb === 'get';
    const userId = this.backEnd.userId();
    const headers = { ...(await this.backEnd.headers(request)), ...request.headers };
    const { acceptedChanges: acceptedBefore } = this;
    const answer = await fetchWithTimeout(this.backEnd.urlFor(this.settings, request), request, {
      ...bodyOf(request, headers),
      method: verb.toUpperCase(),
      keepalive: outlivesPage,
      cache: isSameForAll ? 'no-cache' : 'no-store', // `DataStore` decides when to refetch
    });
    const body = parse(answer.text, isRead);
    const statusOrCode = isServerVersionSupported(this.settings, answer.headers)
      ? effectiveStatus(answer.status, objectOf(body), isAnonymous)
      : failureCodes.versionNoLongerServed;
    const refusal = refusalOf(statusOrCode, body, request.readError);
    if (refusal) {
      const hasNewToken =
        statusOrCode === 401 && !isAnonymous && (await this.backEnd.onUnauthorized(request, headers, isRepeated));
      if (hasNewToken && !isRepeated && this.backEnd.userId() === userId) return this.send(request, true);
      refusal.request = `${verb} ${path} ${answer.status}`;
      refusal.isBusy = answer.status === 429 || answer.status >= 500;
      if (refusal instanceof AdapterError) refusal.isNotFound = statusOrCode === 404;
      throw refusal;
    }
    if (!isRead) this.acceptedChanges++;
    else if (acceptedBefore !== this.acceptedChanges && !isAnonymous) return this.send(request); // the answer may be from before the change
    return answer.status === 304 ? {} : { body };
  }
}

export interface Answer {
  status: number;
  headers: Headers;
  text: string;
}

/** For a form with files, the browser sets the content type. */
function bodyOf({ body }: RemoteRequest, { 'content-type': type = '', ...headers }: RequestHeaders): RequestInit {
  if (body instanceof FormData) return { body, headers };
  return { headers: { ...headers, 'content-type': type }, ...(body && { body: JSON.stringify(body) }) };
}

async function fetchWithTimeout(
  url: string,
  { onProgress, isSlow }: RemoteRequest,
  init: RequestInit,
): Promise<Answer> {
  const connection = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const waitFor = (time: number) => {
    clearTimeout(timer);
    timer = setTimeout(() => connection.abort(), time);
  };
  try {
    if (onProgress) return await upload(url, init, onProgress);
    waitFor(isSlow || init.body instanceof FormData ? timeouts.untilItsEnd : timeouts.untilAnswer); // uploading a picture takes longer
    const response = await fetch(url, { ...init, signal: connection.signal });
    waitFor(timeouts.untilItsEnd);
    return { status: response.status, headers: response.headers, text: await response.text() };
  } catch {
    const isCutOff = !connection.signal.aborted;
    throw Object.assign(new AdapterError(failureCodes.noAnswer, 'No answer'), { isCutOff });
  } finally {
    clearTimeout(timer);
  }
}
