// Tells the account service where push messages for the user go: when the app starts or comes back to the front, and when
// somebody signs in. Opens what a message is about.
import type { Params } from '../foundation/address';
import { navigate } from '../foundation/navigation';
import { messageTarget } from '../foundation/redirects';
import { currentSession, onSessionChange } from '../foundation/session';
import { operate } from '../foundation/use-store';
import { fetchPushToken } from '../platform/push';
import { callThrottleFor } from '../shared/call-throttle';
import type { AppSettings } from '../shared/settings';

const browsers = ['Edg', 'Firefox', 'Chrome', 'Safari'];

/** As its user would tell it from others: "Chrome (Android)". */
function deviceName({ userAgent } = navigator): string {
  const browser = browsers.find((name) => userAgent.includes(name))?.replace('Edg', 'Edge') ?? 'Browser';
  const system = /Android|iPhone|iPad|Windows|Mac OS|Linux/.exec(userAgent)?.[0];
  return system ? `${browser} (${system})` : browser;
}

/** One that is about nothing known leaves users where they are. */
function openPushMessageTarget(data: Params) {
  if (currentSession()?.userId && messageTarget(data)) void navigate('push-message', { query: data });
}

export async function startPush(settings: AppSettings): Promise<void> {
  navigator.serviceWorker?.addEventListener('message', ({ data }) => {
    if (data?.pushMessage) openPushMessageTarget(data.pushMessage);
  });
  const registration = callThrottleFor('FirebaseCloudMessagingToken', async () => {
    const fcmToken = await fetchPushToken(settings);
    if (fcmToken === undefined || !currentSession()?.userId) return;
    const device = { name: deviceName(), platform: 'web', apnsToken: null, canReceiveNotifications: true };
    await operate('registerDevice', { ...device, fcmToken });
  });
  const register = async () => {
    if (currentSession()?.userId) await registration.run();
  };
  const registerAgain = () => void register().catch((error: unknown) => console.warn('No push messages', error));

  onSessionChange((session, earlier) => {
    if (session?.userId && session.userId !== earlier?.userId) registerAgain();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState !== 'visible') return;
    registration.reset();
    registerAgain();
  });
  await register();
}
