// Keeps the account service told where push messages go, and opens what a message is about.
import type { Params } from '../foundation/address';
import { navigate } from '../foundation/navigation';
import { registerDevice } from '../foundation/push-messages';
import { messageTarget } from '../foundation/redirects';
import { currentSession, onSessionChange } from '../foundation/session';

/** One that is about nothing known leaves users where they are. */
function openPushMessageTarget(data: Params) {
  if (currentSession()?.userId && messageTarget(data)) void navigate('push-message', { query: data });
}

export async function startPush(): Promise<void> {
  navigator.serviceWorker?.addEventListener('message', ({ data }) => {
    if (data?.pushMessage) openPushMessageTarget(data.pushMessage);
  });
  onSessionChange((session, earlier) => {
    if (session?.userId && session.userId !== earlier?.userId) void registerDevice();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') void registerDevice();
  });
  await registerDevice();
}
