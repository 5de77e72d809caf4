// Saves of a team: the body of the request, and the rows that follow from the reply.
import { and, eq, inArray } from 'drizzle-orm';
import { seasonScopeOf } from '../database/scope';
import {
  boostedPlayersOf,
  type OptionalBoosterKind,
  optionalBoosterKinds,
  playedBoostersOf,
  type RosterBoosters,
} from '../shared/boosters';
import { type Booster, boosters } from './booster';
import type { JsonObject } from './json';
import { leaderboardRankings } from './leaderboard-ranking';
import type { PickedPlayer } from './picked-player';
import { boostersFromJson, boostersToJson, readRoster } from './read-roster';
import { cachedRows, type ReadContext, type RowWrite, row, type Write } from './reader';
import { type Roster, rosters } from './roster';
import { rosterSlots } from './roster-slot';

/** A team with changes that aren't saved yet. */
export interface RosterDraft
  extends RosterBoosters,
    Pick<
      Roster,
      | 'name'
      | 'type'
      | 'slot'
      | 'gamePeriodId'
      | 'userId'
      | 'userExternalId'
      | 'teamValue'
      | 'budget'
      | 'remainingBudget'
    > {
  /** Absent before the first save. */
  id?: string;
  /**
   * Becomes the `global_id` of a saved team if the reply has neither `global_id` nor `id`.
   */
  externalId?: string;
  pickedPlayers: readonly Pick<
    PickedPlayer,
    'playerId' | 'teamId' | 'pitchPositionId' | 'gamePeriodId' | 'slot' | 'price'
  >[];
}

export interface Substitution {
  playerInId: string;
  playerOutId: string;
}

/**
 * One text per pick, such as "1:2:7" for player 7 in slot 2 of position 1. They are sorted, so
 * another order of the same picks isn't a change, but a player's move to another slot is.
 */
const placesOf = ({ pickedPlayers }: RosterDraft) =>
  pickedPlayers.map(({ playerId, pitchPositionId, slot }) => [pitchPositionId, slot, playerId].join(':')).sort();

/**
 * As text, because two objects with equal content would still differ under `!==`.
 */
const boostersIn = (roster: RosterDraft) => JSON.stringify([boostedPlayersOf(roster), playedBoostersOf(roster)]);

/**
 * False for a team without any change as well, which is then sent whole.
 */
function isOnlyRenamed(draft: RosterDraft, saved: RosterDraft): boolean {
  if (draft.name === saved.name || boostersIn(draft) !== boostersIn(saved)) return false;
  return placesOf(draft).join() === placesOf(saved).join();
}

const cancelNames: Record<OptionalBoosterKind, string> = {
  mega: 'cancel_mega_player_booster',
  wildcard: 'cancel_wildcard',
};

/**
 * Gives each optional booster a flag, true only if the saved team played that kind and the draft
 * no longer does. Exchanging one mega booster for another therefore cancels nothing, and for a new
 * team, without `saved`, the flags are all false.
 */
function cancelledBoosters(draft: RosterDraft, saved: RosterDraft | undefined) {
  const [now, before] = [playedBoostersOf(draft), saved && playedBoostersOf(saved)];
  const isCancelled = (kind: OptionalBoosterKind) => Boolean(before?.[kind] && !now[kind]);
  return Object.fromEntries(optionalBoosterKinds.map((kind) => [cancelNames[kind], isCancelled(kind)]));
}

/** The body of a save. `saved` is the team without the changes, undefined for a new one. */
export function rosterBody(draft: RosterDraft, saved?: RosterDraft, substitutions?: readonly Substitution[]) {
  // Comes before the check of the turbo player, so a team without one can still be renamed.
  if (saved && isOnlyRenamed(draft, saved)) return { name: draft.name };
  if (!draft.turboPlayerId) throw new TypeError('A team is saved with its turbo player');
  // `substitutions` is left out if the caller gave none, while an empty list is sent as it is.
  return {
    parent_id: draft.id ?? null,
    slot: draft.slot,
    name: draft.name ?? '',
    game_period_id: draft.gamePeriodId,
    user_id: `${draft.userId}-${draft.userExternalId}`,
    ...boostersToJson(draft),
    ...(substitutions && {
      substitutions: substitutions.map(({ playerInId, playerOutId }) => ({
        player_in_id: playerInId,
        player_out_id: playerOutId,
      })),
    }),
    picked_players: draft.pickedPlayers.map(({ playerId, pitchPositionId, slot }) => ({
      player_id: playerId,
      position_id: pitchPositionId,
      slot: String(slot),
    })),
    ...cancelledBoosters(draft, saved),
  };
}

