/*
 * Checks what the reads of players, teams, favourites and events return once replies of the back
 * end have gone through the store. Each test makes its own services, with a function that answers
 * the requests, so no test sees the rows of another. A load with 'neverUseCache' sends the
 * request, stores the reply and then queries the rows, while 'localDataOnly' shows just what is
 * already stored. The order of the loads within a test therefore matters: later expectations build
 * on rows that earlier loads have left.
 */
import { expect, test } from 'vitest';
import { select } from '../../models/entities';
import { favouritePlayers, favouriteTeams } from '../../models/favourite';
import { gamePeriods } from '../../models/game-period';
import { pickedPlayers } from '../../models/picked-player';
import { pointsOf } from '../../shared/scoring';
import { signIn, testServices } from '../test-services';
import { calendarReads } from './calendar-reads';
import { favouriteReads } from './favourite-reads';
import { playerReads } from './player-reads';
import { load } from './read';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const listArgs = { ...scope, sort: { field: 'points', direction: 'desc' } } as const;

const season = {
  slug: 'motorsport',
  positions: [{ id: 1, name: 'Driver', abbreviation: 'DR', is_flex: false, pitch_position: 1, quantity: 5 }],
  current_partner_season: {
    id: 26,
    name: '2026',
    season_start_date: '2026-01-01',
    current_game_period: { id: 6, state: 'default' },
    streak_types: { race: { round: 'race', targets: { dr: 5 } } },
  },
};
/**
 * The base that tests spread and override for their players. Its prices come in the order of
 * periods 3, 1, 2, as 5.5, 5.0, 5.2, so the expected [500, 520, 550] shows that they are put in
 * order of period and stored as whole hundredths.
 */
const driver = {
  id: 7,
  team_id: 1,
  team_abbreviation: 'QXV',
  position_id: 1,
  position: 'Driver',
  position_abbreviation: 'DR',
  first_name: 'Ann',
  last_name: 'Ek',
  display_name: 'A. Ek',
  price: '5.6',
  season_prices: [3, 1, 2].map((id) => ({ game_period_id: id, price: [5.0, 5.2, 5.5][id - 1] })),
  season_score: 40,
  current_price_change_info: {
    current_selection_percentage: 12,
    probability_price_down_percentage: 30,
    probability_price_up_percentage: 0,
  },
  streaks_info: [{ type: 'race', progress: 4 }, { type: 'unheard-of', progress: 1 }, { type: 'race' }],
  driver_data: { titles: 2, championship_points: '123.5' },
};

test('a player comes with prices, streaks, team, position and career, once for each period', async () => {
  const body = {
    data: [driver, { ...driver, id: 8, first_name: 'TBC', last_name: '', display_name: 'TBC', season_score: 0 }],
  };
  const { services, sent } = await testServices(({ path }) => ({
    body: path.includes('players') ? body : { partner_game: season },
  }));
  await load(playerReads.playersList, listArgs, services, 'neverUseCache');
  const relations = { team: {}, pitchPosition: {}, driverProfile: {}, constructorProfile: {} };
  // Queried directly, because the list reads only `listedFields`, which have neither the period
  // nor the profiles. Only the rows of the whole season are stored so far, so the first row is
  // player 7 and the second player 8.
  const fullPlayers = select(
    'players',
    { ...scope, ...services.user() },
    { with: relations, orderBy: ({ id }) => [id] },
  );
  const players = await services.database.read(fullPlayers);
  // A chance of 30 to fall and of 0 to rise becomes one signed number, -30. The relation to a
  // constructor's profile is null for a driver, not left out.
  expect(players[0]).toMatchObject({
    id: '7',
    gamePeriodId: 'overall',
    abbreviation: 'ek',
    price: 560,
    prices: [500, 520, 550],
    pickedPercentage: 12,
    probabilityPriceWillChange: -30,
    pitchPosition: { slug: 'driver' },
    driverProfile: { championshipsCount: 2, championshipPoints: 123.5 },
    constructorProfile: null,
  });
  // The streak whose type the season does not list is dropped, and the one without progress counts
  // as 0.
  expect(players[0]?.streaks.map(({ count, type }) => [type.id, count])).toEqual([
    ['race', 4],
    ['race', 0],
  ]);
  // An empty last name is stored as null, and the abbreviation then comes from the team: 'QXV'
  // gives 'qxv', where the last name 'Ek' gave 'ek' above.
  expect(players[1]).toMatchObject({ isBlank: true, lastName: null, abbreviation: 'qxv' });

  // The same two players are now stored for period 6 too, beside the rows of the season and not
  // over them: the last expectation still finds 2 rows, not 4. The paths also show that the season
  // is requested once, though both loads ensure it.
  await load(playerReads.playersList, { ...listArgs, gamePeriodId: '6' }, services, 'neverUseCache');
  expect(sent.map(({ path }) => path)).toEqual([
    '/motorsport/2026/',
    '/motorsport/2026/players',
    '/motorsport/2026/players?game_period_id=6',
  ]);
  expect(await load(playerReads.playersList, listArgs, services, 'localDataOnly')).toHaveLength(2);
});

