// The points of a game period while it runs, as the back end sends them every few seconds.
import { and, eq, inArray, ne } from 'drizzle-orm';
import { allUsers, seasonScopeOf } from '../database/scope';
import { sumOf, teamScore } from '../shared/scoring';
import { eventRosterSlots, events } from './event';
import {
  extendEach,
  isObject,
  itemsIn,
  type JsonObject,
  jsonToBoolean,
  jsonToDoubleOrZero,
  objectOf,
  requiredText,
} from './json';
import { pickedPlayers } from './picked-player';
import { eventsIn, readEvent } from './read-event';
import { listedPoints, liveRows, type PlayerPoints, runningScore } from './read-live-score';
import { multipliers } from './read-picks';
import {
  cachedRows,
  type ReadContext,
  type Reader,
  type RowWrite,
  readAndReplace,
  readEach,
  row,
  type Write,
} from './reader';
import { type Roster, rosters } from './roster';
import { rosterSlotId, rosterSlots } from './roster-slot';
import { rosterSummaries, withLivePoints } from './roster-summary';

export interface LiveOptions {
  gamePeriodId: string;
  /** For a screen about the whole season: its totals are updated, too. */
  isOverall: boolean;
}

/** Empty while teams can still be changed: the reply then has an error, or the flag "closed". */
export function liveStatsOf(reply: unknown): JsonObject[] {
  const live = objectOf(reply).live_stat;
  return isObject(live) && !jsonToBoolean(live.closed) ? [live] : [];
}

const slotsOf = (live: JsonObject) => objectOf(objectOf(live.data).team_data);

const slotOf = (key: string) => Number(key.replace('slot_', ''));

/** The events in all slots, each with its slot; two slots may have the same player. */
const liveEventsOf = (live: JsonObject) =>
  Object.entries(slotsOf(live)).flatMap(([key, slot]) =>
    extendEach(eventsIn(objectOf(slot).events), { slot: slotOf(key) }),
  );

/** The numbers of the slots that a reply has. */
export const liveSlotsOf = (live: JsonObject) => Object.keys(slotsOf(live)).map(slotOf);

/** A player without a score has 0 points so far. */
const pointsOf = (scores: unknown, { onMalformedItem }: ReadContext): PlayerPoints =>
  new Map(
    readEach(itemsIn(scores), onMalformedItem, (item) => {
      const { score, ...player } = objectOf(item);
      return [requiredText(player, 'player_id'), jsonToDoubleOrZero(score ?? 0) as number] as const;
    }),
  );

export const readLiveScores: Reader = (live, context) => {
  const { gamePeriodId } = context.options as unknown as LiveOptions;
  const slots = slotsOf(live);
  const scores = Object.values(slots).flatMap((slot) => itemsIn(objectOf(slot).player_scores));
  const { other_player_scores: otherScores } = objectOf(live.data);
  const points = {
    live: pointsOf([...scores, ...itemsIn(otherScores)], context),
    coversAllPlayers: Array.isArray(otherScores),
    listed: listedPoints(gamePeriodId, context),
  };
  const ownRosters = cachedRows(context, rosters, (roster) => eq(roster.gamePeriodId, gamePeriodId));
  const otherRosters = cachedRows({ ...context, ofUser: allUsers }, rosters, (roster) =>
    and(ne(roster.userId, context.userId ?? ''), eq(roster.gamePeriodId, gamePeriodId)),
  );
  return [
    ...ownRosters.flatMap((roster) => {
      const sentPoints = pointsOf(objectOf(slots[`slot_${roster.slot}`]).player_scores, context);
      const pointsByPlayer = new Map([...pointsOfPicks(roster, sentPoints, context), ...sentPoints]);
      return sentPoints.size
        ? rosterRows(roster, teamScore(pointsByPlayer, roster, multipliers(roster, context)), context)
        : [];
    }),
    ...(points.live.size ? otherRosters : []).flatMap((roster) => {
      const cachedScores = new Map(picksOf(roster, context).map(({ playerId, score }) => [playerId, score]));
      const score = runningScore(cachedScores, roster, points, multipliers(roster, context));
      return score ? rosterRows(roster, score, context) : [];
    }),
    ...(points.live.size ? liveRows(points, gamePeriodId, context) : []),
    ...eventRows(liveEventsOf(live), ownRosters[0]?.type, context),
  ];
};

