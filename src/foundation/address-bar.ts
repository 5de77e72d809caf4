// The browser's address bar and its list of visited places, whether the app's addresses stand behind a "#" or are paths.
// A new place is shown from its top.
import { followStep } from './scroll-places';

/** What the browser remembers of an entry. */
interface Entry {
  /** How many places of the app lie before it. */
  index: number;
  extra?: unknown;
  /** The app's first place once more, so that "back" can close what is open there. */
  isTwin?: boolean;
}

/** A user who does nothing for so long, in milliseconds, has finished. Safari refuses more than 100 writes in 30 seconds. */
const PAUSE_MS = 500;

/** By then the browser has taken a step back, or never will. */
const STEP_MS = 1000;

const entry = () => history.state as Entry | null;

const STORED_AS = 'visited';

/** Each place of the browser's list by its index. A phone that throws the page away for its camera keeps that list too. */
function recallAddresses(): Map<number, string> {
  try {
    return new Map(JSON.parse(sessionStorage.getItem(STORED_AS) ?? '[]'));
  } catch {
    return new Map();
  }
}

function storeAddresses(addresses: Map<number, string>) {
  try {
    sessionStorage.setItem(STORED_AS, JSON.stringify([...addresses]));
  } catch {}
}

export function createAddressBar(strategy: string) {
  const isHash = strategy !== 'path';
  /** What stands behind a "#" counts in any case, so that links of mails lead to their place. */
  const read = () =>
    isHash || location.hash.startsWith('#/') ? location.hash.slice(1) || '/' : location.pathname + location.search;
  const href = (address: string) => (isHash ? `#${address}` : address);
  /** Where the user stands, to tell the way of a step from it. */
  let index = 0;
  let isTwin = false;
  /** A slow phone hears a second tap on "back" before it has taken the first step. */
  let isGoingBack = false;
  /** The extra of each place since the app was opened. The browser hears of a change later, and needs it only for a reload. */
  const extras = new Map<number, unknown>();
  const unwritten = new Set<number>();
  const addresses = recallAddresses();
  let pause: ReturnType<typeof setTimeout> | undefined;

  const extra = () => {
    if (!extras.has(index)) extras.set(index, entry()?.extra);
    return extras.get(index);
  };
  /** The same place under its right address. */
  const correct = (address: string) => {
    unwritten.delete(index);
    addresses.set(index, address);
    history.replaceState({ index, extra: extra(), isTwin } satisfies Entry, '', href(address));
  };
  const replace = (address: string, given?: unknown) => {
    extras.set(index, given);
    correct(address);
  };
  const write = () => {
    clearTimeout(pause);
    if (unwritten.has(index)) correct(read());
  };

  const push = (address: string, given?: unknown, { keepsScroll = false, asTwin = false } = {}) => {
    write();
    index += 1;
    isTwin = asTwin;
    extras.set(index, given);
    addresses.set(index, address);
    history.pushState({ index, extra: given, isTwin } satisfies Entry, '', href(address));
    followStep(index, false, keepsScroll);
    if (!keepsScroll) scrollTo(0, 0);
  };
  return {
    read,
    href,
    replace,
    correct,
    extra,
    setExtra(given: unknown) {
      extras.set(index, given);
      unwritten.add(index);
      clearTimeout(pause);
      pause = setTimeout(write, PAUSE_MS);
    },
    /** Tells the browser now what it would hear in a moment. */
    write,
    canGoBack: () => index > 0 && !isTwin,
    /** How many steps "back" lead there, as far as is known; 0 when none do. */
    stepsTo(address: string): number {
      let at = isTwin ? -1 : index - 1;
      while (at >= 0 && addresses.get(at) !== address) at -= 1;
      return at < 0 ? 0 : index - at;
    },
    goBack() {
      if (isGoingBack) return;
      isGoingBack = true;
      setTimeout(() => {
        isGoingBack = false;
      }, STEP_MS);
      write();
      history.back();
    },
    push,
    /** Without an earlier place of the app, "back" would leave it with all that is open. */
    holdBack() {
      if (index === 0) push(read(), extra(), { keepsScroll: true, asTwin: true });
    },
    /**
     * Hears of steps that the browser has taken: back, forward, or to an address that was typed or tapped.
     * `steps` says how far, so that they can be taken back; `isFirst`, that it led only from the twin of the first place to that.
     */
    listen(onSteps: (steps: number, isFirst: boolean) => void) {
      index = entry()?.index ?? 0;
      isTwin = entry()?.isTwin ?? false;
      correct(read());
      addEventListener('popstate', () => {
        isGoingBack = false;
        const before = index;
        const wasTwin = isTwin;
        index = entry()?.index ?? before + 1;
        isTwin = entry()?.isTwin ?? false;
        const isFirst = wasTwin && index < before;
        if (isFirst) replace(addresses.get(before) ?? read(), extras.get(before)); // both are one place, which may have changed
        followStep(index, entry() !== null);
        if (entry()) write();
        else {
          replace(read());
          scrollTo(0, 0);
        }
        onSteps(index - before, isFirst);
      });
      const keep = () => {
        write();
        storeAddresses(addresses);
      };
      addEventListener('beforeunload', keep); // a reload says that the page is hidden when it is too late
      addEventListener('visibilitychange', keep); // hidden is the last that a page hears of before it is thrown away
    },
  };
}
