// Fetches the remote settings, which can be changed without a release: texts by name. Without a service, there are none.
import type { RemoteValues } from '../shared/remote-settings';
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

const SERVICE = 'firebase.remoteConfig';
const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** An answer is reused for the `minimumFetchInterval` of the settings, unless `isUrgent` is set. */
export async function fetchRemoteValues(settings: AppSettings, { isUrgent = false } = {}): Promise<RemoteValues> {
  const timeout = settings.get(`${SERVICE}.fetchTimeout`, 'number', 60) * SECOND;
  const sandboxUrl = settings.find(`${SERVICE}.url`, 'text');
  if (sandboxUrl) return (await fetch(sandboxUrl, { signal: AbortSignal.timeout(timeout) })).json();
  const project = cloudProject(settings, `${SERVICE}.isEnabled`);
  if (!project) return {};

  const [app, library] = await Promise.all([openCloud(project), import('@firebase/remote-config')]);
  const remoteConfig = library.getRemoteConfig(app);
  const interval = settings.get(`${SERVICE}.minimumFetchInterval`, 'number', 60) * MINUTE;
  remoteConfig.settings = { fetchTimeoutMillis: timeout, minimumFetchIntervalMillis: isUrgent ? 0 : interval };
  remoteConfig.defaultConfig = settings.get(`${SERVICE}.defaults`, 'map', {}) as Record<string, string>;
  // Without an answer, the last values still apply.
  await library.fetchAndActivate(remoteConfig).catch((error: unknown) => console.warn('No new remote settings', error));
  return Object.fromEntries(
    Object.entries(library.getAll(remoteConfig)).map(([name, value]) => [name, value.asString()]),
  );
}
