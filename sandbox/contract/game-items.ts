// What replies contain about games, their images and their entries.
import * as v from 'valibot';
import { mayHold } from './call';
import { gamePeriod } from './season-items';
import { anyId, anyNumber, flag, image, instant, text } from './values';

/** One of the images that a game can have without an upload. */
export const imageSet = mayHold({ id: anyId, name: text, avatar_image: image, cover_image: image });

/**
 * Exported as plain fields because `recordReply` takes them for a single game, while lists and
 * entries need the finished `game`. Leagues and contests share the set: periods can come as a
 * list, as a start and end, or as `contest_game_period`. No rule here ties these to `is_contest`,
 * so a mixture passes.
 */
export const gameFields = {
  id: anyId,
  slug: text,
  name: text,
  code: text,
  is_contest: flag,
  format: text,
  slate: text,
  user_external_id: anyId,
  creator_name: text,
  created_at: instant,

  is_started: flag,
  is_finished: flag,
  is_in_play: flag,
  game_period_ids: v.array(anyId),
  start_game_period_id: anyId,
  end_game_period_id: anyId,
  contest_game_period: gamePeriod,

  is_public: flag,
  is_one_on_one: flag,
  country_whitelist: text,
  league_mapping_type: text,
  league_mapping_type_param: anyId,
  max_entries: anyNumber,
  multi_entry_limit: anyNumber,
  entrants_count: anyNumber,
  league_entrants_count: anyNumber,

  is_featured: flag,
  trending_now_value: anyNumber,
  display_order: anyNumber,
  has_prizes: flag,
  prizes_title: text,
  prizes_description: text,
  prizes_image_url: text,
  website_link: text,

  avatar_league_image_set: imageSet,
  background_league_image_set: imageSet,
  user_uploaded_avatar_image_url: text,
  user_uploaded_background_image_url: text,
};
/**
 * Refuses keys that aren't in `gameFields`, also where a game is nested in an entry.
 */
export const game = mayHold(gameFields);

/**
 * An entry contains its game, but a game contains no entries, so the nesting ends after one level.
 */
export const gameEntryFields = {
  id: anyId,
  global_id: anyId,
  user_id: anyId,
  user_global_id: text,
  league: game,
  type: text,
  slot: anyNumber,
  current_overall_leaderboard_position: anyNumber,
  is_verified_entrant: flag,
};
