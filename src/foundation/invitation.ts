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

let asked: string | undefined;

/** Each tab goes on to what it was opened for, whatever the others were. */
export const askedHere = () => asked;

export function keepInvitation(address: string, { isForAllTabs = true } = {}) {
  asked = address;
  if (isForAllTabs) store({ address, until: Date.now() + KEEP_MS });
}

export const endInvitation = (address: string) => store({ address, until: Date.now() + SERVE_MS, isServed: true });

export function forgetInvitation() {
  asked = undefined;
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
