// An address says what it names. What it doesn't name, such as the season of "/", is looked up again whenever more is known, until
// somebody has tapped, typed or scrolled there.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { now } from '../shared/clock';
import { isPending, type Place, resolveAddress, routeOf } from './place';
import type { RouteContext } from './redirects';

interface Lookup {
  /** The address before the app added anything. */
  asked: string;
  /** Where that has led. */
  found?: string;
  /** What stands in the address bar: a page may have put it right since. */
  shown: string;
  /** When the place was opened. */
  since: number;
  /** How often the back end had told the competitions by then. */
  answers: number | undefined;
  /** Somebody has begun there, and stays where they are. */
  isOver: boolean;
  /** The page waits for what the back end says. False once it has answered, or was too slow. */
  isAsking?: boolean;
}

const lookups = createStore<Lookup>(() => beginLookup('', ''));

export const useLookup = <Value>(selector: (lookup: Lookup) => Value): Value => useStore(lookups, selector);
export const currentLookup = () => lookups.getState();
export const setLookup = (change: Partial<Lookup>) => lookups.setState(change);

export function beginLookup(asked: string, shown: string, answers?: number): Lookup {
  return { asked, shown, found: undefined, since: now(), answers, isOver: false, isAsking: undefined };
}

/** The place to which the address in the bar leads by now. */
export function lookUp(shown: string, context: RouteContext): Pick<Lookup, 'asked'> & { place: Place } {
  if (currentLookup().shown !== shown) setLookup(beginLookup(shown, shown, context.answers));
  const { asked, found, answers } = currentLookup();
  const known = { ...context, mayKnowMore: answers !== undefined && answers === context.answers };
  const next = resolveAddress(asked, known);
  const place = next.address === found ? resolveAddress(shown, known) : next;
  const right = isPending(place) ? shown : place.address;
  // Who has to log in first is led on by what was noted then: the next one may be somebody else.
  const isOfGame = routeOf(place.name).frame === 'main';
  setLookup(isOfGame ? { found: next.address, shown: right } : { asked: right, found: undefined, shown: right });
  return { asked, place };
}
