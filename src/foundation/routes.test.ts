// Where addresses lead, for whom, and when.
import { expect, test } from 'vitest';
import { resolveAddress } from './place';
import type { RouteContext } from './redirects';

/**
 * The two periods differ so that a result shows which one was used: lineups without a period are
 * expected at `p7`, not `p6`.
 */
const season = { uuid: '2026', competitionUuid: 'motorsport', unlockedGamePeriodId: 'p7', gamePeriodId: 'p6' };
/**
 * The base that the other contexts vary. It has no `scope`, so an address that names no usable
 * competition is expected to end in the 2026 season of `motorsport`; `zud` is there to show that a
 * named competition is kept.
 */
const player: RouteContext = {
  isSignedIn: true,
  isHosted: false,
  competitions: [
    { uuid: 'motorsport', seasons: ['2026', '2025'] },
    { uuid: 'zud', seasons: ['2026'] },
  ],
  season: season as RouteContext['season'],
  startName: 'index-lobby',
};
const visitor: RouteContext = { ...player, isSignedIn: false };
/**
 * Not signed in either, yet expected to reach the portfolio, where a visitor is sent to the login.
 * Routes outside the `main` frame don't match for it, so `/tessary/settings` counts as unknown and
 * leads to the start.
 */
const hosted: RouteContext = { ...visitor, isHosted: true };
/**
 * With this season, `slate=s` is expected to stay beside the added period, while the lineups of
 * the unlocked one lose it.
 */
const locked = { ...player, season: { ...player.season, isLocked: true } as RouteContext['season'] };
/**
 * The scope is 2025, but a start or a message that names no season is still expected in 2026.
 */
const past = { ...player, scope: { competitionUuid: 'motorsport', seasonUuid: '2025' } };
/**
 * Without competitions nothing can be filled in, so competition and season stay `<loading>`, which
 * the expected address holds in encoded form. The last case resolves such an address again once
 * they are known.
 */
const early: RouteContext = { ...player, competitions: [], season: undefined };
const lobby = '/motorsport/2026/lobby/all';
/**
 * Ends in an open `item_type=`, so each case appends the type first and then its other parameters.
 */
const message = '/push-message?item_type=';

/**
 * Each case compares only the final address, after up to five redirects. An address that can't be
 * matched, such as the one with the broken `%A/`, falls back to `index` and so to the lobby. An
 * unknown season depends on the context: `/unknown/1999/portfolio?a=1` becomes
 * `/motorsport/2026/portfolio?a=1`, but with `mayBeOutdated` the season 2027 is left open instead
 * of replaced, since newer data might contain it. `U%2F1` has to come out encoded, or its slash
 * would split the segment in two.
 */
