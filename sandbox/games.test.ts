// The app finds, makes, enters and leaves the sandbox's games, and sees who leads them.
import { afterEach, beforeEach, expect, test } from 'vitest';
import { gameCalls } from '../src/data/calls/game-calls';
import { fetchAndStore } from '../src/data/fetch-and-store';
import { userOperations } from '../src/data/operations/user-operations';
import { gameReads } from '../src/data/reads/game-reads';
import { leaderboardReads } from '../src/data/reads/leaderboard-reads';
import { oneGameReads } from '../src/data/reads/one-game-reads';
import { load } from '../src/data/reads/read';
import { summaryReads } from '../src/data/reads/summary-reads';
import { userReads } from '../src/data/reads/user-reads';
import type { Services } from '../src/data/services';
import { type Game, toPayload } from '../src/models/game';
import { toEntryPayload } from '../src/models/game-entry';
import { Sandbox } from './client';
import { startApp } from './test-app';

/**
 * Drives two signed-in apps against one sandbox and checks what each of them sees. Every test gets
 * a new sandbox, so games, entries and clock changes don't carry over. Most steps write through
 * the app's own calls and then read again, which covers the conversion in both directions. Some
 * tests also change the sandbox's data or clock directly, to reach states that no request could
 * bring about at once.
 */
const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const fresh = 'neverUseCache';

let sandbox: Sandbox;
let driverApp: Services;
let rivalApp: Services;
beforeEach(async () => {
  sandbox = await Sandbox.start();
  driverApp = await startApp(sandbox.url);
  // The second app signs in with another token, so it acts as a different user on the same data.
  rivalApp = await startApp(sandbox.url, 'rival-token');
});
afterEach(() => sandbox.stop());

/**
 * Takes an id or a slug. It throws on an empty result, so the tests can use the game without
 * checking it.
 */
const gameOf = async (services: Services, uid: string) => {
  const [game] = await load(oneGameReads.game, { ...season, uid }, services, fresh);
  if (!game) throw new Error(`No game ${uid}`);
  return game;
};
const enter = (
  services: Services,
  game: Pick<Game, 'id'>,
  { code = null, slot = 1 }: { code?: string | null; slot?: number } = {},
) =>
  fetchAndStore(
    services,
    gameCalls.enterGame({ ...season, body: toEntryPayload(game.id, code, { externalId: '1', slot }) }),
  );
/**
 * A draft without an id creates a game, and one with an id changes it. The game is then read by
 * the id in the reply, so tests see the app's model and not the raw answer.
 */
const save = async (services: Services, game: Parameters<typeof toPayload>[0]) => {
  const { body } = await services.remote.send(gameCalls.saveGame({ ...season, id: game.id, body: toPayload(game) }));
  return gameOf(services, String((body as { league: { id: number } }).league.id));
};
/**
 * The values suit the first test: private, so a code is needed; a size of two, so one entry per
 * user fills it; and periods with gaps, which a plain range from 7 to 11 would not reproduce.
 */
const draft = {
  type: 'league',
  status: 'unknown',
  name: 'Garage Friends',
  isPublic: false,
  rostersLimit: 2,
  hasCustomLength: true,
  gamePeriodIds: ['7', '9', '11'],
};

