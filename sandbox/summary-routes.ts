// The reports about a game period or the season so far: best players and teams, prices, boosters, streaks.
import { inSeason } from './answers';
import type { Routes } from './http';
import { protect } from './protect';
import { eventsSoFar, periodById, pricesOf, scoreOf, streakOf } from './scores';
import { generatedTeam, teamNameOf } from './seed/entrants';
import type { ScoringEvent } from './seed/events';
import type { Period } from './seed/periods';
import { DRIVER_POSITION, type Player } from './seed/players';
import { isGenerated } from './seed/users';
import type { SeasonWorld, World } from './world';

type Attributes = Record<string, unknown>;
/**
 * Both line types follow from what the functions return, so a field added there can be used as a
 * `field` of a report at once.
 */
type PlayerLine = ReturnType<typeof playerLines>[number];
type TeamLine = ReturnType<typeof teamLines>[number];

interface Facts {
  /** Covered by the reports. */
  periods: readonly Period[];
  players: PlayerLine[];
  teams: TeamLine[];
  leagues: Attributes[];
  favouriteTeams: Attributes[];
  countries: Attributes[];
}

/** `lines` returns the lines of the report, whose id begins with `id`, or else with `type`. */
type Report = [type: string, reportType: string, lines: (facts: Facts) => Attributes[], id?: string];

/**
 * Also removes the noise of floating-point sums: 20.5 - 19.8 is slightly less than 0.7 and becomes
 * 0.7.
 */
const roundToTenths = (value: number) => Math.round(value * 10) / 10;
/**
 * The divisor is at least 1, so an empty group has the average 0 instead of NaN.
 */
const average = (values: readonly number[]) =>
  roundToTenths(values.reduce((sum, value) => sum + value, 0) / Math.max(1, values.length));

function streakIn({ season }: SeasonWorld, events: readonly ScoringEvent[], player: Player) {
  // Drivers and constructors have targets of their own. The target is 0 if the season has no race
  // streak.
  const target = season.streak_types.race?.targets[player.position_id === DRIVER_POSITION ? 'dr' : 'cr'] ?? 0;
  return `${streakOf(events, player, 'race', target)}/${target}`;
}

/** For the whole season, prices are the current ones, as in all lists. */
function playerLines(season: SeasonWorld, world: World, periods: readonly Period[], isOverall: boolean) {
  // Scores count only events of the covered periods, while streaks below use all events of the
  // season so far, whichever period is asked for.
  const events = periods.flatMap((period) => eventsSoFar(season, world, period));
  const allEvents = eventsSoFar(season, world);
  const lastPeriod = isOverall ? undefined : periods.at(-1);
  const pricesSoFar = (player: Player) => {
    const { price, earlierPrices } = pricesOf(season, player, lastPeriod);
    // The change is measured from the first earlier price for the whole season, and from the last
    // one for a single period. Without an earlier price it is 0. With a price of 20.5 and an old
    // price of 19.8 it is 0.7.
    const oldPrice = isOverall ? earlierPrices[0] : earlierPrices.at(-1);
    return { price, change: roundToTenths(price - (oldPrice?.price ?? price)) };
  };
  // Players with this first name get no line. They are therefore absent from all player reports,
  // and `teamLines` leaves them out of the teams as well.
  const announced = season.players.filter((player) => player.first_name !== 'TBC');
  const lineOf = (player: Player) => ({
    player_id: player.id,
    team_id: player.team_id,
    pitch_position_slug: player.position_id === DRIVER_POSITION ? 'driver' : 'constructor',
    name: player.display_name,
    score: scoreOf(events, player.id),
    ...pricesSoFar(player),
    percentage: player.selection_percentage,
    boosts: Math.round(player.selection_percentage * 4),
    raceStreak: streakIn(season, allEvents, player),
  });
  // A second pass, because the protected text is made from the finished `raceStreak`. The plain
  // one stays in the line since `playerReport` sorts by it, which the protected one wouldn't
  // allow.
  return announced.map(lineOf).map((line) => ({ ...line, encryptedRaceStreak: protect(line.raceStreak) }));
}

/** As in the leaderboards, the first driver scores twice. A mega booster triples the best score of the others. */
function boostedLines(picked: readonly PlayerLine[], withMega: boolean) {
  // The first pick is cut off before the search, so no player is both doubled and tripled.
  // Constructors can't be tripled either.
  const others = picked.slice(1).filter((player) => player.pitch_position_slug === 'driver');
  // If there are no other drivers, `mega` is undefined and nobody is tripled. On a tie, the driver
  // picked earlier gets it, as sorting keeps the order of equals.
  const [mega] = withMega ? best(others, ({ score }) => score) : [];
  // For drivers with scores of 10, 20 and 5, the lines have 20, 20 and 5 without the mega booster,
  // and 20, 60 and 5 with it. `mega` is compared by identity, so it must come from the same
  // `picked` array.
  return picked.map((player, index) => ({
    player_id: player.player_id,
    player_name: player.name,
    score: player.score * (player === mega ? 3 : index ? 1 : 2),
    boosted: index === 0,
    mega_boosted: player === mega,
  }));
}

