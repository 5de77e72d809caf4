// The race weekends of a season with their circuits and sessions. In the current season five are over, and the next one
// locks in about three days.

export interface Period {
  id: number;
  name: string;
  short_name: string;
  country_iso: string;
  /** Follows the time: see advance.ts. */
  state: 'created' | 'default' | 'live' | 'review' | 'results' | 'cancelled';
  /**
   * Weekends are `weekly`, and the days that `daysOf` derives from them are `daily`.
   */
  game_period_type: 'weekly' | 'daily' | 'single';
  /** The weekend of a day. Undefined for weekends. */
  parent_game_period_id?: number;
  cancelled: boolean;
  hidden: boolean;
  /** The deadline: from then on, its teams can't be changed. */
  starts_at: string;
  /** When its last session is over. */
  ends_at: string;
  /**
   * Counts weekends within the season but days within their weekend, so days of different weekends
   * share the orders 1 and 2.
   */
  order: number;
  matches: { id: number }[];
  background_image: { url: string | null };
}

export type Round = 'practice_1' | 'practice_2' | 'practice_3' | 'sprint_qualifying' | 'qualifying' | 'race';

/** A session of a race weekend. */
export interface Fixture {
  id: number;
  external_id: string;
  game_period_id: number;
  name: string;
  round: Round;
  kickoff_at: string;
  /**
   * `seedCalendar` leaves both teams null and both scores 0, as a session has no two sides.
   */
  home_team_id: number | null;
  away_team_id: number | null;
  home_team_score: number;
  away_team_score: number;
}

interface Circuit {
  id: number;
  game_period_id: number;
  name: string;
  short_name: string;
  country_iso: string;
  lap_record: string;
  gmt_offset: string;
  distance: number;
  length: number;
  laps_total: number;
  first_grand_prix: number;
}

/**
 * Name, short name, country, UTC offset, lap length, laps and first year. The place in the list
 * decides a weekend's id, its date and its schedule, so a row inserted in the middle shifts those
 * after it. `as const` keeps the rows tuples, which lets each destructured value have its own
 * type.
 */
const weekends = [
  ['Port Meridian', 'PMD', 'AU', '+10:00', 5.28, 58, 1996],
  ['Kasai Bay', 'KAS', 'JP', '+09:00', 5.81, 53, 1987],
  ['Dune Ring', 'DUN', 'BH', '+03:00', 5.41, 57, 2004],
  ['Lago Alto', 'LAG', 'IT', '+02:00', 4.91, 63, 1953],
  ['Valmora', 'VAL', 'ES', '+02:00', 4.66, 66, 1991],
  ['Fjordheim', 'FJO', 'NO', '+02:00', 4.32, 71, 2023],
  ['Hollow Oak', 'HOL', 'GB', '+01:00', 5.89, 52, 1950],
  ['Puszta Loop', 'PUS', 'HU', '+02:00', 4.38, 70, 1986],
  ['Brabant Woods', 'BRA', 'BE', '+02:00', 7.01, 44, 1950],
  ['Granite Park', 'GRA', 'US', '-05:00', 5.51, 56, 2012],
  ['Sierra Luna', 'SIE', 'MX', '-06:00', 4.3, 71, 1963],
  ['Costa Verde', 'COS', 'BR', '-03:00', 4.31, 71, 1973],
] as const;

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/**
 * Also the index of the weekend that locks next, because indexes start at 0.
 */
const FINISHED_WEEKENDS = 5;
const SESSION_LENGTH = 3 * HOUR;

/** Hours from the moment at which teams are locked. */
const standardSchedule: [Round, number][] = [
  ['practice_1', -26],
  ['practice_2', -22],
  ['practice_3', -4],
  ['qualifying', 0],
  ['race', 22],
];
/**
 * The sprint is the first session that scores, so teams lock when it starts, four hours before
 * qualifying.
 */
const sprintSchedule: [Round, number][] = [
  ['practice_1', -22],
  ['sprint_qualifying', 0],
  ['qualifying', 4],
  ['race', 26],
];
const sessionNames: Record<Round, string> = {
  practice_1: 'Practice 1',
  practice_2: 'Practice 2',
  practice_3: 'Practice 3',
  sprint_qualifying: 'Sprint',
  qualifying: 'Qualifying',
  race: 'Race',
};

/**
 * Throws a RangeError for a time that isn't finite.
 */
const isoTime = (time: number) => new Date(time).toISOString();

export interface Calendar {
  periods: Period[];
  /** The days of each weekend, for contests and lineups of one day. */
  shortPeriods: Period[];
  fixtures: Fixture[];
  circuits: Circuit[];
}

