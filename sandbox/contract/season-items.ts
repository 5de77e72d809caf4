// What replies contain about a season.
import * as v from 'valibot';
import { mayHold } from './call';
import { anyId, anyNumber, flag, image, instant, integer, text } from './values';

/** '#rrggbb', the same with an alpha at its end, or the colour's number. */
const colour = v.union([v.pipe(v.string(), v.regex(/^(#([\da-f]{6}|[\da-f]{8})|0x[\da-f]+|\d+)?$/i)), integer]);

/**
 * Shared by the short entries in `sport` and the full `partnerGame`, which both take these fields
 * over, so a change here reaches both replies. `hex_color` may be "#1a2b3c", "#1a2b3cff",
 * "0x1a2b3c" or a whole number, but not the short form "#abc".
 */
const competitionKeys = {
  slug: text,
  name: text,
  short_name: text,
  hidden: flag,
  hex_color: colour,
  season_sport_database_mappings: v.array(mayHold({ season: anyNumber, hidden: flag, is_current: flag })),
};

/**
 * The competitions listed here have only the shared keys. Their positions and current season are
 * described in `partnerGame`.
 */
export const sport = mayHold({ slug: text, competitions: v.array(mayHold(competitionKeys)) });

/**
 * Used for the reply about matches and for the `matches` inside a game period. `kickoff_at` may
 * leave out the seconds and the zone: "2024-05-04T15:00" passes. A score may be 2 or "2".
 */
export const fixture = mayHold({
  id: anyId,
  external_id: anyId,
  name: text,
  round: text,
  kickoff_at: instant,
  home_team_id: anyId,
  away_team_id: anyId,
  home_team_score: anyNumber,
  away_team_score: anyNumber,
});

/**
 * Periods refer to their parent by id and don't contain it; the call for game periods takes that
 * same id as its query. The season reuses this schema for its current period and for its list, so
 * it has to be declared before `season`.
 */
export const gamePeriod = mayHold({
  id: anyId,
  parent_game_period_id: anyId,
  name: text,
  short_name: text,
  slug: text,
  country_iso: text,
  state: text,
  game_period_type: text,
  order: anyNumber,
  gameweek_number: anyNumber,
  starts_at: instant,
  hidden: flag,
  cancelled: flag,
  background_image: image,
  matches: v.array(fixture),
});

/**
 * The current period comes whole, the next one only as an id. `streak_types` is keyed by free
 * names, and so are the `targets` in it, whose values have to be whole numbers: { goal: { round:
 * "3", targets: { first: 5 } } } passes, but a target of "5" or 2.5 is refused. Most other counts
 * and limits may be texts.
 */
const season = mayHold({
  id: anyId,
  name: text,
  season_start_date: instant,
  dynamic_pricing_launch_date: instant,
  current_game_period: gamePeriod,
  next_game_period_id: anyId,
  game_periods: v.array(gamePeriod),
  streak_types: v.record(v.string(), mayHold({ round: anyId, targets: v.record(v.string(), integer) })),
  active_lobby_category: text,
  is_season_finished: flag,
  is_first_gameweek: flag,
  is_last_gameweek: flag,
  locked: flag,
  is_unlocking: flag,
  team_picking_disabled: flag,
  away_team_name_before_home_team_name: flag,
  negative_points_subs_enabled: flag,
  initial_budget: anyNumber,
  lineups_initial_budget: anyNumber,
  league_join_limit: anyNumber,
  leaderboard_page_size: anyNumber,
  max_user_teams: anyNumber,
  public_leagues_count: anyNumber,
  minimum_league_entrants_for_league_image_upload: anyNumber,
  live_stats_polling_interval_seconds: anyNumber,
  substitution_points_cost: anyNumber,
  substitutions_weekly_limit: anyNumber,
  substitutions_weekly_limit_wildcard: anyNumber,
  num_changes: anyNumber,
});

/**
 * `pitch_position` and `quantity` have to be real numbers: 2 passes, "2" doesn't, unlike the
 * fields checked with `anyNumber`.
 */
const pitchPosition = mayHold({
  id: anyId,
  name: text,
  abbreviation: text,
  is_flex: flag,
  pitch_position: v.number(),
  quantity: v.number(),
});

/** A competition with its current season, which no other reply contains. */
export const partnerGame = mayHold({
  ...competitionKeys,
  id: anyId,
  positions: v.array(pitchPosition),
  current_partner_season: season,
});

// The first three practices are also sent misspelt.
const session = v.unknown();
/**
 * The sessions may hold any value, so a change in their form is never noticed here. `gmt_offset`
 * and `lap_record` have to be texts: "+02:00" passes, the number 2 doesn't.
 */
export const circuit = mayHold({
  id: anyId,
  name: text,
  short_name: text,
  country_iso: text,
  lap_record: text,
  gmt_offset: text,
  distance: anyNumber,
  length: anyNumber,
  laps_total: anyNumber,
  first_grand_prix: anyNumber,
  circuit_image: image,
  practice_one: session,
  practice_two: session,
  practice_three: session,
  pratice_one: session,
  pratice_two: session,
  pratice_three: session,
  qualifying: session,
  sprint_qualifying: session,
  race: session,
});

/**
 * Describes the entries in the list of teams and also the reply to a marketing consent, so both
 * change together. Each image is an object with a `url`, and the two colours follow the same rule
 * as `hex_color` of a competition.
 */
export const team = mayHold({
  id: anyId,
  slug: text,
  name: text,
  short_name: text,
  abbreviation: text,
  team_badge_image: image,
  jersey_image: image,
  team_logo_image: image,
  primary_colour_hex: colour,
  on_primary_colour_hex: colour,
  is_favourite: flag,
  show_marketing_modal: flag,
  marketing_modal_text: text,
});
