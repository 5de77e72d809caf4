/*
 * Loads calendar, competition and player reads through test services whose replies are made up in
 * each test, and compares the resulting rows. A reply thus passes through the call, its reader,
 * the database and the conditions and order of the read before it is checked. Loading with
 * "neverUseCache" makes the request, while "localDataOnly" shows what an earlier reply has left in
 * the database. Each test creates its own services, but the clock is shared and has to be reset.
 */
import { afterEach, expect, test } from 'vitest';
import { teams } from '../../models/team';
import { now, shiftClock } from '../../shared/clock';
import { testServices } from '../test-services';
import { calendarReads } from './calendar-reads';
import { competitionReads } from './competition-reads';
import { playerReads } from './player-reads';
import { load } from './read';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const HOUR = 3_600_000;

// One test moves the clock. Without the reset, the tests after it would run at that moment too.
afterEach(() => shiftClock(0));

test('competitions have their sport, and the seasons that may be shown', async () => {
  const mapping = (season: string, is_current = false, hidden = false) => ({ season, is_current, hidden });
  const competition = (slug: string, mappings: object[]) => ({
    slug,
    name: `${slug} Cup`,
    short_name: slug,
    season_sport_database_mappings: mappings,
  });
  // Competition "a" has a hidden season, a current one and a later one, of which only the current
  // 2024 is shown. "b" has no current season, so both of its seasons are shown, the newest first.
  // "c" has no seasons and is missing from the result.
  const sports = [
    {
      slug: 'cars',
      competitions: [competition('a', [mapping('2023', false, true), mapping('2024', true), mapping('2025')])],
    },
    { slug: 'bikes', competitions: [competition('b', [mapping('2024'), mapping('2025')]), competition('c', [])] },
  ];
  // The list may come bare or under "data", and both forms must give the same rows.
  for (const body of [sports, { data: sports }]) {
    const { services } = await testServices(() => ({ body }));
    const competitions = await load(competitionReads.competitions, null, services, 'neverUseCache');
    expect(competitions.map(({ uuid, sportUuid, seasons: shown }) => [uuid, sportUuid, shown])).toEqual([
      ['a', 'cars', ['2024']],
      ['b', 'bikes', ['2025', '2024']],
    ]);
  }
});

test.each([
  ['default', '6', { gamePeriodId: '6', nextGamePeriodId: '7' }],
  ['live', '7', { gamePeriodId: '6', nextGamePeriodId: '7' }],
])(
  'while the current period is "%s", period %s is unlocked, and the season brings periods and positions',
  async (state, unlockedPeriodId, ids) => {
    // The state goes to the current period and, unless overridden, to the listed ones. With
    // "default" the current period 6 is the unlocked one; with "live" it is already 7, although 6
    // remains the current period.
    const period = (id: number, more = {}) => ({
      id,
      name: `Round ${id}`,
      state,
      game_period_type: 'weekly',
      order: id,
      ...more,
    });
    // Amounts become hundredths, so a budget of 64.1 is 6410. Streak types turn from an object
    // into a list that keeps the order of its keys, their target names become lower case, and the
    // round 3 becomes the text "3".
    const season = {
      id: 26,
      name: '2026',
      current_game_period: { id: 6, state },
      next_game_period_id: 7,
      initial_budget: 64.1,
      active_lobby_category: 'doubleEntry',
      streak_types: { race: { round: 'race', targets: { DR: 5 } }, sprint: { round: 3, targets: {} } },
      game_periods: [
        period(7, { starts_at: '2026-03-01T10:00:00Z', matches: [{ id: 71 }, { id: 72 }] }),
        period(6),
        period(5, { hidden: true }),
        period(4, { state: 'created' }),
        period(8, { name: null }),
      ],
    };
    const positions = [
      { id: 2, name: 'Constructor', abbreviation: 'CR', is_flex: false, pitch_position: 2.0, quantity: 2 },
      { id: 1, name: 'Driver', abbreviation: 'DR', is_flex: false, pitch_position: 1, quantity: 5 },
      { id: 3, name: 'Any', abbreviation: 'FX', is_flex: true, pitch_position: 3, quantity: 1 },
    ];
    const { services } = await testServices(() => ({
      body: { partner_game: { slug: 'motorsport', positions, current_partner_season: season } },
    }));
    const [row] = await load(competitionReads.season, scope, services, 'neverUseCache');
    expect(row).toMatchObject({
      ...ids,
      unlockedGamePeriodId: unlockedPeriodId,
      budgetForTeams: 6410,
      defaultLobbyCategory: 'double',
      leaderboardPageSize: 250,
      startsAt: new Date('2026-03-01T10:00:00Z'),
      streakTypes: [
        { id: 'race', fixtureType: 'race', targets: { dr: 5 }, order: 0 },
        { id: 'sprint', fixtureType: '3', targets: {}, order: 1 },
      ],
    });
    // Nothing is requested here, so these rows can only come from the reply to the season. Period
    // 5 is hidden and 4 is merely created, so both are left out. Period 8 has no name to make a
    // slug from and uses its id.
    const periods = await load(calendarReads.gamePeriods, scope, services, 'localDataOnly');
    expect(
      periods.map(({ id, isCurrent, isNext, fixtureIds, slug }) => [id, isCurrent, isNext, fixtureIds, slug]),
    ).toEqual([
      ['6', true, false, [], 'round-6'],
      ['7', false, true, ['71', '72'], 'round-7'],
      ['8', false, false, [], '8'],
    ]);
    // The flexible position is left out. The others are sorted by their place on the pitch, not as
    // in the reply, and their ids are the abbreviations in lower case.
    const pitchPositions = await load(playerReads.pitchPositions, scope, services, 'localDataOnly');
    expect(pitchPositions.map(({ uuid, order }) => [uuid, order])).toEqual([
      ['dr', 1],
      ['cr', 2],
    ]);
  },
);

