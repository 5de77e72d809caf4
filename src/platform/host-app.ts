// The host app, which may embed this one and then signs in its users. The shell provides the way to call it with `provideHost`; a
// browser has none.
import type { AppSettings } from '../shared/settings';

interface HostApp {
  /** The token of the host app's user. */
  getAuthToken(): Promise<string | undefined>;
  /** A new token. `reason` tells the host app why the last one can't be used. */
  requestNewAuthToken(reason: string): Promise<string | undefined>;
}

type InvokeHostMethod = (method: string, argument?: string) => Promise<string | undefined>;

let invoke: InvokeHostMethod | undefined;

/** To be called before the app starts. */
export const provideHost = (method: InvokeHostMethod | undefined) => {
  invoke = method;
};

/** If a call to the host app fails, the token is undefined. */
export function createHostApp(settings: AppSettings): HostApp {
  let lastToken: string | undefined;
  const requestToken = async (method: string, argument?: string) => {
    lastToken = settings.isHosted ? await invoke?.(method, argument).catch(() => undefined) : undefined;
    return lastToken;
  };
  return {
    getAuthToken: async () => lastToken ?? requestToken('getAuthToken'),
    requestNewAuthToken: (reason) => requestToken('requestNewAuthToken', reason),
  };
}