const totalOf = (lines: readonly { score: number }[]) =>
  roundToTenths(lines.reduce((sum, { score }) => sum + score, 0));

/** A line for each team of a generated user, as in the leaderboards. */
function teamLines(season: SeasonWorld, { users }: World, players: readonly PlayerLine[]) {
  const byId = new Map(players.map((player) => [player.player_id, player]));
  // Each generated user enters slots 1 to 3, so 10 such users give 30 lines.
  const entrants = users.filter(isGenerated).flatMap((user) => [1, 2, 3].map((slot) => ({ user, slot })));
  return entrants.map((entrant) => {
    const { user } = entrant;
    // The picks are swapped for their finished lines, which hold scores and prices for the covered
    // periods. A player without a line adds nothing.
    const picked = generatedTeam(season, entrant).flatMap((player) => byId.get(player.id) ?? []);
    // Sums over the picks. The change covers the span that `playerLines` was given, a period or
    // the season, and fills both the weekly and the overall fields below.
    const [value, change] = [
      picked.reduce((sum, player) => sum + player.price, 0),
      picked.reduce((sum, player) => sum + player.change, 0),
    ];
    // `user`, `picked` and `scoreWithMega` are for further calculation only. `teamReport` and
    // `bestTeam` take them out before a line is sent, so another internal field must be taken out
    // there too.
    return {
      user,
      picked,
      country_iso: user.sign_in_country_iso,
      username: user.username,
      picked_team_name: teamNameOf(entrant),
      picked_team_score: totalOf(boostedLines(picked, false)),
      scoreWithMega: totalOf(boostedLines(picked, true)),
      picked_team_total_budget: roundToTenths(value),
      picked_team_weekly_total_budget_change: roundToTenths(change),
      picked_team_overall_total_budget_change: roundToTenths(change),
      picked_team_percentage_weekly_total_budget_change: roundToTenths((100 * change) / value),
      picked_team_percentage_overall_total_budget_change: roundToTenths((100 * change) / value),
    };
  });
}

function factsOf(season: SeasonWorld, world: World, periods: readonly Period[], isOverall: boolean): Facts {
  // Players come first because the team lines are summed from them. The result serves all reports
  // of one request, so none of them may change it.
  const players = playerLines(season, world, periods, isOverall);
  const teams = teamLines(season, world, players);
  // `teams_count` counts picked teams, not users: a user with three slots counts three times.
  const averageOf = (group: readonly TeamLine[]) => ({
    teams_count: group.length,
    avg_score: average(group.map((team) => team.picked_team_score)),
  });
  const countries = [...new Set(teams.map((team) => team.country_iso))];
  // Users are assigned to favourite teams by the last digit of their ids, so teams 3 and 13 would
  // get the same average; saved favourites aren't read here. Leagues are the first 10 public ones
  // with at least 50 entrants that aren't contests. Their averages are derived from the generated
  // teams: the first league uses all of them, the second leaves out the first 10, the third the
  // first 20. `teams_count` stands after the spread so that the league's own count of entrants
  // replaces the size of that group.
  return {
    periods,
    players,
    teams,
    countries: countries.map((country_iso) => ({
      country_iso,
      ...averageOf(teams.filter((team) => team.country_iso === country_iso)),
    })),
    favouriteTeams: season.teams.map(({ id }) => ({
      team_id: id,
      ...averageOf(teams.filter(({ user }) => user.id % 10 === id % 10)),
    })),
    leagues: season.games
      .filter((game) => game.is_public && !game.is_contest && game.league_entrants_count >= 50)
      .slice(0, 10)
      .map((game, index) => ({
        league_name: game.name,
        user_uploaded_avatar_image_url: null,
        avatar_league_image_set: game.avatar_league_image_set?.avatar_image?.url ?? null,
        ...averageOf(teams.slice(index * 10)),
        teams_count: game.league_entrants_count,
      })),
  };
}

/**
 * The limit is per call of `best`. A player report calls it once for each position and so can have
 * 20 lines.
 */
const MAX_LINES = 10;
/**
 * Sorts a copy, because `sort` works in place and the arrays are shared by the reports. Equal
 * values keep their order.
 */
const best = <Line>(lines: readonly Line[], sortBy: (line: Line) => number) =>
  [...lines].sort((a, b) => sortBy(b) - sortBy(a)).slice(0, MAX_LINES);

