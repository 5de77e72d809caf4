// Push messages: whether they can reach this browser, and the address at which they do.
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

const SERVICE = 'firebase.cloudMessaging';

/** A build may do without one. */
export function hasPushService(settings: AppSettings): boolean {
  const isOfCloud = cloudProject(settings, `${SERVICE}.isEnabled`) && settings.find(`${SERVICE}.vapidKey`, 'text');
  return Boolean(isOfCloud || settings.find(`${SERVICE}.url`, 'text'));
}

/** Nobody is asked for a permission where there is no service, or where the browser can't show its messages. */
export const isPushSupported = (settings: AppSettings): boolean =>
  hasPushService(settings) &&
  ['Notification', 'PushManager', 'ServiceWorkerRegistration'].every((name) => name in self);

export const isPushAllowed = () => Notification.permission === 'granted';

/**
 * Calls back when users may have changed their mind: in the settings of the phone, which they come back from, or in those that the
 * browser shows beside the page. Gives what ends this.
 */
export function followPushPermission(onChange: () => void): () => void {
  const end = new AbortController();
  document.addEventListener('visibilitychange', onChange, { signal: end.signal });
  const follow = (status: PermissionStatus) => status.addEventListener('change', onChange, { signal: end.signal });
  navigator.permissions?.query({ name: 'notifications' }).then(follow, () => undefined); // not every browser tells
  return () => end.abort();
}

/** Asks the user, if the browser lets us: most don't unless the user has just tapped something. */
export const askToAllowPush = async () => (await Notification.requestPermission()) === 'granted';

/** Nothing where the service has none for this browser. */
export async function fetchPushToken(settings: AppSettings): Promise<string | undefined> {
  const serviceWorkerRegistration = await navigator.serviceWorker.ready;
  const standIn = settings.find(`${SERVICE}.url`, 'text');
  if (standIn) return fetchStandInToken(standIn, serviceWorkerRegistration);
  const project = cloudProject(settings, `${SERVICE}.isEnabled`);
  if (!project) return undefined;
  const [app, library] = await Promise.all([openCloud(project), import('@firebase/messaging')]);
  if (!(await library.isSupported())) return undefined;
  const vapidKey = settings.get(`${SERVICE}.vapidKey`, 'text');
  return library.getToken(library.getMessaging(app), { vapidKey, serviceWorkerRegistration });
}

/** Takes away the messages that the phone still shows. */
export async function closePushMessages(): Promise<void> {
  const worker = await navigator.serviceWorker.getRegistration();
  for (const message of (await worker?.getNotifications()) ?? []) message.close();
}

/** Nothing arrives any more that is still sent to the last token. The next one is another. */
export async function dropPushToken(settings: AppSettings): Promise<void> {
  const standIn = settings.find(`${SERVICE}.url`, 'text');
  if (standIn) return void (await fetch(standIn, { method: 'DELETE' }));
  const worker = await navigator.serviceWorker.getRegistration();
  await (await worker?.pushManager.getSubscription())?.unsubscribe();
}

let isFollowing = false;

/** A stand-in can't wake the browser as the service does, so its messages come to a page: to one, if several are open. */
async function fetchStandInToken(url: string, worker: ServiceWorkerRegistration): Promise<string> {
  const { token } = await (await fetch(url)).json();
  const icon = new URL('icon.png', worker.scope).href;
  const follow = () =>
    new Promise(() => {
      new EventSource(url).onmessage = (event) => {
        const { notification, data } = JSON.parse(event.data);
        void worker.showNotification(notification.title, { icon, ...notification, data });
      };
    });
  if (!isFollowing) void navigator.locks.request('push-stand-in', follow);
  isFollowing = true;
  return token;
}
