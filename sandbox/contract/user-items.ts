// What replies contain about a user.
import * as v from 'valibot';
import { mayHold } from './call';
import { rosterFields } from './roster-items';
import { anyId, anyNumber, bySlot, flag, instant, text } from './values';

/** The team of a slot, now or in the next game period. */
const teamInSlot = mayHold({ id: anyId, global_id: anyId, slot: anyNumber, team_name: text });

/**
 * Plain fields, because `recordReply` uses them twice: at the top of the reply and under its key.
 * Records by slot accept null for a slot, as in { slot_1: "120.5", slot_2: null }. Past teams
 * reuse `rosterFields` and add their own two ids, so a change to a roster also affects what is
 * accepted here. A favourite competition needs a `slug`; its other keys aren't checked.
 */
export const userFields = {
  id: anyId,
  external_id: anyId,
  global_id: anyId,
  first_name: text,
  last_name: text,
  username: text,
  locale: text,
  sign_in_country_iso: text,
  disable_image_uploads: flag,
  consented_to_favourite_team: flag,
  z1_aroziri_email_consent: flag,
  seen_z1_aroziri_email_consent: flag,
  favourite_competitions: v.array(mayHold({ id: anyId, competition: v.looseObject({ slug: text }) })),
  current_picked_teams_info: bySlot(teamInSlot),
  next_picked_teams_info: bySlot(teamInSlot),
  historical_picked_teams_info: bySlot(
    mayHold({
      team_name: text,
      historical_team_info: v.array(mayHold({ ...rosterFields, picked_team_id: anyId, picked_team_global_id: anyId })),
    }),
  ),
  picked_team_score_totals: bySlot(anyNumber),
  picked_team_score_totals_minus_live_scores: bySlot(anyNumber),
  last_week_team_values: bySlot(mayHold({ total_budget: anyNumber, team_value: anyNumber })),
};

/**
 * Also plain for `recordReply`. If `team` is there, it must have an `id`, while its other keys
 * pass unchecked.
 */
export const favouriteTeamFields = {
  id: anyId,
  global_id: anyId,
  favourite_team_id: anyId,
  user_id: anyId,
  user_global_id: text,
  team: v.looseObject({ id: anyId }),
};

/**
 * Entry of the followed list and reply to adding one. The request sends `player_id` as a text, but
 * here it may come back as a number: "31" sent and 31 received both fit.
 */
export const followedPlayer = mayHold({ id: anyId, player_id: anyId });

/** All settings, by name. Some are only a text. */
export const settings = v.objectWithRest(
  { __updated_at__: v.nullish(instant) },
  v.union([text, mayHold({ value: v.unknown(), created_at: instant, updated_at: instant })]),
);
