// How replies about games, their leaderboards and the reports about a game period are stored.
import { beforeEach, expect, test } from 'vitest';
import { boosters } from '../models/booster';
import { gameEntries } from '../models/game-entry';
import { pitchPositions } from '../models/pitch-position';
import { seasons } from '../models/season';
import type { StreakType } from '../shared/streaks';
import { gameCalls } from './calls/game-calls';
import { fetchAndStore } from './fetch-and-store';
import { reads } from './reads';
import { load } from './reads/read';
import type { Services } from './services';
import { signIn, testServices } from './test-services';

/**
 * Spread into arguments and rows alike: rows of another competition or season would not belong to
 * what the tests read.
 */
const season = { competitionUuid: 'zud', seasonUuid: '2026' };
/** One for every request, or a function of the path. */
let reply: unknown;
let services: Services;
// The stub looks at `reply` when a request arrives, so a test can change the answer between two
// loads. Nothing resets it between tests, so each test assigns it before its first load.
beforeEach(async () => {
  ({ services } = await testServices(({ path }) => ({ body: typeof reply === 'function' ? reply(path) : reply })));
  await signIn(services, 'u1');
  await putSeason([]);
});

/**
 * Puts the same season row each time, so a later call changes just the streak types. Game period 3
 * is the season's current one, which is why the tests use it for a single period.
 */
const putSeason = (streakTypes: StreakType[]) =>
  services.database.transaction((write) => {
    const seasonRow = { ...season, id: '26', uuid: '2026', name: '2026', gamePeriodId: '3', startsAt: new Date(0) };
    write.put(seasons, { ...seasonRow, streakTypes });
  });

const game = { id: 15, name: 'Night Riders', is_finished: false, is_started: false };
/**
 * `entrant('a', 5)` has the global id `a-1`, which is stored as user `a`. `more` is spread last,
 * so it can override the defaults, such as the slot or the team name.
 */
const entrant = (id: string, score: number, more = {}) => ({
  user_global_id: `${id}-1`,
  slot: 1,
  team_name: `Team ${id}`,
  score,
  ...more,
});

test('a game has the number of the entries of the user, and their best rank', async () => {
  reply = { league: game };
  const entry = { ...season, gameId: '15', userId: 'u1', type: 'league' };
  const uid = { ...season, uid: '15' };
  // Without entries the rank is null, which differs from the -1 of an entry that has no rank yet.
  expect(await load(reads.game, uid, services, 'neverUseCache')).toMatchObject([
    { userEntriesCount: 0, userTopRank: null },
  ]);
  // The entries add up over the two turns. After the second, the user has the ranks -1 and 5, and
  // the best is 5: a plain minimum would wrongly give -1.
  const ranks = [
    [-1, { userEntriesCount: 1, userTopRank: -1 }],
    [5, { userEntriesCount: 2, userTopRank: 5 }],
  ] as const;
  for (const [rank, expected] of ranks) {
    await services.database.transaction((write) => {
      write.put(gameEntries, { ...entry, id: `own ${rank}`, remoteId: '1', rank });
      // Another user's entry in the same game, with a better rank. It would change both the count
      // and the top rank if the read didn't filter by user.
      write.put(gameEntries, { ...entry, id: `other ${rank}`, remoteId: '1', rank: 1, userId: 'u2' });
    });
    expect(await load(reads.game, uid, services, 'localDataOnly')).toMatchObject([expected]);
  }
});

test('a game that another phone has deleted leaves "My Games" when it is opened, but not because a list lacks it', async () => {
  const countOwnGames = async () =>
    (await load(reads.ownGames, { ...season, type: 'all' }, services, 'neverUseCache')).length;
  reply = { leagues: [{ ...game, user_external_id: 'u1' }] };
  expect(await countOwnGames()).toBe(1);
  // A list that lacks the game is no proof that it was deleted, so the stored row has to survive
  // this reply.
  reply = { leagues: [] };
  expect(await countOwnGames()).toBe(1);
  // The answer to opening the game itself is such proof. The load rejects and the row goes as
  // well, which the next count shows: the same empty list that left 1 game before now leaves 0.
  reply = { error: 'League not found' };
  await expect(load(reads.game, { ...season, uid: '15' }, services, 'neverUseCache')).rejects.toThrow();
  reply = { leagues: [] };
  expect(await countOwnGames()).toBe(0);
});

