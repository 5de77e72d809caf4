// Every address of the app: its name, its page, the frame around it, and the rules that may lead elsewhere.
import type { Params } from './address';
import {
  inPeriod,
  inSeason,
  onlyListQuery,
  type Rule,
  readyToPlay,
  redirectTo,
  signedIn,
  signedOut,
  toMessageTarget,
  toStartPage,
  verified,
} from './redirects';

/**
 * One page may serve several routes: `picks` shows both picks and predictions, told apart by the
 * `rosterType` in their fixed parameters.
 */
export type PageName =
  | 'authentication'
  | 'verify-email'
  | 'barred-account'
  | 'transactions'
  | 'withdraw'
  | 'get-verified'
  | 'document'
  | 'home-address'
  | 'identity'
  | 'account-settings'
  | 'change-password'
  | 'close-account'
  | 'devices'
  | 'suspend-account'
  | 'account-push-notifications'
  | 'push-notifications'
  | 'lobby'
  | 'my-games'
  | 'game'
  | 'portfolio'
  | 'quick-swap'
  | 'rosters'
  | 'picks'
  | 'roster-editor'
  | 'gameplay';

/**
 * The frame also decides who can reach a route: inside a host app, only routes in `main` are
 * matched, and `isUserPage` is false for those in `authentication`.
 */
export type FrameName = 'authentication' | 'account' | 'main';
/**
 * `useRosterPeriod` treats `lineup` as days of a weekend, and any other value like `team`.
 */
export type RosterType = 'team' | 'lineup' | 'pick' | 'prediction';
/**
 * Besides the look of an editor, the mode affects its address: `withoutToday` keeps the period of
 * a team opened with `view`, but may drop it for the other two.
 */
export type EditMode = 'create' | 'edit' | 'view';

export interface Route {
  /**
   * A segment such as `:slot` becomes a parameter, and a pattern in brackets limits what it
   * matches.
   */
  path: string;
  frame: FrameName;
  /**
   * Run in order until one returns an address or a route name; the target's own rules then start
   * from the first. A rule must return nothing for an address that it has already put right, or it
   * uses up the limit of five redirects.
   */
  rules: readonly Rule[];
  /** A route without a page always redirects. */
  page?: PageName;
  /** The page's parameters besides those in the address. */
  fixedParams?: Params;
  /** The page needs its lower edge for itself. */
  hidesBottomBar?: boolean;
}

type Row = Omit<Route, 'frame'>;

const authentication = (path: string, page: PageName, ...rules: Rule[]) =>
  ({ path, page, rules, frame: 'authentication' }) satisfies Route;

/**
 * `signedIn` comes before the route's own rules, so `verified` on the withdrawal page is reached
 * only by users whom it lets through.
 */
const account = (path: string, page: PageName, ...rules: Rule[]) =>
  ({ path: `/tessary/${path}`, page, rules: [signedIn, ...rules], frame: 'account' }) satisfies Route;

/**
 * The order of the spread matters: `rules` in a row replace the default ones as a whole, so a row
 * that sets them must repeat `readyToPlay` and `inSeason` if it needs them. Path and frame come
 * last and can't be overridden.
 */
const main = (path: string, row: Partial<Row>) =>
  ({ rules: [readyToPlay, inSeason], ...row, path: `/:competition/:season/${path}`, frame: 'main' }) satisfies Route;

/**
 * `Object.fromEntries` loses the literal keys, and the cast brings them back for `RouteName`. It
 * isn't checked against the rows: a name in the type without a row would compile, and then be
 * missing at run time.
 */
const rowsByName = <Name extends string>(rows: [Name, Route][]) => Object.fromEntries(rows) as Record<Name, Route>;

/**
 * Builds one route for each mode: `editors('teams', 'teams', 'team')` gives `teams/team/edit` with
 * the path `/:competition/:season/teams/team/:slot([1-9][0-9]*)/edit`. Slots count from 1, so 0 or
 * `two` doesn't match.
 */
function editors<Parent extends string, Type extends 'team' | 'lineup'>(parent: Parent, path: string, type: Type) {
  const modes: EditMode[] = ['create', 'edit', 'view'];
  return rowsByName(
    modes.map((mode): [`${Parent}/${Type}/${EditMode}`, Route] => [
      `${parent}/${type}/${mode}`,
      main(`${path}/${type}/:slot([1-9][0-9]*)/${mode}`, {
        page: 'roster-editor',
        fixedParams: { rosterType: type, mode },
        hidesBottomBar: true,
      }),
    ]),
  );
}

/** A game and what can be done with it, under the list where it was found. */
function games<List extends string>(list: List, path: string) {
  const gamePath = `${path}/:gameType(league|contest)/:gameUid`;
  // Viewing a game leaves the bottom bar in place; creating and editing hide it.
  const page = (pagePath: string, mode: EditMode) =>
    main(pagePath, { page: 'game', fixedParams: { mode }, hidesBottomBar: mode !== 'view' });
  // Ten routes for each list: four for games, and three editors each for teams and lineups.
  // `create` starts from the list alone, while `game/create` also has the type and id of a game in
  // its address.
  return {
    ...rowsByName<`${List}/game` | `${List}/game/edit` | `${List}/game/create` | `${List}/create`>([
      [`${list}/game`, page(gamePath, 'view')],
      [`${list}/game/edit`, page(`${gamePath}/edit`, 'edit')],
      [`${list}/game/create`, page(`${gamePath}/create-game`, 'create')],
      [`${list}/create`, page(`${path}/create-game`, 'create')],
    ]),
    ...editors(`${list}/game`, gamePath, 'team'),
    ...editors(`${list}/game`, gamePath, 'lineup'),
  };
}