test('the days of several weekends are fetched with one request for each weekend', async () => {
  const { services, sent } = await testServices(({ path }) => {
    // The parent's id is taken from the query of the request, so each weekend gets a day of its
    // own: 9 gives 900, and 10 gives 1000.
    const parent = Number(path.split('=')[1]);
    const child = {
      id: parent * 100,
      name: 'Sunday',
      state: 'default',
      game_period_type: 'daily',
      parent_game_period_id: parent,
    };
    return { body: { game_periods: [child] } };
  });
  const days = await load(calendarReads.gamePeriods, { ...scope, parentIds: ['9', '10'] }, services, 'neverUseCache');
  expect(sent.map(({ path }) => path)).toEqual(
    [9, 10].map((id) => `/motorsport/2026/game_periods?parent_game_period_id=${id}`),
  );
  // Neither day has a start, so the parent's id decides the order. It has to be compared as a
  // number, since "10" would come before "9" as a text.
  expect(days.map(({ id, parentId, isShortTerm, isCurrent }) => [id, parentId, isShortTerm, isCurrent])).toEqual([
    ['900', '9', true, false],
    ['1000', '10', true, false],
  ]);
});

test('days are sorted by their start, even if a weekend was postponed', async () => {
  const day = (id: number, parent: number, starts_at?: string) => ({
    id,
    name: `Day ${id}`,
    state: 'default',
    game_period_type: 'daily',
    parent_game_period_id: parent,
    starts_at,
    order: id % 100,
  });
  // Weekend 8 was moved to September, after weekend 9 in August, so its day 801 follows 901 and
  // 902 in spite of the lower parent id. Day 802 has no start and comes last.
  const daysByWeekend: Record<string, object[]> = {
    8: [day(802, 8), day(801, 8, '2026-09-12T12:00:00Z')],
    9: [day(901, 9, '2026-08-01T12:00:00Z'), day(902, 9, '2026-08-02T12:00:00Z')],
  };
  const { services } = await testServices(({ path }) => ({
    body: { game_periods: daysByWeekend[path.split('=')[1] ?? ''] },
  }));
  const days = await load(calendarReads.gamePeriods, { ...scope, parentIds: ['8', '9'] }, services, 'neverUseCache');
  expect(days.map(({ id }) => id)).toEqual(['901', '902', '801', '802']);
});

