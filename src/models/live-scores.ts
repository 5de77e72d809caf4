// The points of a game period while it runs, as the back end sends them every few seconds.
import { and, eq, inArray } from 'drizzle-orm';
import { boostedScore } from '../shared/boosters';
import { OVERALL } from '../shared/rosters';
import { eventRosterSlots, events, eventsIn, readEvent } from './event';
import { gamePeriods } from './game-period';
import { isObject, itemsIn, type JsonObject, jsonToDoubleOrZero, objectOf, requiredText, withCommon } from './json';
import { multipliers, pickedPlayers } from './picked-player';
import { players } from './player';
import {
  cachedRows,
  type ReadContext,
  type Reader,
  type RowWrite,
  readEach,
  readWhole,
  row,
  seasonOf,
  type Write,
} from './reader';
import { type Roster, rosters } from './roster';
import { rosterSlotId, rosterSlots } from './roster-slot';
import { rosterSummaries, withLivePoints } from './roster-summary';

export interface LiveOptions {
  gamePeriodId: string;
  /** For a screen of the whole season, whose totals go along. */
  isOverall: boolean;
}

/** Nothing is live as long as teams can be changed: the reply then holds an error, or says that it is closed. */
export function liveStatsOf(reply: unknown): JsonObject[] {
  const live = objectOf(reply).live_stat;
  return isObject(live) && live.closed !== true ? [live] : [];
}

const slotsOf = (live: JsonObject) => objectOf(objectOf(live.data).team_data);

const slotOf = (key: string) => Number(key.replace('slot_', ''));

/** The events in all slots, each with its slot; two slots may have the same player. */
const liveEventsOf = (live: JsonObject) =>
  Object.entries(slotsOf(live)).flatMap(([key, slot]) =>
    withCommon(eventsIn(objectOf(slot).events), { slot: slotOf(key) }),
  );

/** The slots about which a reply says something. */
export const liveSlotsOf = (live: JsonObject) => Object.keys(slotsOf(live)).map(slotOf);

type Points = Map<string, number>;
const pointsOf = (scores: unknown, { leaveOut }: ReadContext): Points =>
  new Map(
    readEach(itemsIn(scores), leaveOut, (item): [string, number][] => {
      const { score, ...player } = objectOf(item);
      const points = jsonToDoubleOrZero(score);
      return points === undefined ? [] : [[requiredText(player, 'player_id'), points]];
    }).flat(),
  );

export const readLiveScores: Reader = (live, context) => {
  const { gamePeriodId } = context.options as unknown as LiveOptions;
  const slots = slotsOf(live);
  const scores = Object.values(slots).flatMap((slot) => itemsIn(objectOf(slot).player_scores));
  const own = cachedRows(context, rosters, (roster) =>
    and(eq(roster.userId, context.userId ?? ''), eq(roster.gamePeriodId, gamePeriodId)),
  );
  return [
    ...own.flatMap((roster) => {
      const points = pointsOf(objectOf(slots[`slot_${roster.slot}`]).player_scores, context);
      return points.size ? rosterRows(roster, points, context) : [];
    }),
    ...playerRows(pointsOf([...scores, ...itemsIn(objectOf(live.data).other_player_scores)], context), context),
    ...eventRows(liveEventsOf(live), own[0]?.type, context),
  ];
};

/** A team with its picks, its slot and, for a screen of the season, the summaries of the slot. */
function rosterRows(roster: Roster, points: Points, context: ReadContext): RowWrite[] {
  const { gamePeriodId, isOverall } = context.options as unknown as LiveOptions;
  const { id, userId, slot, type, deductedScore } = roster;
  const scope = seasonOf(context);
  const boosts = multipliers(roster.megaBoosterId, context);
  const boosted = new Map([...points].map(([player, score]) => [player, boostedScore(score, player, roster, boosts)]));
  const score = [...boosted.values()].reduce((sum, one) => sum + one, 0);
  const gameweekScore = score - deductedScore;
  const picks = cachedRows(context, pickedPlayers, (pick) => eq(pick.rosterId, id));
  const ownSlots = cachedRows(context, rosterSlots, (own) =>
    and(eq(own.id, rosterSlotId(context, userId, slot)), eq(own.type, type)),
  );
  const summaries = isOverall
    ? cachedRows(context, rosterSummaries, (summary) => and(eq(summary.userId, userId), eq(summary.slot, slot)))
    : [];
  return [
    row(rosters, { ...scope, id, score, gameweekScore }),
    ...picks
      .filter(({ playerId }) => boosted.has(playerId))
      .map((pick) => row(pickedPlayers, { ...pick, score: boosted.get(pick.playerId) })),
    ...ownSlots.map((own) =>
      row(rosterSlots, { ...scope, id: own.id, overallScore: own.initialOverallScore + gameweekScore }),
    ),
    ...summaries.map((summary) =>
      row(rosterSummaries, { id: summary.id, ...withLivePoints(summary, { gamePeriodId, score }) }),
    ),
  ];
}

const playerRows = (points: Points, context: ReadContext): RowWrite[] =>
  cachedRows(context, players, (player) =>
    and(inArray(player.id, [...points.keys()]), eq(player.gamePeriodId, OVERALL)),
  ).map(({ id, gamePeriodId }) =>
    row(players, { ...seasonOf(context), id, gamePeriodId, liveScore: points.get(id) ?? 0 }),
  );

const textsOf = (items: readonly JsonObject[], ...keys: string[]) => [
  ...new Set(items.map((item) => String(keys.map((key) => item[key]).find((value) => value !== undefined)))),
];

/**
 * Events of a day stand under its weekend, where all others are. They take the place of what was told of the same players, and
 * count for the slots whose season is known so far.
 */
function eventRows(found: readonly unknown[], type: string | undefined, context: ReadContext): Write[] {
  const { gamePeriodId } = context.options as unknown as LiveOptions;
  const [period] = cachedRows(context, gamePeriods, (own) => eq(own.id, gamePeriodId));
  const game_period_id = period?.parentId ?? gamePeriodId;
  const told = found.filter(isObject);
  const where = and(
    inArray(events.playerId, textsOf(told, 'player_id')),
    inArray(events.fixtureId, textsOf(told, 'fixture_id', 'match_id')),
  );
  const items = withCommon(found, { game_period_id });
  const ties = cachedRows(context, eventRosterSlots, (own) => eq(own.type, type ?? ''));
  const known = new Set<unknown>(ties.map(({ slot }) => slot));
  const reader: Reader = ({ slot, ...item }, own) =>
    readEvent(item, { ...own, options: known.has(slot) ? { slot, type } : {} });
  return readWhole(reader, items, context, context.parent, { table: events, where });
}
