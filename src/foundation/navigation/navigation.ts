// How an address becomes a page: `syncWithAddressBar` reads the address, fills in what it leaves open, corrects it, and shows the page.
// For the rest of the app: `useParams()`, `navigate('lobby/game', { params: { gameUid } })`.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { now } from '../../shared/clock';
import { startDoubleTapGuard } from '../../ui/kit/double-tap';
import { closeOverlaysOfPage } from '../../ui/kit/overlays';
import { currentSession, onSessionChange } from '../store/session';
import { type Params, splitAddress } from './address';
import { addressBar, isSameVisit } from './address-bar';
import { endWaiting, findWaitingPage, forgetWaitingPage, keepWaitingPage, type WaitingPage } from './after-sign-in';
import { mayLeave } from './leave-guard';
import { type Extras, syncExtras, withOwner } from './page-extra';
import type { RouteContext } from './redirects';
import {
  addressOf,
  isPending,
  isUserPage,
  type RouteLocation,
  resolveAddress,
  routeOf,
  withoutToday,
} from './route-location';
import { type RouteName, routes } from './routes';

/**
 * An address may leave out the current season, as "/" does, or the current race, as "/motorsport/2026/teams". They are looked up again
 * whenever newer data arrives, until `pinAddress` is called.
 */
interface Lookup {
  /** The address before the app has filled in anything, such as "/". */
  requested: string;
  /** Where that leads, such as "/motorsport/2026/lobby/all". */
  resolved?: string;
  /** What the address bar shows. Differs from `resolved` if the page has corrected it since. */
  displayed: string;
  /** When the page was opened. */
  since: number;
  /** How often the back end had sent the competitions by then. */
  fetchCount: number | undefined;
  /** `pinAddress` was called: newer data no longer changes the season or race of the page. */
  isPinned: boolean;
  /** Whether the page waits for fresh game periods. Undefined until it has requested them; false once they are there, or were too slow. */
  isRefreshing?: boolean;
}

const beginLookup = (requested: string, displayed: string, fetchCount?: number): Lookup => ({
  requested,
  displayed,
  resolved: undefined,
  since: now(),
  fetchCount,
  isPinned: false,
  isRefreshing: undefined,
});

const lookups = createStore<Lookup>(() => beginLookup('', ''));
export const useLookup = <Value>(selector: (lookup: Lookup) => Value): Value => useStore(lookups, selector);
export const currentLookup = () => lookups.getState();
export const setLookup = (change: Partial<Lookup>) => lookups.setState(change);

const none: Params = {};
/** Undefined until it is known who is signed in. */
const shownLocation = createStore<RouteLocation | undefined>(() => undefined);
let context: RouteContext | undefined;

export function syncWithAddressBar() {
  if (!context) return;
  const shown = addressBar.read();
  if (currentLookup().displayed !== shown) setLookup(beginLookup(beginVisit(shown), shown, context.fetchCount));
  const { requested } = currentLookup();
  const location = resolve(requested, shown, context);
  if (location.address !== shown && !isPending(location)) addressBar.correct(location.address);
  keepRequestedPage(requested, location, context);
  endWaitingOnceShown(location, context);
  noteVisit(location, context);
  show(location);
}

/** Returns the address to look up: if the season or race may be outdated, the one without what depends on the day. */
function beginVisit(shown: string): string {
  const { later: nextVisit } = addressBar.entry();
  if (!nextVisit) return shown;
  const { userId } = currentSession() ?? {};
  if (nextVisit.userId && userId && nextVisit.userId !== userId) {
    addressBar.entry().later = undefined;
    return '/'; // what another user has seen isn't meant for this one
  }
  const isKept = nextVisit.isUnsaved || (nextVisit.isRight && isSameVisit(nextVisit));
  Object.assign(nextVisit, { seenAt: Date.now(), isRight: isKept, isUnsaved: false });
  return isKept ? shown : nextVisit.address;
}

/** Fills in what the requested address leaves open. If that gives the same address as before, the page's own corrections are kept. */
function resolve(requested: string, shown: string, routeContext: RouteContext): RouteLocation {
  const { resolved, fetchCount } = currentLookup();
  const latest = { ...routeContext, mayBeOutdated: fetchCount !== undefined && fetchCount === routeContext.fetchCount };
  const next = resolveAddress(requested, latest);
  const location = next.address === resolved ? resolveAddress(shown, latest) : next;
  const displayed = isPending(location) ? shown : location.address;
  // On the sign-in page and the like, the lookup drops the requested address: `keepRequestedPage` keeps it if the next user may open it.
  const isOfGame = frameOf(location) === 'main';
  setLookup(
    isOfGame ? { resolved: next.address, displayed } : { requested: displayed, resolved: undefined, displayed },
  );
  return location;
}

