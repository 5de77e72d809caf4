// Where the user is, and how to get elsewhere: `useParams()`, `navigate('lobby/game', { params: { gameUid } })`.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { startDoubleTapGuard } from '../ui/kit/double-tap';
import { closeOverlaysOfPage } from '../ui/kit/overlays';
import { type Params, splitAddress } from './address';
import { addressBar } from './address-bar';
import { keepVisit, visitOf } from './interrupted-visit';
import { currentInvitation, endInvitation, forgetInvitation, keepInvitation, ownInvitation } from './invitation';
import { mayLeave } from './leave-guard';
import { beginLookup, currentLookup, lookUp, noteVisit, setLookup } from './lookup';
import { currentExtras, type Extras, findExtras, keptExtras } from './page-extra';
import { addressOf, isPending, isUserPage, type Place, resolveAddress, routeOf } from './place';
import type { RouteContext } from './redirects';
import { type RouteName, routes } from './routes';
import { currentSession, onSessionChange } from './session';

export interface Target {
  /** What isn't given stays as it is at the current place. */
  params?: Params;
  query?: Params;
  /** What is set on the next page from the start, as `browse.with({ prized: true })`. */
  extra?: Extras;
}

const none: Params = {};
/** Nothing until it is known who is signed in. */
const here = createStore<Place | undefined>(() => undefined);
let context: RouteContext | undefined;

/** Follows the address bar, and puts right what stands there. */
export function syncWithAddressBar() {
  if (!context) return;
  const shown = addressBar.read();
  const { requested, place } = lookUp(shown, context);
  if (place.address !== shown && !isPending(place)) addressBar.correct(place.address);
  noteVisit(place, context);
  resumeVisit(place);
  const known = currentPlace();
  noteInvitation(requested, place, known, context);
  acceptInvitation(place, context);
  if (known && subjectOf(place) !== subjectOf(known)) {
    startDoubleTapGuard();
    closeOverlaysOfPage();
  }
  findExtras();
  if (place.address !== known?.address) here.setState(place, true);
}

/** What lies over a page is about this: another game or team has a page of its own, another filter of a list hasn't. */
const subjectOf = ({ name, params: { gameUid, slot } }: Place) => [routeOf(name).page, gameUid, slot].join(' ');

const frameOf = ({ name }: Place) => routeOf(name).frame;

/**
 * Who comes by a link, a bookmark or a push message finds it after the log-in, and once the game lets them in. What a user saw who has
 * just left isn't meant for the next one.
 */
function noteInvitation(requested: string, place: Place, earlier: Place | undefined, known: RouteContext) {
  const hasLeft = earlier && frameOf(earlier) !== 'authentication';
  if (place.name === 'login' ? hasLeft : mayPlay(known) || place.name !== 'zk/get-verified') return;
  const { name } = resolveAddress(requested, { ...known, isSignedIn: true, needsVerification: false });
  const isMessage = splitAddress(requested).path === routes['push-message'].path;
  const isForAllTabs = isMessage || name === 'lobby/game' || name === 'my-games/game';
  if (isForAllTabs || (isUserPage(requested) && name !== place.name)) keepInvitation(requested, { isForAllTabs });
}

/** It is looked up again like any other address. */
function acceptInvitation(place: Place, known: RouteContext) {
  const { invitation } = known;
  if (!invitation || isPending(place)) return;
  const isThere = resolveAddress(invitation, known).address === place.address;
  if (!isThere && frameOf(place) !== 'main') return;
  if (isThere && frameOf(place) === 'main') setLookup({ requested: invitation, resolved: place.address });
  endInvitation(invitation);
  context = { ...known, invitation: undefined };
}

onSessionChange((session, earlier) => {
  if (session?.userId) return keepVisit(visitOf(session.userId));
  if (!earlier?.userId) return;
  // Who has excluded themselves isn't asked to log in again.
  if (session?.isClosed || session?.isSuspended)
    addressBar.replace(addressOf(session.isClosed ? 'zk/account-closed' : 'zk/account-suspended', none, none, context));
  const place = currentPlace();
  const isInterrupted = session?.isEnded && place && frameOf(place) !== 'authentication';
  keepVisit(isInterrupted ? { userId: earlier.userId, address: place.address, extras: currentExtras() } : undefined);
});

/** What was set there comes back with the place. */
function resumeVisit({ address }: Place) {
  const visit = context?.isSignedIn && visitOf(currentSession()?.userId);
  if (!visit || visit.address !== address) return;
  addressBar.replace(address, keptExtras(visit.extras));
  keepVisit(undefined);
}

/** The rules look again whenever something changes that they depend on: who signs out is at the log-in page at once. */
export function setRouteContext(next: RouteContext) {
  const isStart = context === undefined;
  const isLetIn = mayPlay(next) && !(context && mayPlay(context));
  if (context && mayPlay(context) && !next.isSignedIn) forgetInvitation(); // what brought somebody here who has never got in still waits
  const invitation = isLetIn
    ? (ownInvitation() ??
      (isStart ? undefined : visitOf(currentSession()?.userId)?.address) ??
      currentInvitation({ isWaiting: isStart }))
    : context?.invitation;
  context = { ...next, invitation, scope: next.scope ?? context?.scope }; // a place that waits is about none
  syncWithAddressBar();
}

