// Push messages: whether this browser can get them, and the token that they are sent to.
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

const SERVICE = 'firebase.cloudMessaging';

/** A build may have none. */
export function hasPushService(settings: AppSettings): boolean {
  const hasCloudService =
    cloudProject(settings, `${SERVICE}.isEnabled`) && settings.find(`${SERVICE}.vapidKey`, 'text');
  return Boolean(hasCloudService || settings.find(`${SERVICE}.url`, 'text'));
}

/** Without a service, or a browser that shows its messages, the user isn't asked for permission. */
export const isPushSupported = (settings: AppSettings): boolean =>
  hasPushService(settings) &&
  ['Notification', 'PushManager', 'ServiceWorkerRegistration'].every((name) => name in self);

export const isPushAllowed = () => Notification.permission === 'granted';

/**
 * Calls `onChange` when the permission may have changed: in the phone's settings, when the user comes back from there, or in those
 * that the browser shows beside the page. Returns a function that stops this.
 */
export function followPushPermission(onChange: () => void): () => void {
  const end = new AbortController();
  document.addEventListener('visibilitychange', onChange, { signal: end.signal });
  const follow = (status: PermissionStatus) => status.addEventListener('change', onChange, { signal: end.signal });
  navigator.permissions?.query({ name: 'notifications' }).then(follow, () => undefined); // not every browser reports it
  return () => end.abort();
}

/** Most browsers allow this only right after a tap. */
export const askToAllowPush = async () => (await Notification.requestPermission()) === 'granted';

/** Undefined without a service, or if it doesn't support this browser. */
export async function fetchPushToken(settings: AppSettings): Promise<string | undefined> {
  const serviceWorkerRegistration = await navigator.serviceWorker.ready;
  const sandboxUrl = settings.find(`${SERVICE}.url`, 'text');
  if (sandboxUrl) return fetchSandboxToken(sandboxUrl, serviceWorkerRegistration);
  const project = cloudProject(settings, `${SERVICE}.isEnabled`);
  if (!project) return undefined;
  const [app, library] = await Promise.all([openCloud(project), import('@firebase/messaging')]);
  if (!(await library.isSupported())) return undefined;
  const vapidKey = settings.get(`${SERVICE}.vapidKey`, 'text');
  return library.getToken(library.getMessaging(app), { vapidKey, serviceWorkerRegistration });
}

/** Closes the messages that the phone still shows. */
export async function closePushMessages(): Promise<void> {
  const worker = await navigator.serviceWorker.getRegistration();
  for (const message of (await worker?.getNotifications()) ?? []) message.close();
}

/** Messages to the last token no longer arrive. The next token will be a new one. */
export async function dropPushToken(settings: AppSettings): Promise<void> {
  const sandboxUrl = settings.find(`${SERVICE}.url`, 'text');
  if (sandboxUrl) return void (await fetch(sandboxUrl, { method: 'DELETE' }));
  const worker = await navigator.serviceWorker.getRegistration();
  await (await worker?.pushManager.getSubscription())?.unsubscribe();
}

let isReceiving = false;

/** The sandbox's service can't wake the browser. So an open page receives its messages: only one page, if several are open. */
async function fetchSandboxToken(url: string, worker: ServiceWorkerRegistration): Promise<string> {
  const { token } = await (await fetch(url)).json();
  const icon = new URL('icon.png', worker.scope).href;
  const receiveMessages = () =>
    new Promise(() => {
      new EventSource(url).onmessage = (event) => {
        const { notification, data } = JSON.parse(event.data);
        void worker.showNotification(notification.title, { icon, ...notification, data });
      };
    });
  if (!isReceiving) void navigator.locks.request('push-stand-in', receiveMessages);
  isReceiving = true;
  return token;
}
