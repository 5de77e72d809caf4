/*
 * Calls destinations as plain functions with a hand-made `Here` and compares the route and target
 * they return, so nothing is navigated. A row of the table holds a label, the destination, the
 * place it is opened from, the route expected and, if they matter, params and query. These two are
 * matched in part, so a row names just the values its case is about.
 */
import { expect, test } from 'vitest';
import type { Season } from '../../models/season';
import { type Destination, entryEditor, gamePage, type Here, menuTarget, newGamePage } from './destinations';

/**
 * The two period ids differ, so that the row for the whole season shows which one an editor gets:
 * the unlocked '7'.
 */
const season = {
  uuid: '2026',
  competitionUuid: 'motorsport',
  gamePeriodId: '6',
  unlockedGamePeriodId: '7',
  startsAt: new Date('2020-03-01'),
  isFinished: false,
} as Season;
/**
 * Has neither `isEntered` nor `status`, so the page the user comes from decides the list, and
 * `gameStatus` falls back to 'upcoming'.
 */
const game = { type: 'contest', id: '9', slug: 'night-race' };
/**
 * With this state `modeFor` picks 'view'; the lineup row uses 'created' to get 'edit'.
 */
const period = { id: '5', parentId: null, state: 'results' };

const at = (name: string, params = {}): Here => ({ location: { name, params, query: {} }, season });
const finished: Here = { ...at('teams'), season: { ...season, isFinished: true } };
/**
 * Starts so far ahead that the case doesn't depend on the day the test runs.
 */
const early: Here = { ...at('lobby'), season: { ...season, startsAt: new Date('2999-03-01') } };

test.each<[string, Destination, Here, string, object?, object?]>([
  ['a game of the lobby', gamePage('view', game), at('lobby'), 'lobby/game', { gameUid: 'night-race' }],
  ['the settings of a game', gamePage('edit', game), at('lobby/game'), 'lobby/game/edit', { lobbyType: 'contests' }],
  ['a game that was joined', gamePage('view', { ...game, isEntered: true }), at('lobby'), 'my-games/game'],
  [
    'the settings of a game that was joined',
    gamePage('edit', { ...game, isEntered: true }),
    at('lobby'),
    'my-games/game/edit',
  ],
  ['a game just created', gamePage('view', game), at('create-game'), 'my-games/game', { gameStatus: 'upcoming' }],
  ['a game named by a message', gamePage('view', game), at('portfolio'), 'lobby/game', { gameType: 'contest' }],
  ['a new game', newGamePage, at('my-games/game'), 'my-games/create'],
  ['a new game', newGamePage, at('teams'), 'create-game'],
  ['a new team', entryEditor('team', 2), at('teams'), 'teams/team/create', { slot: '2' }],
  ['a team of the past', entryEditor('team', 1, { period }), at('gameplay'), 'teams/team/view', {}, { period: '5' }],
  ['a lineup of a game', entryEditor('lineup', 1), at('lobby/game/team/view'), 'lobby/game/lineup/create'],
  [
    'a team of the whole season',
    entryEditor('team', 1, { period: { ...period, id: 'overall' } }),
    at('teams/team/view'),
    'teams/team/edit',
    {},
    { period: '7' },
  ],
  [
    'a team of a finished season',
    entryEditor('team', 1, { period: { ...period, id: 'overall' } }),
    finished,
    'teams/team/view',
    {},
    { period: 'overall' },
  ],
  [
    'a lineup of one day',
    entryEditor('lineup', 1, { period: { id: '5b', parentId: '5', state: 'created' } }),
    at('lineups'),
    'lineups/lineup/edit',
    {},
    { period: '5', slate: '5b' },
  ],
  ['my games', menuTarget('my-games'), at('lobby'), 'my-games', { lobbyType: 'all', gameStatus: 'started' }],
  ['my games before the season', menuTarget('my-games'), early, 'my-games', { gameStatus: 'upcoming' }],
])('%s, opened from $2.location.name, is at $3', (_, destination, here, name, params = {}, query = {}) => {
  // A destination may return undefined; the empty array turns that into a failed comparison of
  // names instead of an error here.
  const [found, target] = destination(here) ?? [];
  expect(found).toBe(name);
  expect(target?.params ?? {}).toMatchObject(params);
  expect(target?.query ?? {}).toMatchObject(query);
});
