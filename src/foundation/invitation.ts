// Where somebody wanted to go who wasn't logged in. A game whose link they followed, and what a push message was about, wait in the
// browser, since who signs up first comes back by the link of a mail, in another tab. Any other page waits in the tab that asked for it.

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

// A browser that keeps nothing leads to the start.

function store(invitation: Invitation) {
  try {
    localStorage.setItem(STORED_AS, JSON.stringify(invitation));
  } catch {}
}

/** Each tab goes on to what it was opened for, whatever the others were. */
export function askedHere(): string | undefined {
  try {
    return sessionStorage.getItem(STORED_AS) ?? undefined;
  } catch {
    return undefined;
  }
}

export function keepInvitation(address: string, { isForAllTabs = true } = {}) {
  try {
    sessionStorage.setItem(STORED_AS, address); // whoever has to be verified takes pictures, for which a phone may throw the page away
  } catch {}
  if (isForAllTabs) store({ address, until: Date.now() + KEEP_MS });
}

export function endInvitation(address: string) {
  forgetHere();
  if (address === currentInvitation()) store({ address, until: Date.now() + SERVE_MS, isServed: true });
}

function forgetHere() {
  try {
    sessionStorage.removeItem(STORED_AS);
  } catch {}
}

export function forgetInvitation() {
  forgetHere();
  try {
    localStorage.removeItem(STORED_AS);
  } catch {}
}

/** With `isWaiting`, only one that nobody has followed. */
export function currentInvitation({ isWaiting = false } = {}): string | undefined {
  try {
    const { address, until, isServed } = JSON.parse(localStorage.getItem(STORED_AS) ?? '{}') as Partial<Invitation>;
    return until && Date.now() < until && !(isWaiting && isServed) ? address : undefined;
  } catch {
    return undefined;
  }
}
