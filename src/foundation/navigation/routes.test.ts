/*
 * Checks where an address ends up once the rules of the route table have run. A context object
 * describes the user, the competitions and the season, so a case needs no browser or store to be
 * set up. The contexts are variations of one signed-in user. A table of cases compares final
 * addresses, and a separate test looks at the name, the parameters and the query that come with
 * one of them.
 */
import { expect, test } from 'vitest';
import type { RouteContext } from './redirects';
import { resolveAddress } from './route-location';

/**
 * The two period ids differ so that a case shows which one is used: where a list's address in this
 * season lacks a period, p7 is expected, even if the season is locked.
 */
const season = { uuid: '2026', competitionUuid: 'motorsport', unlockedGamePeriodId: 'p7', gamePeriodId: 'p6' };
/**
 * The other contexts are spread from this one, so a change here reaches them too. The first
 * competition and its first season are the fallback: `/unknown/1999/portfolio?a=1` leads to
 * motorsport in 2026.
 */
const signedIn: RouteContext = {
  isSignedIn: true,
  isHosted: false,
  competitions: [
    { uuid: 'motorsport', seasons: ['2026', '2025'] },
    { uuid: 'zud', seasons: ['2026'] },
  ],
  season: season as RouteContext['season'],
  startName: 'index-lobby',
};
const signedOut: RouteContext = { ...signedIn, isSignedIn: false };
/**
 * Spread from the signed-out user, who would be sent to the login. For a hosted context only
 * routes in the frame `main` are searched, so addresses of sign-in and account fall back to the
 * index route and end in the lobby.
 */
const hosted: RouteContext = { ...signedOut, isHosted: true };
const locked = { ...signedIn, season: { ...signedIn.season, isLocked: true } as RouteContext['season'] };
/**
 * The competition of this scope is kept, but not its season: `/` is expected to lead to 2026.
 */
const inEarlierSeason = { ...signedIn, scope: { competitionUuid: 'motorsport', seasonUuid: '2025' } };
/**
 * Without competitions, the result carries placeholders for competition and season. The last case
 * feeds such an address back in with the loaded context, and gets the real lobby.
 */
const beforeLoading: RouteContext = { ...signedIn, competitions: [], season: undefined };
const lobby = '/motorsport/2026/lobby/all';
const message = '/push-message?item_type=';

/**
 * Each expected address is the end of the chain, not the next step.
 * `/league/motorsport/2025/U%2F1` first matches the shared link, whose rule turns `league` into
 * the list `leagues` and leads to the game in the lobby. The slash in the id must stay escaped, or
 * the id would become two segments.
 */
