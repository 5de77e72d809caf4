import { mayLeave } from './navigation/leave-guard';
import { operate } from './store/use-store';

/** On a slow network, the sign-out doesn't wait for longer. */
const SAVE_TIMEOUT_MS = 1000;

const saves: (() => Promise<unknown>)[] = [];

/** For changes that are saved with a delay: a sign-out calls `save` first, which resolves once nothing is unsaved. */
export const saveBeforeSignOut = (save: () => Promise<unknown>) => void saves.push(save);

/** First asks about unsaved changes: the tap may have been meant for another button. */
export async function signOut(): Promise<void> {
  if (!(await mayLeave())) return;
  const timeout = new Promise((resolve) => setTimeout(resolve, SAVE_TIMEOUT_MS));
  await Promise.race([Promise.allSettled(saves.map((save) => save())), timeout]);
  await operate('signOut', { unregistersDevice: true });
}
