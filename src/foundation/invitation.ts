// Where somebody wanted to go who wasn't logged in. A game whose link they followed, and what a push message was about, wait in the
// browser, since who signs up first comes back by the link of a mail, in another tab. Any other page waits in the tab that asked for it.
import { forAllTabs, forTab } from '../platform/storage';

const STORED_AS = 'invitation';
/** Later, who logs in has long forgotten it. */
const KEEP_MS = 24 * 3_600_000;
/** All tabs hear of a log-in, and any of them may be the one that the user looks at. */
const SERVE_MS = 10_000;

interface Invitation {
  address: string;
  until: number;
  /** A tab has followed it. */
  isServed?: boolean;
}

const store = (invitation: Invitation | undefined) => forAllTabs.keep(STORED_AS, invitation);

/** Each tab goes on to what it was opened for, whatever the others were. */
export const ownInvitation = () => forTab.findText(STORED_AS);

export function keepInvitation(address: string, { isForAllTabs = true } = {}) {
  forTab.keepText(STORED_AS, address); // whoever has to be verified takes pictures, for which a phone may throw the page away
  if (isForAllTabs) store({ address, until: Date.now() + KEEP_MS });
}

export function endInvitation(address: string) {
  forgetHere();
  if (address === currentInvitation()) store({ address, until: Date.now() + SERVE_MS, isServed: true });
}

const forgetHere = () => forTab.keepText(STORED_AS, undefined);

export function forgetInvitation() {
  forgetHere();
  store(undefined);
}

/** With `isWaiting`, only one that nobody has followed. */
export function currentInvitation({ isWaiting = false } = {}): string | undefined {
  const { address, until = 0, isServed } = forAllTabs.find<Invitation>(STORED_AS) ?? {};
  return Date.now() < until && !(isWaiting && isServed) ? address : undefined;
}