const cases: [user: string, context: RouteContext, address: string, expected: string][] = [
  ['a user', signedIn, '/', lobby],
  ['a user', signedIn, '/no/such/address/at/all', lobby],
  ['a user', signedIn, '/%E0%A4%A/2026/lobby/all', lobby],
  ['a user', signedIn, '/authentication', lobby],
  ['a user', signedIn, '/motorsport/2025/lobby', '/motorsport/2025/lobby/all'],
  ['a user', signedIn, '/league/motorsport/2025/U%2F1', '/motorsport/2025/lobby/leagues/league/U%2F1'],
  ['a user', signedIn, '/contest/zud/2026/9', '/zud/2026/lobby/contests/contest/9'],
  ['a user', signedIn, '/unknown/1999/portfolio?a=1', '/motorsport/2026/portfolio?a=1'],
  ['a user', signedIn, '/motorsport/2026/my-games/leagues', '/motorsport/2026/my-games/leagues/upcoming'],
  ['a user', signedIn, '/motorsport/2026/lineups?x=1&slate=s', '/motorsport/2026/lineups?period=p7'],
  ['a user', signedIn, '/motorsport/2026/lineups?period=p1', '/motorsport/2026/lineups?period=p1'],
  ['a user', signedIn, '/motorsport/2025/lineups', '/motorsport/2025/lineups'],
  ['a user', signedIn, '/motorsport/2026/teams/team/2/edit?details=x', '/motorsport/2026/teams/team/2/edit?details=x'],
  ['a user', signedIn, '/motorsport/2026/teams/team/two/edit', lobby],
  ['a user in a locked season', locked, '/motorsport/2026/teams?slate=s', '/motorsport/2026/teams?slate=s&period=p7'],
  [
    'a user in a second competition',
    { ...signedIn, scope: { competitionUuid: 'zud', seasonUuid: '2026' } },
    '/',
    '/zud/2026/lobby/all',
  ],
  ['a user', signedIn, `${message}league&item_id=U1&competition_uuid=zud`, '/zud/2026/lobby/leagues/league/U1'],
  ['a user', signedIn, `${message}league&item_id=7&competition_uuid=x`, '/motorsport/2026/lobby/leagues/league/7'],
  ['a user', signedIn, `${message}lineup&item_id=2`, '/motorsport/2026/lineups/lineup/2/edit'],
  [
    'a user who comes from an earlier season',
    inEarlierSeason,
    `${message}league&item_id=7`,
    '/motorsport/2026/lobby/leagues/league/7',
  ],
  ['a user who comes from an earlier season', inEarlierSeason, '/', lobby],
  [
    'a user',
    { ...signedIn, mayBeOutdated: true },
    '/league/motorsport/2027/U',
    '/%3Cloading%3E/%3Cloading%3E/lobby/leagues/league/U',
  ],
  [
    'a user',
    { ...signedIn, mayBeOutdated: true },
    `${message}league&item_id=7&competition_uuid=x`,
    '/%3Cloading%3E/%3Cloading%3E/lobby/leagues/league/7',
  ],
  ['a user', signedIn, `${message}team&item_id=two`, lobby],
  ['a user', signedIn, `${message}constructor&item_id=2`, lobby],
  ['a signed-out user', signedOut, `${message}team&item_id=2`, '/authentication/login'],
  [
    'a user with an unverified account',
    { ...signedIn, accountStatus: 'pending' },
    '/tessary/withdraw',
    '/tessary/get-verified',
  ],
  ['a user who must get verified first', { ...signedIn, needsVerification: true }, '/', '/tessary/get-verified'],
  [
    'a user who must get verified first',
    { ...signedIn, needsVerification: true },
    '/tessary/settings',
    '/tessary/settings',
  ],
  [
    'a user with a verified account',
    { ...signedIn, accountStatus: 'verified' },
    '/tessary/withdraw',
    '/tessary/withdraw',
  ],
  [
    'a user for whom a page waits',
    { ...signedIn, waitingPage: { address: '/league/motorsport/2025/U1' } },
    '/authentication/login',
    '/motorsport/2025/lobby/leagues/league/U1',
  ],
  ['a signed-out user', signedOut, '/motorsport/2026/portfolio', '/authentication/login'],
  ['a signed-out user', signedOut, '/tessary/settings/devices', '/authentication/login'],
  ['a signed-out user', signedOut, '/authentication/signup', '/authentication/signup'],
  ['a signed-out user', signedOut, '/reset-password/t0ken', '/reset-password/t0ken'],
  ['a user of the host app', hosted, '/motorsport/2026/portfolio', '/motorsport/2026/portfolio'],
  ['a user of the host app', hosted, '/authentication/login', lobby],
  ['a user of the host app', hosted, '/tessary/settings', lobby],
  ['a user before the competitions are loaded', beforeLoading, '/', '/%3Cloading%3E/%3Cloading%3E/lobby/all'],
  ['a user once the competitions are loaded', signedIn, '/%3Cloading%3E/%3Cloading%3E/lobby/all', lobby],
];

// Only the address is compared, so a route with wrong `fixedParams` would still pass here.
test.each(cases)('for %s, $2 leads to $3', (_, context, address, expected) => {
  expect(resolveAddress(address, context).address).toBe(expected);
});

test('a page gets the parameters of its address and those of its route', () => {
  // Six parameters come from the path, `rosterType` and `mode` from the route. The slot stays a
  // string, and the period p isn't replaced by p7.
  const { name, params, query } = resolveAddress('/zud/2026/lobby/leagues/league/U/lineup/3/view?period=p', signedIn);
  expect({ name, params, query }).toEqual({
    name: 'lobby/game/lineup/view',
    params: {
      competition: 'zud',
      season: '2026',
      lobbyType: 'leagues',
      gameType: 'league',
      gameUid: 'U',
      slot: '3',
      rosterType: 'lineup',
      mode: 'view',
    },
    query: { period: 'p' },
  });
});
