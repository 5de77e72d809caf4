// The game back end's calls about the teams that users pick.
import * as v from 'valibot';
import { type Contract, exactly, mayHold } from './call';
import { unnamedList } from './open-questions';
import { activity, booster, pickedPlayer, roster, rosterFields, rosterSummaries } from './roster-items';
import { flag, id, integer, integerText, listOr, recordReply, text, userGlobalId, variantByKey } from './values';

/**
 * Shared by the plain list and the lineups. The reply may be a bare list or an object with up to
 * three lists, and a reader has to handle both, whether or not a period was asked for.
 */
const rosters = {
  query: exactly({ game_period_id: v.optional(id) }),
  reply: listOr(
    roster,
    mayHold({
      current_picked_teams: v.array(roster),
      next_picked_teams: v.array(roster),
      picked_teams: v.array(roster),
    }),
  ),
};

/**
 * Null and missing differ: `parent_id` and the booster ids must be sent even when null, while only
 * `substitutions` may be left out. `slot` is a number for the team but text for each picked
 * player, so `1` above goes with '1' below.
 */
const pickedTeam = exactly({
  parent_id: v.nullable(id),
  slot: integer,
  name: text,
  game_period_id: id,
  user_id: userGlobalId,
  boosted_player_id: id,
  mega_boosted_player_id: v.nullable(id),
  mega_player_booster_selected_id: v.nullable(id),
  wildcard_selected_id: v.nullable(id),
  substitutions: v.optional(v.array(exactly({ player_in_id: id, player_out_id: id }))),
  picked_players: v.array(exactly({ player_id: id, position_id: id, slot: integerText })),
  cancel_wildcard: flag,
  cancel_mega_player_booster: flag,
});
/**
 * Sent bare to the rename call, but under `picked_team` when the same change goes through the
 * ordinary save.
 */
const newName = exactly({ name: text });

const oneTeam = recordReply('picked_team', rosterFields);
/**
 * Both captcha keys may be missing, unlike in the account calls, where the action is required. If
 * the action is sent, it must be 'save_team'.
 */
const saveCall = (team: v.GenericSchema) => ({
  body: exactly({
    picked_team: team,
    captcha_token_v3: v.optional(text),
    captcha_action_v3: v.optional(v.literal('save_team')),
  }),
  reply: oneTeam,
});

/**
 * Creating needs a complete team. Changing takes a complete team if `picked_players` is there, and
 * otherwise a name alone, so `{ picked_team: { name: 'A', slot: 1 } }` is a fault: without
 * players, `slot` is unknown.
 */
export const rosterCalls: Contract = {
  'GET /:competition/:season/picked_teams': rosters,
  'GET /:competition/:season/picked_teams/lineups': rosters,
  'GET /:competition/:season/picked_teams/for_slot': {
    query: exactly({ game_period_id: v.optional(id), slot: integerText, user_global_id: userGlobalId }),
    reply: oneTeam,
  },
  'GET /:competition/:season/picked_teams/summary': { reply: mayHold({ picked_team_summary: rosterSummaries }) },
  'GET /:competition/:season/picked_players': { reply: unnamedList(pickedPlayer) },

  'POST /:competition/:season/picked_teams': saveCall(pickedTeam),
  'PUT /:competition/:season/picked_teams/:id': saveCall(variantByKey({ picked_players: pickedTeam }, newName)),
  'PUT /:competition/:season/picked_teams/:id/rename': { body: newName, reply: oneTeam },

  'GET /:competition/:season/boosters': { reply: mayHold({ boosters: v.array(booster) }) },
  'GET /:competition/:season/activities': {
    query: exactly({
      type: v.optional(v.picklist(['team', 'teams'])),
      slot: integerText,
      user_global_id: userGlobalId,
      to_game_period_id: id,
    }),
    reply: unnamedList(activity),
  },
};
