// The game back end about the season: its calendar, its teams, its standings and what became of a game period.
import * as v from 'valibot';
import { type Contract, exactly, mayHold } from './call';
import { circuit, fixture, gamePeriod, listOrUnder, partnerGame, sport, team } from './season-items';
import { flag, id, instant, integer, nonEmpty, numeric, periodId, text } from './wire-values';

const standing = mayHold({
  player_id: id,
  team_id: id,
  position_number: numeric,
  championship_points: numeric,
  conference_rank: numeric,
  division_rank: numeric,
  wins: numeric,
  losses: numeric,
  percentage: numeric,
});

const streakProgress = Object.fromEntries(
  ['race', 'sprint', 'sprint_qualifying', 'qualifying', 'goal', 'clean_sheet'].map((streak) => [
    `${streak}_streak_event_progress`,
    id,
  ]),
);

// What a line holds depends on the kind of its card.
const summaryLine = mayHold({
  attrs: mayHold({
    game_period_id: id,
    num_wildcards_played: integer,
    num_mega_player_boosters_played: integer,

    country_iso: text,
    league_name: text,
    user_uploaded_avatar_image_url: text,
    avatar_league_image_set: text,
    team_id: id,
    teams_count: numeric,
    avg_score: numeric,
    average_score: numeric,

    picked_team_name: text,
    username: text,
    picked_team_score: numeric,
    picked_team_total_budget: numeric,
    picked_team_weekly_total_budget_change: numeric,
    picked_team_percentage_weekly_total_budget_change: numeric,
    picked_team_overall_total_budget_change: numeric,
    picked_team_percentage_overall_total_budget_change: numeric,
    picked_players_info: v.array(
      mayHold({ player_id: id, player_name: text, score: numeric, boosted: flag, mega_boosted: flag }),
    ),

    player_id: id,
    pitch_position_slug: text,
    score: numeric,
    player_score: numeric,
    price: numeric,
    difference: numeric,
    price_change: numeric,
    boosted_count: numeric,
    mega_boosted_count: numeric,
    percentage: numeric,
    boosted_percentage: numeric,
    mega_boosted_percentage: numeric,
    price_change_percentage: numeric,
    picked_percentage: numeric,
    transfer_in_percentage: numeric,
    transfer_out_percentage: numeric,
    ...streakProgress,
  }),
});

const summaryCard = mayHold({
  id: v.pipe(v.string(), v.includes('_gp_')),
  title: text,
  type: text,
  report_type: text,
  report_category: text,
  hide_zero_scores: flag,
  is_hidden: flag,
  gameweek_stats: v.array(summaryLine),
});

export const seasonCalls: Contract = {
  'GET /sports': {
    reply: v.array(sport),
  },
  'GET /:competition/:season': {
    reply: mayHold({ partner_game: partnerGame }),
  },
  'GET /:competition/:season/game_periods': {
    query: exactly({ parent_game_period_id: periodId }),
    reply: mayHold({ game_periods: v.array(gamePeriod) }),
  },
  'GET /:competition/:season/game_periods/:gamePeriodId/circuit': {
    reply: circuit,
  },
  'GET /:competition/:season/matches': {
    query: exactly({ game_period_id: periodId }),
    reply: v.array(fixture),
  },
  'GET /:competition/:season/teams': {
    reply: listOrUnder('data', team),
  },
  'POST /:competition/:season/teams/:teamId/user_team_marketing_consents': {
    body: exactly({ id: nonEmpty, slug: nonEmpty }),
    reply: team,
  },
  'GET /:competition/:season/standings': {
    reply: mayHold({
      constructor_standings: v.array(standing),
      driver_standings: v.array(standing),
      eastern_conference_standings: v.array(standing),
      western_conference_standings: v.array(standing),
      team_standings: v.array(standing),
    }),
  },
  'GET /:competition/:season/gameweek_stats': {
    query: exactly({ game_period_id: v.optional(periodId) }),
    reply: mayHold({ id, game_period_id: id, updated_at: instant, highest_score: numeric, average_score: numeric }),
  },
  'GET /:competition/:season/gameweek_summaries': {
    query: exactly({
      report_category: v.picklist(['gameplay', 'leaderboards']),
      game_period_id: v.optional(periodId),
    }),
    reply: mayHold({
      gameweek_summary: mayHold({
        data_updated_at: instant,
        gameweek_stat_groups: v.array(summaryCard),
        gameweek_stats: v.array(summaryLine),
      }),
    }),
  },
};