test('values that the reply to a save lacks stay as they were', async () => {
  reply = { league: { ...game, is_public: false, game_period_ids: [3, 5], country_whitelist: 'GB, ES' } };
  const [before] = await load(reads.game, { ...season, uid: '15' }, services, 'neverUseCache');
  // Has neither `is_public` nor the game periods nor the countries. Writing defaults for them
  // would make a private game public and open it to all countries.
  reply = { league: { id: 15, name: 'Day Riders' } };
  await fetchAndStore(services, gameCalls.saveGame({ ...season, id: '15', body: {} }));
  const [after] = await load(reads.game, { ...season, uid: '15' }, services, 'localDataOnly');
  // `syncedAt` is compared with itself, since the save may have renewed it. Everything else must
  // equal the row from before, apart from the name.
  expect(after).toEqual({ ...before, name: 'Day Riders', syncedAt: after?.syncedAt });
  expect(after).toMatchObject({ isPublic: false, gamePeriodIds: ['3', '5'], countries: ['GB', 'ES'] });
  // Opening a game differs from saving it: here the missing `country_whitelist` does count, and
  // clears the stored GB and ES.
  reply = { league: game };
  const opened = await load(reads.game, { ...season, uid: '15' }, services, 'neverUseCache');
  expect(opened, 'a game without a list of countries is open to all').toMatchObject([{ countries: [] }]);
});

test('a game whose picture is invalid is stored without the picture', async () => {
  const picture = { id: 'x'.repeat(300), name: 'Helmet', avatar_image: { url: 'helmet.svg' } };
  reply = { league: { ...game, avatar_league_image_set: picture } };
  const games = await load(reads.game, { ...season, uid: '15' }, services, 'neverUseCache');
  expect(games).toMatchObject([{ name: 'Night Riders', avatarId: null }]);
});

test('a leaderboard replaces its rankings, and a search leaves them as they are', async () => {
  const board = { ...season, gameId: '15', gamePeriodId: '3' };
  const teams = async (
    args: Parameters<typeof reads.leaderboardRankings.rows>[0],
    strategy: 'localDataOnly' | 'neverUseCache',
  ) => (await load(reads.leaderboardRankings, args, services, strategy)).map((ranking) => ranking.teamName);
  // These entrants have no ranks, so the points decide the order: `b` with 9 comes before `a` with
  // 5, although the reply has them the other way round.
  reply = { leaderboard: { entrants_count: 90, leaderboard_entrants: [entrant('a', 5), entrant('b', 9)] } };
  expect(await teams(board, 'neverUseCache')).toEqual(['Team b', 'Team a']);

  // A search is answered with a bare array, without the `leaderboard` object and its count. The
  // stored board must therefore keep both its two teams and its count of 90.
  reply = [entrant('x_y', 1)];
  expect(await teams({ ...board, search: 'X_' }, 'neverUseCache')).toEqual(['Team x_y']);
  expect(await teams(board, 'localDataOnly')).toEqual(['Team b', 'Team a']);
  expect(await load(reads.leaderboard, board, services, 'localDataOnly')).toMatchObject([{ count: 90 }]);

  // Covers the fallbacks for a name: null with a username gives "Dee", and an empty name without a
  // username gives "-".
  const nameless = [entrant('d', 6, { team_name: null, username: 'Dee' }), entrant('e', 5, { team_name: '' })];
  const myPositions = { slot_1: entrant('u1', 0) };
  reply = { leaderboard: { leaderboard_entrants: [entrant('c', 7), ...nameless], my_positions: myPositions } };
  expect(await teams(board, 'neverUseCache')).toEqual(['Team c', 'Dee', '-', 'Team u1']);
});

