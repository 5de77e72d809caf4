// The headers of every request: the app's version, its platform and the user's token.
import type { AppSettings } from '../shared/settings';
import type { RequestHeaders } from './remote';

/** Proves to the back ends that the app is genuine. */
export type Attest = () => Promise<string>;

const systems = [
  ['android', /android/i],
  ['ios', /iphone|ipad|ipod/i],
  ['windows', /windows/i],
  ['macos', /mac os/i],
] as const;

const systemOf = (userAgent = '') => systems.find(([, pattern]) => pattern.test(userAgent))?.[0] ?? 'linux';

const clientHeaders = (settings: AppSettings): RequestHeaders => ({
  accept: 'application/json',
  'content-type': 'application/json',
  'x-version': settings.application.version,
  'x-build': settings.application.buildNumber,
  'x-app-uid': settings.get('uuid', 'text'),
  'x-project': settings.get('project', 'text', 'web'),
  'x-system': systemOf(globalThis.navigator?.userAgent),
});

type Api = 'api' | 'tessary.api';

export const authHeaderOf = (settings: AppSettings, api: Api) =>
  settings.get(`${api}.auth.header`, 'text', 'authorization');

/** Holds a token of the account service, for whose user the game back end opens a session. */
export const ACCOUNT_TOKEN_HEADER = 'X-EXTERNAL-AUTH-TOKEN';

/** Signs a request with a user's token, which also works if that user has just signed out. */
export const tokenHeader = (settings: AppSettings, api: Api, token: string | null): RequestHeaders =>
  token === null ? {} : { [authHeaderOf(settings, api)]: token };

/** The headers for the back end whose settings begin with `api`, with the user's token. */
export async function requestHeaders(
  settings: AppSettings,
  api: Api,
  token: string | null,
  attest: Attest,
): Promise<RequestHeaders> {
  const headers = { ...clientHeaders(settings), ...tokenHeader(settings, api, token) };
  // An app that can't prove itself still sends the header, empty; the back end decides.
  if (settings.get('firebase.appCheck.isEnabled', 'flag', false))
    headers['x-firebase-appcheck'] = await attest().catch(() => '');
  return headers;
}
