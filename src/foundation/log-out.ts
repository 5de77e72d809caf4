// What every button "Logout" does.
import { mayLeave } from './leave-guard';
import { operate } from './use-store';

/** Nobody loses what isn't saved by a tap beside the right button. */
export async function logOut(): Promise<void> {
  if (await mayLeave()) await operate('signOut', { unregistersDevice: true });
}
