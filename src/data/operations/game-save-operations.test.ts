/*
 * Checks how games are created, retried and changed, by looking at the non-GET requests and at the
 * names of the games in the cache. The retry tests turn on one question: does a game from an
 * unanswered attempt exist already? If so, it is updated with PUT, otherwise a new one is created
 * with POST. The tests of changes first load the game, since a save fills in from the cache
 * whatever the caller leaves out.
 */
import { expect, test } from 'vitest';
import { select } from '../../models/entities';
import { gameCalls } from '../calls/game-calls';
import { fetchAndStore } from '../fetch-and-store';
import { oneGameReads } from '../reads/one-game-reads';
import { load } from '../reads/read';
import { type SentRequest, signIn, testServices } from '../test-services';
import { type CreateGameArgs, gameSaveOperations } from './game-save-operations';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const ann = { ...scope, userId: 'ann' };
const storedGame = {
  id: 7,
  name: 'Night Riders',
  slug: 'night-riders',
  user_external_id: 'ann',
  is_started: false,
  multi_entry_limit: 2,
  game_period_ids: [2, 4, 7],
  avatar_league_image_set: { id: 3, name: 'Helmet', avatar_image: { url: 'http://game/3.png' } },
  user_uploaded_avatar_image_url: 'http://game/own.png',
};

async function start(answer: (sent: SentRequest) => { status?: number; body?: unknown }) {
  const { services, sent } = await testServices(answer);
  await signIn(services, 'ann');
  const saves = () => sent.filter(({ verb }) => verb !== 'GET');
  const names = async () => (await services.database.read(select('games', ann))).map(({ name }) => name);
  return { services, saves, names };
}

/**
 * Without names of earlier attempts, creation starts with the POST and looks for no existing game.
 */
const league: CreateGameArgs = {
  ...scope,
  game: {
    type: 'league',
    format: 'fantasy',
    name: 'Night Riders',
    gamePeriodIds: ['4', '5'],
    startGamePeriodId: '4',
    endGamePeriodId: '5',
  },
  rosters: [{ slot: 2, externalId: 'r2' }],
  earlierAttempts: { since: 0, others: [], names: [] },
};

// The reply has only an id and a slug, and each GET fails, so the cached name must come from the
// values that were sent.
test('a new game is created with teams, and cached at once even if its entries cannot be fetched', async () => {
  const { services, saves, names } = await start(({ verb }) =>
    verb === 'POST' ? { status: 201, body: { league: { id: 7, slug: 'night-riders' } } } : { status: 503, body: {} },
  );
  expect(await gameSaveOperations.createGame(league, services)).toEqual({ id: '7', slug: 'night-riders' });
  expect(saves()).toMatchObject([
    {
      path: '/motorsport/2026/leagues',
      body: { league: { start_game_period_id: '4' }, slots: [2], picked_team_global_ids: ['r2'] },
    },
  ]);
  expect(await names()).toEqual(['Night Riders']);
});

/**
 * The minute is not padded, so it needs two digits to give a valid time.
 */
const timeAt = (minute: number) => `2026-05-01T10:${minute}:00Z`;
const createdGame = { ...storedGame, created_at: timeAt(50) };
const enteredWith = (slot: number) => [{ id: 1, slot, league: createdGame }];
/**
 * Game 6 belonged to the user before the first attempt, so it can never be the one that this
 * attempt created.
 */
const earlierAttempts = { since: Date.parse(timeAt(50)), others: ['6'], names: ['Night Riders'] };

// A match needs an attempted name, an id outside `others`, Ann as its creator, and a creation time
// later than five minutes before `since`. Here that limit is 10:45, so the game of 10:10 is too
// old. In the second row the search uses the earlier name, and the PUT then gives the game its new
// one.
test.each([
  [
    'has arrived',
    [{ ...createdGame, id: 8, user_external_id: 'bob' }, createdGame],
    'Night Riders',
    'PUT',
    '/leagues/7',
  ],
  ['has arrived under its earlier name', [createdGame], 'Day Riders', 'PUT', '/leagues/7'],
  ['has not arrived', [{ ...createdGame, name: 'Day Riders' }], 'Night Riders', 'POST', '/leagues'],
  ['has the name of an older game', [{ ...createdGame, created_at: timeAt(10) }], 'Night Riders', 'POST', '/leagues'],
  ['has the name of a game that the user had before', [{ ...createdGame, id: 6 }], 'Night Riders', 'POST', '/leagues'],
])('after a retry, an unanswered game that %s exists once', async (_, leagues, name, verb, path) => {
  // One body serves the lists of games and of entries. Slot 2, the chosen one, is already entered,
  // so no entry request follows the PUT.
  const { services, saves } = await start((sent) =>
    sent.verb === 'GET' ? { body: { leagues, league_entrants: enteredWith(2) } } : { body: { league: storedGame } },
  );
  await gameSaveOperations.createGame({ ...league, game: { ...league.game, name }, earlierAttempts }, services);
  expect(saves().map((sent) => [sent.verb, sent.path])).toEqual([[verb, `/motorsport/2026${path}`]]);
});

