// Reads what a user has done with a team.

import { seasonScopeOf } from '../database/scope';
import { activities } from './activity';
import { cachedSeasonOf } from './cached-season';
import {
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToInt,
  jsonToNonNullString,
  jsonToString,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { playedKind } from './read-booster';
import { memoizePerParent, type Reader, readEach, row } from './reader';
import { readUserGlobalId } from './user-global-id';

const timeOf = (item: JsonObject): number => {
  const date = jsonToDateTime(item.date);
  // The time is part of an activity's id and decides the order of substitutions, so an item
  // without one is refused here.
  if (!date) throw new TypeError('An activity has no "date"');
  return date.getTime();
};

/** Numbers the substitutions of each game period in the order of time: the reply begins with the latest. */
const countSubstitutions = memoizePerParent((context) => {
  const items = objectsOf(context.parent.data);
  // The empty callback ignores swaps without a date, since `readActivity` calls `timeOf` for the
  // same item and throws there.
  const swaps = readEach(
    items.filter(({ type }) => type === 'substitution'),
    () => {},
    (swap) => ({ swap, time: timeOf(swap) }),
  );
  // The key is the object itself, so the lookup in `readActivity` needs the very same object: an
  // equal copy would find nothing and get -1.
  const substitutionNumbers = new Map<JsonObject, number>();
  const countByPeriod = new Map<unknown, number>();
  // The sort is stable, so reversing first settles equal times: C at 20, B at 10 and A at 10 in
  // one period are numbered A 1, B 2, C 3.
  for (const { swap } of swaps.reverse().sort((a, b) => a.time - b.time)) {
    const count = (countByPeriod.get(swap.game_period_id) ?? 0) + 1;
    countByPeriod.set(swap.game_period_id, count);
    substitutionNumbers.set(swap, count);
  }
  const wildcardPeriods = new Set(items.filter(({ type }) => type === 'wildcard').map((item) => item.game_period_id));
  return { substitutionNumbers, wildcardPeriods };
});

const playersOf = (item: JsonObject) => {
  const data = objectOf(item.activity_data);
  // The keys contain the type as sent, before `playedKind` shortens it: "turbo_driver" reads
  // `new_turbo_driver_player_id`. The fixed keys are tried only if that one is missing.
  return {
    playerInId:
      jsonToString(data[`new_${item.type}_player_id`] ?? data.mega_boosted_player_id ?? data.player_in_id) ?? null,
    playerOutId: jsonToString(data[`old_${item.type}_player_id`] ?? data.player_out_id) ?? null,
  };
};

/** The slot and the user are options of the request, since the reply doesn't have them. */
export const readActivity: Reader = (item, context) => {
  const { competitionUuid, seasonUuid, options } = context;
  const time = timeOf(item);
  const slot = jsonToInt(options.slot, 1);
  const { userId } = readUserGlobalId(options);
  const type = playedKind(requiredText(item, 'type'));
  const { playerInId, playerOutId } = playersOf(item);
  // Memoized for the reply, so its substitutions are counted once and not again for each activity.
  const { substitutionNumbers, wildcardPeriods } = countSubstitutions(context);
  const season = cachedSeasonOf(context);
  const isUsingWildcard = type === 'substitution' && wildcardPeriods.has(item.game_period_id);
  // Stays undefined if the season isn't cached, and the total below is then -1.
  const limit = isUsingWildcard ? season?.substitutionsPerGameweekWithWildcard : season?.substitutionsPerGameweek;
  // A missing player leaves an empty part in the id, as `join` writes null as nothing: a wildcard
  // without players ends in "wildcard--".
  return [
    row(activities, {
      ...seasonScopeOf(context),
      // The time alone isn't unique: one save may have three swaps and a booster.
      id: [time, competitionUuid, seasonUuid, userId, slot, type, playerOutId, playerInId].join('-'),
      userId,
      slot,
      gamePeriodId: jsonToNonNullString(item.game_period_id),
      playerInId,
      playerOutId,
      type,
      date: new Date(time),
      cost: jsonToBoolean(objectOf(item.activity_data).cost) ?? false,
      isUsingWildcard,
      kestrumCount: substitutionNumbers.get(item) ?? -1,
      kestrumTotal: type === 'substitution' ? (limit ?? -1) : -1,
    }),
  ];
};