const cases: [who: string, context: RouteContext, asked: string, end: string][] = [
  ['a player', player, '/', lobby],
  ['a player', player, '/no/such/address/at/all', lobby],
  ['a player', player, '/%E0%A4%A/2026/lobby/all', lobby],
  ['a player', player, '/authentication', lobby],
  ['a player', player, '/motorsport/2025/lobby', '/motorsport/2025/lobby/all'],
  ['a player', player, '/league/motorsport/2025/U%2F1', '/motorsport/2025/lobby/leagues/league/U%2F1'],
  ['a player', player, '/contest/zud/2026/9', '/zud/2026/lobby/contests/contest/9'],
  ['a player', player, '/unknown/1999/portfolio?a=1', '/motorsport/2026/portfolio?a=1'],
  ['a player', player, '/motorsport/2026/my-games/leagues', '/motorsport/2026/my-games/leagues/upcoming'],
  ['a player', player, '/motorsport/2026/lineups?x=1&slate=s', '/motorsport/2026/lineups?period=p7'],
  ['a player', player, '/motorsport/2026/lineups?period=p1', '/motorsport/2026/lineups?period=p1'],
  ['a player', player, '/motorsport/2025/lineups', '/motorsport/2025/lineups'],
  ['a player', player, '/motorsport/2026/teams/team/2/edit?details=x', '/motorsport/2026/teams/team/2/edit?details=x'],
  ['a player', player, '/motorsport/2026/teams/team/two/edit', lobby],
  ['a player of a locked season', locked, '/motorsport/2026/teams?slate=s', '/motorsport/2026/teams?slate=s&period=p7'],
  [
    'a player on a second competition',
    { ...player, scope: { competitionUuid: 'zud', seasonUuid: '2026' } },
    '/',
    '/zud/2026/lobby/all',
  ],
  ['a player', player, `${message}league&item_id=U1&competition_uuid=zud`, '/zud/2026/lobby/leagues/league/U1'],
  ['a player', player, `${message}league&item_id=7&competition_uuid=x`, '/motorsport/2026/lobby/leagues/league/7'],
  ['a player', player, `${message}lineup&item_id=2`, '/motorsport/2026/lineups/lineup/2/edit'],
  ['a player of an earlier season', past, `${message}league&item_id=7`, '/motorsport/2026/lobby/leagues/league/7'],
  ['a player of an earlier season', past, '/', lobby],
  [
    'a player',
    { ...player, mayBeOutdated: true },
    '/league/motorsport/2027/U',
    '/%3Cloading%3E/%3Cloading%3E/lobby/leagues/league/U',
  ],
  [
    'a player',
    { ...player, mayBeOutdated: true },
    `${message}league&item_id=7&competition_uuid=x`,
    '/%3Cloading%3E/%3Cloading%3E/lobby/leagues/league/7',
  ],
  ['a player', player, `${message}team&item_id=two`, lobby],
  ['a player', player, `${message}constructor&item_id=2`, lobby],
  ['a visitor', visitor, `${message}team&item_id=2`, '/authentication/login'],
  ['an unverified player', { ...player, accountStatus: 'pending' }, '/tessary/withdraw', '/tessary/get-verified'],
  ['a player to be verified first', { ...player, needsVerification: true }, '/', '/tessary/get-verified'],
  ['a player to be verified first', { ...player, needsVerification: true }, '/tessary/settings', '/tessary/settings'],
  ['a verified player', { ...player, accountStatus: 'verified' }, '/tessary/withdraw', '/tessary/withdraw'],
  [
    'a player for whom a page waits',
    { ...player, waitingPage: { address: '/league/motorsport/2025/U1' } },
    '/authentication/login',
    '/motorsport/2025/lobby/leagues/league/U1',
  ],
  ['a visitor', visitor, '/motorsport/2026/portfolio', '/authentication/login'],
  ['a visitor', visitor, '/tessary/settings/devices', '/authentication/login'],
  ['a visitor', visitor, '/authentication/signup', '/authentication/signup'],
  ['a visitor', visitor, '/reset-password/t0ken', '/reset-password/t0ken'],
  ['a guest of another app', hosted, '/motorsport/2026/portfolio', '/motorsport/2026/portfolio'],
  ['a guest of another app', hosted, '/authentication/login', lobby],
  ['a guest of another app', hosted, '/tessary/settings', lobby],
  ['a player before the competitions are known', early, '/', '/%3Cloading%3E/%3Cloading%3E/lobby/all'],
  ['a player once they are known', player, '/%3Cloading%3E/%3Cloading%3E/lobby/all', lobby],
];

test.each(cases)('%s at $2 ends at $3', (_, context, asked, end) => {
  expect(resolveAddress(asked, context).address).toBe(end);
});

// Parameters of the path are laid over those that the route gives, while `period` stays apart in
// the query. Values from the address remain strings, hence the slot `'3'`.
test('a page gets the parameters of its address and those of its route', () => {
  const { name, params, query } = resolveAddress('/zud/2026/lobby/leagues/league/U/lineup/3/view?period=p', player);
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
