// Keeps the account service told where push messages go: from the start, when the app comes back to the front, and after a log-in.
import { leaveDevice, registerDevice } from '../foundation/push-messages';
import { onSessionChange } from '../foundation/session';
import { followPushPermission } from '../platform/push';

/** The tab that the user looks at speaks for the browser. */
const registerIfVisible = async () => {
  if (document.visibilityState === 'visible') await registerDevice();
};

export async function startPush(): Promise<void> {
  followPushPermission(registerIfVisible);
  onSessionChange((session, earlier) => {
    if (session?.userId && session.userId !== earlier?.userId) void registerIfVisible();
    // Whoever was signed out by a back end is expected back, and the tab of the log-out speaks for the browser.
    const hasLeft = earlier?.userId && !session?.userId && !session?.isEnded && !session?.isFromElsewhere;
    if (hasLeft) leaveDevice().catch((error: unknown) => console.warn('Push messages may still arrive', error));
  });
  await registerIfVisible();
}