test('rankings belong to the requested leaderboard, whatever their game period; only a history has one of each period', async () => {
  // Both entrants name game 9, while the requests are for game 15. The score equals the game
  // period, so that the history below shows which row came from which period.
  const inPeriods = [7, 3].map((game_period_id) => entrant('a', game_period_id, { game_period_id, game_id: 9 }));
  // The reply says game period 7, but the request was for `overall`. If the row were filed under
  // what the reply says, the board would lack `a`.
  reply = { leaderboard: { leaderboard_entrants: inPeriods.slice(0, 1), my_positions: { slot_1: entrant('u1', 1) } } };
  const board = { ...season, gameId: '15', gamePeriodId: 'overall' };
  const ranked = await load(reads.leaderboardRankings, board, services, 'neverUseCache');
  expect(ranked.map(({ userId, gameId }) => [userId, gameId])).toEqual([
    ['a', '15'],
    ['u1', '15'],
  ]);
  expect(await load(reads.leaderboard, board, services, 'localDataOnly')).toMatchObject([{ count: 0 }]); // pages show the count of the game then

  // The same user and slot twice, in periods 7 and 3. A history has to keep both, so the period of
  // each item counts here, unlike in a leaderboard.
  reply = { slot_1: inPeriods };
  const args = { ...season, entrant: { gameId: '15', userId: 'a', userExternalId: '1', slot: 1 } };
  const history = await load(reads.entrantHistory, args, services, 'neverUseCache');
  expect(history.map(({ gamePeriodId, points }) => [gamePeriodId, points]).sort()).toEqual([
    ['3', 3],
    ['7', 7],
  ]);
});

test('a leaderboard lists the entrants of its newest answer; those that only a search has found appear only in searches', async () => {
  const board = { ...season, gameId: '15', gamePeriodId: '3' };
  // `ranked('abc')` gives `a` rank 1 with 9 points, `b` rank 2 with 8 and `c` rank 3 with 7.
  const ranked = (ids: string) => [...ids].map((id, index) => entrant(id, 9 - index, { rank: index + 1 }));
  // Without `isRefetched` the result comes from the cache alone, which shows what earlier replies
  // have left there.
  const read = async (args: Parameters<typeof reads.leaderboardRankings.rows>[0], isRefetched = false) => {
    const strategy = isRefetched ? 'neverUseCache' : 'localDataOnly';
    const rankings = await load(reads.leaderboardRankings, args, services, strategy);
    return rankings.map(({ userId }) => userId).join(' ');
  };
  const refresh = (entrants: object[], myPositions: object, entrants_count = 300) => {
    reply = { leaderboard: { entrants_count, leaderboard_entrants: entrants, my_positions: myPositions } };
    return read(board, true);
  };
  const search = { ...board, search: 'team' };
  // The user's own row, far below the three listed entrants. It belongs to the board as long as
  // the newest answer has it in `my_positions`.
  const myPosition = { slot_1: entrant('u1', 2, { rank: 200 }) };
  expect(await refresh(ranked('abc'), myPosition)).toBe('a b c u1');
  reply = [entrant('y', 7, { rank: 3 }), entrant('z', 1, { rank: 280 })]; // "y" shares the last rank of the table
  // Every team name contains "team", so the search finds the rows of the board too, in the order
  // of rank. The board itself must not gain `y` or `z`.
  expect([await read(search, true), await read(board)]).toEqual(['a b c y u1 z', 'a b c u1']);
  expect(await refresh(ranked('acd'), {})).toBe('a c d');
  // `b` has left the board but is still found by a search, with its old rank 2. `u1` is gone from
  // both, as the last answer had no position for the user.
  expect(await read(search)).toBe('a b c d y z');
  reply = [entrant('z', 1, { rank: 281 })];
  expect(await read(search, true)).toBe('a c d z'); // the search no longer has the others
  // The count of 2 equals the number of listed entrants, so nobody else can be in the game. The
  // search then drops `a`, `c` and `d` as well.
  expect(await refresh(ranked('zy'), {}, 2)).toBe('z y');
  expect(await read(search)).toBe('z y');
});

