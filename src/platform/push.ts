// Push messages: the address at which the service reaches this browser.
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

/** Asks for permission the first time. Nothing where there is no service, or where the user or the browser won't have it. */
export async function fetchPushToken(settings: AppSettings): Promise<string | undefined> {
  const project = cloudProject(settings, 'firebase.cloudMessaging.isEnabled');
  const vapidKey = settings.find('firebase.cloudMessaging.vapidKey', 'text');
  if (!project || !vapidKey) return undefined;
  const [app, library] = await Promise.all([openCloud(project), import('@firebase/messaging')]);
  if (!(await library.isSupported())) return undefined;
  if ((await Notification.requestPermission()) !== 'granted') return undefined;
  const serviceWorkerRegistration = await navigator.serviceWorker.ready;
  return library.getToken(library.getMessaging(app), { vapidKey, serviceWorkerRegistration });
}
