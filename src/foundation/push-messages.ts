// Lets push messages reach the user here: `if ((await allowPushMessages()) === 'allowed') …` when a kind of them is switched on.
import {
  askToAllowPush,
  closePushMessages,
  dropPushToken,
  fetchPushToken,
  isPushAllowed,
  isPushSupported,
} from '../platform/push';
import { appSettings } from './app-settings';
import { currentSession } from './session';
import { operate } from './use-store';

/**
 * To be called from a tap, and nowhere else: browsers refuse a question that comes by itself. "refused" is for the user to
 * change, often only in the browser's settings; "unavailable" is for nobody. The account service hears of the device beside it.
 */
export async function allowPushMessages(): Promise<'allowed' | 'refused' | 'unavailable'> {
  if (!isPushSupported(appSettings)) return 'unavailable';
  if (!isPushAllowed() && !(await askToAllowPush())) return 'refused';
  void registerDevice();
  return 'allowed';
}

/** Whether they reach the user here, as far as that is known without a question; "default" is for who hasn't been asked. */
export const pushPermission = (): NotificationPermission | 'unavailable' =>
  isPushSupported(appSettings) ? Notification.permission : 'unavailable';

const browsers = ['Edg', 'Firefox', 'Chrome', 'Safari'];

/** As its user would tell it from others: "Chrome (Android)". */
function deviceName({ userAgent } = navigator): string {
  const browser = browsers.find((name) => userAgent.includes(name))?.replace('Edg', 'Edge') ?? 'Browser';
  const system = /Android|iPhone|iPad|Windows|Mac OS|Linux(?!.*Android)/.exec(userAgent)?.[0];
  return system ? `${browser} (${system})` : browser;
}

let isAskedFor = false;
let isRunning = false;

/**
 * Tells the account service where push messages for the user go, if the user has allowed them. One that is asked for while
 * another runs comes after it, since the token or the user may have changed; one that fails is tried again by the next.
 */
export async function registerDevice(): Promise<void> {
  isAskedFor = true;
  if (isRunning) return;
  isRunning = true;
  let told: string | undefined;
  while (isAskedFor) {
    isAskedFor = false;
    told = await register(told).catch((error: unknown) => void console.warn('No push messages', error));
  }
  isRunning = false;
}

/** Gives what the service knows by then, and says nothing twice in a row. */
async function register(told: string | undefined): Promise<string | undefined> {
  const userId = currentSession()?.userId;
  if (!userId || !isPushSupported(appSettings) || !isPushAllowed()) return undefined;
  const fcmToken = await fetchPushToken(appSettings);
  if (fcmToken === undefined || currentSession()?.userId !== userId) return undefined;
  const known = `${userId} ${fcmToken}`;
  const device = { name: deviceName(), platform: 'web', apnsToken: null, canReceiveNotifications: true, fcmToken };
  if (known !== told) await operate('registerDevice', device);
  return known;
}

/** For a user who leaves: the next one neither gets nor finds their messages, even if the account service couldn't be told. */
export async function leaveDevice(): Promise<void> {
  if (isPushSupported(appSettings) && isPushAllowed())
    await Promise.all([dropPushToken(appSettings), closePushMessages()]);
}