/** A value to sort by. A streak is a text like "3/5", which counts as 3. */
const highestFirst = (value: unknown) => Number.parseFloat(String(value));
/**
 * `best` puts the largest value first, so negating the value turns the order round: prices 5 and
 * 30 become -5 and -30, and 5 leads.
 */
const lowestFirst = (value: unknown) => -highestFirst(value);

const byAverage = (lines: readonly Attributes[]) => best(lines, ({ avg_score }) => highestFirst(avg_score));

/** The first players of each position. `fields` maps keys of the report to those of a `PlayerLine`. */
const playerReport =
  (sortValue: typeof highestFirst, field: keyof PlayerLine, fields: Record<string, keyof PlayerLine> = {}) =>
  (facts: Facts) =>
    ['driver', 'constructor'].flatMap((slug) => {
      // Each position is ranked by itself, with drivers ahead of constructors in the answer. In a
      // single ranking, one position could push the other out of the first 10.
      const ofPosition = facts.players.filter((line) => line.pitch_position_slug === slug);
      // `fields` adds keys to the five fixed ones: `{ price_change: 'change' }` gives a line whose
      // change is 0.7 the entry `price_change: 0.7`. The value sorted by isn't sent unless it is
      // fixed or named there.
      return best(ofPosition, (line) => sortValue(line[field])).map((line) => ({
        player_id: line.player_id,
        team_id: line.team_id,
        pitch_position_slug: slug,
        price: line.price,
        ...Object.fromEntries(Object.entries(fields).map(([key, fact]) => [key, line[fact]])),
      }));
    });

const teamReport = (sortValue: typeof highestFirst, field: keyof TeamLine) => (facts: Facts) =>
  best(facts.teams, (line) => sortValue(line[field])).map(
    ({ user: _, picked: __, scoreWithMega: ___, ...line }) => line,
  );

const scoreOfTeam = (withMega: boolean) => (line: TeamLine) => (withMega ? line.scoreWithMega : line.picked_team_score);

/**
 * The winner is chosen by the same score that is shown, so the best team with the mega booster can
 * differ from the one without. `game_period_id` is that of the last covered period, also for the
 * whole season. Without teams the list is empty.
 */
const bestTeam = (withMega: boolean) => (facts: Facts) =>
  best(facts.teams, scoreOfTeam(withMega))
    .slice(0, 1)
    .map(({ user: _, picked, scoreWithMega, ...line }) => ({
      ...line,
      picked_team_score: withMega ? scoreWithMega : line.picked_team_score,
      game_period_id: facts.periods.at(-1)?.id,
      picked_players_info: boostedLines(picked, withMega),
    }));

/** The period, or else the whole season, without periods that haven't begun or were cancelled. */
const begunPeriods = ({ periods }: SeasonWorld, period: Period | undefined) =>
  (period ? [period] : periods).filter(({ state }) => state !== 'default' && state !== 'cancelled');

/**
 * Uses the same lines as the reports, so these figures agree with the cards for team points
 * without the mega booster. No `period` means the season so far.
 */
export function teamScores(season: SeasonWorld, world: World, period: Period | undefined) {
  const players = playerLines(season, world, begunPeriods(season, period), !period);
  const teamPoints = teamLines(season, world, players).map((team) => team.picked_team_score);
  return { highest_score: max(teamPoints), average_score: average(teamPoints) };
}

/**
 * The numbers are computed from the period's place in the season, not counted from users. With a
 * share of 0.4, the period of order 1 gets 400 and that of order 3 gets 133. `order` must not be
 * 0.
 */
const boostersPlayed = (key: string, share: number) => (facts: Facts) =>
  facts.periods.map(({ id, order }) => ({ game_period_id: id, [key]: Math.round((share * 1000) / order) }));

/**
 * A report of one line, whose value combines the scores of all teams.
 */
const teamPointsReport = (combine: (scores: number[]) => number, withMega: boolean) => (facts: Facts) => [
  { picked_team_score: combine(facts.teams.map(scoreOfTeam(withMega))) },
];
/**
 * Has to stand above `reports`, which reads it while the module loads; `teamScores` needs it only
 * when called. An empty array would give -Infinity, so there must be at least one team.
 */
const max = (values: number[]) => Math.max(...values);

/**
 * `as const` keeps the values as literal types. As plain strings they wouldn't fit `keyof
 * PlayerLine`.
 */
const ownership = { score: 'score', picked_percentage: 'percentage' } as const;
const raceStreaks = 'season_top_players_race_streaks';

/**
 * The keys are the values of `report_category`, and the cards are sent in the order of these
 * lists. Some reports are derived from other facts: mega boosts and transfers are ranked by score
 * and show `boosts` or the selection percentage.
 */
