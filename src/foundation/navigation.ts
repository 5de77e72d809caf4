// Where the user is, and how to get elsewhere: `useParams()`, `navigate('lobby/game', { params: { gameUid } })`.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { closeTopOverlay } from '../ui/kit/overlays';
import type { Params } from './address';
import { createAddressBar } from './address-bar';
import { appSettings } from './app-settings';
import { isGuarded, mayLeave } from './leave-guard';
import { addressOf, isPending, type Place, resolveAddress } from './place';
import type { RouteContext } from './redirects';
import type { RouteName } from './routes';

export interface Target {
  /** What isn't given stays as it is at the current place. */
  params?: Params;
  query?: Params;
  /** Plain data for the next page. It is there again after "back" and after a reload. */
  extra?: unknown;
}

interface Navigation {
  /** Nothing until it is known who is signed in. */
  place: Place | undefined;
  extra: unknown;
}

const navigation = createStore<Navigation>(() => ({ place: undefined, extra: undefined }));
const bar = createAddressBar(appSettings.get('urlStrategy', 'text', 'hash'));
let context: RouteContext | undefined;

/** Follows the address bar, and puts right what stands there. */
function settle() {
  if (!context) return;
  const asked = bar.read();
  const place = resolveAddress(asked, context);
  if (place.address !== asked && !isPending(place)) bar.correct(place.address);
  const extra = bar.extra();
  const known = navigation.getState();
  if (place.address !== known.place?.address) navigation.setState({ place, extra });
  else if (extra !== known.extra) navigation.setState({ extra });
}

/** The rules look again whenever something changes that they depend on: who signs out is at the log-in page at once. */
export function setRouteContext(next: RouteContext) {
  context = next;
  settle();
}

/** For event handlers; a view follows the place with `usePlace`. */
export const currentPlace = () => navigation.getState().place;
export const currentExtra = () => navigation.getState().extra;

export const usePlace = <Value>(selector: (place: Place | undefined) => Value): Value =>
  useStore(navigation, ({ place }) => selector(place));

const none: Params = {};

/** What the address and the route say to a page, as `const { gameUid } = useParams()`. */
export const useParams = () => usePlace((place) => place?.params ?? none);
export const useQuery = () => usePlace((place) => place?.query ?? none);

/** What `navigate` or `setExtra` gave this place. */
export const useExtra = () => useStore(navigation, ({ extra }) => extra);

/** For what the user has set on a page, such as its filters: "back" finds them again, as it does after a reload. */
export function setExtra(extra: unknown) {
  bar.replace(bar.read(), extra);
  settle();
}

const addressFor = (name: RouteName, { params, query }: Target) =>
  addressOf(name, { ...currentPlace()?.params, ...params }, query ?? none, context);

/** For a link, as `<a href={useHref('leaderboards')}>`. */
export const useHref = (name: RouteName, target: Target = none) =>
  useStore(navigation, () => bar.href(addressFor(name, target)));

export async function navigate(name: RouteName, { extra, ...target }: Target = {}, { replace = false } = {}) {
  const asked = addressFor(name, target);
  const place = context && resolveAddress(asked, context);
  const address = place && !isPending(place) ? place.address : asked;
  const isHere = address === bar.read() && extra === undefined;
  if (isHere || !(await mayLeave())) return;
  if (replace) bar.replace(address, extra);
  else bar.push(address, extra);
  settle();
}

/** To the place that the user came from; to the given one when the app was opened here. */
export const goBack = (otherwise: RouteName) =>
  bar.canGoBack() ? history.back() : void navigate(otherwise, {}, { replace: true });

/** To be called once, when the app starts. */
export function startNavigation() {
  let arrived: (() => void) | undefined;
  const step = (steps: number) =>
    new Promise<void>((done) => {
      arrived = done;
      history.go(steps);
    });

  bar.listen(async (steps) => {
    // What lies over the page is what "back" is about.
    if (!arrived && steps < 0 && closeTopOverlay()) return void step(-steps);
    if (arrived || !steps || !isGuarded()) {
      arrived?.();
      arrived = undefined;
      return settle();
    }
    await step(-steps); // the question is asked where the user was
    if (await mayLeave()) await step(steps);
  });
}
