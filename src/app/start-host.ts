// Signs in whom the app around this one knows, when nobody is signed in here.
import { appSettings } from '../foundation/app-settings';
import { knownSession } from '../foundation/session';
import { operate } from '../foundation/use-store';
import { createHostApp } from '../platform/host-app';
import { RequestException } from '../shared/errors';

export async function signInByHost(): Promise<void> {
  const host = createHostApp(appSettings);
  if (!host.isNetworkApp || (await knownSession()).userId !== null) return;
  const jwt = await host.getAuthToken();
  if (jwt === undefined) return;
  try {
    await operate('signIn', { jwt });
  } catch (error) {
    if (!(error instanceof RequestException)) throw error;
    const [reason = error.message] = Object.values(error.errors).flat();
    const fresh = await host.requestNewAuthToken(reason);
    if (fresh !== undefined) await operate('signIn', { jwt: fresh });
  }
}