// Both answers make the first attempt fail although the game exists, so creation looks for it
// under its own name and goes on with an update.
test.each([
  ['that was sent twice, and is refused for its own name,', 422, { errors: { name: ['Name has already been taken'] } }],
  ['that is accepted with an empty answer', 201, {}],
])('a game %s gets the teams that are chosen now', async (_, status, answer) => {
  const { services, saves } = await start(({ verb, path }) => {
    // Slot 1 was entered by the earlier request, while the user now wants slot 2.
    if (path.endsWith('/league_entrants')) return { body: verb === 'GET' ? { league_entrants: enteredWith(1) } : {} };
    if (verb === 'POST') return { status, body: answer };
    return { body: verb === 'GET' ? { leagues: [createdGame] } : { league: storedGame } };
  });
  const first = { ...league, earlierAttempts: { ...earlierAttempts, names: [] } };
  expect(await gameSaveOperations.createGame(first, services)).toEqual({ id: '7', slug: 'night-riders' });
  // Create, update the game that was found, enter slot 2, take out slot 1. The game allows two
  // teams, so the new one can enter before the old one leaves.
  expect(saves().map(({ verb }) => verb)).toEqual(['POST', 'PUT', 'POST', 'DELETE']);
  // Now game 7 is one that the user had before, so nothing is found and the first error is passed
  // on.
  const later = { ...first, earlierAttempts: { ...earlierAttempts, others: ['7'], names: [] } };
  await expect(gameSaveOperations.createGame(later, services)).rejects.toThrow();
});

test('a game keeps its game periods and its picture when it is renamed', async () => {
  const { services, saves, names } = await start(({ verb }) =>
    verb === 'GET' ? { body: { leagues: [storedGame] } } : { body: {} },
  );
  // `saveGame` throws if the cache does not have the game.
  await fetchAndStore(services, gameCalls.games(scope));
  const saved = await gameSaveOperations.saveGame({ ...scope, gameId: '7', changes: { name: 'Day Riders' } }, services);
  // The PUT is answered with an empty body, so id and slug come from the cached game.
  expect(saved).toEqual({ id: '7', slug: 'night-riders' });
  // Only the name was changed. The rest is sent along from the cache, with the ids as strings.
  expect(saves()[0]?.body).toMatchObject({
    league: {
      name: 'Day Riders',
      multi_entry_limit: 2,
      game_period_ids: ['2', '4', '7'],
      avatar_league_image_set_id: '3',
      remove_user_uploaded_avatar_image: false,
      user_uploaded_avatar_image_url: 'http://game/own.png',
    },
  });
  expect(await names()).toEqual(['Day Riders']);

  await gameSaveOperations.saveGame(
    { ...scope, gameId: '7', changes: { avatarId: '5', customAvatarUrl: null } },
    services,
  );
  // A `customAvatarUrl` of null asks for the removal of the user's own picture, whereas leaving it
  // out, as above, keeps it.
  expect(saves()[1]?.body).toMatchObject({
    league: { avatar_league_image_set_id: '5', remove_user_uploaded_avatar_image: true },
  });
});

test('a game whose slug changes with its name is still found by the old one', async () => {
  let game = storedGame;
  const { services } = await start(({ verb, path }) => {
    if (verb === 'PUT') game = { ...storedGame, name: 'Day Riders', slug: 'day-riders' };
    // Knows the game by its id and its current slug only. After the PUT, a request for
    // 'night-riders' gets 404.
    if (path.endsWith('/leagues/7') || path.endsWith(`/leagues/${game.slug}`)) return { body: { league: game } };
    return { status: 404, body: {} };
  });
  const names = async (strategy: 'localDataOnly' | 'neverUseCache') =>
    (await load(oneGameReads.game, { ...scope, uid: 'night-riders' }, services, strategy)).map(({ name }) => name);
  expect(await names('neverUseCache')).toEqual(['Night Riders']);
  await gameSaveOperations.saveGame({ ...scope, gameId: '7', changes: { name: 'Day Riders' } }, services);
  expect(await names('localDataOnly')).toEqual(['Day Riders']);
  // This can only succeed if the old slug was remembered with the game's id and the request no
  // longer uses that slug.
  expect(await names('neverUseCache')).toEqual(['Day Riders']);
});
