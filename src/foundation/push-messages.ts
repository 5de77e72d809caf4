// Lets this browser receive push messages: `if ((await allowPushMessages()) === 'allowed') …` when the user switches them on.
import {
  askToAllowPush,
  closePushMessages,
  dropPushToken,
  fetchPushToken,
  isPushAllowed,
  isPushSupported,
} from '../platform/push';
import { appSettings } from './app-settings';
import { currentSession } from './store/session';
import { operate } from './store/use-store';

/**
 * Called only at a tap: most browsers refuse to ask the user at any other time. After "refused", the user can change that, often only in
 * the browser's settings; nothing can be done about "unavailable". The promise doesn't wait for the device to be registered.
 */
export async function allowPushMessages(): Promise<'allowed' | 'refused' | 'unavailable'> {
  if (!isPushSupported(appSettings)) return 'unavailable';
  if (!isPushAllowed() && !(await askToAllowPush())) return 'refused';
  void registerDevice();
  return 'allowed';
}

/** The current permission, without a question to the user; "default" if that hasn't been answered yet. */
export const pushPermission = (): NotificationPermission | 'unavailable' =>
  isPushSupported(appSettings) ? Notification.permission : 'unavailable';

const browsers = ['Edg', 'Firefox', 'Chrome', 'Safari'];

/** The name in the user's list of devices: "Chrome (Android)". */
function deviceName({ userAgent } = navigator): string {
  const browser = browsers.find((name) => userAgent.includes(name))?.replace('Edg', 'Edge') ?? 'Browser';
  const system = /Android|iPhone|iPad|Windows|Mac OS|Linux(?!.*Android)/.exec(userAgent)?.[0];
  return system ? `${browser} (${system})` : browser;
}

let isRunNeeded = false;
let isRunning = false;

/**
 * Sends the account service this browser's push token, if the user has allowed push messages. A call during another one makes that run
 * again at its end, since the token or the user may have changed. The next call retries a failed registration.
 */
export async function registerDevice(): Promise<void> {
  isRunNeeded = true;
  if (isRunning) return;
  isRunning = true;
  let registered: string | undefined;
  while (isRunNeeded) {
    isRunNeeded = false;
    registered = await register(registered).catch((error: unknown) => void console.warn('No push messages', error));
  }
  isRunning = false;
}

/** Registers the current user and token unless they are `registered` already, and resolves to them. */
async function register(registered: string | undefined): Promise<string | undefined> {
  const userId = currentSession()?.userId;
  if (!userId || !isPushSupported(appSettings) || !isPushAllowed()) return undefined;
  const fcmToken = await fetchPushToken(appSettings);
  if (fcmToken === undefined || currentSession()?.userId !== userId) return undefined;
  const current = `${userId} ${fcmToken}`;
  const device = { name: deviceName(), platform: 'web', apnsToken: null, canReceiveNotifications: true, fcmToken };
  if (current !== registered) await operate('registerDevice', device);
  return current;
}

/** Called after a sign-out: the next user neither gets nor finds the last one's messages, even if the account service wasn't reached. */
export async function stopPushMessages(): Promise<void> {
  if (isPushSupported(appSettings) && isPushAllowed())
    await Promise.all([dropPushToken(appSettings), closePushMessages()]);
}
