// The page that opens after the sign-in: where a link or a push message has led, or where a back end has ended the session. It waits in
// its tab, which a phone may discard while the user takes pictures to get verified. Games and push messages also wait in all tabs,
// because the mail that confirms a new account opens another one.
import { forAllTabs, forTab } from '../../platform/storage';
import type { HistoryEntry } from './address-bar';

export interface WaitingPage extends Pick<HistoryEntry, 'extra' | 'later'> {
  address: string;
  /** The only user for whom it opens. Undefined for a link, which opens for the next user. */
  userId?: string;
}

/** A game or a push message, which waits in all tabs. */
interface Invitation {
  address: string;
  until: number;
  /** A tab has opened it. */
  isServed?: boolean;
}

/** Earlier releases have stored the pages of ended sessions under this name. */
const PAGE_KEY = 'interrupted-visit';
const INVITATION_KEY = 'invitation';
const KEEP_MS = 24 * 3_600_000;
/** How long the other tabs can still open an invitation that one has opened. After a sign-in, all do: the user may look at any of them. */
const OTHER_TABS_MS = 10_000;

const storeInvitation = (invitation: Invitation | undefined) => forAllTabs.keep(INVITATION_KEY, invitation);

export function keepWaitingPage(page: WaitingPage, { isForAllTabs = false } = {}) {
  forTab.keep(PAGE_KEY, page);
  if (isForAllTabs) storeInvitation({ address: page.address, until: Date.now() + KEEP_MS });
}

/**
 * Finds the page that waits in this tab, or else an invitation. With `isStart`, the app was just opened: then neither the page of an ended
 * session opens, nor an invitation that a tab has already opened.
 */
export function findWaitingPage(userId: string | null | undefined, { isStart }: { isStart: boolean }) {
  const own = forTab.find<WaitingPage>(PAGE_KEY);
  if (own && (!own.userId || (own.userId === userId && !isStart))) return own;
  forTab.keep(PAGE_KEY, undefined);
  const address = currentInvitation({ isWaiting: isStart });
  return address === undefined ? undefined : ({ address } satisfies WaitingPage);
}

export function endWaiting(address: string) {
  forTab.keep(PAGE_KEY, undefined);
  if (address === currentInvitation()) storeInvitation({ address, until: Date.now() + OTHER_TABS_MS, isServed: true });
}

export function forgetWaitingPage() {
  forTab.keep(PAGE_KEY, undefined);
  storeInvitation(undefined);
}

/** The address of the invitation, if there is one. With `isWaiting`, only if no tab has opened it. */
export function currentInvitation({ isWaiting = false } = {}): string | undefined {
  const { address, until = 0, isServed } = forAllTabs.find<Invitation>(INVITATION_KEY) ?? {};
  return Date.now() < until && !(isWaiting && isServed) ? address : undefined;
}
