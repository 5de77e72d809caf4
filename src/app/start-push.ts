// Keeps the account service told where push messages go: from the start, when the app comes back to the front, and after a log-in.
import { registerDevice } from '../foundation/push-messages';
import { onSessionChange } from '../foundation/session';

export async function startPush(): Promise<void> {
  onSessionChange((session, earlier) => {
    if (session?.userId && session.userId !== earlier?.userId) void registerDevice();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') void registerDevice();
  });
  await registerDevice();
}