test('a list of players is narrowed, searched and sorted, and names break ties', async () => {
  // 4.5 and 12.0 lie exactly on the limits of the price filter below, 4.4 and 12.1 just outside
  // them, and two players share 12.0 to make a tie. The hidden one may not appear in any list.
  // Players without a first name here keep 'Ann' from `driver`.
  const people = [
    { display_name: 'A. Ek', last_name: 'Ek', price: '4.5', team_id: 1 },
    { display_name: 'Z. Özil', last_name: 'Özil', price: '12.0', team_id: 2 },
    { display_name: 'B. Ek', last_name: 'Ek', first_name: 'Bo', price: '12.0', team_id: 1 },
    { display_name: 'C_1', last_name: 'Crew', price: '12.1', team_id: 2, position: 'Constructor', position_id: 2 },
    { display_name: 'D. Eko', last_name: 'Eko', price: '4.4', team_id: 3 },
    { display_name: 'H. Idden', last_name: 'Idden', price: '5.0', team_id: 1, hidden: true },
  ].map((person, index) => ({ ...driver, id: index + 1, ...person }));
  const { services } = await testServices(({ path }) => ({
    body: path.includes('players') ? { data: people } : { partner_game: season },
  }));
  await load(playerReads.playersList, listArgs, services, 'neverUseCache');
  const byPrice = { field: 'price', direction: 'asc' } as const;
  // `args` is spread last, so that a case can replace the default sort. Nothing is fetched: each
  // list is a new query on the rows stored above.
  const list = async (args: Partial<Parameters<typeof playerReads.playersList.rows>[0]>) => {
    const rows = await load(playerReads.playersList, { ...scope, sort: byPrice, ...args }, services, 'localDataOnly');
    return rows.map(({ shortName }) => shortName).join();
  };
  expect(await list({})).toBe('D. Eko,A. Ek,B. Ek,Z. Özil,C_1');
  expect(await list({ prices: [450, 1200] })).toBe('A. Ek,B. Ek,Z. Özil');
  expect(await list({ teamIds: ['2', '3'] })).toBe('D. Eko,Z. Özil,C_1');
  expect(await list({ positionId: '2' })).toBe('C_1');
  expect(await list({ search: 'EK' })).toBe('D. Eko,A. Ek,B. Ek');
  expect(await list({ search: 'ozi' })).toBe('Z. Özil');
  // Found through the first name followed by the last. The next search, 'ozil an', needs the
  // reverse order, 'Özil Ann', and ignores the accent.
  expect(await list({ search: 'Bo ek' })).toBe('B. Ek');
  expect(await list({ search: 'ozil an' })).toBe('Z. Özil');
  // As a wildcard of LIKE, '_' would match every name here, so it has to be searched for as a
  // plain character.
  expect(await list({ search: '_' })).toBe('C_1');
  // The direction applies to the names as well, so the tie at 12.0 turns round and Özil comes
  // before Ek.
  expect(await list({ sort: { field: 'price', direction: 'desc' } })).toBe('C_1,Z. Özil,B. Ek,A. Ek,D. Eko');
  // The last name decides first: C_1 leads because of 'Crew'. The two called Ek are then ordered
  // by 'Ann' and 'Bo'.
  expect(await list({ sort: { field: 'name', direction: 'asc' } })).toBe('C_1,A. Ek,B. Ek,D. Eko,Z. Özil');
});

