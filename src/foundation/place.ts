// Which place an address leads to, once every rule on the way has had its say; and the address of a place.
import { fillTemplate, matchPath, type Params, patternOf, splitAddress } from './address';
import { needsCompetitions, type RouteContext, type Visit } from './redirects';
import { isRouteName, type Route, type RouteName, routes } from './routes';
import { LOADING, pickScope } from './scope';

export interface Place extends Visit {
  name: RouteName;
  address: string;
  /** From the address, and what the route itself says. */
  params: Params;
  query: Params;
}

const MOST_REDIRECTS = 5;

const table = Object.entries<Route>(routes).map(([name, route]) => ({
  name: name as RouteName,
  route,
  pattern: patternOf(route.path),
}));

/** A name that no route has is a fault of the program. */
export function routeOf(name: string): Route {
  if (!isRouteName(name)) throw new Error(`There is no route "${name}"`);
  return routes[name];
}

/** The app that runs inside another one has neither sign-in nor account. An unknown address leads to the start. */
function placeAt(address: string, isHosted: boolean): Place {
  const { path, query } = splitAddress(address);
  for (const { name, route, pattern } of table) {
    const params = !(isHosted && route.frame !== 'main') && matchPath(pattern, path);
    if (params) return { name, address, params: { ...route.given, ...params }, query };
  }
  return { name: 'index', address: '/', params: {}, query: {} };
}

/** Whether an address names a page for who is signed in, rather than the way to one. */
export function isUserPage(address: string) {
  const { page, frame } = routeOf(placeAt(address, false).name);
  return page !== undefined && frame !== 'authentication';
}

/** Competition and season follow from what is known when nobody names them. Without a context, they stay open. */
export function addressOf(name: string, params: Params, query: Params, context: RouteContext | undefined): string {
  const { path } = routeOf(name);
  const { competition = LOADING, season = LOADING } = params;
  const scope = context && pickScope(context.competitions, params, context.scope);
  const known = scope && {
    ...(competition === LOADING && { competition: scope.competitionUuid }),
    ...(season === LOADING && { season: scope.seasonUuid }),
  };
  return fillTemplate(path, { ...params, competition, season, ...known }, query);
}

/**
 * Leaves open what is of today: the season, and the race for which a team is picked. A game stays in its season, and a contest, or a team
 * that was opened to be read, in its race.
 */
export function withoutToday(address: string): string {
  const { name, params, query } = placeAt(address, false);
  if (params.mode === 'view' || params.gameType === 'contest') return address;
  const { period: _, slate: __, ...rest } = query;
  return addressOf(name, params.gameUid ? params : { ...params, season: LOADING }, rest, undefined);
}

export function resolveAddress(address: string, context: RouteContext): Place {
  let place = placeAt(address, context.isHosted);
  for (let redirects = 0; redirects < MOST_REDIRECTS; redirects++) {
    const next = applyRules(place, context);
    if (!next) break;
    place = placeAt(next, context.isHosted);
  }
  return needsCompetitions(place.params, context) ? untilKnown(place) : place;
}

function untilKnown({ name, params, query }: Place): Place {
  const open = { ...params, competition: LOADING, season: LOADING };
  return { name, params: open, query, address: addressOf(name, open, query, undefined) };
}

function applyRules(place: Place, context: RouteContext): string | undefined {
  for (const rule of routeOf(place.name).rules) {
    const next = rule(place, context);
    if (typeof next === 'string') return next;
    if (next) return addressOf(next.name, next.params ?? {}, next.query ?? {}, context);
  }
  return undefined;
}

/** A place that waits for the competitions: it is resolved again from the same address when they are there. */
export const isPending = ({ params }: Place) => params.competition === LOADING || params.season === LOADING;