/** Records what `beginVisit` has to know on another day. With `isChosen`, the user wants the race in the address. */
function noteVisit(
  location: RouteLocation,
  routeContext: RouteContext,
  isChosen = 'period' in splitAddress(currentLookup().requested).query,
) {
  const entry = addressBar.entry();
  const { isCurrent: isRight = false } = routeContext;
  if (frameOf(location) === 'authentication') {
    entry.later = undefined; // the next user begins anew
  } else if (entry.later) {
    if (isRight && !entry.later.isRight) Object.assign(entry.later, { seenAt: Date.now(), isRight });
  } else if (!isPending(location)) {
    const address = isChosen ? location.address : withoutToday(location, routeContext);
    entry.later = { userId: currentSession()?.userId, address, seenAt: Date.now(), isRight };
    addressBar.write(); // after the browser's own "back", this entry can't be written any more
  }
}

function show(location: RouteLocation) {
  const earlier = currentLocation();
  if (earlier && subjectOf(location) !== subjectOf(earlier)) {
    startDoubleTapGuard();
    closeOverlaysOfPage();
  }
  syncExtras();
  if (location.address !== earlier?.address) shownLocation.setState(location, true);
}

/** Overlays close when this changes: for another game or team, but not for another filter of a list. */
const subjectOf = ({ name, params: { gameUid, slot } }: RouteLocation) => [routeOf(name).page, gameUid, slot].join(' ');

const frameOf = ({ name }: RouteLocation) => routeOf(name).frame;

/** The page of a link, a bookmark or a push message waits if the user has to sign in or get verified first. */
function keepRequestedPage(requested: string, location: RouteLocation, routeContext: RouteContext) {
  const earlier = currentLocation();
  const hasSignedOut = earlier && frameOf(earlier) !== 'authentication'; // what that user saw isn't meant for the next one
  const waitsForSignIn = location.name === 'login' && !hasSignedOut;
  const waitsForVerification = location.name === 'zk/get-verified' && !mayPlay(routeContext);
  if (!waitsForSignIn && !waitsForVerification) return;
  const { name } = resolveAddress(requested, { ...routeContext, isSignedIn: true, needsVerification: false });
  const isMessage = splitAddress(requested).path === routes['push-message'].path;
  const isForAllTabs = isMessage || name === 'lobby/game' || name === 'my-games/game';
  const { extra, later }: Partial<WaitingPage> = waitsForSignIn ? addressBar.entry() : {};
  const userId = later?.userId ?? undefined; // only this user has seen the page; undefined for a link
  if (isForAllTabs || (isUserPage(requested) && name !== location.name))
    keepWaitingPage({ userId, address: requested, extra, later }, { isForAllTabs: isForAllTabs && !userId });
}

/** Also ends the wait if the user has gone to another page of the game. */
function endWaitingOnceShown(location: RouteLocation, routeContext: RouteContext) {
  const { waitingPage } = routeContext;
  if (!waitingPage || !mayPlay(routeContext) || isPending(location)) return;
  const { address, extra, later } = waitingPage;
  const isShown = resolveAddress(address, routeContext).address === location.address;
  const isOfGame = frameOf(location) === 'main';
  if (!isShown && !isOfGame) return;
  if (isShown) Object.assign(addressBar.entry(), { extra, later });
  if (isShown && isOfGame) setLookup({ requested: address, resolved: location.address });
  endWaiting(address);
  context = { ...routeContext, waitingPage: undefined };
}

onSessionChange((session, earlier) => {
  const hasSignedOut = session && !session.userId && earlier?.userId;
  if (!hasSignedOut || context?.isHosted) return; // a host app renews the session while its page stays
  const location = currentLocation();
  if (context && mayPlay(context)) {
    forgetWaitingPage();
    const { extra, later } = addressBar.entry();
    const { requested, isPinned } = currentLookup();
    // The shown address may still have last week's race. The requested one leads to the next, unless the user has begun to use the page.
    const address = !isPinned && isUserPage(requested) ? requested : location?.address;
    if (session.isEnded && address && location && frameOf(location) !== 'authentication')
      keepWaitingPage({ userId: earlier.userId ?? undefined, address, extra, later });
  }
  // An excluded user isn't asked to sign in again.
  const barred = session.isClosed ? 'zk/account-closed' : session.isSuspended && 'zk/account-suspended';
  if (barred) addressBar.replace(addressOf(barred, none, none, context));
});

/** Called when something changes on which the routes' rules depend, such as the session. */
export function setRouteContext(next: RouteContext) {
  const isStart = context === undefined;
  const isLetIn = mayPlay(next) && !(context && mayPlay(context));
  const waitingPage = isLetIn ? findWaitingPage(currentSession()?.userId, { isStart }) : context?.waitingPage;
  context = { ...next, waitingPage, scope: next.scope ?? context?.scope }; // a page that waits for the competitions has no scope
  syncWithAddressBar();
}

const mayPlay = ({ isSignedIn, needsVerification = false }: RouteContext) => isSignedIn && !needsVerification;

/** Called when the user taps, types or scrolls, or a deadline passes: newer data then no longer changes the season or race of the page. */
export function pinAddress() {
  const { displayed, isPinned, isRefreshing } = currentLookup();
  if (isPinned || isRefreshing || !context?.season || displayed !== addressBar.read()) return; // a placeholder can't be used yet
  setLookup({ requested: displayed, resolved: undefined, isPinned: true });
  syncWithAddressBar();
}

