// The browser's address bar and history, whether the app's addresses stand behind a "#" or are paths. Each history entry has one record
// of what belongs to its page, which the browser stores with it: it outlasts a reload, and a phone that discards the page for its camera.
import { forTab } from '../../platform/storage';
import { appSettings } from '../app-settings';
import { isGuarded } from './leave-guard';
import { followScroll } from './scroll-position';

/** What `history.state` holds. The app and its earlier releases share the stored records: don't rename the fields. */
export interface HistoryEntry {
  /** How many history entries of the app come before. */
  index: number;
  /** The app's first page once more, so that "back" can close what is open there. */
  isTwin?: boolean;
  /** What a user has set on the page, such as filters. */
  extra?: { userId: string | null | undefined; values: Readonly<Record<string, unknown>> };
  scrollTop?: number;
  /** Undefined until the page is shown, and for the sign-in page and the like. */
  later?: NextVisit;
}

/** What decides where the history entry leads on another day. */
export interface NextVisit {
  /** Who has seen the page. Undefined in what earlier releases have stored. */
  userId?: string | null;
  /** The address without what depends on the day, such as the next race. */
  address: string;
  /** When the page was last seen, in milliseconds. */
  seenAt: number;
  /** The back end has confirmed the current season and race. */
  isRight: boolean;
  /** The page had unsaved changes when it was last hidden. */
  isUnsaved?: boolean;
}

/** If a page was last seen longer ago, its address is looked up again: the user has come for the next race. */
const VISIT_MS = 6 * 3_600_000;

/** The difference may be negative: a phone's clock can be set back. */
export const isSameVisit = ({ seenAt }: NextVisit) => Math.abs(Date.now() - seenAt) < VISIT_MS;

/** By then the browser has taken a step, or never will. */
const STEP_MS = 1000;

/** Delays the repeat of a step that the browser has dropped. Each step that it still takes begins the delay anew. */
const CORRECTION_DELAY_MS = 50;

/** Safari allows 100 writes in 30 seconds, too few for each move of a slider. */
const WRITE_DELAY_MS = 500;

const STORED_AS = 'visited';