/** What was sent and what was cached, with the field names of a reply. Used for each field that the reply leaves out or sends as null. */
const asReply = (draft: RosterDraft, cachedRoster: Roster | undefined): JsonObject => ({
  total_substitutions_count: cachedRoster?.substitutionsCount,
  num_weekly_subs_remaining: cachedRoster?.weeklySubstitutionsRemaining,
  total_num_weekly_subs: cachedRoster?.weeklySubstitutionsTotal,
  global_id: draft.externalId,
  user_id: `${draft.userId}-${draft.userExternalId}`,
  game_period_id: draft.gamePeriodId,
  slot: draft.slot,
  name: draft.name,
  team_value: draft.teamValue / 100,
  total_budget: draft.budget / 100,
  cash_balance: draft.remainingBudget / 100,
  picked_players: draft.pickedPlayers.map((pick) => ({
    id: [pick.pitchPositionId, pick.slot].join('-'),
    player_id: pick.playerId,
    team_id: pick.teamId,
    position_id: pick.pitchPositionId,
    purchase_game_period_id: pick.gamePeriodId,
    purchase_price: pick.price / 100,
    slot: pick.slot,
  })),
});

/** The rows that follow from a save. A booster that the team plays is now used; one that it no longer plays is free again. */
export function savedRoster(draft: RosterDraft, reply: JsonObject, context: ReadContext): Write[] {
  // The team as it was before this save, or undefined if the cache doesn't have it. It supplies
  // the substitution counts and the boosters played until now.
  const cachedRoster = cachedRows(context, rosters, (roster) => eq(roster.id, draft.id ?? ''))[0];
  // `??` falls back for null but keeps a 0 from the reply. With a `cash_balance` of null and a
  // `remainingBudget` of 8150, the field becomes 81.5.
  const mergedFields = Object.entries(asReply(draft, cachedRoster)).map(([key, value]) => [key, reply[key] ?? value]);
  // The merged fields must come last, or a null in the reply would overwrite them. Booster fields
  // aren't among them, so there the reply wins over what was sent, even with null.
  const item: Record<string, unknown> = { ...boostersToJson(draft), ...reply, ...Object.fromEntries(mergedFields) };
  if (!(reply.global_id ?? reply.id ?? draft.externalId)) throw new TypeError('The saved team has no id');
  // The merge has put the draft's external id into `global_id`. An `id` from the reply takes its
  // place.
  if (reply.id && !reply.global_id) item.global_id = reply.id;
  // Taken from the merged item, not from the draft, so the reply has the last word on which
  // boosters are in play.
  const played: unknown[] = Object.values(playedBoostersOf(boostersFromJson(item)));
  const playedBefore: unknown[] = cachedRoster ? Object.values(playedBoostersOf(cachedRoster)) : [];
  // Limited to the user's boosters for this slot, so those of other slots keep their state.
  const slotBoosters: Booster[] = cachedRows(context, boosters, (booster) =>
    and(eq(booster.userId, draft.userId), eq(booster.slot, draft.slot)),
  );
  // If the team played booster 2 before and plays 5 now, 2 gets `used: false` and 5 gets `used:
  // true`. A booster in neither list gets no row.
  const boosterRows = slotBoosters.flatMap(({ id, uid }) => {
    const isPlayed = played.includes(uid);
    return isPlayed || playedBefore.includes(uid) ? [row(boosters, { id, used: isPlayed })] : [];
  });
  // The type goes along as an option, set after the context's own options so that the draft's type
  // prevails.
  return [...readRoster(item, { ...context, options: { ...context.options, type: draft.type } }), ...boosterRows];
}

/** Renames a team in its own row, its slot's and those of leaderboards. */
export function renamedRoster(
  { id, userId, slot, type }: Pick<Roster, 'id' | 'userId' | 'slot' | 'type'>,
  name: string,
  context: ReadContext,
): RowWrite[] {
  const slots = cachedRows(context, rosterSlots, (rosterSlot) =>
    and(eq(rosterSlot.userId, userId), eq(rosterSlot.slot, slot), eq(rosterSlot.type, type)),
  );
  // Names are collected from the slots and from the team itself, as the cached rows may differ.
  // Rows without a name add nothing.
  const earlierNames = [...slots, ...cachedRows(context, rosters, (roster) => eq(roster.id, id))].flatMap(
    (row) => row.name ?? [],
  );
  // Rankings are found by user, slot and earlier name. The rows must therefore be computed while
  // the cache still has the old name: after the change, the search would look for the new one and
  // miss them.
  const rankings = cachedRows(context, leaderboardRankings, (ranking) =>
    and(eq(ranking.userId, userId), eq(ranking.slot, slot), inArray(ranking.teamName, earlierNames)),
  );
  const scope = seasonScopeOf(context);
  // Holds just the key and the name, so the other columns keep their stored values.
  return [
    row(rosters, { ...scope, id, name }),
    ...slots.map((rosterSlot) => row(rosterSlots, { ...scope, id: rosterSlot.id, name })),
    ...rankings.map((ranking) => row(leaderboardRankings, { ...scope, id: ranking.id, teamName: name })),
  ];
}