test('an entrant has one ranking for the season, whichever reply it comes from', async () => {
  const args = { ...season, entrant: { gameId: '15', userId: 'a', userExternalId: '1', slot: 1 } };
  const summary = async () =>
    (await load(reads.entrantSummary, args, services, 'neverUseCache')).map((ranking) => [
      ranking.leaderboardId,
      ranking.teamName,
      ranking.points,
      ranking.budget,
    ]);
  // The summary accepts a leaderboard as its reply. That has no budget, which is stored as -1.
  reply = { leaderboard: { leaderboard_entrants: [entrant('a', 5)] } };
  expect(await summary()).toEqual([['15:overall', 'Team a', 5, -1]]);
  // This form has no team name, so "Team a" must remain from the first reply. Both write the row
  // `15:overall`; a budget of 102.5 is kept in hundredths, as 10250.
  reply = { league_entrant: { rank: 4, score: 12, total_budget: 102.5 } };
  expect(await summary()).toEqual([['15:overall', 'Team a', 12, 10250]]);
});

test('once a game has begun, its page shows the same rank of the user as its leaderboard', async () => {
  // Loads twice: the first call stores the reply, the second reads the cache, so the ranks are
  // those that a page would find there.
  const ranks = async (more: object) => {
    reply = { league: { ...game, ...more } };
    await load(reads.game, { ...season, uid: '15' }, services, 'neverUseCache');
    const [cachedGame] = await load(reads.game, { ...season, uid: '15' }, services, 'localDataOnly');
    return cachedGame?.entries.map(({ rank }) => rank);
  };
  const board = async (gamePeriodId: string, rank: number) => {
    // The same user also has rank 1 in slot 2. The stored entry is for slot 1, so a match by user
    // alone could pick the wrong rank.
    const myPositions = { slot_1: entrant('u1', 4, { rank }), slot_2: entrant('u1', 4, { rank: 1, slot: 2 }) };
    reply = { leaderboard: { leaderboard_entrants: [entrant('a', 5, { rank: 2 })], my_positions: myPositions } };
    await load(reads.leaderboardRankings, { ...season, gameId: '15', gamePeriodId }, services, 'neverUseCache');
  };
  await services.database.transaction((write) => {
    const entry = { ...season, gameId: '15', userId: 'u1', type: 'league', remoteId: '1' };
    write.put(gameEntries, { ...entry, id: 'own', slot: 1, rank: -1 });
  });
  expect(await ranks({})).toEqual([-1]);
  // This ranking is stored before the game has begun. Once the game has started, the entry still
  // shows -1 instead of the early rank 1.
  await board('overall', 1);
  expect(await ranks({ is_started: true })).toEqual([-1]);
  await board('overall', 47);
  // Loaded last, yet rank 59 of a single period must not win over 47, the rank for the whole
  // season.
  await board('3', 59);
  expect(await ranks({ is_started: true })).toEqual([47]);
});

test('an entrant who is opened from the table of a game period has the boosters played over the whole season', async () => {
  // The replies name boosters by number, here 7, which is matched with the `uid` of a stored
  // booster. Without this row there would be no type to tell that it is a wildcard.
  const wildcard = { ...season, id: 'wildcard', uid: '7', userId: 'u1', type: 'wildcard' as const };
  await services.database.transaction((write) =>
    write.put(boosters, { ...wildcard, disallowedPitchPositions: [], allowedRosterTypes: [] }),
  );
  // Played in the season, but not in the period of the table from which the entrant is opened.
  const playedEarlier = { overall_used_booster_ids: [7], this_game_period_used_booster_ids: [] };
  const entrantOf = (userId: string) => ({ gameId: '15', userId, userExternalId: '1', slot: 1 });
  const boosterAndPoints = async (strategy: 'localDataOnly' | 'neverUseCache', userId: string) =>
    (await load(reads.entrantSummary, { ...season, entrant: entrantOf(userId) }, services, strategy)).map(
      ({ wildcardBoosterId, points }) => [wildcardBoosterId, points],
    );
  const boardOf = (gamePeriodId: string) =>
    load(reads.leaderboardRankings, { ...season, gameId: '15', gamePeriodId }, services, 'neverUseCache');
  reply = { leaderboard: { leaderboard_entrants: [entrant('a', 5, playedEarlier)] } };
  await boardOf('overall');
  reply = { leaderboard: { leaderboard_entrants: [entrant('a', 2, playedEarlier), entrant('b', 1, playedEarlier)] } };
  await boardOf('3');
  // The summary has 12 points but no booster ids. The booster of `a` has to come from the season's
  // table, which was stored above.
  const summaryOf = (id: string) => ({ league_entrant: entrant(id, 12, { rank: 4 }) });
  reply = summaryOf('a');
  expect(await boosterAndPoints('neverUseCache', 'a')).toEqual([['7', 12]]);

  // An entrant below the end of the table of the season.
  reply = (path: string) => (path.includes('/leaderboards') ? [entrant('b', 12, playedEarlier)] : summaryOf('b'));
  // `b` is in no stored table but that of period 3. The stub answers leaderboard paths with a bare
  // array, as for a search, and from there comes booster 7.
  expect(await boosterAndPoints('neverUseCache', 'b')).toEqual([['7', 12]]);
});