test('favourites are those of the signed-in user in this competition', async () => {
  const team = { id: 1, slug: 'a', name: 'A', short_name: 'A', abbreviation: 'A', marketing_modal_text: 'Say "yes"' };
  // Any request gets this team as its reply, so only teams are fetched in this test. The
  // favourites are put into the store by hand.
  const { services } = await testServices(() => ({ body: [team] }));
  await services.database.transaction((write) => {
    write.put(favouritePlayers, { ...scope, id: 'ada', playerId: '7', userId: 'ada' });
    write.put(favouritePlayers, { ...scope, id: 'bob', playerId: '7', userId: 'bob' });
    write.put(favouriteTeams, { ...scope, id: 'ada', teamId: '1', userId: 'ada' });
    // The same team, but in another competition: it may not mark the team as Bob's favourite in
    // this one.
    write.put(favouriteTeams, { id: 'bob', competitionUuid: 'zud', teamId: '1', userId: 'bob' });
  });
  // The signed-out case has to come after another one, as it reads the teams from the cache that
  // the earlier calls have filled.
  const favourites = async (user: string | null) => {
    await signIn(services, user);
    const players = await load(favouriteReads.favouritePlayers, scope, services, 'localDataOnly');
    const teams = await load(playerReads.teams, scope, services, user ? 'neverUseCache' : 'localDataOnly');
    expect(teams[0]?.marketingOptInMessage).toBe("Say 'yes'");
    return [players.map(({ id }) => id), teams[0]?.isFavourite];
  };
  expect(await favourites('ada')).toEqual([['ada'], true]);
  expect(await favourites('bob')).toEqual([['bob'], false]);
  expect(await favourites(null)).toEqual([[], false]);
});

const event = { player_id: 7, event_name: 'place', friendly_name: 'Finished P3', round: 'race' };

test('the events of this season and of an earlier one are kept apart', async () => {
  // `points` is the total of all occurrences here: 9 for a count of 3 is stored as 3 points each.
  // The key 64 is the fixture and becomes part of the event's id.
  const breakdown = { match_breakdown: { 64: { events: [{ ...event, game_period_id: 6, points: 9, count: 3 }] } } };
  const week = {
    ...event,
    raceweek_number: 7,
    race_name: 'Lago Alto',
    race_short_name: 'LAG',
    points_per_event: 25,
    count: 1,
  };
  // The second week has no number, and the second period has an empty list in place of an object.
  // Neither may add a row, which `toMatchObject` checks too, since arrays must have the same
  // length.
  const { services, sent } = await testServices(({ path }) => ({
    body: path.includes('historical')
      ? [{ raceweek_number: 7, events_breakdown: [{ events: [week] }] }, { events_breakdown: [{ events: [week] }] }]
      : { game_periods_scores: [{ events: breakdown }, { events: [] }] },
  }));
  const player = { ...scope, playerId: '7' };
  const past = { ...player, pastSeason: '2025' };
  expect(await load(playerReads.playerEvents, player, services, 'neverUseCache')).toMatchObject([
    { id: 'motorsport:2026:6:64:7:place', points: 3, count: 3 },
  ]);
  expect(await load(playerReads.playerEvents, past, services, 'neverUseCache')).toMatchObject([
    { seasonUuid: '2025', gamePeriodId: 'motorsport-2025-7', points: 25 },
  ]);
  // Loading the past events has also stored the race of that week as a fixture, in a period whose
  // id joins the competition, the season and the week number.
  const pastWeek = { ...scope, seasonUuid: '2025', gamePeriodId: 'motorsport-2025-7' };
  expect(await load(calendarReads.fixtures, pastWeek, services, 'localDataOnly')).toMatchObject([
    { type: 'race', status: 'finished' },
  ]);
  expect(await load(playerReads.playerEvents, player, services, 'localDataOnly')).toHaveLength(1);
  // The reply holds this same object, so the change shows in the next request. The stored 'place'
  // has to disappear, while the row of the past season must survive the replacement.
  breakdown.match_breakdown[64].events = [{ ...event, event_name: 'penalty', game_period_id: 6, points: -5, count: 1 }];
  const corrected = await load(playerReads.playerEvents, player, services, 'neverUseCache');
  expect(corrected.map(({ type, points }) => [type, points])).toEqual([['penalty', -5]]);
  expect(await load(playerReads.playerEvents, past, services, 'localDataOnly')).toHaveLength(1);
  expect(sent[1]?.path).toBe('/motorsport/2026/players/7/historical_events?season_name=2025&player=7');
});

