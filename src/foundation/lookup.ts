// An address says what it names. What it doesn't name, such as the season of "/", is looked up again whenever more is known, until
// somebody has tapped, typed or scrolled there, and on another visit: what the app has written into the address nobody has chosen.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { now } from '../shared/clock';
import { splitAddress } from './address';
import { addressBar, isSameVisit } from './address-bar';
import { isGuarded } from './leave-guard';
import { addressOf, isPending, type Place, resolveAddress, routeOf } from './place';
import type { RouteContext } from './redirects';
import { LOADING, playedPeriodIds } from './scope';

interface Lookup {
  /** The address before the app added anything. */
  requested: string;
  /** Where that has led. */
  resolved?: string;
  /** What stands in the address bar: a page may have put it right since. */
  displayed: string;
  /** When the place was opened. */
  since: number;
  /** How often the back end had told the competitions by then. */
  fetchCount: number | undefined;
  /** Somebody has begun there, and stays where they are. */
  isPinned: boolean;
  /** The page waits for what the back end says. False once it has answered, or was too slow. */
  isRefreshing?: boolean;
}

/** In milliseconds: for so long, a page waits for the back end to tell what is of today, where the cache may be old. */
export const REFRESH_TIMEOUT_MS = 3000;

const lookups = createStore<Lookup>(() => beginLookup('', ''));

export const useLookup = <Value>(selector: (lookup: Lookup) => Value): Value => useStore(lookups, selector);
export const currentLookup = () => lookups.getState();
export const setLookup = (change: Partial<Lookup>) => lookups.setState(change);

export function beginLookup(requested: string, displayed: string, fetchCount?: number): Lookup {
  return {
    requested,
    displayed,
    resolved: undefined,
    since: now(),
    fetchCount,
    isPinned: false,
    isRefreshing: undefined,
  };
}

/** The place to which the address in the bar leads by now. */
export function lookUp(shown: string, context: RouteContext): Pick<Lookup, 'requested'> & { place: Place } {
  if (currentLookup().displayed !== shown) setLookup(beginLookup(requestedOnReturn(shown), shown, context.fetchCount));
  const { requested, resolved, fetchCount } = currentLookup();
  const known = { ...context, mayBeOutdated: fetchCount !== undefined && fetchCount === context.fetchCount };
  const next = resolveAddress(requested, known);
  const place = next.address === resolved ? resolveAddress(shown, known) : next;
  const right = isPending(place) ? shown : place.address;
  // Who has to log in first is led on by what was noted then: the next one may be somebody else.
  const isOfGame = routeOf(place.name).frame === 'main';
  setLookup(
    isOfGame
      ? { resolved: next.address, displayed: right }
      : { requested: right, resolved: undefined, displayed: right },
  );
  return { requested, place };
}

function requestedOnReturn(shown: string): string {
  const nextVisit = addressBar.nextVisit();
  if (!nextVisit) return shown;
  const isKept = nextVisit.isUnsaved || (nextVisit.isRight && isSameVisit(nextVisit));
  addressBar.setNextVisit({ ...nextVisit, seenAt: Date.now(), isRight: isKept, isUnsaved: false });
  return isKept ? shown : nextVisit.address;
}

/** Keeps with the place where it leads on another visit. With `isChosen`, the user wants the game period that it names. */
export function noteVisit(
  place: Place,
  context: RouteContext,
  isChosen = 'period' in splitAddress(currentLookup().requested).query,
) {
  const { isCurrent: isRight = false } = context;
  const nextVisit = addressBar.nextVisit();
  if (routeOf(place.name).frame !== 'main') return nextVisit && addressBar.setNextVisit(undefined); // who logs in next begins anew
  if (isPending(place) || (nextVisit && (nextVisit.isRight || !isRight))) return;
  const address = nextVisit?.address ?? (isChosen ? place.address : ofToday(place, context));
  addressBar.setNextVisit({ address, seenAt: Date.now(), isRight });
}

/** Whoever comes back on another day finds the place as if they had opened it, unless something there isn't saved. */
export function beginNextVisit(): boolean {
  const nextVisit = addressBar.nextVisit();
  if (!nextVisit || isSameVisit(nextVisit)) return false;
  addressBar.setNextVisit({ ...nextVisit, seenAt: Date.now(), isRight: isGuarded() });
  setLookup(beginLookup('', ''));
  return true;
}

/**
 * Leaves open what is of today, so that it is of today whenever it is looked up. A game stays in its season, a contest in its period, and
 * a team that was opened to be read in the race that it has taken part in.
 */
function ofToday({ name, params, query, address }: Place, { competitions, season }: RouteContext): string {
  const { period, slate, ...rest } = query;
  const isPicked = params.mode !== 'view' && season && period && playedPeriodIds(season).includes(period);
  if ((period && !isPicked) || params.gameType === 'contest') return address;
  const [newest] = competitions.find(({ uuid }) => uuid === params.competition)?.seasons ?? [];
  const isNewest = !params.gameUid && params.season === newest;
  return addressOf(name, isNewest ? { ...params, season: LOADING } : params, rest, undefined);
}