test('a booster that has ended is shown in the table of its game period, but not in that of the season', async () => {
  // 2 is the mega booster stored below. 9 has no stored booster, so it fills no field, and
  // `wildcardBoosterId` stays null in both tables.
  const used = { overall_used_booster_ids: [2, 9], this_game_period_used_booster_ids: [2, 9] };
  reply = { leaderboard: { leaderboard_entrants: [entrant('a', 5, used)] } };
  await services.database.transaction((write) => {
    // `to` lies in 1970, so the booster has ended by any clock the test may run on.
    const mega = { ...season, id: 'mega', uid: '2', userId: 'u1', type: 'mega' as const, to: new Date(0) };
    write.put(boosters, { ...mega, disallowedPitchPositions: [], allowedRosterTypes: [] });
  });
  for (const [gamePeriodId, megaBoosterId] of [
    ['overall', null],
    ['3', '2'],
  ] as const)
    expect(
      await load(reads.leaderboardRankings, { ...season, gameId: '15', gamePeriodId }, services, 'neverUseCache'),
    ).toMatchObject([{ megaBoosterId, wildcardBoosterId: null }]);
});

/**
 * Each element of `stats` becomes one line of the report, wrapped in `attrs` as in the back end's
 * replies.
 */
const report = (id: string, type: string, stats: object[], report_type = 'player') => ({
  id: `${id}_gp_3`,
  title: id,
  type,
  report_type,
  report_category: 'gameplay',
  gameweek_stats: stats.map((attrs) => ({ attrs })),
});
/**
 * `minute` must be a single digit, since a zero is put before it. The tests raise it with every
 * reply, so that each summary is newer than the last.
 */
const summary = (minute: number, ...cards: object[]) => ({
  gameweek_summary: { data_updated_at: `2026-03-10T12:0${minute}:00Z`, gameweek_stat_groups: cards },
});
const cardsOf = (gamePeriodId: string) =>
  load(reads.gamePeriodSummaries, { ...season, gamePeriodId, category: 'gameplay' }, services, 'neverUseCache');

