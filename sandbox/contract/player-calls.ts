// The game back end about players: who can be picked, what they cost, and what they scored for.
import * as v from 'valibot';
import { type Contract, exactly, mayHold } from './call';
import { image, listOrUnder } from './season-items';
import {
  decimalNumber,
  enciphered,
  flag,
  id,
  instant,
  integer,
  nonEmpty,
  numeric,
  periodId,
  text,
  wholeNumber,
} from './wire-values';

/** How queries name a pitch position: by its abbreviation, in small letters. */
const pitchPositionName = v.pipe(nonEmpty, v.regex(/^[^A-Z]+$/));

const profileKeys = {
  best_finish: numeric,
  best_finish_count: numeric,
  best_grid: numeric,
  best_grid_count: numeric,
  titles: numeric,
  championship_points: numeric,
  fastest_laps: numeric,
  podiums: numeric,
  poles: numeric,
};

const player = mayHold({
  id,
  external_id: text,
  first_name: text,
  last_name: text,
  display_name: text,
  country_iso: text,
  born_at: instant,
  shirt_number: numeric,
  hidden: flag,
  deleted_in_feed: flag,
  team_id: id,
  team_abbreviation: text,
  position_id: id,
  position: text,
  position_abbreviation: text,
  profile_image: image,
  headshot: mayHold({ player_list: text }),
  num_fixtures_in_gameweek: numeric,
  points_per_grouping_entity: numeric,
  live_score: numeric,
  score: enciphered(numeric),
  season_score: enciphered(numeric),
  price: enciphered(numeric),
  season_prices: enciphered(v.array(mayHold({ game_period_id: v.number(), price: numeric }))),
  current_price_change_info: enciphered(
    mayHold({
      current_selection_percentage: v.number(),
      probability_price_up_percentage: integer,
      probability_price_down_percentage: integer,
    }),
  ),
  streaks_info: enciphered(v.array(mayHold({ type: text, progress: integer }))),
  driver_data: mayHold({ ...profileKeys, place_of_birth: text, grands_prix_entered: numeric, wins: numeric }),
  constructor_data: mayHold({ ...profileKeys, first_season: numeric }),
});

const eventKeys = {
  player_id: id,
  game_period_id: id,
  fixture_id: id,
  match_id: id,
  season: id,
  round: text,
  friendly_name: text,
  event_name: text,
  points_per_event: numeric,
  points: numeric,
  count: numeric,
};
const event = mayHold(eventKeys);

// An event of a past season also tells of its race, as that season's calendar isn't at hand.
const pastEvent = mayHold({
  ...eventKeys,
  match_description: text,
  home: id,
  away: id,
  race_name: text,
  race_short_name: text,
  country_iso: text,
  raceweek_number: numeric,
  order: numeric,
});

const liveScores = v.array(mayHold({ player_id: id, score: v.number() }));

export const playerCalls: Contract = {
  'GET /:competition/:season/players': {
    query: v.variant('autopick', [
      // All players, with their figures of a game period or of the season.
      exactly({ autopick: v.optional(v.undefined()), game_period_id: v.optional(periodId) }),
      // Some for the empty slots of a team.
      exactly({
        autopick: v.literal('true'),
        'empty_positions[]': v.pipe(v.array(pitchPositionName), v.nonEmpty()),
        'already_picked_player_ids[]': v.optional(v.array(nonEmpty)),
        budget_remaining: decimalNumber,
        slot: wholeNumber,
        game_period_id: periodId,
      }),
    ]),
    reply: mayHold({ data: v.array(player) }),
  },
  'GET /:competition/:season/players/:playerId/game_periods_scores': {
    reply: mayHold({
      // By the fixture's id.
      game_periods_scores: v.array(
        mayHold({
          events: mayHold({ match_breakdown: v.record(v.string(), mayHold({ events: v.array(event) })) }),
        }),
      ),
    }),
  },
  'GET /:competition/:season/players/:playerId/historical_events': {
    query: exactly({ season_name: nonEmpty, player: nonEmpty }),
    reply: listOrUnder(
      'historical_events',
      mayHold({ raceweek_number: numeric, events_breakdown: v.array(mayHold({ events: v.array(pastEvent) })) }),
    ),
  },
  'GET /:competition/:season/events': {
    query: exactly({ picked_team_global_id: nonEmpty }),
    reply: mayHold({ events: v.array(event) }),
  },
  'GET /:competition/:season/events/for_slot': {
    query: exactly({ slot: wholeNumber }),
    reply: mayHold({ events: v.array(event) }),
  },
  'GET /:competition/:season/live': {
    query: exactly({ game_period_id: periodId }),
    reply: mayHold({
      // Before the deadline this stands in a successful reply, in place of the scores.
      errors: v.array(mayHold({ title: v.literal('Cannot see stats while season is not locked') })),
      live_stat: mayHold({
        closed: flag,
        live_stats_polling_interval_seconds: integer,
        data: mayHold({
          team_data: v.record(
            v.pipe(v.string(), v.regex(/^slot_\d+$/)),
            mayHold({ player_scores: liveScores, events: v.array(event) }),
          ),
          other_player_scores: liveScores,
        }),
      }),
    }),
  },
  'GET /:competition/:season/sentiment_charts': {
    query: exactly({ 'player_ids[]': v.pipe(v.array(nonEmpty), v.nonEmpty()) }),
    // Both are numbers joined with "|".
    reply: v.array(mayHold({ player_id: id, chart_data: mayHold({ sentiment: text, price: text }) })),
  },
};