test('a private league of chosen periods is created, found by its code, entered, full, left, changed and deleted', async () => {
  const league = await save(driverApp, draft);
  // The back end sends no first and last period for a league of chosen periods, so 7 and 11 have
  // to come from the list.
  expect(league).toMatchObject({
    ...draft,
    status: 'upcoming',
    creatorId: 'u1',
    startGamePeriodId: '7',
    endGamePeriodId: '11',
  });
  // The draft has no images, so the saved ones are filled in. All else has to survive the round
  // trip unchanged.
  expect(toPayload(league)).toEqual(toPayload({ ...draft, avatarId: league.avatarId, coverId: league.coverId }));

  await expect(enter(rivalApp, league)).rejects.toMatchObject({ code: 422, message: 'Invalid Code' });
  // This stores the league that the code finds. The next read uses local data only, so it fails if
  // nothing was stored.
  await fetchAndStore(rivalApp, gameCalls.games({ ...season, query: { code: league.code ?? '' } }));
  const [foundLeague] = await load(oneGameReads.game, { ...season, uid: league.slug ?? '' }, rivalApp, 'localDataOnly');
  await enter(rivalApp, league, { code: foundLeague?.code });
  await enter(driverApp, league);
  // The driver has also used up their one entry, but the back end checks for room first, so this
  // is the message that arrives.
  await expect(enter(driverApp, league, { slot: 2 })).rejects.toMatchObject({ message: 'This game is full' });
  expect(await gameOf(rivalApp, league.id)).toMatchObject({ rostersCount: 2, entrantsCount: 2, userEntriesCount: 1 });

  const entries = await load(oneGameReads.gameEntries, season, rivalApp, fresh);
  const entry = entries.find(({ gameId }) => gameId === league.id);
  // Leaving is sent without storing anything, so the entries are loaded again before the user's
  // count is checked.
  await rivalApp.remote.send(gameCalls.leaveGame({ ...season, id: entry?.remoteId ?? '' }));
  await load(oneGameReads.gameEntries, season, rivalApp, fresh);
  expect(await gameOf(rivalApp, league.id)).toMatchObject({ rostersCount: 1, userEntriesCount: 0 });

  await expect(save(rivalApp, { ...league, name: 'Mine' })).rejects.toMatchObject({ code: 403 });
  // The back end trims the name, so a single space counts as blank.
  await expect(save(driverApp, { ...league, name: ' ' })).rejects.toMatchObject({
    errors: { name: ["Name can't be blank"] },
  });
  expect(await save(driverApp, { ...league, name: 'Pit Friends' })).toMatchObject({
    name: 'Pit Friends',
    code: league.code,
  });
  await driverApp.remote.send(gameCalls.deleteGame({ ...season, id: league.id }));
  await expect(gameOf(driverApp, league.id)).rejects.toMatchObject({ code: 404 });
});

test('once another user is in a league, its creator can change its name and its size, but no rule', async () => {
  const league = await save(driverApp, { ...draft, isPublic: true, gamePeriodIds: ['7', '9'] });
  await enter(driverApp, league);
  // The creator's own entry doesn't settle the rules, so the limit can still be raised here. The
  // rival's entry in the next step settles them.
  const multiEntry = await save(driverApp, { ...league, entriesLimit: 3 });
  await enter(rivalApp, multiEntry);
  expect(await save(driverApp, { ...multiEntry, name: 'Pit Friends', rostersLimit: 20 })).toMatchObject({
    name: 'Pit Friends',
    rostersLimit: 20,
  });
  // Each change touches a different rule. `multiEntry` still has the old name and a size of 2,
  // which pass their checks with two entries in the league, so the refusals come from the rules.
  const changes = [{ type: 'contest' }, { entriesLimit: 1 }, { isOneOnOne: true }, { gamePeriodIds: ['7', '8'] }];
  for (const change of changes)
    await expect(save(driverApp, { ...multiEntry, ...change })).rejects.toMatchObject({ code: 422 });
});

test('a contest without a limit can be renamed while it is in play', async () => {
  const { games, shortPeriods } = sandbox.season;
  const day = shortPeriods.find(({ state }) => state === 'default');
  // Looks for an open day and a contest without a limit that starts on it.
  const contest = games.find((game) => game.start_game_period_id === day?.id && game.max_entries === null);
  // Makes the driver the creator, as the back end lets nobody else change a game.
  Object.assign(contest ?? {}, { user_external_id: 'u1' });
  await sandbox.setClockAfterLock(1);
  const running = await gameOf(driverApp, String(contest?.id));
  expect(running).toMatchObject({ isInPlay: true, status: 'upcoming' });
  // The limit for live contests would refuse an unlimited one if it were new. This one is saved
  // and keeps its periods, so it is exempt.
  expect(await save(driverApp, { ...running, name: 'Sunday Drivers' })).toMatchObject({ name: 'Sunday Drivers' });
});