const reports: Record<string, readonly Report[]> = {
  gameplay: [
    ['highest_team_points_with_mega_player_booster', 'team_points', teamPointsReport(max, true)],
    ['highest_team_points_without_mega_player_booster', 'team_points', teamPointsReport(max, false)],
    ['average_team_points_with_mega_player_booster', 'average_points', teamPointsReport(average, true)],
    ['average_team_points_without_mega_player_booster', 'average_points', teamPointsReport(average, false)],
    ['team_of_the_week_with_mega_player_booster', 'team_of_the_week', bestTeam(true)],
    ['team_of_the_week_without_mega_player_booster', 'team_of_the_week', bestTeam(false)],
    [
      'highest_scoring_players_by_position',
      'player',
      playerReport(highestFirst, 'score', { player_score: 'score', picked_percentage: 'percentage' }),
    ],
    [
      'top_tirrels_by_position',
      'player',
      playerReport(highestFirst, 'raceStreak', { race_streak_event_progress: 'encryptedRaceStreak' }),
      raceStreaks,
    ],
    [
      'top_boosted',
      'player',
      playerReport(highestFirst, 'boosts', { boosted_count: 'boosts', boosted_percentage: 'percentage' }),
    ],
    [
      'top_mega_boosted',
      'player',
      playerReport(highestFirst, 'score', { mega_boosted_count: 'boosts', mega_boosted_percentage: 'percentage' }),
    ],
    ['wildcards_played', 'wildcard', boostersPlayed('num_wildcards_played', 0.4)],
    ['mega_player_boosters_played', 'mega_player_booster', boostersPlayed('num_mega_player_boosters_played', 0.9)],
    ['highest_average_points_by_country', 'country', ({ countries }) => byAverage(countries)],
    ['highest_average_points_by_favourite_team', 'team', ({ favouriteTeams }) => byAverage(favouriteTeams)],
    ['highest_average_points_by_large_sized_league', 'league', ({ leagues }) => byAverage(leagues)],
  ],
  leaderboards: [
    ['highest_percentage_ownership_by_position', 'player', playerReport(highestFirst, 'percentage', ownership)],
    ['biggest_price_increases_by_position', 'player', playerReport(highestFirst, 'change', { price_change: 'change' })],
    ['biggest_price_decreases_by_position', 'player', playerReport(lowestFirst, 'change', { price_change: 'change' })],
    ['most_expensive_by_position', 'player', playerReport(highestFirst, 'price')],
    ['least_expensive_by_position', 'player', playerReport(lowestFirst, 'price')],
    [
      'most_transferred_in_by_position',
      'player',
      playerReport(highestFirst, 'score', { transfer_in_percentage: 'percentage' }),
    ],
    [
      'most_transferred_out_by_position',
      'player',
      playerReport(lowestFirst, 'score', { transfer_out_percentage: 'percentage' }),
    ],
    ['most_valuable_teams', 'picked_team', teamReport(highestFirst, 'picked_team_total_budget')],
    ['highest_scoring_teams', 'picked_team', teamReport(highestFirst, 'picked_team_score')],
    ['biggest_team_value_increases', 'picked_team', teamReport(highestFirst, 'picked_team_weekly_total_budget_change')],
    ['biggest_team_value_decreases', 'picked_team', teamReport(lowestFirst, 'picked_team_weekly_total_budget_change')],
  ],
};

/**
 * "top_boosted" becomes "Top boosted".
 */
const titleOf = (type: string) => type.charAt(0).toUpperCase() + type.slice(1).replaceAll('_', ' ');

export const summaryRoutes: Routes<World> = {
  'GET /game/:competition/:season/gameweek_summaries': inSeason(({ query }, season, world) => {
    const id = query.get('game_period_id');
    const period = periodById(season, id);
    // Without an id, all begun periods are covered; with a known id, that period if it has begun.
    // An unknown id must give an empty list here, since `begunPeriods` would take the missing
    // period for the whole season.
    const periods = id === null || period ? begunPeriods(season, period) : [];
    // The facts are worked out once for all cards, and not at all if no period is covered.
    const facts = periods.length ? factsOf(season, world, periods, id === null) : undefined;
    const category = query.get('report_category') ?? '';
    // An unknown category has no cards. The name falls back to the type, so an id reads like
    // "top_boosted_gp_overall".
    const cards = (reports[category] ?? []).map(([type, report_type, lines, name = type]) => ({
      id: `${name}_gp_${id ?? 'overall'}`,
      title: titleOf(type),
      type,
      report_type,
      report_category: category,
      hide_zero_scores: false,
      gameweek_stats: facts ? lines(facts).map((attrs) => ({ attrs })) : [],
    }));
    const data_updated_at = new Date(world.now).toISOString();
    // With no period covered, the groups are left out altogether instead of being sent as cards
    // without lines.
    return { body: { gameweek_summary: { data_updated_at, gameweek_stat_groups: facts ? cards : [] } } };
  }),
};
