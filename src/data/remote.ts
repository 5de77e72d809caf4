// Sends requests to the back ends: their addresses, headers and failures.
import { AdapterError, failureCodes } from '../shared/errors';
import type { AppSettings } from '../shared/settings';

export interface SeasonScope {
  competitionUuid: string;
  seasonUuid: string;
}

type QueryValue = string | number | boolean;
export type Query = { readonly [key: string]: QueryValue | readonly QueryValue[] | undefined };

export interface RemoteRequest {
  /** The parts of the path after the season. A part that is absent is left out. */
  path: readonly (string | undefined)[];
  query?: Query;
  /** Requests lie under a competition and season, but for a few. */
  scope?: SeasonScope;
}

export interface RemoteReply {
  /** Absent when nothing is new. */
  body?: unknown;
}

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

export function urlFor(settings: AppSettings, { path, query, scope }: RemoteRequest): string {
  const parts = [scope?.competitionUuid, scope?.seasonUuid, ...path].filter((part) => part !== undefined);
  const namespace = settings.find('api.namespace', 'text');
  const address = [settings.get('api.host', 'text'), ...(namespace ? [namespace] : []), ...parts.map(pathPart)].join(
    '/',
  );
  const buster = encodeURIComponent(settings.get('api.buster', 'text', '1'));
  return `${address}?v=${buster}${query ? `&${queryText(query)}` : ''}`;
}

export function isServerVersionSupported(settings: AppSettings, headers: Headers): boolean {
  const [major = ''] = (headers.get('x-api-version') ?? '1.0.0').split('.');
  return settings.get('api.version', 'number', 1) >= Number.parseInt(major, 10);
}

function requestHeaders(settings: AppSettings): Record<string, string> {
  return {
    accept: 'application/json',
    'content-type': 'application/json',
    'x-version': settings.application.version,
    'x-build': settings.application.buildNumber,
    'x-app-uid': settings.get('uuid', 'text'),
    'x-project': settings.get('project', 'text', 'web'),
  };
}

export class RemoteClient {
  private readonly settings: AppSettings;
  constructor(settings: AppSettings) {
    this.settings = settings;
  }

  async get(request: RemoteRequest): Promise<RemoteReply> {
    const response = await fetch(urlFor(this.settings, request), { headers: requestHeaders(this.settings) }).catch(
      () => {
        throw new AdapterError(failureCodes.noAnswer, 'No answer');
      },
    );
    if (!isServerVersionSupported(this.settings, response.headers)) {
      throw new AdapterError(failureCodes.versionNoLongerServed, 'Api Version Unsupported');
    }
    if (response.status === 304) return {};
    if (!response.ok)
      throw new AdapterError(response.status, response.status === 422 ? 'Unprocessable Entity' : 'Bad Request');
    return { body: await response.json() };
  }
}