/** Called when the page comes to the front. After hours, its address is looked up again. */
export function lookUpOnNextVisit() {
  const { later: nextVisit } = addressBar.entry();
  if (!nextVisit) return;
  if (isSameVisit(nextVisit)) return void Object.assign(nextVisit, { isUnsaved: false }); // the changes may be saved from now on
  setLookup(beginLookup('', ''));
  syncWithAddressBar();
}

/** For event handlers. Components use `useRouteLocation`. */
export const currentLocation = () => shownLocation.getState();

/** The same page under two addresses: `completeQuery` may add to its address while an operation is running. */
let completed: { before?: string; after?: string } = {};

/** Returns a function that says whether the user is still on the same page. */
export function rememberPage(): () => boolean {
  const before = currentLocation()?.address;
  return () => {
    const address = currentLocation()?.address;
    return address === before || (before === completed.before && address === completed.after);
  };
}

/** Resolves to undefined if the user has gone to another page meanwhile. */
export async function whileHere<Result>(requested: Promise<Result>): Promise<Result | undefined> {
  const isStillHere = rememberPage();
  const result = await requested;
  return isStillHere() ? result : undefined;
}

export const useRouteLocation = <Value>(selector: (location: RouteLocation | undefined) => Value): Value =>
  useStore(shownLocation, selector);

/** What the address and the route pass to a page, as `const { gameUid } = useParams()`. */
export const useParams = () => useRouteLocation((location) => location?.params ?? none);
export const useQuery = () => useRouteLocation((location) => location?.query ?? none);

export interface Target {
  /** What isn't given stays as it is on the current page. */
  params?: Params;
  query?: Params;
  /** What is set on the next page from the start, as `filters.with({ prized: true })`. */
  extra?: Extras;
}

const addressFor = (name: RouteName, { params, query }: Target, routeContext: RouteContext | undefined) =>
  addressOf(name, { ...currentLocation()?.params, ...params }, query ?? none, routeContext);

/** For a link, as `<a href={useHref('leaderboards')}>`. */
export const useHref = (name: RouteName, target: Target = none) =>
  useStore(shownLocation, () => addressBar.href(addressFor(name, target, context)));

export interface NavigateOptions {
  /** Replaces the current page in the browser's history. */
  replace?: boolean;
  /** The user has chosen the race of the address: the page is still about it on another day. */
  isChosen?: boolean;
}

export async function navigate(
  name: RouteName,
  { extra, ...target }: Target = {},
  { replace, isChosen }: NavigateOptions = {},
) {
  const requested = addressFor(name, target, undefined);
  const location =
    context && resolveAddress(requested, { ...context, mayBeOutdated: context.fetchCount !== undefined });
  const address = location && !isPending(location) ? location.address : requested;
  const isHere = address === addressBar.read() && extra === undefined;
  if (isHere || !(await mayLeave())) return;
  if (replace && extra === undefined && addressBar.stepsTo(address) === 1)
    return addressBar.go(-1).then(syncWithAddressBar);
  const current = currentLocation();
  const isCorrection = replace && !isChosen && location && current && subjectOf(location) === subjectOf(current);
  // If a page corrects its address before the user has begun there, newer data still leads to another lookup of the requested one.
  const { resolved, isPinned, displayed } = currentLookup();
  const isSameLookup = isCorrection && resolved !== undefined && !isPinned && displayed === addressBar.read();
  const set = extra && withOwner(extra);
  if (replace) addressBar.replace(address, set);
  else addressBar.push(address, { extra: set });
  if (!isCorrection) addressBar.entry().later = undefined;
  setLookup(isSameLookup ? { displayed: address } : beginLookup(requested, address, context?.fetchCount));
  if (location && context) noteVisit(location, context, isChosen === true);
  syncWithAddressBar();
}

/** Goes back over several finished pages to the one where they began. Opens that if the history doesn't have it. */
export async function returnTo(name: RouteName) {
  const steps = addressBar.stepsTo(addressFor(name, none, context));
  if (!steps) return navigate(name, none, { replace: true });
  if (await mayLeave()) await addressBar.go(-steps).then(syncWithAddressBar);
}

/** Goes back from a finished page, or opens the given list if there is no earlier page. The list shows the same game period. */
export async function leaveFor(name: RouteName) {
  const query = currentLocation()?.query ?? none;
  if (!addressBar.canGoBack()) return navigate(name, { query }, { replace: true });
  await addressBar.go(-1).then(syncWithAddressBar);
  if (currentLocation()?.name === name) completeQuery(query);
}

/** Adds to the address what the page has found out by itself. */
export function completeQuery(query: Params) {
  const location = currentLocation();
  if (!location || Object.keys(query).every((key) => location.query[key] === query[key])) return;
  const displayed = addressOf(location.name, location.params, { ...location.query, ...query }, context);
  addressBar.correct(displayed);
  setLookup({ displayed });
  syncWithAddressBar();
  completed = { before: location.address, after: currentLocation()?.address };
}