test('a closed game period refuses new games and contest entries, and a started league can change its name, but no rule', async () => {
  // Only the first period counts here: 9 is still open, but 2 isn't.
  await expect(save(driverApp, { ...draft, gamePeriodIds: ['2', '9'] })).rejects.toMatchObject({ code: 422 });
  const contest = sandbox.season.games.find((game) => game.is_contest && game.is_finished);
  await expect(enter(driverApp, { id: String(contest?.id) })).rejects.toMatchObject({ message: 'This game is closed' });

  const league = await save(driverApp, draft);
  const period = sandbox.season.periods.find(({ id }) => id === 7);
  // At the end of period 7, the league's first, the league has started but still has 9 and 11
  // ahead.
  await sandbox.setClock(new Date(period?.ends_at ?? ''));
  const started = await gameOf(driverApp, league.id);
  expect(await save(driverApp, { ...started, name: 'Late Friends' })).toMatchObject({
    name: 'Late Friends',
    gamePeriodIds: draft.gamePeriodIds,
  });
  // With its real status the app would leave out the settled rules, and there would be nothing to
  // refuse. The status is set back so that the new limit is sent.
  await expect(save(driverApp, { ...started, status: 'upcoming', entriesLimit: 3 })).rejects.toMatchObject({
    code: 422,
  });
});

test('after a change of country or favourite team, the user is in the leagues of the new ones', async () => {
  const { saveGameUser, saveFavouriteTeam } = userOperations;
  const ownCountryAndTeam = async () => {
    const games = await load(gameReads.ownGames, season, driverApp, fresh);
    // Games tied to neither a country nor a team add nothing, and the set removes repeated ids.
    return [...new Set(games.flatMap(({ countryId, teamId }) => countryId ?? teamId ?? []))];
  };
  const [user] = await load(userReads.gameUser, season, driverApp, fresh);
  if (!user) throw new Error('No user is signed in');
  await saveGameUser({ ...season, user: { ...user, countryId: 'ES' } }, driverApp);
  await saveFavouriteTeam({ ...season, teamId: '1' }, driverApp);
  expect((await ownCountryAndTeam()).sort()).toEqual(['1', 'ES']);
  await saveGameUser({ ...season, user: { ...user, countryId: 'NO' } }, driverApp); // a country that has no league yet
  // Changing the country leaves the team's league alone, so "1" is still there, while "ES" has
  // made way for "NO".
  expect((await ownCountryAndTeam()).sort()).toEqual(['1', 'NO']);
});

test("a started league's leaderboard has the leaders and the user, whose points add up over the game periods", async () => {
  const entries = await load(oneGameReads.gameEntries, season, driverApp, fresh);
  // The league has to have started, because an entry has no rank before its game is started or in
  // play.
  const { gameId = '' } = entries.find(({ type, game }) => type === 'league' && game?.status === 'started') ?? {};
  const board = { ...season, gameId, gamePeriodId: 'overall' };
  const rankings = await load(leaderboardReads.leaderboardRankings, board, driverApp, fresh);
  const ownRanking = rankings.find(({ userId }) => userId === 'u1');
  if (!ownRanking) throw new Error('The user is not in the leaderboard');
  expect(rankings.length).toBeGreaterThan(50);
  // The rank sent with the entry and the position in the leaderboard come from separate requests
  // and have to agree.
  expect(entries.find((entry) => entry.gameId === gameId)?.rank).toBe(ownRanking.position);

  const entrant = { ...season, entrant: ownRanking };
  const history = await load(leaderboardReads.entrantHistory, entrant, driverApp, fresh);
  // The points are added as floating-point numbers, so the sum is compared approximately.
  expect(history.reduce((sum, ranking) => sum + ranking.points, 0)).toBeCloseTo(ownRanking.points);
  expect(await load(leaderboardReads.entrantSummary, entrant, driverApp, fresh)).toMatchObject([
    { points: ownRanking.points },
  ]);
  // Reads local data only, so it relies on the rankings loaded above having stored the leaderboard
  // as well.
  expect(await load(leaderboardReads.leaderboard, board, driverApp, 'localDataOnly')).toMatchObject([{ gameId }]);
});

test.each(['gameplay', 'leaderboards'])(
  'every report of "%s" has lines, for a game period and the season',
  async (category) => {
    for (const gamePeriodId of ['3', 'overall']) {
      const cards = await load(
        summaryReads.gamePeriodSummaries,
        { ...season, gamePeriodId, category },
        driverApp,
        fresh,
      );
      expect(cards.length).toBeGreaterThan(10);
      // Joins the lists a card can have into one, so a card counts as filled whichever kind of
      // line it shows.
      const lines = cards.map(({ boosters, countries, leagues, lineups, players, scores, teams }) =>
        [boosters, countries, leagues, lineups, players, scores, teams].flat(),
      );
      // Comparing the empty lists with `[]` checks all cards at once and shows on failure how many
      // had no lines.
      expect(lines.filter((list) => !list.length)).toEqual([]);
    }
  },
);
