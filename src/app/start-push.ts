// Registers this browser for push messages: at the start, after a sign-in, and when the app is shown again or the permission changes.
import { registerDevice, stopPushMessages } from '../foundation/push-messages';
import { onSessionChange } from '../foundation/store/session';
import { followPushPermission } from '../platform/push';

/** One tab is enough: the visible one. */
const registerIfVisible = async () => {
  if (document.visibilityState === 'visible') await registerDevice();
};

export async function startPush(): Promise<void> {
  followPushPermission(registerIfVisible);
  onSessionChange((session, earlier) => {
    if (session?.userId && session.userId !== earlier?.userId) void registerIfVisible();
    // If a back end has ended the session, the user is expected back. After a sign-out in another tab, that tab does this.
    const hasLeft = earlier?.userId && !session?.userId && !session?.isEnded && !session?.wasChangedElsewhere;
    if (hasLeft) stopPushMessages().catch((error: unknown) => console.warn('Push messages may still arrive', error));
  });
  await registerIfVisible();
}