function createAddressBar(strategy: string) {
  const isHash = strategy !== 'path';
  /** What stands behind a "#" counts in any case, so that links in mails work. */
  const read = () =>
    isHash || location.hash.startsWith('#/') ? location.hash.slice(1) || '/' : location.pathname + location.search;
  const href = (address: string) => (isHash ? `#${address}` : address);

  /** The current one. */
  let entry: HistoryEntry = { index: -1 };
  /** All since the page was loaded. `history.state` may be older: only the current entry can be written. */
  const entries = new Map<number, HistoryEntry>();
  /** Of all entries: the browser only reveals the current one. */
  const addresses = new Map(forTab.find<[index: number, address: string][]>(STORED_AS));
  /** The step that was asked for last, until the browser has taken it. */
  let pendingStep: { since: number; index: number; arrive?: () => void } | undefined;
  let correctionTimer: ReturnType<typeof setTimeout> | undefined;
  let writeTimer: ReturnType<typeof setTimeout> | undefined;

  const setEntry = (next: HistoryEntry) => {
    entry = next;
    entries.set(entry.index, entry);
    followScroll(entry);
  };
  /** The same page under its right address. */
  const correct = (address: string) => {
    addresses.set(entry.index, address);
    history.replaceState(entry, '', href(address));
  };
  /** Writes what has changed since the last write. */
  const write = () => {
    const isHere = (history.state as HistoryEntry | null)?.index === entry.index; // not if the user has just gone back
    if (isHere) correct(read());
  };
  const push = (address: string, next: Partial<HistoryEntry> = {}, isTwin = false) => {
    write();
    setEntry({ ...next, index: entry.index + 1, isTwin });
    addresses.set(entry.index, address);
    history.pushState(entry, '', href(address));
    if (!entry.scrollTop) scrollTo(0, 0);
  };

  const takeSteps = (steps: number, arrive?: () => void) => {
    write();
    pendingStep = { since: performance.now(), index: entry.index + steps, arrive };
    history.go(steps);
  };
  const isStepping = () => pendingStep !== undefined && performance.now() - pendingStep.since <= STEP_MS;
  /** The steps that are missing after the app's own step: some browsers drop it if the user goes back at the same time. */
  const missingSteps = () => {
    const at = (history.state as HistoryEntry | null)?.index;
    return pendingStep?.arrive && at !== undefined && isStepping() ? pendingStep.index - at : 0;
  };

  /** Takes up the record of the history entry at which the browser has arrived. */
  const enter = () => {
    const found = history.state as HistoryEntry | null;
    if (!found) {
      // A link or a typed address.
      setEntry({ index: entry.index + 1 });
      correct(read());
      return scrollTo(0, 0);
    }
    const { index, isTwin } = found;
    if (!entry.isTwin || index > entry.index) return setEntry(entries.get(index) ?? found);
    // From the twin back to the first page: both are one page, so the record takes over what has changed on the twin.
    const address = addresses.get(entry.index) ?? read();
    setEntry({ ...entry, index, isTwin });
    correct(address);
  };

  return {
    read,
    href,
    push,
    correct,
    write,
    entry: () => entry,
    /** What the user has set on the page. The browser's own "back" leaves no time to write it, so it is written soon. */
    setExtra(extra: HistoryEntry['extra']) {
      entry.extra = extra;
      clearTimeout(writeTimer);
      writeTimer = setTimeout(write, WRITE_DELAY_MS);
    },
    /** Shows another page in the same history entry. */
    replace(address: string, extra?: HistoryEntry['extra']) {
      entry.extra = extra;
      correct(address);
    },
    canGoBack: () => entry.index > 0 && !entry.isTwin,
    /** How many steps "back" lead to an address, as far as is known; 0 if none do. */
    stepsTo(address: string): number {
      let at = entry.isTwin ? -1 : entry.index - 1;
      while (at >= 0 && addresses.get(at) !== address) at -= 1;
      return at < 0 ? 0 : entry.index - at;
    },
    /** As the browser's own button does. On a slow phone, a second tap may come before the first step is taken. */
    goBack() {
      if (!isStepping()) takeSteps(-1);
    },
    /** Takes steps that aren't the user's: `listen` doesn't report them. Resolves on arrival. */
    go: (steps: number) => new Promise<void>((arrive) => takeSteps(steps, arrive)),
    /** Without an earlier page of the app, "back" would leave the app with all that is open. */
    trapBack() {
      const isOnItsWay = pendingStep?.arrive !== undefined; // a push would delete the entry to which that step leads
      if (entry.index === 0 && !isOnItsWay) push(read(), entry, true);
    },
    /**
     * Reports steps that the user has taken: back, forward, or to an address that was typed or tapped. `steps` says how far, so that
     * they can be taken back; `wouldLeaveApp`, that there is no earlier page of the app.
     */
    listen(onSteps: (steps: number, wouldLeaveApp: boolean) => void) {
      enter();
      addEventListener('popstate', () => {
        clearTimeout(correctionTimer);
        const missing = missingSteps();
        if (missing) {
          correctionTimer = setTimeout(() => history.go(missing), CORRECTION_DELAY_MS);
          return;
        }
        const before = entry;
        enter();
        const arrive = pendingStep?.arrive;
        pendingStep = undefined;
        if (arrive) arrive();
        else onSteps(entry.index - before.index, before.isTwin === true && entry.index < before.index);
      });
      const keep = () => {
        const { later } = entry;
        if (later && isSameVisit(later)) later.seenAt = Date.now(); // a reload after days begins another visit
        if (later) later.isUnsaved = isGuarded();
        write();
        forTab.keep(STORED_AS, [...addresses]);
      };
      addEventListener('beforeunload', keep); // on a reload, the page is reported as hidden only after the new one has started
      // Being hidden is the last event that a page gets before it is discarded.
      addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && keep());
    },
  };
}

export const addressBar = createAddressBar(appSettings.get('urlStrategy', 'text', 'hash'));
