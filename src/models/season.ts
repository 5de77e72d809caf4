// A season of a competition, with its rules.
import { eq } from 'drizzle-orm';
import { flag, instant, instantOrNull, integer, listOf, type Row, table, text, textOrNull } from '../database/table';
import type { StreakType } from '../shared/streaks';
import { gamePeriods, readGamePeriod } from './game-period';
import {
  ifSent,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToInt,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { pitchPositions, positionUuid, readPitchPosition } from './pitch-position';
import {
  type OnMalformedItem,
  type ReadContext,
  type Reader,
  readAndReplace,
  readEach,
  row,
  type Write,
} from './reader';

/**
 * A season has two identifiers: `id` is the back end's, which game periods hold as `seasonId`, and
 * `uuid` is the one that other tables hold as `seasonUuid`.
 */
export const seasons = table('seasons', ['id', 'competitionUuid'], {
  id: text(1, 255),
  uuid: text(1, 255),
  competitionUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  nextGamePeriodId: textOrNull(0, 255),
  unlockedGamePeriodId: textOrNull(0, 255),
  name: text(1, 255),
  defaultLobbyCategory: textOrNull(0, 32),
  streakTypes: listOf<StreakType>(),
  startsAt: instant(),
  dynamicPricingLaunchedAt: instantOrNull(),
  isFinished: flag(),
  isFirstGameweek: flag(),
  isLastGameweek: flag(),
  isLocked: flag(),
  isUnlocking: flag(),
  isRosterPickingDisabled: flag(),
  showAwayTeamFirst: flag(),
  substitutionCostEnabled: flag(),
  budgetForTeams: integer(0),
  budgetForLineups: integer(0),
  maxFreeSubstitutions: integer(0),
  maxLeagueEntries: integer(0),
  maxSlots: integer(0),
  leaguesCount: integer(0),
  pollInterval: integer(0),
  substitutionCost: integer(0),
  substitutionsPerGameweek: integer(0),
  substitutionsPerGameweekWithWildcard: integer(0),
  lineupsRequiredForCustomImages: integer(0),
  leaderboardPageSize: integer(0),
});
export type Season = Row<typeof seasons>;

/**
 * Maps the columns of another table to those of a season. Both are needed: `uuid` is only the
 * season's name, such as "2026", which another competition can have too.
 */
const seasonColumns = { competitionUuid: 'competitionUuid', seasonUuid: 'uuid' };
/**
 * The id is matched together with competition and season, so a period with the same id elsewhere
 * isn't taken.
 */
const gamePeriodBy = (idColumn: string) => ({ target: 'gamePeriods' as const, on: { id: idColumn, ...seasonColumns } });

export const seasonRelations = {
  competition: { target: 'competitions' as const, on: { uuid: 'competitionUuid' } },
  gamePeriod: gamePeriodBy('gamePeriodId'),
  nextGamePeriod: gamePeriodBy('nextGamePeriodId'),
  unlockedGamePeriod: gamePeriodBy('unlockedGamePeriodId'),
  pitchPositions: { target: 'pitchPositions' as const, on: seasonColumns, listedBy: ['order'] as const },
  gamePeriods: { target: 'gamePeriods' as const, on: seasonColumns, listedBy: ['order'] as const },
};

/**
 * Maps the names that the back end may send to those that are stored. "singleEntry" and "single"
 * both give "single", the names in the list stand for themselves, and `readSeason` stores null for
 * a name that isn't here.
 */
const lobbyCategories: Record<string, string> = {
  singleEntry: 'single',
  doubleEntry: 'double',
  tripleEntry: 'triple',
  ...Object.fromEntries(
    ['featured', 'trendingNow', 'prized', 'mostPopular', 'triple', 'double', 'single', 'teams', 'countries'].map(
      (name) => [name, name],
    ),
  ),
};

/** The start of the first game period or, if that wasn't sent, of the season itself. */
const startOf = ({ game_periods, season_start_date }: JsonObject) => {
  // In order of preference, as the first usable date wins. The list of periods is cut to one entry
  // before the dates are taken, so a later period's start can't stand in for the first one's.
  const starts = [
    ...objectsOf(game_periods)
      .slice(0, 1)
      .map(({ starts_at }) => starts_at),
    season_start_date,
  ];
  // Each candidate is parsed on its own: an invalid start of the first period is passed over
  // without a report, and the season's date is used instead. If neither is a date, the result is
  // undefined, and a stored start stays as it is.
  const [start] = readEach(starts, () => {}, jsonToDateTime).filter((date) => date instanceof Date);
  return start;
};

/** The kinds of streaks, in the order in which the back end sends them. */
const readStreakTypes = (value: unknown, onMalformedItem: OnMalformedItem): StreakType[] =>
  readEach(Object.entries(objectOf(value)), onMalformedItem, ([id, kind], order) => {
    const { round, targets } = objectOf(kind);
    // The goals are keyed by the position's uuid, not by the key that the back end uses.
    const goals = Object.entries(objectOf(targets)).map(([position, goal]) => [
      positionUuid(position),
      jsonToInt(goal),
    ]);
    // `order` is the position among the kinds as sent. If the second of three is malformed and
    // left out, the others keep 0 and 2.
    return { id, fixtureType: jsonToString(round) ?? null, targets: Object.fromEntries(goals), order };
  });

/** The positions and game periods of a season. */
function readCalendar(item: JsonObject, season: JsonObject, context: ReadContext): Write[] {
  // The game periods are read with this object as their parent, a copy of the season with the
  // current period's id beside its other fields.
  const parent = { ...season, game_period_id: objectOf(season.current_game_period).id };
  // Restricts the deletion to periods with this season's id, so that other rows of the table
  // survive although they aren't in the list.
  const isListed = eq(gamePeriods.seasonId, requiredText(season, 'id')); // the days of a weekend have a request of their own
  // The positions are in the competition's item, the game periods in the season inside it, hence
  // the two different parents. Each list is replaced separately, so a reply with only one of them
  // leaves the other's rows alone.
  return [
    ...readAndReplace(readPitchPosition, item.positions, context, item, { table: pitchPositions }),
    ...readAndReplace(readGamePeriod, season.game_periods, context, parent, { table: gamePeriods, where: isListed }),
  ];
}

/**
 * Used twice in `readSeason`: as the fallback of `jsonToInt`, and as the value for a season that
 * is new to the cache.
 */
const DEFAULT_PAGE_SIZE = 250;

/** A season comes inside its competition, and brings the positions and game periods. */
export const readSeason: Reader = (item, context) => {
  const season = objectOf(item.current_partner_season);
  const currentPeriod = objectOf(season.current_game_period);
  // The item's own competition and season come before those of the context. `readCalendar` gets
  // this scope too, so positions and periods are written, and missing ones deleted, under the
  // season that the item describes and not under the one that the request was made for.
  const scope = {
    competitionUuid: jsonToNonNullString(item.slug) ?? context.competitionUuid,
    seasonUuid: jsonToNonNullString(season.name) ?? context.seasonUuid, // a season's uuid is its name, such as "2026"
  };
  const gamePeriodId = jsonToNonNullString(currentPeriod.id);
  // May be null, unlike the current period's id: the column allows it, for a season that has no
  // next period.
  const nextGamePeriodId = jsonToString(season.next_game_period_id);
  // With current period 5 and next period 6, the state "default" makes 5 the unlocked one, and
  // another state, such as "live", makes it 6. The last argument of `row` holds values for a new
  // season only, so a stored list of streaks isn't emptied by a reply without one.
  return [
    row(
      seasons,
      {
        id: requiredText(season, 'id'),
        uuid: scope.seasonUuid,
        competitionUuid: scope.competitionUuid,
        gamePeriodId,
        nextGamePeriodId,
        // Teams can be changed for the current period while its state is "default", then for the next one.
        unlockedGamePeriodId:
          currentPeriod.state === 'default' ? gamePeriodId : ifSent(currentPeriod.state, () => nextGamePeriodId),
        name: scope.seasonUuid,
        defaultLobbyCategory: ifSent(
          season.active_lobby_category,
          (category) => lobbyCategories[String(category)] ?? null,
        ),
        streakTypes: ifSent(season.streak_types, (types) => readStreakTypes(types, context.onMalformedItem)),
        startsAt: startOf(season),
        dynamicPricingLaunchedAt: jsonToDateTime(season.dynamic_pricing_launch_date),
        isFinished: jsonToBoolean(season.is_season_finished),
        isFirstGameweek: jsonToBoolean(season.is_first_gameweek),
        isLastGameweek: jsonToBoolean(season.is_last_gameweek),
        isLocked: jsonToBoolean(season.locked),
        isUnlocking: jsonToBoolean(season.is_unlocking),
        isRosterPickingDisabled: jsonToBoolean(season.team_picking_disabled),
        showAwayTeamFirst: jsonToBoolean(season.away_team_name_before_home_team_name),
        substitutionCostEnabled: jsonToBoolean(season.negative_points_subs_enabled),
        budgetForTeams: jsonToScaledInt(season.initial_budget),
        budgetForLineups: jsonToScaledInt(season.lineups_initial_budget),
        maxFreeSubstitutions: jsonToIntOrZero(season.num_changes),
        maxLeagueEntries: jsonToIntOrZero(season.league_join_limit),
        maxSlots: jsonToIntOrZero(season.max_user_teams),
        leaguesCount: jsonToIntOrZero(season.public_leagues_count),
        pollInterval: jsonToIntOrZero(season.live_stats_polling_interval_seconds),
        substitutionCost: jsonToIntOrZero(season.substitution_points_cost),
        substitutionsPerGameweek: jsonToIntOrZero(season.substitutions_weekly_limit),
        substitutionsPerGameweekWithWildcard: jsonToIntOrZero(season.substitutions_weekly_limit_wildcard),
        lineupsRequiredForCustomImages: jsonToIntOrZero(season.minimum_league_entrants_for_league_image_upload),
        leaderboardPageSize: jsonToInt(season.leaderboard_page_size, DEFAULT_PAGE_SIZE),
      },
      { streakTypes: [], leaderboardPageSize: DEFAULT_PAGE_SIZE },
    ),
    ...readCalendar(item, season, { ...context, ...scope }),
  ];
};