const mayPlay = ({ isSignedIn, needsVerification = false }: RouteContext) => isSignedIn && !needsVerification;

/** Somebody has tapped, typed or scrolled here, or a deadline has passed before their eyes: whatever the back end tells, they stay. */
export function pinAddress() {
  const { displayed, isPinned, isRefreshing } = currentLookup();
  if (isPinned || isRefreshing || !context?.season || displayed !== addressBar.read()) return; // nobody begins with the shape of a page
  setLookup({ requested: displayed, resolved: undefined, isPinned: true });
  syncWithAddressBar();
}

/** For event handlers; a view follows the place with `usePlace`. */
export const currentPlace = () => here.getState();

/** The same place under two addresses: `completeQuery` may add to it while something is under way there. */
let completed: { before?: string; after?: string } = {};

/** For what ends later: whether the user is still at the place of now. */
export function notePlace(): () => boolean {
  const before = currentPlace()?.address;
  return () => {
    const address = currentPlace()?.address;
    return address === before || (before === completed.before && address === completed.after);
  };
}

/** What was asked for at the place of now; nothing where the user has gone on before it came. */
export async function whileHere<Result>(requested: Promise<Result>): Promise<Result | undefined> {
  const isStillHere = notePlace();
  const result = await requested;
  return isStillHere() ? result : undefined;
}

export const usePlace = <Value>(selector: (place: Place | undefined) => Value): Value => useStore(here, selector);

/** What the address and the route say to a page, as `const { gameUid } = useParams()`. */
export const useParams = () => usePlace((place) => place?.params ?? none);
export const useQuery = () => usePlace((place) => place?.query ?? none);

const addressFor = (name: RouteName, { params, query }: Target, known: RouteContext | undefined) =>
  addressOf(name, { ...currentPlace()?.params, ...params }, query ?? none, known);

/** For a link, as `<a href={useHref('leaderboards')}>`. */
export const useHref = (name: RouteName, target: Target = none) =>
  useStore(here, () => addressBar.href(addressFor(name, target, context)));

export interface Way {
  /** The current place goes from the way back; nobody finds the same place there twice. */
  replace?: boolean;
  /** The user has chosen the game period that the address names, and finds it again on another day. */
  isChosen?: boolean;
}

export async function navigate(name: RouteName, { extra, ...target }: Target = {}, { replace, isChosen }: Way = {}) {
  const requested = addressFor(name, target, undefined);
  const place = context && resolveAddress(requested, { ...context, mayBeOutdated: context.fetchCount !== undefined });
  const address = place && !isPending(place) ? place.address : requested;
  const isHere = address === addressBar.read() && extra === undefined;
  if (isHere || !(await mayLeave())) return;
  if (replace && extra === undefined && addressBar.stepsTo(address) === 1)
    return addressBar.go(-1).then(syncWithAddressBar);
  const kept = extra && keptExtras(extra);
  const known = currentPlace();
  const isPutRight = replace && !isChosen && place && known && subjectOf(place) === subjectOf(known);
  // What a page puts right before anybody has begun there depends on the same address.
  const { resolved, isPinned, displayed } = currentLookup();
  const isSameLookup = isPutRight && resolved !== undefined && !isPinned && displayed === addressBar.read();
  if (replace) addressBar.replace(address, kept);
  else addressBar.push(address, kept);
  if (replace && !isPutRight) addressBar.setNextVisit(undefined);
  setLookup(isSameLookup ? { displayed: address } : beginLookup(requested, address, context?.fetchCount));
  if (place && context) noteVisit(place, context, isChosen === true);
  syncWithAddressBar();
}

/** Out of several pages that are done with, to the one where they began: "back" leads into none of them again. */
export async function returnTo(name: RouteName) {
  const steps = addressBar.stepsTo(addressFor(name, none, context));
  if (!steps) return navigate(name, none, { replace: true });
  if (await mayLeave()) await addressBar.go(-steps).then(syncWithAddressBar);
}

/** Out of a page that is done with, to where the user came from. If that is the given list, it shows the same game period. */
export async function leaveFor(name: RouteName) {
  const query = currentPlace()?.query ?? none;
  if (!addressBar.canGoBack()) return navigate(name, { query }, { replace: true });
  await addressBar.go(-1).then(syncWithAddressBar);
  if (currentPlace()?.name === name) completeQuery(query);
}

/** Says in the address what the page has found out by itself. It is the same place, with all that is set there. */
export function completeQuery(query: Params) {
  const place = currentPlace();
  if (!place || Object.keys(query).every((key) => place.query[key] === query[key])) return;
  const displayed = addressOf(place.name, place.params, { ...place.query, ...query }, context);
  addressBar.correct(displayed);
  setLookup({ displayed });
  syncWithAddressBar();
  completed = { before: place.address, after: currentPlace()?.address };
}
