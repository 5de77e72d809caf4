// What the back end tells about a season, wherever that stands in a reply.
import * as v from 'valibot';
import { mayHold } from './call';
import { colour, flag, id, instant, integer, numeric, text } from './wire-values';

/** A list that stands in the reply by itself or under its key. */
export const listOrUnder = (key: string, item: v.GenericSchema) =>
  v.lazy((reply) => (Array.isArray(reply) ? v.array(item) : mayHold({ [key]: v.array(item) })));

export const image = mayHold({ url: text });

const competitionKeys = {
  slug: text,
  name: text,
  short_name: text,
  hidden: flag,
  hex_color: colour,
  season_sport_database_mappings: v.array(mayHold({ season: numeric, hidden: flag, is_current: flag })),
};

export const sport = mayHold({ slug: text, competitions: v.array(mayHold(competitionKeys)) });

export const fixture = mayHold({
  id,
  external_id: id,
  name: text,
  round: text,
  kickoff_at: instant,
  home_team_id: id,
  away_team_id: id,
  home_team_score: numeric,
  away_team_score: numeric,
});

export const gamePeriod = mayHold({
  id,
  parent_game_period_id: id,
  name: text,
  short_name: text,
  slug: text,
  country_iso: text,
  state: text,
  game_period_type: text,
  order: numeric,
  gameweek_number: numeric,
  starts_at: instant,
  hidden: flag,
  cancelled: flag,
  background_image: image,
  matches: v.array(fixture),
});

const season = mayHold({
  id,
  name: text,
  season_start_date: instant,
  dynamic_pricing_launch_date: instant,
  current_game_period: gamePeriod,
  next_game_period_id: id,
  game_periods: v.array(gamePeriod),
  streak_types: v.record(v.string(), mayHold({ round: id, targets: v.record(v.string(), integer) })),
  active_lobby_category: text,
  is_season_finished: flag,
  is_first_gameweek: flag,
  is_last_gameweek: flag,
  locked: flag,
  is_unlocking: flag,
  team_picking_disabled: flag,
  away_team_name_before_home_team_name: flag,
  negative_points_subs_enabled: flag,
  initial_budget: numeric,
  lineups_initial_budget: numeric,
  league_join_limit: numeric,
  leaderboard_page_size: numeric,
  max_user_teams: numeric,
  public_leagues_count: numeric,
  minimum_league_entrants_for_league_image_upload: numeric,
  live_stats_polling_interval_seconds: numeric,
  substitution_points_cost: numeric,
  substitutions_weekly_limit: numeric,
  substitutions_weekly_limit_wildcard: numeric,
  num_changes: numeric,
});

const pitchPosition = mayHold({
  id,
  name: text,
  abbreviation: text,
  is_flex: flag,
  pitch_position: v.number(),
  quantity: v.number(),
});

/** A competition with the season that is played: the only place where a season stands. */
export const partnerGame = mayHold({
  ...competitionKeys,
  id,
  positions: v.array(pitchPosition),
  current_partner_season: season,
});

// The first three practices are also sent misspelt.
const session = v.unknown();
export const circuit = mayHold({
  id,
  name: text,
  short_name: text,
  country_iso: text,
  lap_record: text,
  gmt_offset: text,
  distance: numeric,
  length: numeric,
  laps_total: numeric,
  first_grand_prix: numeric,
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

export const team = mayHold({
  id,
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