test('two reports, with the scores with and without a booster, become one', async () => {
  // The first report of a pair has 7 points and the suffix for the booster, the second has 5
  // points and no suffix.
  const pair = (type: string, key: string) =>
    [7, 5].map((score, index) =>
      report(`${type}${index}`, `${type}${index ? '' : '_with_mega_player_booster'}`, [{ [key]: score }], type),
    );
  // The booster report comes first in the reply but third in the result, after the two score
  // cards.
  reply = summary(
    0,
    report('other', 'wildcards_played', [{ num_wildcards_played: 3, game_period_id: 3 }], 'wildcard'),
    ...pair('team_points', 'picked_team_score'),
    ...pair('average_points', 'average_score'),
  );
  expect(await cardsOf('3')).toMatchObject([
    { type: 'team_points', kind: 'score', order: 1, scores: [{ pointsWithBooster: 7, pointsWithoutBooster: 5 }] },
    { type: 'average_points', order: 2, scores: [{ pointsWithBooster: 7, pointsWithoutBooster: 5 }] },
    { kind: 'booster', order: 3, boosters: [{ type: 'wildcard' as const, count: 3 }] },
  ]);
  // The pair now arrives in reverse, and the type still decides which score is which. The cards
  // for `team_points` and the boosters vanish, as this reply lacks them.
  reply = summary(1, ...pair('average_points', 'average_score').reverse());
  expect(await cardsOf('3')).toMatchObject([
    { type: 'average_points', scores: [{ pointsWithBooster: 7, pointsWithoutBooster: 5 }] },
  ]);
  // Before the booster can be played, there is only the score without it.
  const reportType = 'highest_team_points_without_mega_player_booster';
  reply = summary(2, report(reportType, reportType, [{ picked_team_score: 5 }], 'team_points'));
  expect(await cardsOf('3')).toMatchObject([
    { type: 'highest_team_points', scores: [{ pointsWithBooster: null, pointsWithoutBooster: 5 }] },
  ]);
});

test('a new report replaces the earlier one as a whole', async () => {
  // One lineup, whose game period is independent of the `_gp_3` in the id of the report.
  const week = (players: string[], game_period_id: number) => ({
    picked_team_name: 'Best',
    picked_team_overall_total_budget_change: 1.5,
    game_period_id,
    picked_players_info: players.map((id) => ({ player_id: id, player_name: id })),
  });
  const best = (...lineups: object[]) => report('best', 'team_of_the_week', lineups, 'team_of_the_week');
  reply = summary(0, best(week(['1', '2'], 3), week(['3'], 3)), report('gone', 'top_boosted', []));
  expect(await cardsOf('overall')).toHaveLength(2);
  // The new lineup is for period 5, and the card follows it. Neither the two old lineups nor the
  // card `gone` may remain. The change of 1.5 is stored in hundredths, as 150.
  reply = summary(1, best(week(['4'], 5)));
  expect(await cardsOf('overall')).toMatchObject([
    { gamePeriodId: '5', lineups: [{ budgetDifference: 150, pickedPlayers: [{ playerId: '4' }] }] },
  ]);
  // A summary without any reports is an answer too, and empties the cards.
  reply = summary(2);
  expect(await cardsOf('5')).toEqual([]);
});

test('the lines of a report keep the order of the back end, and only a streak of an unknown kind is left out', async () => {
  // The season knows a streak for races but none for sprints, so the sprint progress below is of
  // an unknown kind.
  const race = { id: 'race', fixtureType: 'race', targets: { dr: 5 }, order: 0 };
  await putSeason([race]);
  const position = { ...season, id: '1', uuid: 'dr', name: 'Driver', slug: 'driver', abbreviation: 'DR' };
  // Links the slug `driver` in the reply to the uuid `dr`, under which the streak has its target
  // of 5.
  await services.database.transaction((write) => write.put(pitchPositions, position));
  const driver = (player_id: number) => ({
    player_id,
    team_id: 1,
    pitch_position_slug: 'driver',
    race_streak_event_progress: '3/5',
    sprint_streak_event_progress: '2/5',
  });
  // The ids run from 12 down to 1. Twelve lines reveal an order by text, which would put "10"
  // before "2", as well as one by number.
  const drivers = Array.from({ length: 12 }, (_, index) => driver(12 - index));
  reply = summary(
    0,
    report('top_race_streaks', 'race_streaks_by_position', drivers),
    report('top_sprint_streaks', 'sprint_streaks_by_position', drivers),
  );
  const [raceStreaks, sprintStreaks] = await cardsOf('3');
  expect(raceStreaks?.players.map((line) => line.playerId)).toEqual(drivers.map((line) => String(line.player_id)));
  expect(raceStreaks?.players[0]?.streaks).toEqual([{ type: race, count: 3, pitchPositionUuid: 'dr' }]);
  // All 12 lines stay, each with an empty list: an unknown streak must not take its player with
  // it.
  expect(sprintStreaks?.players.map((line) => line.streaks)).toEqual(drivers.map(() => []));
});
