// Push messages: whether they can reach this browser, and the address at which they do.
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

const SERVICE = 'firebase.cloudMessaging';

/** Nobody needs to be asked for a permission where there is no service, or where the browser can't show its messages. */
export function isPushSupported(settings: AppSettings): boolean {
  const hasService = cloudProject(settings, `${SERVICE}.isEnabled`) && settings.find(`${SERVICE}.vapidKey`, 'text');
  return (
    Boolean(hasService) && ['Notification', 'PushManager', 'ServiceWorkerRegistration'].every((name) => name in self)
  );
}

export const isPushAllowed = () => Notification.permission === 'granted';

/** Asks the user, if the browser lets us. Most browsers refuse to ask unless the user has just tapped something. */
export const askToAllowPush = async () => (await Notification.requestPermission()) === 'granted';

/** Nothing where the service or the browser has none for us. */
export async function fetchPushToken(settings: AppSettings): Promise<string | undefined> {
  const project = cloudProject(settings, `${SERVICE}.isEnabled`);
  if (!project) return undefined;
  const [app, library] = await Promise.all([openCloud(project), import('@firebase/messaging')]);
  if (!(await library.isSupported())) return undefined;
  const serviceWorkerRegistration = await navigator.serviceWorker.ready;
  const vapidKey = settings.get(`${SERVICE}.vapidKey`, 'text');
  return library.getToken(library.getMessaging(app), { vapidKey, serviceWorkerRegistration });
}
