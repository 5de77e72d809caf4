// The rules of an invented season, as the back end sends them.
import type { Period } from './periods';

export interface Season {
  id: number;
  name: string;
  initial_budget: number;
  lineups_initial_budget: number;
  dynamic_pricing_launch_date: string | null;
  is_unlocking: boolean;
  team_picking_disabled: boolean;
  away_team_name_before_home_team_name: boolean;
  negative_points_subs_enabled: boolean;
  league_join_limit: number;
  leaderboard_page_size: number;
  max_user_teams: number;
  minimum_league_entrants_for_league_image_upload: number;
  live_stats_polling_interval_seconds: number;
  substitution_points_cost: number;
  substitutions_weekly_limit: number;
  substitutions_weekly_limit_wildcard: number;
  num_changes: number;
  active_lobby_category: string | null;
  /** `targets` has the length of a streak by position: in how many sessions in a row a player has to score. */
  streak_types: Record<string, { round: string; targets: Record<string, number> }>;
}

const DAY = 86_400_000;

export const seedSeason = (name: string, [first]: readonly Period[]): Season => ({
  id: Number(name) - 2000,
  name,
  initial_budget: 100,
  lineups_initial_budget: 100,
  /** Between the first weekend and the second one. */
  dynamic_pricing_launch_date: first ? new Date(Date.parse(first.ends_at) + 5 * DAY).toISOString() : null,
  is_unlocking: false,
  team_picking_disabled: false,
  away_team_name_before_home_team_name: false,
  negative_points_subs_enabled: true,
  league_join_limit: 100,
  leaderboard_page_size: 50,
  max_user_teams: 3,
  minimum_league_entrants_for_league_image_upload: 10,
  live_stats_polling_interval_seconds: 20,
  substitution_points_cost: 10,
  substitutions_weekly_limit: 7,
  substitutions_weekly_limit_wildcard: 20,
  num_changes: 2,
  active_lobby_category: 'featured',
  streak_types: {
    race: { round: 'race', targets: { dr: 5, cr: 3 } },
    qualifying: { round: 'qualifying', targets: { dr: 5, cr: 3 } },
  },
});
