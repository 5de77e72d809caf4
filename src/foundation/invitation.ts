// Where somebody wanted to go who wasn't logged in: to a game whose link they followed, or to what a push message was about. It
// waits in the browser, since who signs up first comes back by the link of a mail, in another tab.

const STORED_AS = 'invitation';
/** Later, who logs in has long forgotten it. */
const KEEP_MS = 24 * 3_600_000;
/** All tabs hear of a log-in, and any of them may be the one that the user looks at. */
const SERVE_MS = 10_000;

interface Invitation {
  address: string;
  until: number;
}

// A browser that keeps nothing leads to the start.

function store(invitation: Invitation) {
  try {
    localStorage.setItem(STORED_AS, JSON.stringify(invitation));
  } catch {}
}

export const keepInvitation = (address: string) => store({ address, until: Date.now() + KEEP_MS });
export const endInvitation = (address: string) => store({ address, until: Date.now() + SERVE_MS });

export function forgetInvitation() {
  try {
    localStorage.removeItem(STORED_AS);
  } catch {}
}

export function currentInvitation(): string | undefined {
  try {
    const { address, until } = JSON.parse(localStorage.getItem(STORED_AS) ?? '{}') as Partial<Invitation>;
    return until && Date.now() < until ? address : undefined;
  } catch {
    return undefined;
  }
}