/**
 * Repeats the default rules, since `main` would otherwise drop them, and adds two for the query.
 * Together they turn `lineups?x=1&slate=s` into `lineups?period=p7` if p7 is the open period, but
 * leave `lineups?period=p1` alone.
 */
const rosters = (path: string, page: PageName, rosterType: RosterType) =>
  main(path, { page, fixedParams: { rosterType }, rules: [readyToPlay, inSeason, onlyListQuery, inPeriod] });

/**
 * Unlike the path of "my games", this one also accepts the singular `league` and `contest`.
 */
const lobbyPath = 'lobby/:lobbyType(all|leagues|contests|league|contest)';
const myGamesPath = 'my-games/:lobbyType(all|leagues|contests)';
const myGamesByStatusPath = `${myGamesPath}/:gameStatus(upcoming|started|finished)`;

/**
 * Addresses are matched from top to bottom and the first match wins, so a new pattern must not
 * catch addresses meant for a route below it. Rules refer to routes by key, as in `login` or
 * `lobby/game`; renaming a key leaves the address as it is, but breaks those references.
 * `satisfies` checks the rows yet keeps the literal keys, which a type annotation would widen to
 * `string`.
 */
export const routes = {
  'reset-password': authentication('/reset-password/:token', 'authentication'),
  'verify-email': authentication('/verify-email/:token', 'verify-email'),
  authentication: { path: '/authentication', frame: 'authentication', rules: [() => ({ name: 'login' })] },
  login: authentication('/authentication/login', 'authentication', signedOut),
  signup: authentication('/authentication/signup', 'authentication', signedOut),
  'forgot-password': authentication('/authentication/forgot-password', 'authentication'),

  'zk/account-closed': authentication('/tessary/account-closed', 'barred-account'),
  'zk/account-suspended': authentication('/tessary/account-suspended', 'barred-account'),

  'zk/transactions': account('transactions', 'transactions'),
  'zk/withdraw': account('withdraw', 'withdraw', verified),
  'zk/get-verified': account('get-verified', 'get-verified'),
  'zk/get-verified/document': account('get-verified/document/:documentType(selfie|identity|address)', 'document'),
  'zk/get-verified/home-address': account('get-verified/home-address', 'home-address'),
  'zk/get-verified/identity': account('get-verified/identity', 'identity'),
  'zk/settings': account('settings', 'account-settings'),
  'zk/settings/change-password': account('settings/change-password', 'change-password'),
  'zk/settings/close-account': account('settings/close-account', 'close-account'),
  'zk/settings/devices': account('settings/devices', 'devices'),
  'zk/settings/push-notifications': account('settings/push-notifications', 'account-push-notifications'),
  'zk/settings/suspend-account': account('settings/suspend-account', 'suspend-account'),

  'index-lobby': main('lobby', { rules: [readyToPlay, redirectTo('lobby', { lobbyType: 'all' })] }),
  lobby: main(lobbyPath, { page: 'lobby' }),
  ...games('lobby', lobbyPath),
  'index-my-games': main('my-games', {
    rules: [readyToPlay, redirectTo('my-games', { lobbyType: 'all', gameStatus: 'upcoming' })],
  }),
  'index-my-games/type': main(myGamesPath, {
    rules: [readyToPlay, redirectTo('my-games', { gameStatus: 'upcoming' })],
  }),
  'my-games': main(myGamesByStatusPath, { page: 'my-games' }),
  ...games('my-games', myGamesByStatusPath),

  'create-game': main('create-game', { page: 'game', fixedParams: { mode: 'create' }, hidesBottomBar: true }),
  portfolio: main('portfolio', { page: 'portfolio' }),
  'quick-swap': main('portfolio/quick-swap', { page: 'quick-swap', hidesBottomBar: true }),
  teams: rosters('teams', 'rosters', 'team'),
  ...editors('teams', 'teams', 'team'),
  lineups: rosters('lineups', 'rosters', 'lineup'),
  ...editors('lineups', 'lineups', 'lineup'),
  picks: rosters('picks', 'picks', 'pick'),
  predictions: rosters('predictions', 'picks', 'prediction'),
  gameplay: main('gameplay', { page: 'gameplay' }),
  leaderboards: main('leaderboards', { page: 'gameplay' }),

  'settings/push-notifications': {
    path: '/settings/push-notifications',
    page: 'push-notifications',
    frame: 'main',
    rules: [readyToPlay],
  },
  /** The address in a shared link to a game. */
  'shared-game': {
    path: '/:gameType(league|contest)/:competition/:season/:gameUid',
    frame: 'main',
    rules: [({ params }) => ({ name: 'lobby/game', params: { ...params, lobbyType: lobbyTypeOf(params.gameType) } })],
  },
  /** What a push message opens, with its data as the query. */
  'push-message': { path: '/push-message', frame: 'main', rules: [readyToPlay, toMessageTarget, toStartPage] },
  index: { path: '/', frame: 'main', rules: [readyToPlay, toStartPage] },
} satisfies Record<string, Route>;

export type RouteName = keyof typeof routes;

/**
 * `in` would also accept inherited names such as `toString`, and `routeOf` would then return
 * something that is no route.
 */
export const isRouteName = (name: string): name is RouteName => Object.hasOwn(routes, name);

/** Lists have "leagues" in their address, games "league". */
export const lobbyTypeOf = (gameType = 'all') => ({ league: 'leagues', contest: 'contests' })[gameType] ?? gameType;
/**
 * The reverse of `lobbyTypeOf`: `leagues` gives `league`, while `all`, a missing value and a
 * singular type pass through, so the result may be `all`, which isn't the type of a game.
 */
export const gameTypeOf = (lobbyType = 'all') => ({ leagues: 'league', contests: 'contest' })[lobbyType] ?? lobbyType;