const picksOf = ({ id }: Roster, context: ReadContext) =>
  cachedRows(context, pickedPlayers, (pick) => eq(pick.rosterId, id));

/** The points of all players of a team. A player that wasn't sent has 0: none were scored, or they were taken back. */
const pointsOfPicks = (roster: Roster, points: PlayerPoints, context: ReadContext): PlayerPoints =>
  new Map(picksOf(roster, context).map(({ playerId }) => [playerId, points.get(playerId) ?? 0]));

/** A team with its picks, its slot and, for a screen of the season, the summaries of the slot. */
function rosterRows(
  roster: Roster,
  { byPlayer, score, gameweekScore }: ReturnType<typeof teamScore>,
  context: ReadContext,
): RowWrite[] {
  const { gamePeriodId, isOverall } = context.options as unknown as LiveOptions;
  const { id, userId, slot, type } = roster;
  const scope = seasonScopeOf(context);
  // For another user's team, both lists are empty: only the signed-in user's rows are read.
  const slotsOfRoster = cachedRows(context, rosterSlots, (rosterSlot) =>
    and(eq(rosterSlot.id, rosterSlotId(context, userId, slot)), eq(rosterSlot.type, type)),
  );
  const summaries = isOverall
    ? cachedRows(context, rosterSummaries, (summary) => and(eq(summary.userId, userId), eq(summary.slot, slot)))
    : [];
  return [
    row(rosters, { ...scope, id, score, gameweekScore }),
    ...picksOf(roster, context)
      .filter(({ playerId }) => byPlayer.has(playerId))
      .map((pick) => row(pickedPlayers, { ...pick, score: byPlayer.get(pick.playerId) })),
    ...slotsOfRoster.map((rosterSlot) =>
      row(rosterSlots, {
        ...scope,
        id: rosterSlot.id,
        overallScore: sumOf([rosterSlot.initialOverallScore, gameweekScore]),
      }),
    ),
    ...summaries.map((summary) =>
      row(rosterSummaries, { id: summary.id, ...withLivePoints(summary, { gamePeriodId, score: gameweekScore }) }),
    ),
  ];
}

const distinctTexts = (items: readonly JsonObject[], ...keys: string[]) => [
  ...new Set(items.map((item) => String(keys.map((key) => item[key]).find((value) => value !== undefined)))),
];

/**
 * Replaces the cached events of the players and fixtures that a reply has. A slot without cached events gets none: the live ones would
 * look like all that it has.
 */
function eventRows(sentEvents: readonly unknown[], type: string | undefined, context: ReadContext): Write[] {
  const { gamePeriodId } = context.options as unknown as LiveOptions;
  const objects = sentEvents.filter(isObject);
  const where = and(
    inArray(events.playerId, distinctTexts(objects, 'player_id')),
    inArray(events.fixtureId, distinctTexts(objects, 'fixture_id', 'match_id')),
  );
  const items = extendEach(sentEvents, { game_period_id: gamePeriodId });
  const eventSlots = cachedRows(context, eventRosterSlots, (eventSlot) => eq(eventSlot.type, type ?? ''));
  const slotsWithEvents = new Set<unknown>(eventSlots.map(({ slot }) => slot));
  const reader: Reader = ({ slot, ...item }, eventContext) =>
    readEvent(item, { ...eventContext, options: slotsWithEvents.has(slot) ? { slot, type } : {} });
  return readAndReplace(reader, items, context, context.parent, { table: events, where });
}
