// The game back end's calls about leaderboards.
import * as v from 'valibot';
import { type Contract, exactly, mayHold } from './call';
import { anyId, anyNumber, bySlot, flag, id, integerText, listOr, recordReply, text, userGlobalId } from './values';

/**
 * The summary of one entrant wraps these fields itself, so they are kept apart from `ranking`,
 * which serves the lists.
 */
const rankingFields = {
  id: anyId,
  game_id: anyId,
  league_id: anyId,
  game_period_id: anyId,
  user_id: anyId,
  user_global_id: text,
  username: text,
  user_country: text,
  team_name: text,
  slot: anyNumber,
  is_verified_entrant: flag,
  rank: anyNumber,
  score: anyNumber,
  total_budget: anyNumber,
  overall_used_booster_ids: v.array(anyId),
  this_game_period_used_booster_ids: v.array(anyId),
};
const ranking = mayHold(rankingFields);

/**
 * All three are needed together: a user can have several slots, so league and user alone don't
 * name one entry. `slot` is text here, as in any query, but a number in replies.
 */
const entrant = exactly({ league_id: id, slot: integerText, user_global_id: userGlobalId });

/**
 * `search` is left out when there is nothing to search for, as an empty text is a fault. A value
 * in `my_positions` may be null, which the record allows explicitly because `mayHold` only loosens
 * its own keys, not those of a record inside it.
 */
export const leaderboardCalls: Contract = {
  'GET /:competition/:season/leaderboards/leagues': {
    query: exactly({
      // When left out, the leaderboard covers all of the game's periods.
      game_period_id: v.optional(id),
      search: v.optional(v.pipe(v.string(), v.nonEmpty())),
      league_id: id,
    }),
    // The reply to a search is a bare list.
    reply: listOr(
      ranking,
      recordReply('leaderboard', {
        id: anyId,
        entrants_count: anyNumber,
        max_points: anyNumber,
        min_points: anyNumber,
        leaderboard_entrants: v.array(ranking),
        my_positions: v.record(v.string(), v.nullable(ranking)),
      }),
    ),
  },
  'GET /:competition/:season/league_entrants/summary': {
    query: entrant,
    reply: recordReply('league_entrant', rankingFields),
  },
  'GET /:competition/:season/leaderboards/league/history': { query: entrant, reply: bySlot(v.array(ranking)) },
};
