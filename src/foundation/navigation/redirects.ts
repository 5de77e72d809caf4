// Redirects addresses, such as from a page of the game to the sign-in page.
import type { SeasonScope } from '../../data/remote';
import type { Competition } from '../../models/competition';
import type { Season } from '../../models/season';
import { knowsScope, LOADING, openPeriodId, pickScope } from '../season/scope';
import type { Params } from './address';
import type { WaitingPage } from './after-sign-in';

export interface Visit {
  name: string;
  params: Params;
  query: Params;
}

export interface RouteContext {
  isSignedIn: boolean;
  /** The user can play only once the account is verified. */
  needsVerification?: boolean;
  /** The app runs inside another one, which signs its users in. */
  isHosted: boolean;
  /** Such as "verified". Undefined until the account service has answered, and on all pages but the withdrawal. */
  accountStatus?: string;
  /** Empty until the cache or the back end has answered. */
  competitions: readonly Pick<Competition, 'uuid' | 'seasons'>[];
  /** How often the back end has sent the competitions. */
  fetchCount?: number;
  /** The back end hasn't sent the competitions since the address was opened, which may name a new one. */
  mayBeOutdated?: boolean;
  /** The competitions and the season are fetched, and no refetch is running or has failed. */
  isCurrent?: boolean;
  /** The competition and season of the last page. */
  scope?: SeasonScope;
  season?: Season;
  /** The route behind "/". */
  startName: string;
  /** Opens instead of "/" after the sign-in. */
  waitingPage?: WaitingPage;
}

/** The route or address to redirect to, if any. */
export type Rule = (visit: Visit, context: RouteContext) => (Pick<Visit, 'name'> & Partial<Visit>) | string | undefined;

export const signedIn: Rule = (_, { isSignedIn, isHosted }) => (isSignedIn || isHosted ? undefined : { name: 'login' });

/** For the game's own pages: redirects to the sign-in, or to the verification if playing needs it. */
export const readyToPlay: Rule = (visit, context) =>
  signedIn(visit, context) ?? (context.needsVerification ? { name: 'zk/get-verified' } : undefined);

export const signedOut: Rule = (_, { isSignedIn }) => (isSignedIn ? { name: 'index' } : undefined);

export const toStartPage: Rule = (_, { startName, waitingPage }) => waitingPage?.address ?? { name: startName };

/** Whether the address names an unknown competition or season that may be new. */
export const needsCompetitions = (params: Params, { competitions, mayBeOutdated }: RouteContext) =>
  mayBeOutdated === true && !knowsScope(competitions, params);

/** Replaces an unknown competition or season by a known one. */
export const inSeason: Rule = ({ name, params, query }, context) => {
  if (needsCompetitions(params, context)) return undefined;
  const scope = pickScope(context.competitions, params, context.scope);
  const { competitionUuid: competition = LOADING, seasonUuid: season = LOADING } = scope ?? {};
  const isRight = params.competition === competition && params.season === season;
  return isRight ? undefined : { name, params: { ...params, competition, season }, query };
};

/** Redirects to a route with more parameters. Those in the address override `defaults`. */
export const redirectTo =
  (name: string, defaults: Params): Rule =>
  ({ params }) => ({ name, params: { ...defaults, ...params } });

const listQuery = ['period', 'slate'];

/** Removes all from the query but the game period and its day (`slate`). */
export const onlyListQuery: Rule = ({ name, params, query }) => {
  const kept = Object.entries(query).filter(([key]) => listQuery.includes(key));
  return kept.length < Object.keys(query).length ? { name, params, query: Object.fromEntries(kept) } : undefined;
};

/** Without a period, a list of teams is about the open one. It then keeps a day (`slate`) only while the season is locked. */
export const inPeriod: Rule = ({ name, params, query }, { season }) => {
  const isOfSeason = season?.competitionUuid === params.competition && season?.uuid === params.season;
  if (query.period || !season || !isOfSeason) return undefined;
  const period = openPeriodId(season);
  return { name, params, query: season.isLocked ? { ...query, period } : { period } };
};

export const verified: Rule = (_, { accountStatus = 'verified' }) =>
  accountStatus === 'verified' ? undefined : { name: 'zk/get-verified' };

/** The route for each kind of entry that a push message may be about. */
const entryRoutes: Params = {
  team: 'teams/team/edit',
  lineup: 'lineups/lineup/edit',
  pick: 'picks',
  prediction: 'predictions',
};

/**
 * The route that a push message opens, in the newest season, or undefined if it is about nothing known. Without a known competition,
 * the current one is assumed.
 */
export function messageTarget(data: Params, { competitions, scope, mayBeOutdated }: Partial<RouteContext> = {}) {
  const { competition_uuid, item_type = '', item_id = '' } = data;
  const find = (wanted?: string) => competitions?.find(({ uuid }) => uuid === wanted);
  const knownCompetition =
    find(competition_uuid) ?? (mayBeOutdated && competition_uuid ? undefined : find(scope?.competitionUuid));
  const competition = knownCompetition?.uuid ?? (mayBeOutdated ? competition_uuid : undefined);
  const season: Params = competition ? { competition, season: knownCompetition?.seasons[0] ?? LOADING } : {};
  if (item_type === 'league' && item_id)
    return { name: 'lobby/game', params: { ...season, lobbyType: 'leagues', gameType: 'league', gameUid: item_id } };
  const name = Object.hasOwn(entryRoutes, item_type) ? entryRoutes[item_type] : undefined;
  return name && /^[1-9]\d*$/.test(item_id) ? { name, params: { ...season, slot: item_id } } : undefined;
}

export const toMessageTarget: Rule = ({ query }, context) => messageTarget(query, context);
