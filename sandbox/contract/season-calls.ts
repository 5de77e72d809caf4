// The game back end's calls about the season: its calendar, teams, standings and reports.
import * as v from 'valibot';
import { type Contract, exactly, mayHold } from './call';
import { unnamedList } from './open-questions';
import { circuit, fixture, gamePeriod, partnerGame, sport, team } from './season-items';
import { anyId, anyNumber, flag, id, instant, integer, text } from './values';

/**
 * One shape serves all five lists of the standings reply, so it mixes the columns of drivers,
 * teams, conferences and divisions. A `percentage` sent as a text needs a digit before its point:
 * "0.625" passes, ".625" doesn't.
 */
const standing = mayHold({
  player_id: anyId,
  team_id: anyId,
  position_number: anyNumber,
  championship_points: anyNumber,
  conference_rank: anyNumber,
  division_rank: anyNumber,
  wins: anyNumber,
  losses: anyNumber,
  percentage: anyNumber,
});

/**
 * Builds one field for each streak name: 'race' becomes `race_streak_event_progress`. As the
 * values are checked with `anyId`, every number or text passes, even "2/5", which `anyNumber`
 * would refuse. `summaryLine` spreads the result while the module loads, so this has to stay above
 * it. Another streak needs only its name in the list.
 */
const streakProgress = Object.fromEntries(
  ['race', 'sprint', 'sprint_qualifying', 'qualifying', 'goal', 'clean_sheet'].map((streak) => [
    `${streak}_streak_event_progress`,
    anyId,
  ]),
);

// What a line holds depends on the kind of its card.
const summaryLine = mayHold({
  attrs: mayHold({
    game_period_id: anyId,
    num_wildcards_played: integer,
    num_mega_player_boosters_played: integer,

    country_iso: text,
    league_name: text,
    user_uploaded_avatar_image_url: text,
    avatar_league_image_set: text,
    team_id: anyId,
    teams_count: anyNumber,
    avg_score: anyNumber,
    average_score: anyNumber,

    picked_team_name: text,
    username: text,
    picked_team_score: anyNumber,
    picked_team_total_budget: anyNumber,
    picked_team_weekly_total_budget_change: anyNumber,
    picked_team_percentage_weekly_total_budget_change: anyNumber,
    picked_team_overall_total_budget_change: anyNumber,
    picked_team_percentage_overall_total_budget_change: anyNumber,
    picked_players_info: v.array(
      mayHold({ player_id: anyId, player_name: text, score: anyNumber, boosted: flag, mega_boosted: flag }),
    ),

    player_id: anyId,
    pitch_position_slug: text,
    score: anyNumber,
    player_score: anyNumber,
    price: anyNumber,
    difference: anyNumber,
    price_change: anyNumber,
    boosted_count: anyNumber,
    mega_boosted_count: anyNumber,
    percentage: anyNumber,
    boosted_percentage: anyNumber,
    mega_boosted_percentage: anyNumber,
    price_change_percentage: anyNumber,
    picked_percentage: anyNumber,
    transfer_in_percentage: anyNumber,
    transfer_out_percentage: anyNumber,
    ...streakProgress,
  }),
});

/**
 * The `id` has to be a text with "_gp_" somewhere in it, in small letters: "top_gp_12" passes,
 * "top-12" and the number 12 don't. The lines of a card have the same shape as those which the
 * summary holds directly beside its cards, so a change to `summaryLine` affects both places.
 */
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

/**
 * Each key is a method and a path, in which a part with a colon stands for any value. Ids in
 * requests are checked with `id`, which is stricter than the `anyId` of replies: "12" passes, but
 * the number 12, an empty text, "undefined" and "overall" are refused. Statistics and summaries of
 * the whole season are therefore requested by leaving `game_period_id` out, while the matches
 * can't be requested without it. In the marketing consent, `slug` follows the same rule as `id`.
 * Sports and matches come as bare lists, game periods and standings under a key.
 */
export const seasonCalls: Contract = {
  'GET /sports': {
    reply: v.array(sport),
  },
  'GET /:competition/:season/': {
    reply: mayHold({ partner_game: partnerGame }),
  },
  'GET /:competition/:season/game_periods': {
    query: exactly({ parent_game_period_id: id }),
    reply: mayHold({ game_periods: v.array(gamePeriod) }),
  },
  'GET /:competition/:season/game_periods/:gamePeriodId/circuit': {
    reply: circuit,
  },
  'GET /:competition/:season/matches': {
    query: exactly({ game_period_id: id }),
    reply: v.array(fixture),
  },
  'GET /:competition/:season/teams': {
    reply: unnamedList(team),
  },
  'POST /:competition/:season/teams/:teamId/user_team_marketing_consents': {
    body: exactly({ id, slug: id }),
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
    query: exactly({ game_period_id: v.optional(id) }),
    reply: mayHold({
      id: anyId,
      game_period_id: anyId,
      updated_at: instant,
      highest_score: anyNumber,
      average_score: anyNumber,
    }),
  },
  'GET /:competition/:season/gameweek_summaries': {
    query: exactly({
      report_category: v.picklist(['gameplay', 'leaderboards']),
      game_period_id: v.optional(id),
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
