// What every button "Logout" does.
import { mayLeave } from './leave-guard';
import { operate } from './use-store';

/** In milliseconds. A slow network keeps nobody signed in for longer. */
const SAVE_TIMEOUT_MS = 1000;

const saves: (() => Promise<unknown>)[] = [];

/** For what is saved a moment after it was changed: who logs out by then doesn't lose it. `save` gives the end of what is on its way. */
export const saveBeforeSignOut = (save: () => Promise<unknown>) => void saves.push(save);

/** Nobody loses what isn't saved by a tap beside the right button. */
export async function signOut(): Promise<void> {
  if (!(await mayLeave())) return;
  const late = new Promise((resolve) => setTimeout(resolve, SAVE_TIMEOUT_MS));
  await Promise.race([Promise.allSettled(saves.map((save) => save())), late]);
  await operate('signOut', { unregistersDevice: true });
}
