// The game back end's calls about players, their prices, their events and live points.
import * as v from 'valibot';
import { type Contract, exactly, mayHold } from './call';
import { positionName } from './open-questions';
import {
  anyId,
  anyNumber,
  bySlot,
  flag,
  id,
  image,
  instant,
  integer,
  integerText,
  listReply,
  maybeEncrypted,
  numberText,
  text,
} from './values';

/**
 * Spread into both `driver_data` and `constructor_data`, so a key added here is accepted in
 * either.
 */
const profileKeys = {
  best_finish: anyNumber,
  best_finish_count: anyNumber,
  best_grid: anyNumber,
  best_grid_count: anyNumber,
  titles: anyNumber,
  championship_points: anyNumber,
  fastest_laps: anyNumber,
  podiums: anyNumber,
  poles: anyNumber,
};

/**
 * `maybeEncrypted` goes around a whole value, lists and objects included, and not around the
 * fields inside: `season_prices` is wrapped once, and its items are described as they are in plain
 * form. `live_score` isn't wrapped, unlike `score` and `season_score`. A player may lack both
 * `driver_data` and `constructor_data`, and nothing here makes them exclude each other.
 */
const player = mayHold({
  id: anyId,
  external_id: text,
  first_name: text,
  last_name: text,
  display_name: text,
  country_iso: text,
  born_at: instant,
  shirt_number: anyNumber,
  hidden: flag,
  deleted_in_feed: flag,
  team_id: anyId,
  team_abbreviation: text,
  position_id: anyId,
  position: text,
  position_abbreviation: text,
  profile_image: image,
  headshot: mayHold({ player_list: text }),
  num_fixtures_in_gameweek: anyNumber,
  points_per_grouping_entity: anyNumber,
  live_score: anyNumber,
  score: maybeEncrypted(anyNumber),
  season_score: maybeEncrypted(anyNumber),
  price: maybeEncrypted(anyNumber),
  season_prices: maybeEncrypted(v.array(mayHold({ game_period_id: v.number(), price: anyNumber }))),
  current_price_change_info: maybeEncrypted(
    mayHold({
      current_selection_percentage: v.number(),
      probability_price_up_percentage: integer,
      probability_price_down_percentage: integer,
    }),
  ),
  streaks_info: maybeEncrypted(v.array(mayHold({ type: text, progress: integer }))),
  driver_data: mayHold({ ...profileKeys, place_of_birth: text, grands_prix_entered: anyNumber, wins: anyNumber }),
  constructor_data: mayHold({ ...profileKeys, first_season: anyNumber }),
});

/**
 * The fields that current and past events have in common. They stay unwrapped so that `pastEvent`
 * can add the race to them before `mayHold` closes the set.
 */
const eventKeys = {
  player_id: anyId,
  game_period_id: anyId,
  fixture_id: anyId,
  match_id: anyId,
  season: anyId,
  round: text,
  friendly_name: text,
  event_name: text,
  points_per_event: anyNumber,
  points: anyNumber,
  count: anyNumber,
};
/**
 * Refuses the race's keys: `race_name` in a reply about the current season is a fault, though it
 * passes in `historical_events`.
 */
const event = mayHold(eventKeys);

// An event of a past season also contains its race, as that season's calendar isn't at hand.
const pastEvent = mayHold({
  ...eventKeys,
  match_description: text,
  home: anyId,
  away: anyId,
  race_name: text,
  race_short_name: text,
  country_iso: text,
  raceweek_number: anyNumber,
  order: anyNumber,
});

/**
 * Used twice in the live reply: for the players of each team, and for all others. `score` must be
 * a real number if it is there, so `{ player_id: 7, score: '12' }` is a fault, while a null score
 * passes.
 */
const liveScores = v.array(mayHold({ player_id: anyId, score: v.number() }));

/**
 * The query for players has two forms, told apart by `autopick`. Without that key the first one
 * applies, and `budget_remaining` is then unknown; with 'true' the second applies, and needs at
 * least one position, in small letters. 'autopick=false' fits neither form. Keys that end in "[]"
 * are lists even with a single value, so their schemas are arrays. Past events need `player` in
 * the query although the path has an id too. In the live reply both `errors` and `live_stat` may
 * be missing, so a caller can't count on either.
 */
export const playerCalls: Contract = {
  'GET /:competition/:season/players': {
    query: v.variant('autopick', [
      // All players, with their figures of a game period or of the season.
      exactly({ autopick: v.optional(v.undefined()), game_period_id: v.optional(id) }),
      // Players for the empty places of a team.
      exactly({
        autopick: v.literal('true'),
        'empty_positions[]': v.pipe(v.array(positionName), v.nonEmpty()),
        'already_picked_player_ids[]': v.optional(v.array(id)),
        budget_remaining: numberText,
        slot: integerText,
        game_period_id: id,
      }),
    ]),
    reply: mayHold({ data: v.array(player) }),
  },
  'GET /:competition/:season/players/:playerId/game_periods_scores': {
    reply: mayHold({
      // `match_breakdown` has the events by their fixture's id.
      game_periods_scores: v.array(
        mayHold({
          events: mayHold({ match_breakdown: v.record(v.string(), mayHold({ events: v.array(event) })) }),
        }),
      ),
    }),
  },
  'GET /:competition/:season/players/:playerId/historical_events': {
    query: exactly({ season_name: id, player: id }),
    reply: listReply(
      'historical_events',
      mayHold({ raceweek_number: anyNumber, events_breakdown: v.array(mayHold({ events: v.array(pastEvent) })) }),
    ),
  },
  'GET /:competition/:season/events': {
    query: exactly({ picked_team_global_id: id }),
    reply: mayHold({ events: v.array(event) }),
  },
  'GET /:competition/:season/events/for_slot': {
    query: exactly({ slot: integerText }),
    reply: mayHold({ events: v.array(event) }),
  },
  'GET /:competition/:season/live': {
    query: exactly({ game_period_id: id }),
    reply: mayHold({
      // Before the deadline, a successful reply has this in place of the scores.
      errors: v.array(mayHold({ title: v.literal('Cannot see stats while season is not locked') })),
      live_stat: mayHold({
        closed: flag,
        live_stats_polling_interval_seconds: integer,
        data: mayHold({
          team_data: bySlot(mayHold({ player_scores: liveScores, events: v.array(event) })),
          other_player_scores: liveScores,
        }),
      }),
    }),
  },
  'GET /:competition/:season/sentiment_charts': {
    query: exactly({ 'player_ids[]': v.pipe(v.array(id), v.nonEmpty()) }),
    // `sentiment` and `price` are numbers joined with "|", and may be encrypted.
    reply: v.array(mayHold({ player_id: anyId, chart_data: mayHold({ sentiment: text, price: text }) })),
  },
};
