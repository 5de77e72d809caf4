// For tests in Node: the services of the app's worker, with a running sandbox and an empty cache.
import { readFileSync } from 'node:fs';
import { parseEnv } from 'node:util';
import { createServices } from '../src/data/create-services';
import type { Services } from '../src/data/services';
import { SessionStore } from '../src/data/session';
import { memoryDatabase } from '../src/database/node';
import { tables } from '../src/models/entities';
import { memorySecrets } from '../src/platform/secrets';
import { loadSettings } from '../src/shared/environment';
import { initialTokens } from './seed/users';

/** The sandbox sends a few malformed items, whose reports aren't printed. */
const reportUnexpected = (error: unknown) =>
  void (/ malformed items? left out of /.test(String(error)) || console.error(error));

/** The app is signed in with `token`, whose session exists from the start. */
export async function startApp(
  url: string,
  token: keyof typeof initialTokens = 'driver-token',
  report: Services['report'] = reportUnexpected,
) {
  const environment = parseEnv(readFileSync('.env.sandbox', 'utf8'));
  const services = createServices({
    settings: loadSettings({ ...environment, VITE_API_HOST: `${url}/game`, VITE_ACCOUNT_API_HOST: `${url}/account` }),
    database: await memoryDatabase(tables),
    session: await SessionStore.open(memorySecrets()),
    report,
  });
  await services.session.replace({ ...services.session.state, id: initialTokens[token], headerToken: token });
  return services;
}
