// Where the user is, and how to get elsewhere: `useParams()`, `navigate('lobby/game', { params: { gameUid } })`.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { ignoreSecondTap, isNewToThumb, noteNewView } from '../ui/kit/double-tap';
import { closeOverlaysOfPage, goBackInTopOverlay, hasOpenOverlay, watchOverlays } from '../ui/kit/overlays';
import { type Params, splitAddress } from './address';
import { createAddressBar } from './address-bar';
import { appSettings } from './app-settings';
import { keepVisit, visitOf } from './interrupted-visit';
import { askedHere, currentInvitation, endInvitation, forgetInvitation, keepInvitation } from './invitation';
import { isGuarded, mayLeave } from './leave-guard';
import { addressOf, isPending, isUserPage, type Place, resolveAddress, routeOf } from './place';
import type { RouteContext } from './redirects';
import { type RouteName, routes } from './routes';
import { currentSession, onSessionChange } from './session';
import { currentStepBack, watchStepBack } from './step-back';

export interface Target {
  /** What isn't given stays as it is at the current place. */
  params?: Params;
  query?: Params;
  /** What is set on the next page from the start, as `browse.with({ prized: true })`. */
  extra?: Extras;
}

/** What is set on a page, by name. */
type Extras = Readonly<Record<string, unknown>>;

interface KeptExtras {
  userId: string | null | undefined;
  values: Extras;
}

interface Navigation {
  /** Nothing until it is known who is signed in. */
  place: Place | undefined;
  extras: Extras;
}

const none: Params = {};
const navigation = createStore<Navigation>(() => ({ place: undefined, extras: none }));
const bar = createAddressBar(appSettings.get('urlStrategy', 'text', 'hash'));
let context: RouteContext | undefined;

const kept = (values: Extras): KeptExtras => ({ userId: currentSession()?.userId, values });

/** What somebody has set who signed out since is no business of the next one. */
function ownExtras(): Extras {
  const found = bar.extra() as KeptExtras | undefined;
  if (!found || found.userId === currentSession()?.userId) return found?.values ?? none;
  bar.replace(bar.read());
  return none;
}

/** Follows the address bar, and puts right what stands there. */
function settle() {
  if (!context) return;
  const asked = bar.read();
  const place = resolveAddress(asked, context);
  if (place.address !== asked && !isPending(place)) bar.correct(place.address);
  resumeVisit(place);
  const extras = ownExtras();
  const known = navigation.getState();
  noteInvitation(asked, place, known.place, context);
  if (context.invitation && frameOf(place) !== 'authentication' && !isPending(place)) {
    if (context.invitation === currentInvitation()) endInvitation(context.invitation);
    context = { ...context, invitation: undefined };
  }
  if (known.place && subjectOf(place) !== subjectOf(known.place)) {
    noteNewView();
    closeOverlaysOfPage();
  }
  if (place.address !== known.place?.address) navigation.setState({ place, extras });
  else if (extras !== known.extras) navigation.setState({ extras });
}

/** What lies over a page is about this: another game or team has a page of its own, another filter of a list hasn't. */
const subjectOf = ({ name, params: { gameUid, slot } }: Place) => [routeOf(name).page, gameUid, slot].join(' ');

const frameOf = ({ name }: Place) => routeOf(name).frame;

/** Who comes by a link, a bookmark or a push message finds it after the log-in. What a user saw who has just left isn't meant for the next one. */
function noteInvitation(asked: string, place: Place, earlier: Place | undefined, known: RouteContext) {
  if (place.name !== 'login' || (earlier && frameOf(earlier) !== 'authentication')) return;
  const { name } = resolveAddress(asked, { ...known, isSignedIn: true });
  const isMessage = splitAddress(asked).path === routes['push-message'].path;
  const isForAllTabs = isMessage || name === 'lobby/game' || name === 'my-games/game';
  if (isForAllTabs || isUserPage(asked)) keepInvitation(asked, { isForAllTabs });
}

onSessionChange((session, earlier) => {
  if (session?.userId) return keepVisit(visitOf(session.userId));
  if (!earlier?.userId) return;
  // Who has excluded themselves isn't asked to log in again.
  if (session?.isClosed || session?.isSuspended)
    bar.replace(addressOf(session.isClosed ? 'zk/account-closed' : 'zk/account-suspended', none, none, context));
  const { place, extras } = navigation.getState();
  const isInterrupted = session?.isEnded && place && frameOf(place) !== 'authentication';
  keepVisit(isInterrupted ? { userId: earlier.userId, address: place.address, extras } : undefined);
});

/** What was set there comes back with the place. */
function resumeVisit({ address }: Place) {
  const visit = context?.isSignedIn && visitOf(currentSession()?.userId);
  if (!visit || visit.address !== address) return;
  bar.replace(address, kept(visit.extras));
  keepVisit(undefined);
}

/** The rules look again whenever something changes that they depend on: who signs out is at the log-in page at once. */
export function setRouteContext(next: RouteContext) {
  const isLogIn = next.isSignedIn && context?.isSignedIn === false;
  if (context?.isSignedIn && !next.isSignedIn) forgetInvitation();
  const invitation = isLogIn
    ? (askedHere() ?? visitOf(currentSession()?.userId)?.address ?? currentInvitation())
    : context?.invitation;
  context = { ...next, invitation };
  settle();
}

/** For event handlers; a view follows the place with `usePlace`. */
export const currentPlace = () => navigation.getState().place;

/** For what ends later: whether the user is still at the place of now. */
export function notePlace(): () => boolean {
  const address = currentPlace()?.address;
  return () => currentPlace()?.address === address;
}

export const usePlace = <Value>(selector: (place: Place | undefined) => Value): Value =>
  useStore(navigation, ({ place }) => selector(place));

