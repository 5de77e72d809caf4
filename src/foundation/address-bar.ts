// The browser's address bar and history, whether the app's addresses stand behind a "#" or are paths. Each history entry has one
// record of what belongs to its page. A reload keeps the records, also when a phone has discarded the page for its camera.
import { forTab } from '../platform/storage';
import { appSettings } from './app-settings';
import { isGuarded } from './leave-guard';
import { followScroll } from './scroll-places';

export interface HistoryEntry {
  address: string;
  /** What the user has set on the page, such as filters. */
  extras?: Readonly<Record<string, unknown>>;
  scrollTop?: number;
  /** When the page was last seen, in milliseconds. Undefined until it is shown. */
  seenAt?: number;
  /** The user has chosen the race in the address, or a link has named it. */
  isChosen?: boolean;
  /** Since the page was opened, the back end has confirmed which season and race are the current ones. */
  isConfirmed?: boolean;
  /** The page was left with unsaved changes. */
  isUnsaved?: boolean;
}

/** What `history.state` holds. */
interface Position {
  /** How many pages of the app lie before this one. */
  index: number;
  /** The app's first page once more, so that "back" can close what is open there. */
  isTwin?: boolean;
  /** Also in the record, but a browser may restore a tab without its `sessionStorage`. */
  isChosen?: boolean;
}

interface Stored {
  /** The user who has set the extras. */
  userId: string | null | undefined;
  entries: [index: number, entry: HistoryEntry][];
}

/** After six hours, the user has come for what is next. */
const VISIT_MS = 6 * 3_600_000;

/** The difference may be negative: a phone's clock can be set back. */
export const isSameVisit = ({ seenAt = 0 }: HistoryEntry) => Math.abs(Date.now() - seenAt) < VISIT_MS;

/** By then the browser has taken a step, or never will. */
const STEP_MS = 1000;

/** So long after its last step, the browser has none left to take. */
const QUIET_MS = 50;

const STORED_AS = 'history-entries';

function createAddressBar(strategy: string) {
  const isHash = strategy !== 'path';
  /** What stands behind a "#" counts in any case, so that links in mails work. */
  const read = () =>
    isHash || location.hash.startsWith('#/') ? location.hash.slice(1) || '/' : location.pathname + location.search;
  const href = (address: string) => (isHash ? `#${address}` : address);

  const stored = forTab.find<Stored>(STORED_AS);
  let userId = stored?.userId;
  const entries = new Map(stored?.entries);
  const store = () => forTab.keep(STORED_AS, { userId, entries: [...entries] } satisfies Stored);

  let here: Position = { index: -1 };
  let entry: HistoryEntry = { address: '' };
  const state = (): Position => ({ ...here, isChosen: entry.isChosen });
  /** The step that was asked for last, until the browser has taken it. */
  let pendingStep: { since: number; index: number; arrive?: () => void } | undefined;
  let correctionTimer: ReturnType<typeof setTimeout> | undefined;

  const setEntry = (position: Position, next: HistoryEntry) => {
    here = position;
    entry = next;
    entries.set(here.index, entry);
    followScroll(entry);
  };
  /** The same page under its right address. */
  const correct = (address: string) => {
    entry.address = address;
    history.replaceState(state(), '', href(address));
  };
  const push = (next: HistoryEntry, isTwin?: boolean) => {
    setEntry({ index: here.index + 1, isTwin }, next);
    history.pushState(state(), '', href(next.address));
    if (!next.scrollTop) scrollTo(0, 0);
  };

  const takeSteps = (steps: number, arrive?: () => void) => {
    pendingStep = { since: performance.now(), index: here.index + steps, arrive };
    history.go(steps);
  };
  const isStepping = () => pendingStep !== undefined && performance.now() - pendingStep.since <= STEP_MS;
  /** How far the browser is from where an own step leads: a second "back" came before that, and some browsers then drop it. */
  const stepsAstray = () => {
    const at = (history.state as Position | null)?.index;
    return pendingStep?.arrive && at !== undefined && isStepping() ? pendingStep.index - at : 0;
  };

  /** Takes up the record of the history entry at which the browser has arrived. */
  const enter = () => {
    const address = read();
    const found = history.state as Position | null;
    if (!found) {
      // A link or a typed address.
      setEntry({ index: here.index + 1 }, { address });
      correct(address);
      return scrollTo(0, 0);
    }
    const { index, isTwin, isChosen = false } = found;
    if (here.isTwin && index < here.index) {
      // Both are one page, which may have changed.
      setEntry({ index, isTwin }, entry);
      return correct(entry.address);
    }
    const known = entries.get(index);
    // The index begins at 0 again when a user returns by a link, so the record may be that of another page.
    setEntry({ index, isTwin }, known?.address === address ? known : { address, isChosen, seenAt: 0 });
  };

  return {
    read,
    href,
    push,
    correct,
    entry: () => entry,
    /** Shows another page in the same history entry. */
    replace: (next: HistoryEntry) => {
      Object.assign(entry, { extras: undefined }, next);
      correct(next.address);
    },
    /** Forgets what another user has set on pages. */
    setUser(next: string | null) {
      if (next === userId) return;
      userId = next;
      for (const entry of entries.values()) entry.extras = undefined;
      store();
    },
    canGoBack: () => here.index > 0 && !here.isTwin,
    /** How many steps "back" lead to an address, as far as is known; 0 if none do. */
    stepsTo(address: string): number {
      let at = here.isTwin ? -1 : here.index - 1;
      while (at >= 0 && entries.get(at)?.address !== address) at -= 1;
      return at < 0 ? 0 : here.index - at;
    },
    /** As the browser's own button does. On a slow phone, a second tap may come before the first step is taken. */
    goBack() {
      if (!isStepping()) takeSteps(-1);
    },
    /** Takes steps that aren't the user's: `listen` doesn't report them. Resolves on arrival. */
    go: (steps: number) => new Promise<void>((arrive) => takeSteps(steps, arrive)),
    /** Without an earlier page of the app, "back" would leave the app with all that is open. */
    trapBack() {
      const isOnItsWay = pendingStep?.arrive !== undefined; // another history entry would cut off the one to which it leads
      if (here.index === 0 && !isOnItsWay) push({ ...entry }, true);
    },
    /**
     * Reports steps that the user has taken: back, forward, or to an address that was typed or tapped. `steps` says how far, so that
     * they can be taken back; `isOut`, that there is no earlier page of the app.
     */
    listen(onSteps: (steps: number, isOut: boolean) => void) {
      enter();
      addEventListener('popstate', () => {
        clearTimeout(correctionTimer);
        const astray = stepsAstray();
        if (astray) {
          correctionTimer = setTimeout(() => history.go(astray), QUIET_MS);
          return;
        }
        const before = here;
        enter();
        const arrive = pendingStep?.arrive;
        pendingStep = undefined;
        if (arrive) arrive();
        else onSteps(here.index - before.index, before.isTwin === true && here.index < before.index);
      });
      const keep = () => {
        if (isSameVisit(entry)) entry.seenAt = Date.now(); // a reload after days begins another visit
        entry.isUnsaved = isGuarded();
        correct(entry.address);
        store();
      };
      addEventListener('beforeunload', keep); // on a reload, the page is reported as hidden only after the new one has started
      // Being hidden is the last event that a page gets before it is discarded.
      addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && keep());
    },
  };
}

export const addressBar = createAddressBar(appSettings.get('urlStrategy', 'text', 'hash'));