/** The weekends of the current season, or of one that was so many years ago. */
export function seedCalendar(now: number, yearsAgo = 0): Calendar {
  // The next midnight in UTC plus two days and 13 hours, so the lock is always at 13:00 UTC. From
  // a Tuesday at 09:00 it is Friday at 13:00. A year counts as 364 days, which is 52 whole weeks,
  // so that past seasons keep the same weekday.
  const nextLock = Math.ceil(now / DAY) * DAY + 2 * DAY + 13 * HOUR - yearsAgo * 364 * DAY;
  const calendar: Calendar = { periods: [], shortPeriods: [], fixtures: [], circuits: [] };
  for (const [index, weekend] of weekends.entries()) {
    const [name, short_name, country_iso, gmt_offset, length, laps, year] = weekend;
    // Ids start at 1 in every season, so a period, fixture or circuit id identifies something only
    // together with its season.
    const id = index + 1;
    // Only past seasons have a cancelled weekend. It keeps its period and circuit, but its matches
    // are empty and its fixtures stay out of the calendar.
    const isCancelled = yearsAgo > 0 && id === 9;
    // Weekends are 14 days apart. Index 5 gets `nextLock` itself, index 0 is 70 days before it and
    // index 11 is 84 days after it.
    const lock = nextLock + (index - FINISHED_WEEKENDS) * 14 * DAY;
    // Indexes 2, 6 and 10 are sprint weekends. The inner `index` counts sessions and hides the
    // outer one. Weekend 3 gets the fixtures 30 to 33, and ids stay unique as long as no weekend
    // has more than ten sessions.
    const fixtures = (index % 4 === 2 ? sprintSchedule : standardSchedule).map(
      ([round, hours], index): Fixture => ({
        id: id * 10 + index,
        external_id: String(id * 10 + index),
        game_period_id: id,
        name: `${name} ${sessionNames[round]}`,
        round,
        kickoff_at: isoTime(lock + hours * HOUR),
        home_team_id: null,
        away_team_id: null,
        home_team_score: 0,
        away_team_score: 0,
      }),
    );
    // The period starts at the lock and not at the first practice, which is up to 26 hours
    // earlier. Even weekends in the past begin with the state `default`.
    const period: Period = {
      id,
      name: `${name} Grand Prix`,
      short_name,
      country_iso,
      state: 'default',
      game_period_type: 'weekly',
      cancelled: isCancelled,
      hidden: false,
      starts_at: isoTime(lock),
      ends_at: endOf(fixtures),
      order: id,
      matches: isCancelled ? [] : fixtures.map((fixture) => ({ id: fixture.id })),
      background_image: { url: null },
    };
    calendar.periods.push(period);
    calendar.shortPeriods.push(...daysOf(period, fixtures));
    if (!isCancelled) calendar.fixtures.push(...fixtures);
    // Index 0 gets the record 1:18.404 (2018), and the thousandths keep three digits up to 745 at
    // index 11. Index 5 has a record without a time or year. The distance is rounded to tenths:
    // 5.28 × 58 = 306.24 becomes 306.2.
    calendar.circuits.push({
      id: 100 + id,
      game_period_id: id,
      name: `${name} International Circuit`,
      short_name: name,
      country_iso,
      lap_record: index === 5 ? ' - ()' : `1:${18 + index}.${404 + index * 31} (${2018 + (index % 6)})`,
      gmt_offset,
      distance: Math.round(length * laps * 10) / 10,
      length,
      laps_total: laps,
      first_grand_prix: year,
    });
  }
  return calendar;
}

/**
 * Needs at least one fixture: the maximum of none is -Infinity, for which `isoTime` throws. Both
 * schedules have a qualifying and a race, so neither day of a weekend is empty.
 */
const endOf = (fixtures: readonly Fixture[]) =>
  isoTime(Math.max(...fixtures.map((fixture) => Date.parse(fixture.kickoff_at))) + SESSION_LENGTH);

/**
 * Fixed to UTC, so that the names of the days don't depend on the time zone of the machine.
 */
const weekday = new Intl.DateTimeFormat('en', { weekday: 'long', timeZone: 'UTC' });

/** The two days of a weekend on which points are scored. */
function daysOf(parent: Period, fixtures: readonly Fixture[]): Period[] {
  const scoringSessions = fixtures.filter((fixture) => !fixture.round.startsWith('practice'));
  // Sprint and qualifying make up the first day, the race the second. With the lock at 13:00 UTC,
  // the race starts at 11:00 or, on sprint weekends, at 15:00 of the next day.
  const days = [
    scoringSessions.filter((fixture) => fixture.round !== 'race'),
    scoringSessions.filter((fixture) => fixture.round === 'race'),
  ];
  return days.map((sessions, index) => {
    // The sessions are in the order of the schedule, so the first one is the earliest. For the
    // first day that is the moment of the weekend's lock, for the second the start of the race.
    const starts_at = sessions[0]?.kickoff_at ?? parent.starts_at;
    // The parent comes first, so that the day's own values replace its values, while country,
    // state and cancellation carry over. Weekend 6 has the days 601 and 602, which can't clash
    // with the weekend ids 1 to 12.
    return {
      ...parent,
      id: parent.id * 100 + index + 1,
      name: `${parent.short_name} ${weekday.format(Date.parse(starts_at))}`,
      game_period_type: 'daily',
      parent_game_period_id: parent.id,
      starts_at,
      ends_at: endOf(sessions),
      order: index + 1,
      matches: sessions.map((fixture) => ({ id: fixture.id })),
    };
  });
}