/** What the address and the route say to a page, as `const { gameUid } = useParams()`. */
export const useParams = () => usePlace((place) => place?.params ?? none);
export const useQuery = () => usePlace((place) => place?.query ?? none);

/**
 * Something that the user sets on a page, such as its filters: "back" finds it again, as does a reload. It is plain data, and
 * browsers keep it for long: give it another name when its type changes.
 */
export const pageExtra = <Value>(name: string, initial: Value) => ({
  initial,
  name,
  /** For `navigate`. */
  with: (value: Value): Extras => ({ [name]: value }),
});
export type PageExtra<Value> = ReturnType<typeof pageExtra<Value>>;

const valueIn = <Value>(extras: Extras, { name, initial }: PageExtra<Value>) =>
  Object.hasOwn(extras, name) ? (extras[name] as Value) : initial;

/** A view is drawn again only when this one changes. */
export const useExtra = <Value>(extra: PageExtra<Value>): Value =>
  useStore(navigation, ({ extras }) => valueIn(extras, extra));
export const currentExtra = <Value>(extra: PageExtra<Value>): Value => valueIn(navigation.getState().extras, extra);

/** May be called as often as a slider moves. */
export function setExtra<Value>(extra: PageExtra<Value>, value: Value) {
  const extras = { ...navigation.getState().extras, ...extra.with(value) };
  bar.setExtra(kept(extras));
  navigation.setState({ extras });
}

/** For what opens within a page, such as its search: "back" closes it, and finds it again when it was left open. */
export function openExtra<Value>(extra: PageExtra<Value>, value: Value) {
  const extras = { ...navigation.getState().extras, ...extra.with(value) };
  bar.push(bar.read(), kept(extras), { keepsScroll: true });
  navigation.setState({ extras });
}
export const closeExtra = <Value>(extra: PageExtra<Value>) =>
  bar.canGoBack() ? bar.goBack() : setExtra(extra, extra.initial);

const addressFor = (name: RouteName, { params, query }: Target) =>
  addressOf(name, { ...currentPlace()?.params, ...params }, query ?? none, context);

/** For a link, as `<a href={useHref('leaderboards')}>`. */
export const useHref = (name: RouteName, target: Target = none) =>
  useStore(navigation, () => bar.href(addressFor(name, target)));

/** With `replace`, the current place goes from the way back; nobody finds the same place there twice. */
export async function navigate(name: RouteName, { extra, ...target }: Target = {}, { replace = false } = {}) {
  const asked = addressFor(name, target);
  const place = context && resolveAddress(asked, context);
  const address = place && !isPending(place) ? place.address : asked;
  const isHere = address === bar.read() && extra === undefined;
  if (isHere || !(await mayLeave())) return;
  if (replace && extra === undefined && bar.stepsTo(address) === 1) return step(-1);
  if (replace) bar.replace(address, extra && kept(extra));
  else bar.push(address, extra && kept(extra));
  settle();
}

/** Out of several pages that are done with, to the one where they began: "back" leads into none of them again. */
export async function returnTo(name: RouteName) {
  const steps = bar.stepsTo(addressFor(name, none));
  if (!steps) return navigate(name, none, { replace: true });
  if (await mayLeave()) await step(-steps);
}

/** Says in the address what the page has found out by itself. It is the same place, with all that is set there. */
export function completeQuery(query: Params) {
  const place = currentPlace();
  if (!place || Object.keys(query).every((key) => place.query[key] === query[key])) return;
  bar.correct(addressOf(place.name, place.params, { ...place.query, ...query }, context));
  settle();
}

/** To the place that the user came from; to the given one when the app was opened here. A page's own steps come first. */
export function goBack(otherwise: RouteName, target?: Target) {
  if (bar.canGoBack()) return bar.goBack();
  const takeStepBack = currentStepBack() ?? (() => void navigate(otherwise, target, { replace: true }));
  takeStepBack();
}

let arrived: (() => void) | undefined;
/** Since when "back" has the user asked whether the page may be left. */
let askedAt: number | undefined;

/** Through the browser's list without asking anybody. */
const step = (steps: number) =>
  new Promise<void>((done) => {
    arrived = done;
    bar.write();
    history.go(steps);
  });

/** To be called once, when the app starts. */
export function startNavigation() {
  // Until a step is taken back, the browser stands at an earlier place: one more after that would cut off this one.
  watchOverlays(() => hasOpenOverlay() && !arrived && bar.holdBack());
  watchStepBack(bar.holdBack);
  addEventListener('click', ignoreSecondTap, { capture: true });
  bar.listen(async (steps, isFirst) => {
    // What lies over the page is what "back" is about, then its own steps.
    if (!arrived && steps < 0) {
      const comeBack = async () => (isFirst ? bar.holdBack() : step(-steps));
      const stepBack = currentStepBack();
      if (hasOpenOverlay()) {
        if (!isFirst) void comeBack();
        const isSecondTap = askedAt !== undefined && isNewToThumb(askedAt); // is no answer to what the first has brought up
        if (!isSecondTap) goBackInTopOverlay();
        if (isFirst && (hasOpenOverlay() || stepBack)) bar.holdBack();
        return;
      }
      if (stepBack) return void comeBack().then(stepBack); // what it sets on the page is kept with the page
      if (isFirst) history.back(); // out of the app
    }
    const staysOnPage = bar.read() === currentPlace()?.address;
    if (arrived || !steps || staysOnPage || !isGuarded()) {
      arrived?.();
      arrived = undefined;
      return settle();
    }
    await step(-steps); // the question is asked where the user was
    askedAt = performance.now();
    const isSure = await mayLeave();
    askedAt = undefined;
    if (!isSure) return;
    bar.write(); // what was given up with the page must not come back with it
    await step(steps);
  });
}