test('several events of a kind in one fixture all count, in each kind of reply, even without a name', async () => {
  const place = { ...event, friendly_name: '', game_period_id: 6, count: 1 };
  // These agree in period, player and type, so rows that overwrote each other would leave only 18
  // points, not 25 + 18 + 18 = 61.
  const places = [25, 18, 18].map((points_per_event) => ({ ...place, points_per_event }));
  const events = places.map((place) => ({ ...place, match_id: 64 }));
  const weeks = [{ raceweek_number: 6, events_breakdown: [{ events: places }] }];
  const { services } = await testServices(({ path }) => {
    // Tested first, because the path of past events also contains 'players/'.
    if (path.includes('historical')) return { body: weeks };
    const game_periods_scores = [{ events: { match_breakdown: { 64: { events: places } } } }];
    return { body: path.includes('players/') ? { game_periods_scores } : { events } };
  });
  const player = { ...scope, playerId: '7' };
  const points = [
    await load(playerReads.slotEvents, { ...scope, slot: 1, type: 'team' }, services, 'neverUseCache'),
    await load(playerReads.playerEvents, player, services, 'neverUseCache'),
    await load(playerReads.playerEvents, { ...player, pastSeason: '2025' }, services, 'neverUseCache'),
  ].map(pointsOf);
  expect(points).toEqual([61, 61, 61]);
});

test('a team has the events of its players in its game period, without revoked ones', async () => {
  const eventItem = (changes: object) => ({
    ...event,
    game_period_id: 6,
    match_id: 64,
    points_per_event: 9,
    count: 1,
    ...changes,
  });
  let reply = [eventItem({}), eventItem({ player_id: 8 }), eventItem({ game_period_id: 5 })];
  // `reply` is read at each request, so assigning a new list changes what the next load gets.
  const { services } = await testServices(() => ({ body: { events: reply } }));
  const pick = { id: 'p', pitchPositionId: '1', playerId: '7', gamePeriodId: '6', teamId: '1', streaks: [] };
  await services.database.transaction((write) => {
    write.put(pickedPlayers, { ...scope, ...pick, rosterId: 'own', score: 0, price: 0, index: 0, slot: 1 });
    write.put(pickedPlayers, {
      ...scope,
      ...pick,
      playerId: '8',
      rosterId: 'other',
      score: 0,
      price: 0,
      index: 0,
      slot: 1,
    });
  });
  // `rosterId` finds the picked players in the store, while `externalId` goes into the request.
  const team = { ...scope, rosterId: 'own', externalId: '1', gamePeriodId: '6' };
  const loadEvents = async () =>
    (await load(playerReads.rosterEvents, team, services, 'neverUseCache')).map(({ type, playerId }) => [
      type,
      playerId,
    ]);
  // Player 8 is picked only by the other roster, and the third event is of period 5. Both are
  // stored but not part of this team's rows.
  expect(await loadEvents()).toEqual([['place', '7']]);
  reply = [eventItem({ event_name: 'penalty' })];
  expect(await loadEvents()).toEqual([['penalty', '7']]);

  const weekend = { id: '6', slug: 'lago-alto', state: 'live', slateType: 'weekly', fixtureIds: ['64'] };
  await services.database.transaction((write) => write.put(gamePeriods, { ...scope, ...weekend }));
  // The event names period 602, yet the read for period 6 must find it. The weekend stored above
  // is what connects them, as its fixtures include match 64.
  reply = [eventItem({ event_name: 'overtake', game_period_id: 602 })]; // the day of the session
  expect(await loadEvents()).toEqual([['overtake', '7']]);
  const all = await services.database.read(select('events', { ...scope, ...services.user() }, { fields: ['id'] }));
  // Each refetch replaces only the rows of this team and period. The overtake is left, with the
  // events of player 8 and of period 5, which the later replies no longer had.
  expect(all).toHaveLength(3);
});
