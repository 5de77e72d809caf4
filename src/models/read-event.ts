// Reads the events for which players have scored, from several lists of the back end.
import { eventRosterSlots, events } from './event';
import { fixtureKey, fixtures } from './fixture';
import { gamePeriodOfEvent, gamePeriods } from './game-period';
import {
  extendEach,
  flatMapObjects,
  ifSent,
  isPresent,
  type JsonObject,
  jsonToDoubleOrZero,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToString,
  objectOf,
  requiredText,
} from './json';
import { cachedRows, memoizePerParent, type ReadContext, type Reader, readAll, row } from './reader';

interface EventKey {
  competitionUuid: string;
  seasonUuid: string;
  gamePeriodId: unknown;
  fixtureId: unknown;
  playerId: unknown;
  type: unknown;
}

/** The id of an event. Live scores lead to the same id, and so update the event. */
const eventKey = ({ competitionUuid, seasonUuid, gamePeriodId, fixtureId, playerId, type }: EventKey) =>
  [competitionUuid, seasonUuid, gamePeriodId, fixtureId, playerId, type].map((part) => String(part ?? null)).join(':');

/**
 * The events of one list. A player may have several of a kind in a fixture, each with its own points: those after the first are
 * numbered, so that each gets an id of its own.
 */
export function eventsIn(list: unknown): unknown[] {
  const counts = new Map<string, number>();
  return flatMapObjects(list, (item) => {
    const fixture = item.fixture_id ?? item.match_id ?? item.round ?? item.match_description;
    const kind = JSON.stringify([item.game_period_id, fixture, item.player_id, item.event_name]);
    const number = (counts.get(kind) ?? 0) + 1;
    counts.set(kind, number);
    return [number > 1 ? { ...item, number } : item];
  });
}

/** The race weekend of an event: the back end may send the id of a day instead, or of a game period for the session alone. */
const weekendOf = memoizePerParent((context) => {
  const periods = cachedRows(context, gamePeriods);
  const weekendOfPeriod = new Map(periods.map(({ id, parentId }) => [id, parentId ?? id]));
  const weekendOfSession = new Map(
    periods.flatMap(({ id, parentId, fixtureIds }) => fixtureIds.map((fixture) => [fixture, parentId ?? id])),
  );
  return (id: string, fixtureId: string) => weekendOfPeriod.get(id) ?? weekendOfSession.get(fixtureId) ?? id;
});

/** Points of one occurrence. */
function pointsOf({ points_per_event, points, count }: JsonObject) {
  if (points_per_event !== undefined && points_per_event !== null) return jsonToDoubleOrZero(points_per_event);
  const total = jsonToDoubleOrZero(points);
  return total && total / (jsonToIntOrZero(count) || 1);
}

export const readEvent: Reader = (item, context) => {
  const scope = {
    competitionUuid: context.competitionUuid,
    seasonUuid: String(context.options.season ?? item.season ?? context.seasonUuid),
  };
  const fixtureId = requiredText({ fixtureId: item.fixture_id ?? item.match_id }, 'fixtureId');
  const gamePeriodId = weekendOf(context)(requiredText(item, 'game_period_id'), fixtureId);
  const key = { ...scope, gamePeriodId, fixtureId, playerId: item.player_id, type: item.event_name };
  const id = item.number === undefined ? eventKey(key) : `${eventKey(key)}:${item.number}`;
  const { type, slot } = context.options;
  const event = {
    ...scope,
    id,
    gamePeriodId,
    fixtureId,
    fixtureType: jsonToNonNullString(item.round),
    playerId: requiredText(item, 'player_id'),
    name: jsonToNonNullString(item.friendly_name) || undefined,
    type: requiredText(item, 'event_name'),
    points: pointsOf(item),
    count: jsonToIntOrZero(item.count),
  };
  return [
    row(events, event, { fixtureType: 'gameweek', name: event.type }), // an event without a name counts, too
    ...(typeof slot === 'number' ? [row(eventRosterSlots, { ...scope, eventId: id, type: String(type), slot })] : []),
  ];
};

/** The events of a player, which the back end lists by game period and fixture. */
export const eventsByFixture = (reply: unknown): unknown[] | undefined =>
  ifSent(objectOf(reply).game_periods_scores, (periods) =>
    flatMapObjects(periods, (period) =>
      Object.entries(objectOf(objectOf(period.events).match_breakdown)).flatMap(([fixture_id, fixture]) =>
        extendEach(eventsIn(objectOf(fixture).events), { fixture_id }),
      ),
    ),
  );

/** The events of a player in an earlier season, which the back end lists by race week. */
export const eventsByRaceWeek = (reply: unknown): unknown[] | undefined =>
  ifSent(Array.isArray(reply) ? reply : objectOf(reply).historical_events, (weeks) =>
    flatMapObjects(weeks, ({ raceweek_number, events_breakdown }) =>
      isPresent(raceweek_number) ? flatMapObjects(events_breakdown, (breakdown) => eventsIn(breakdown.events)) : [],
    ),
  );

/** An event of an earlier season, with its race week and session. The back end has no ids for those. */
export const readPastEvent: Reader = (item, context: ReadContext) => {
  const scope = { competitionUuid: context.competitionUuid, seasonUuid: String(context.options.season) };
  const game_period_id = [scope.competitionUuid, scope.seasonUuid, item.raceweek_number].join('-');
  const name = String(item.match_description ?? item.round);
  const fixture_id = `${game_period_id}-${item.round ?? item.match_description}`;
  const event = { ...item, game_period_id, fixture_id };
  return [
    ...readEvent(event, context),
    // `readAll` only reports an invalid race week: the event is still stored.
    ...readAll(() => [gamePeriodOfEvent(event, scope)], [event], context, event),
    row(fixtures, {
      ...scope,
      id: fixtureKey(fixture_id, { ...scope, gamePeriodId: game_period_id }),
      externalId: fixture_id,
      gamePeriodId: game_period_id,
      name,
      type: jsonToString(item.round) ?? name,
      status: 'finished',
    }),
  ];
};
