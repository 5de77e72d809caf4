// The app that may stand around this one and then signs its users in. The shell that knows it brings the way to call it, with
// `provideHost`; a browser has none.
import type { AppSettings } from '../shared/settings';

interface HostApp {
  readonly isNetworkApp: boolean;
  /** The host's token for who is signed in there. */
  getAuthToken(): Promise<string | undefined>;
  /** Another one, since the last was refused for this reason. */
  requestNewAuthToken(reason: string): Promise<string | undefined>;
}

type InvokeHostMethod = (method: string, argument?: string) => Promise<string | undefined>;

let invoke: InvokeHostMethod | undefined;

/** To be called before the app starts. */
export const provideHost = (method: InvokeHostMethod | undefined) => {
  invoke = method;
};

/** A host that refuses has no token for us. */
export function createHostApp(settings: AppSettings): HostApp {
  const isNetworkApp = settings.isOptionEnabled('isNetworkApp');
  let lastToken: string | undefined;
  const requestToken = async (method: string, argument?: string) => {
    lastToken = isNetworkApp ? await invoke?.(method, argument).catch(() => undefined) : undefined;
    return lastToken;
  };
  return {
    isNetworkApp,
    getAuthToken: async () => lastToken ?? requestToken('getAuthToken'),
    requestNewAuthToken: (reason) => requestToken('requestNewAuthToken', reason),
  };
}
