// Reads a team, or a lineup, with its picks and its slot.
import { eq } from 'drizzle-orm';
import { allUsers, seasonScopeOf } from '../database/scope';
import type { RosterBoosters } from '../shared/boosters';
import { cachedSeasonOf } from './cached-season';
import { gamePeriods } from './game-period';
import {
  itemsIn,
  type JsonObject,
  jsonToBoolean,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { runningPoints, runningScore } from './read-live-score';
import { multipliers, readPicks, type ScoreSource } from './read-picks';
import { cachedRows, memoizePerParent, omitUndefined, type ReadContext, type Reader, row, type Write } from './reader';
import { type Roster, rosterId, rosters } from './roster';
import { rosterSlotId, rosterSlots } from './roster-slot';
import { readUserGlobalId } from './user-global-id';

/** What the back end calls the boosters of a team. */
const boosterNames: Record<keyof RosterBoosters, string> = {
  turboPlayerId: 'boosted_player_id',
  megaPlayerId: 'mega_boosted_player_id',
  megaBoosterId: 'mega_player_booster_selected_id',
  wildcardBoosterId: 'wildcard_selected_id',
};
const boosterFields = Object.entries(boosterNames) as [keyof RosterBoosters, string][];

type SentBoosters = Record<keyof RosterBoosters, string | null | undefined>;

export const boostersFromJson = (item: JsonObject) =>
  Object.fromEntries(boosterFields.map(([field, name]) => [field, jsonToString(item[name])])) as SentBoosters;
export const boostersToJson = (roster: RosterBoosters): JsonObject =>
  Object.fromEntries(boosterFields.map(([field, name]) => [name, roster[field]]));

/** The teams of a reply: those of the current game period, then those of the next one. */
export const rostersOf = (reply: unknown): readonly unknown[] | undefined => {
  if (Array.isArray(reply)) return reply;
  const { current_picked_teams, next_picked_teams, picked_teams } = objectOf(reply);
  const sentLists = [current_picked_teams, next_picked_teams, picked_teams].filter((list) => list !== undefined);
  return sentLists.length ? sentLists.flatMap(itemsIn) : undefined;
};

/** For a number that wasn't sent: 0 would be a value. */
const UNKNOWN = -1;

const newRoster = {
  substitutionsCount: UNKNOWN,
  weeklySubstitutionsRemaining: UNKNOWN,
  weeklySubstitutionsTotal: UNKNOWN,
  teamValue: UNKNOWN,
  budget: UNKNOWN,
  remainingBudget: UNKNOWN,
  initialBudget: 10_000,
};

/** The player who has become too expensive for the turbo booster, with the prices before and after. */
function demotionOf(info: unknown) {
  if (info === undefined) return {};
  const { from_player_id, from_player_price, to_player_price } = objectOf(info);
  return {
    demotedTurboPlayerId: jsonToString(from_player_id) ?? null,
    demotedTurboFromPrice: jsonToScaledInt(from_player_price ?? 0),
    demotedTurboToPrice: jsonToScaledInt(to_player_price ?? 0),
  };
}

/**
 * A team or, with the option "type", a lineup, with its players and its slot. The option "liveRosters" has the ids of the rosters that
 * live scoring updates: their scores are newer than those of the reply.
 */
export const readRoster: Reader = (item, context) => {
  const externalId = requiredText({ id: item.global_id ?? item.id }, 'id');
  const id = rosterId(context, externalId);
  const [cachedRoster] = cachedRows({ ...context, ofUser: allUsers }, rosters, (roster) => eq(roster.id, id));
  const { userId = cachedRoster?.userId, userExternalId } = readUserGlobalId(item);
  const type = jsonToNonNullString(context.options.type) ?? cachedRoster?.type ?? 'team';
  const season = cachedSeasonOf(context);
  const roster = {
    ...seasonScopeOf(context),
    id,
    externalId,
    userId,
    userExternalId,
    type,
    ...demotionOf(item.booster_demotion_info),
    gamePeriodId: jsonToNonNullString(item.game_period_id),
    name: jsonToString(item.name),
    ...boostersFromJson(item),
    slot: jsonToIntOrZero(item.slot),
    substitutionsCount: jsonToInt(item.total_substitutions_count, UNKNOWN),
    weeklySubstitutionsRemaining: jsonToInt(item.num_weekly_subs_remaining, UNKNOWN),
    weeklySubstitutionsTotal: jsonToInt(item.total_num_weekly_subs, UNKNOWN),
    teamValue: jsonToScaledInt(item.team_value, UNKNOWN),
    budget: jsonToScaledInt(item.total_budget, UNKNOWN),
    initialBudget: type === 'lineup' ? season?.budgetForLineups : season?.budgetForTeams,
    remainingBudget: jsonToScaledInt(item.cash_balance, UNKNOWN),
    deductedScore: jsonToDoubleOrZero(item.substitution_points_deduction),
  };
  const mergedRoster = { ...cachedRoster, ...omitUndefined(roster), id };
  const { source, ...scores } = scoresIn(item, mergedRoster, cachedRoster !== undefined, context);
  return [
    row(rosters, { ...roster, ...scores }, newRoster),
    ...slotRows(mergedRoster, item, source, context),
    ...readPicks(item.picked_players, id, source, context),
  ];
};

type Scores = Partial<Pick<Roster, 'score' | 'gameweekScore'>> & { source: ScoreSource };

/**
 * While a game period runs, live scoring has newer scores of the user's own teams than the reply. Other teams come without live points,
 * so their scores are computed from those of their players.
 */
function scoresIn(item: JsonObject, roster: Partial<Roster>, isCached: boolean, context: ReadContext): Scores {
  const { liveRosters } = context.options;
  const isOwn = roster.userId === context.userId;
  if (!jsonToBoolean(item.unlocked)) {
    if (isOwn && isCached && liveRosters instanceof Set && liveRosters.has(roster.id)) return { source: 'cache' };
    const live = isOwn ? undefined : liveScore(item, roster, context);
    if (live) return { source: live.byPlayer, score: live.score, gameweekScore: live.gameweekScore };
  }
  const [score, gameweekScore] = [item.score_excluding_deductions, item.score].map(jsonToDoubleOrZero);
  return { source: 'reply', score, gameweekScore };
}

/** Undefined if no live points of the team's players are known. */
function liveScore(item: JsonObject, roster: Partial<Roster>, context: ReadContext) {
  const { gamePeriodId = '', turboPlayerId = null, megaPlayerId = null, deductedScore = 0 } = roster;
  const points = runningPoints(gamePeriodId, context);
  const sentPoints = objectsOf(item.picked_players).map(
    (pick) => [String(pick.player_id), Number(pick.score) || 0] as const,
  );
  const team = { turboPlayerId, megaPlayerId, deductedScore };
  return points && runningScore(new Map(sentPoints), team, points, multipliers(roster, context));
}

/** The periods before the one for which teams are picked. */
const pastPeriods = memoizePerParent((context) => {
  const season = cachedSeasonOf(context);
  const periods = cachedRows(context, gamePeriods);
  const openPeriod = periods.find(({ id }) => id === (season?.unlockedGamePeriodId ?? season?.gamePeriodId));
  return new Set(periods.filter(({ order }) => openPeriod && order < openPeriod.order).map(({ id }) => id));
});

/** A slot has the values of its newest team: one of an earlier game period only fills a slot that isn't cached yet. */
function slotRows(roster: Partial<Roster>, item: JsonObject, source: ScoreSource, context: ReadContext): Write[] {
  const { userId, name, type, slot = 0, gamePeriodId = '', teamValue, budget } = roster;
  if (type !== 'team' || !name || !userId) return [];
  const id = rosterSlotId(context, userId, slot);
  const isPast = pastPeriods(context).has(gamePeriodId);
  if (isPast && cachedRows({ ...context, ofUser: userId }, rosterSlots, (rosterSlot) => eq(rosterSlot.id, id)).length)
    return [];
  return [
    row(rosterSlots, {
      ...seasonScopeOf(context),
      id,
      userId,
      rosterId: roster.id,
      name,
      type,
      slot,
      teamValue,
      budget,
      // Null counts as not sent: the total may be known from the user's profile.
      overallScore: source === 'cache' ? undefined : jsonToDoubleOrZero(item.overall_score ?? undefined),
      initialOverallScore: jsonToDoubleOrZero(item.initial_overall_score ?? undefined),
    }),
  ];
}
