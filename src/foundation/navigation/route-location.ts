// Finds the page to which an address leads after all redirects, and the address of a page.

import { LOADING, pickScope, playedPeriodIds } from '../season/scope';
import { fillTemplate, matchPath, type Params, patternOf, splitAddress } from './address';
import { needsCompetitions, type RouteContext, type Visit } from './redirects';
import { isRouteName, type Route, type RouteName, routes } from './routes';

export interface RouteLocation extends Visit {
  name: RouteName;
  address: string;
  /** From the address, and from the route's `fixedParams`. */
  params: Params;
  query: Params;
}

const MAX_REDIRECTS = 5;

const table = Object.entries<Route>(routes).map(([name, route]) => ({
  name: name as RouteName,
  route,
  pattern: patternOf(route.path),
}));

export function routeOf(name: string): Route {
  if (!isRouteName(name)) throw new Error(`There is no route "${name}"`);
  return routes[name];
}

/** Inside a host app, there are no pages for sign-in and account. An unknown address leads to the start. */
function locationAt(address: string, isHosted: boolean): RouteLocation {
  const { path, query } = splitAddress(address);
  for (const { name, route, pattern } of table) {
    const params = !(isHosted && route.frame !== 'main') && matchPath(pattern, path);
    if (params) return { name, address, params: { ...route.fixedParams, ...params }, query };
  }
  return { name: 'index', address: '/', params: {}, query: {} };
}

/** Whether an address is that of a page for signed-in users, not of a mere redirect. */
export function isUserPage(address: string) {
  const { page, frame } = routeOf(locationAt(address, false).name);
  return page !== undefined && frame !== 'authentication';
}

/** Fills in competition and season if `params` lack them. Without a context, they stay placeholders. */
export function addressOf(name: string, params: Params, query: Params, context: RouteContext | undefined): string {
  const { path } = routeOf(name);
  const { competition = LOADING, season = LOADING } = params;
  const scope = context && pickScope(context.competitions, params, context.scope);
  const scopeParams = scope && {
    ...(competition === LOADING && { competition: scope.competitionUuid }),
    ...(season === LOADING && { season: scope.seasonUuid }),
  };
  return fillTemplate(path, { ...params, competition, season, ...scopeParams }, query);
}

/**
 * Removes what depends on the day: the current season, and the race for which a team is picked. A game keeps its season; a contest, and a
 * team that was opened to be read, keep their race.
 */
export function withoutToday(
  { name, params, query, address }: RouteLocation,
  { competitions, season }: RouteContext,
): string {
  const { period, slate, ...rest } = query;
  const isPicked = params.mode !== 'view' && season && period && playedPeriodIds(season).includes(period);
  if ((period && !isPicked) || params.gameType === 'contest') return address;
  const [newest] = competitions.find(({ uuid }) => uuid === params.competition)?.seasons ?? [];
  const isNewest = !params.gameUid && params.season === newest;
  return addressOf(name, isNewest ? { ...params, season: LOADING } : params, rest, undefined);
}

export function resolveAddress(address: string, context: RouteContext): RouteLocation {
  let location = locationAt(address, context.isHosted);
  for (let redirects = 0; redirects < MAX_REDIRECTS; redirects++) {
    const next = applyRules(location, context);
    if (!next) break;
    location = locationAt(next, context.isHosted);
  }
  return needsCompetitions(location.params, context) ? asPending(location) : location;
}

function asPending({ name, params, query }: RouteLocation): RouteLocation {
  const pendingParams = { ...params, competition: LOADING, season: LOADING };
  return { name, params: pendingParams, query, address: addressOf(name, pendingParams, query, undefined) };
}

function applyRules(location: RouteLocation, context: RouteContext): string | undefined {
  for (const rule of routeOf(location.name).rules) {
    const next = rule(location, context);
    if (typeof next === 'string') return next;
    if (next) return addressOf(next.name, next.params ?? {}, next.query ?? {}, context);
  }
  return undefined;
}

/** True while the page waits for the competitions: once they are loaded, its address is resolved again. */
export const isPending = ({ params }: RouteLocation) => params.competition === LOADING || params.season === LOADING;
