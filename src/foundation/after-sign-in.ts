// The page that opens after the sign-in: where a link or a push message has led, or where a back end has ended the session. It waits in
// its tab, which a phone may discard while the user takes pictures to get verified. Games and push messages also wait in all tabs,
// because the mail that confirms a new account opens another one.
import { forAllTabs, forTab } from '../platform/storage';
import type { HistoryEntry } from './address-bar';

export interface WaitingPage extends Pick<HistoryEntry, 'extra' | 'later'> {
  address: string;
  /** The only user for whom it opens. Undefined for a link, which opens for the next user. */
  userId?: string;
}

interface Invitation {
  address: string;
  until: number;
  /** A tab has opened it. */
  isServed?: boolean;
}

const PAGE_STORED_AS = 'after-sign-in';
const STORED_AS = 'invitation';
const KEEP_MS = 24 * 3_600_000;
/** All tabs are told of a sign-in, and any of them may be the one that the user looks at. */
const SERVE_MS = 10_000;

const storeInvitation = (invitation: Invitation | undefined) => forAllTabs.keep(STORED_AS, invitation);

export function keepWaitingPage(page: WaitingPage, { isForAllTabs = false } = {}) {
  forTab.keep(PAGE_STORED_AS, page);
  if (isForAllTabs) storeInvitation({ address: page.address, until: Date.now() + KEEP_MS });
}

/**
 * That of this tab comes first. With `isStart`, the app was just opened: then the page of an ended session is over, and so is an invitation
 * that a tab has already opened.
 */
export function findWaitingPage(userId: string | null | undefined, { isStart }: { isStart: boolean }) {
  const own = forTab.find<WaitingPage>(PAGE_STORED_AS);
  if (own && (!own.userId || (own.userId === userId && !isStart))) return own;
  forTab.keep(PAGE_STORED_AS, undefined);
  const address = currentInvitation({ isWaiting: isStart });
  return address === undefined ? undefined : ({ address } satisfies WaitingPage);
}

export function endWaiting(address: string) {
  forTab.keep(PAGE_STORED_AS, undefined);
  if (address === currentInvitation()) storeInvitation({ address, until: Date.now() + SERVE_MS, isServed: true });
}

export function forgetWaitingPage() {
  forTab.keep(PAGE_STORED_AS, undefined);
  storeInvitation(undefined);
}

/** The game or push message that waits in all tabs. With `isWaiting`, only one that no tab has opened. */
export function currentInvitation({ isWaiting = false } = {}): string | undefined {
  const { address, until = 0, isServed } = forAllTabs.find<Invitation>(STORED_AS) ?? {};
  return Date.now() < until && !(isWaiting && isServed) ? address : undefined;
}