test('the status of a session depends on its start, and a missing team does not affect the other', async () => {
  const start = Date.parse('2026-05-01T12:00:00Z');
  shiftClock(start - now());
  // Hours before the present: -1 is an hour ahead, and 3 + 1 / 60 is three hours and one minute. A
  // session that began two hours ago still counts as started, the latter as finished. Without a
  // start the status is unknown.
  const hoursAgo = [-1, 2, 3 + 1 / 60, null];
  const { services } = await testServices(() => ({
    body: hoursAgo.map((hours, index) => ({
      id: index + 1,
      name: 'Race',
      kickoff_at: hours === null ? null : new Date(now() - hours * HOUR).toISOString(),
      away_team_id: 1,
      home_team_id: 2,
    })),
  }));
  // Only team 1 is stored. The home team 2 has no row to join, so it must be null without removing
  // the fixture or its away team.
  await services.database.transaction((write) =>
    write.put(teams, { ...scope, id: '1', slug: 'a', name: 'A', shortName: 'A', abbreviation: 'A' }),
  );
  const fixtures = await load(calendarReads.fixtures, { ...scope, gamePeriodId: '6' }, services, 'neverUseCache');
  const status = Object.fromEntries(fixtures.map((fixture) => [fixture.externalId, fixture.status]));
  expect(status).toEqual({ 1: 'upcoming', 2: 'started', 3: 'finished', 4: 'unknown' });
  // The fixture without a start is sorted last, which is why `at(-1)` finds number 4.
  expect(fixtures.at(-1)).toMatchObject({
    id: '4:motorsport:2026:6',
    type: 'gameweek',
    homeTeam: null,
    awayTeam: { name: 'A' },
  });
});

test('the right spelling of a practice session wins over the wrong one', async () => {
  // The first session comes in both spellings and must take the value of "practice_one". The
  // second has only the wrong spelling, which is then used.
  const sessions = { pratice_one: 'old', practice_one: 'new', pratice_two: 'second', sprint_qualifying: 'sprint' };
  const { services, sent } = await testServices(() => ({
    body: {
      id: 1,
      name: 'Lago Alto',
      short_name: 'Lago',
      lap_record: ' - ()',
      country_iso: '',
      length: '5.2',
      ...sessions,
    },
  }));
  const [circuit] = await load(calendarReads.circuit, { ...scope, gamePeriodId: '6' }, services, 'neverUseCache');
  expect(sent[0]?.path).toBe('/motorsport/2026/game_periods/6/circuit');
  expect(circuit).toMatchObject({
    gamePeriodId: '6',
    record: null,
    countryId: null,
    length: 5.2,
    schedule: { practice_1: 'new', practice_2: 'second', sprint: 'sprint' },
  });
});

test('a single record may be under "data", and lack the game period of the request', async () => {
  // The reply doesn't say which game period it belongs to. The read selects by period "6", so the
  // row is found only if the id was filled in from the request.
  const { services } = await testServices(() => ({
    body: { data: { id: 1, highest_score: '310.5' } },
  }));
  const args = { ...scope, gamePeriodId: '6' };
  expect(await load(calendarReads.gamePeriodStats, args, services, 'neverUseCache')).toMatchObject([
    { highestScore: 310.5 },
  ]);
});

test('a weekend without a circuit is no failure', async () => {
  // The reply reads this variable at each request, so the same services can answer 404 first and
  // 500 later. Only the 404 may become an empty result; other failures must reach the caller.
  let status = 404;
  const { services } = await testServices(() => ({ status }));
  const loadCircuit = () => load(calendarReads.circuit, { ...scope, gamePeriodId: '6' }, services, 'neverUseCache');
  expect(await loadCircuit()).toEqual([]);
  status = 500;
  await expect(loadCircuit()).rejects.toThrow();
});

// The id of a standing ends with the player's id, or with the team's if there is no player. All
// ids contain "motorsport", as they take the competition from the requested scope and not from the
// kind of list. Both conferences have a first position, so the group decides: "eastern" precedes
// "western" although the reply has them the other way round. Missing points count as 0.
test.each([
  [
    'motorsport',
    {
      driver_standings: [{ player_id: 7, team_id: 1, position_number: 2, championship_points: 12.5 }],
      constructor_standings: [{ player_id: 21, team_id: 1, position_number: 1, championship_points: 30 }],
    },
    [
      ['standing:motorsport:2026:21', 1, 30, null],
      ['standing:motorsport:2026:7', 2, 12.5, null],
    ],
  ],
  [
    'football',
    { team_standings: [{ team_id: 4, player_id: null, position_number: 1, championship_points: 9 }] },
    [['standing:motorsport:2026:4', 1, 9, null]],
  ],
  [
    'basketball',
    {
      western_conference_standings: [{ team_id: 1, conference_rank: 1 }],
      eastern_conference_standings: [{ team_id: 2, conference_rank: 1 }],
    },
    [
      ['standing:motorsport:2026:2', 1, 0, 'eastern'],
      ['standing:motorsport:2026:1', 1, 0, 'western'],
    ],
  ],
])('the standings of %s are read from its own lists', async (_, body, expected) => {
  const { services } = await testServices(() => ({ body }));
  const standings = await load(calendarReads.standings, scope, services, 'neverUseCache');
  expect(standings.map(({ id, position, points, group }) => [id, position, points, group])).toEqual(expected);
});
