// The browser's address bar and its list of visited places, whether the app's addresses stand behind a "#" or are paths.
// A new place is shown from its top.
import { appSettings } from './app-settings';
import { recallPlaces, storePlaces } from './kept-places';
import { isGuarded } from './leave-guard';
import { followStep, keepScrollPlaces } from './scroll-places';

/** What the browser remembers of a place. */
interface Entry {
  /** How many places of the app lie before it. */
  index: number;
  extra?: unknown;
  /** The app's first place once more, so that "back" can close what is open there. */
  isTwin?: boolean;
  later?: NextVisit;
}

/** Where the place leads on another visit. */
export interface NextVisit {
  address: string;
  /** When somebody last saw it. */
  seenAt: number;
  /** By then, the back end had told what is of today. */
  isRight: boolean;
  /** Something was left there that isn't saved. */
  isUnsaved?: boolean;
}

/** In milliseconds. Whoever has been away for longer has come for what is next. */
const VISIT_MS = 6 * 3_600_000;

export const isSameVisit = ({ seenAt }: NextVisit) => Math.abs(Date.now() - seenAt) < VISIT_MS; // a phone's clock may be set back

/** A user who does nothing for so long, in milliseconds, has finished. Safari refuses more than 100 writes in 30 seconds. */
const PAUSE_MS = 500;

/** By then the browser has taken a step, or never will. */
const STEP_MS = 1000;

/** So long after its last step, the browser has none left to take. */
const QUIET_MS = 50;

const entry = () => history.state as Entry | null;

const STORED_AS = 'visited';

function createAddressBar(strategy: string) {
  const isHash = strategy !== 'path';
  /** What stands behind a "#" counts in any case, so that links of mails lead to their place. */
  const read = () =>
    isHash || location.hash.startsWith('#/') ? location.hash.slice(1) || '/' : location.pathname + location.search;
  const href = (address: string) => (isHash ? `#${address}` : address);
  /** Where the user stands, to tell the way of a step from it. */
  let here: Omit<Entry, 'extra'> = { index: 0 };
  /** The step that was asked for last, until the browser has taken it. */
  let pendingStep: { since: number; index: number; arrive?: () => void } | undefined;
  let correctionTimer: ReturnType<typeof setTimeout> | undefined;
  /** The extra of each place since the app was opened. The browser hears of a change later, and needs it only for a reload. */
  const extras = new Map<number, unknown>();
  const unwritten = new Set<number>();
  /** Those of the browser's list. */
  const addresses = recallPlaces<string>(STORED_AS);
  let writeTimer: ReturnType<typeof setTimeout> | undefined;

  const extra = () => {
    if (!extras.has(here.index)) extras.set(here.index, entry()?.extra);
    return extras.get(here.index);
  };
  /** The same place under its right address. */
  const correct = (address: string) => {
    unwritten.delete(here.index);
    addresses.set(here.index, address);
    history.replaceState({ ...here, extra: extra() } satisfies Entry, '', href(address));
  };
  const replace = (address: string, given?: unknown) => {
    extras.set(here.index, given);
    correct(address);
  };
  /** Tells the browser now what it would hear in a moment. */
  const write = () => {
    clearTimeout(writeTimer);
    if (unwritten.has(here.index)) correct(read());
  };
  const takeSteps = (steps: number, arrive?: () => void) => {
    write();
    pendingStep = { since: performance.now(), index: here.index + steps, arrive };
    history.go(steps);
  };
  const isStepping = () => pendingStep !== undefined && performance.now() - pendingStep.since <= STEP_MS;
  /** How far the browser is from where an own step leads: a second "back" came before that, and some browsers then drop it. */
  const stepsAstray = () => {
    const at = entry()?.index;
    return pendingStep?.arrive && at !== undefined && isStepping() ? pendingStep.index - at : 0;
  };

  const writeSoon = () => {
    unwritten.add(here.index);
    clearTimeout(writeTimer);
    writeTimer = setTimeout(write, PAUSE_MS);
  };

  const push = (address: string, given?: unknown, { keepsScroll = false, isTwin = false } = {}) => {
    write();
    here = { index: here.index + 1, isTwin, later: keepsScroll ? here.later : undefined };
    extras.set(here.index, given);
    addresses.set(here.index, address);
    history.pushState({ ...here, extra: given } satisfies Entry, '', href(address));
    followStep(here.index, false, keepsScroll);
    if (!keepsScroll) scrollTo(0, 0);
  };
  return {
    read,
    href,
    push,
    replace,
    correct,
    extra,
    write,
    setExtra(given: unknown) {
      extras.set(here.index, given);
      writeSoon();
    },
    nextVisit: () => here.later,
    setNextVisit(later: NextVisit | undefined) {
      here = { ...here, later };
      writeSoon();
    },
    canGoBack: () => here.index > 0 && !here.isTwin,
    /** How many steps "back" lead there, as far as is known; 0 when none do. */
    stepsTo(address: string): number {
      let at = here.isTwin ? -1 : here.index - 1;
      while (at >= 0 && addresses.get(at) !== address) at -= 1;
      return at < 0 ? 0 : here.index - at;
    },
    /** As the browser's own button does. A slow phone hears a second tap before it has taken the first step. */
    goBack() {
      if (!isStepping()) takeSteps(-1);
    },
    /** A step that isn't the user's: nobody else hears of it. */
    go: (steps: number) => new Promise<void>((arrive) => takeSteps(steps, arrive)),
    /** Without an earlier place of the app, "back" would leave it with all that is open. */
    trapBack() {
      const isOnItsWay = pendingStep?.arrive !== undefined; // one more place would cut off the one that it leads to
      if (here.index === 0 && !isOnItsWay) push(read(), extra(), { keepsScroll: true, isTwin: true });
    },
    /**
     * Hears of steps that the user has taken: back, forward, or to an address that was typed or tapped. `steps` says how far, so
     * that they can be taken back; `isOut`, that there is no earlier place of the app.
     */
    listen(onSteps: (steps: number, isOut: boolean) => void) {
      const { index = 0, isTwin, later } = entry() ?? {};
      here = { index, isTwin, later };
      followStep(index, entry() !== null);
      correct(read());
      addEventListener('popstate', () => {
        clearTimeout(correctionTimer);
        const astray = stepsAstray();
        if (astray) {
          correctionTimer = setTimeout(() => history.go(astray), QUIET_MS);
          return;
        }
        const before = here;
        const { index = before.index + 1, isTwin, later } = entry() ?? {};
        const isOut = before.isTwin === true && index < before.index;
        here = { index, isTwin, later: isOut ? before.later : later };
        if (isOut) replace(addresses.get(before.index) ?? read(), extras.get(before.index)); // both are one place, which may have changed
        followStep(index, entry() !== null);
        if (entry()) write();
        else {
          replace(read());
          scrollTo(0, 0);
        }
        const arrive = pendingStep?.arrive;
        pendingStep = undefined;
        if (arrive) arrive();
        else onSteps(index - before.index, isOut);
      });
      const keep = () => {
        if (here.later) {
          const seenAt = isSameVisit(here.later) ? Date.now() : here.later.seenAt; // a reload after days begins another
          here.later = { ...here.later, seenAt, isUnsaved: isGuarded() };
          unwritten.add(here.index);
        }
        write();
        storePlaces(STORED_AS, addresses);
        keepScrollPlaces();
      };
      addEventListener('beforeunload', keep); // a reload says that the page is hidden when it is too late
      // Hidden is the last that a page hears of before it is thrown away.
      addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && keep());
    },
  };
}

export const addressBar = createAddressBar(appSettings.get('urlStrategy', 'text', 'hash'));
