// What replies contain about a user's teams.
import * as v from 'valibot';
import { mayHold } from './call';
import { anyId, anyNumber, bySlot, flag, instant, integer, maybeEncrypted, text } from './values';

/**
 * Scores and prices pass as 7.5 or "7.5", but "7,5" is refused, because `anyNumber` wants a point.
 * `streaks_info` is looked at before a schema is chosen: a text passes whatever it says, anything
 * else must be a list whose `progress` values are whole numbers. `player`, `team` and
 * `pitch_position` have to be objects, but nothing inside them is checked.
 */
export const pickedPlayer = mayHold({
  id: anyId,
  global_id: anyId,
  player_id: anyId,
  team_id: anyId,
  position_id: anyId,
  position_abbreviation: text,
  slot: anyNumber,
  purchase_game_period_id: anyId,
  purchase_price: anyNumber,
  score: anyNumber,
  streaks_info: maybeEncrypted(v.array(mayHold({ type: text, progress: integer }))),
  player: v.looseObject({}),
  team: v.looseObject({}),
  pitch_position: v.looseObject({}),
});

/**
 * Plain fields rather than a schema, so that they can be spread: `roster` wraps them as they are,
 * and `userFields` adds two ids to them for each historical team. A field changed here therefore
 * changes both. `user_global_id` has to be a text, while the other ids may also be numbers.
 */
export const rosterFields = {
  id: anyId,
  global_id: anyId,
  lineup_id: anyId,
  user_id: anyId,
  user_global_id: text,
  game_period_id: anyId,
  slot: anyNumber,
  name: text,
  unlocked: flag,
  boosted_player_id: anyId,
  mega_boosted_player_id: anyId,
  mega_player_booster_selected_id: anyId,
  wildcard_selected_id: anyId,
  booster_demotion_info: mayHold({
    from_player_id: anyId,
    from_player_price: anyNumber,
    to_player_price: anyNumber,
  }),
  total_substitutions_count: anyNumber,
  num_weekly_subs_remaining: anyNumber,
  total_num_weekly_subs: anyNumber,
  total_budget: anyNumber,
  team_value: anyNumber,
  cash_balance: anyNumber,
  substitution_points_deduction: anyNumber,
  score: anyNumber,
  score_excluding_deductions: anyNumber,
  overall_score: anyNumber,
  initial_overall_score: anyNumber,
  picked_players: v.array(pickedPlayer),
};
/**
 * A key that belongs to this schema alone is added here; one added to `rosterFields` also applies
 * to the historical teams of a user.
 */
export const roster = mayHold(rosterFields);

/** Each slot's points by game period, and their sum over the season. */
export const rosterSummaries = mayHold({
  slots: bySlot(
    v.array(
      mayHold({
        id: anyId,
        game_period_id: anyId,
        score: anyNumber,
        substitution_points_deduction: anyNumber,
        mega_player_booster_used: flag,
        wildcard_booster_used: flag,
      }),
    ),
  ),
  overall: mayHold({
    slot_total_scores: bySlot(mayHold({ score: anyNumber, substitution_points_deduction: anyNumber })),
  }),
});

/**
 * Both usage records are keyed by slot: { slot_1: true, slot_2: null } passes, while a key such as
 * "1" is refused, as it doesn't match `slot_` and digits. The flags have to be real booleans, not
 * "true". The dates may lack a time, so "2024-03-01" is enough.
 */
export const booster = mayHold({
  id: anyId,
  name: text,
  is_required: flag,
  already_used: bySlot(flag),
  available_for_use: bySlot(flag),
  disallowed_position_ids: v.array(anyId),
  allowed_roster_types: v.array(text),
  booster_data: mayHold({
    date_from: instant,
    date_to: instant,
    multiplier: anyNumber,
    substitutions_cap: anyNumber,
    threshold: anyNumber,
  }),
});

/** The keys for a booster's old and new player contain its name, like "new_turbo_driver_player_id". */
const activityKey = v.union([
  v.picklist(['cost', 'player_in_id', 'player_out_id', 'mega_boosted_player_id']),
  v.pipe(v.string(), v.regex(/^(new|old)_\w+_player_id$/)),
]);

/** A substitution, or a booster that was played. */
export const activity = mayHold({
  id: anyId,
  type: text,
  date: instant,
  game_period_id: anyId,
  player_in_id: anyId,
  player_out_id: anyId,
  activity_data: v.record(activityKey, v.nullable(v.union([anyId, flag]))),
});
