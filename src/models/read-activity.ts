// Reads what a user has done with a team.
import { seasonOfReply } from './cached-season';
import {
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToInt,
  jsonToString,
  jsonToText,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { activities } from './lineup-substitution';
import { playedKind } from './read-booster';
import { memoizePerReply, type Reader, readEach, row, seasonOf } from './reader';
import { readUserGlobalId } from './user-global-id';

const timeOf = (item: JsonObject): number => {
  const date = jsonToDateTime(item.date);
  if (!date) throw new TypeError('An activity has no "date"');
  return date.getTime();
};

/** What the bank has given in a period up to and including each substitution of a reply, which begins with the latest. */
const bankOf = memoizePerReply((context) => {
  const items = objectsOf(context.parent.data);
  const swaps = readEach(
    items.filter(({ type }) => type === 'substitution'),
    () => {},
    (swap) => ({ swap, time: timeOf(swap) }),
  );
  const counts = new Map<JsonObject, number>();
  const periods = new Map<unknown, number>();
  for (const { swap } of swaps.reverse().sort((a, b) => a.time - b.time)) {
    const count = (periods.get(swap.game_period_id) ?? 0) + 1;
    periods.set(swap.game_period_id, count);
    counts.set(swap, count);
  }
  const withWildcard = new Set(items.filter(({ type }) => type === 'wildcard').map((item) => item.game_period_id));
  return { counts, withWildcard };
});

const playersOf = (item: JsonObject) => {
  const data = objectOf(item.activity_data);
  return {
    playerInId:
      jsonToString(data[`new_${item.type}_player_id`] ?? data.mega_boosted_player_id ?? data.player_in_id) ?? null,
    playerOutId: jsonToString(data[`old_${item.type}_player_id`] ?? data.player_out_id) ?? null,
  };
};

/** The request's slot and user come as options, since the reply doesn't say them. */
export const readActivity: Reader = (item, context) => {
  const { competitionUuid, seasonUuid, options } = context;
  const time = timeOf(item);
  const slot = jsonToInt(options.slot, 1);
  const { userId } = readUserGlobalId(options);
  const type = playedKind(requiredText(item, 'type'));
  const { playerInId, playerOutId } = playersOf(item);
  const { counts, withWildcard } = bankOf(context);
  const season = seasonOfReply(context);
  const isUsingWildcard = type === 'substitution' && withWildcard.has(item.game_period_id);
  const limit = isUsingWildcard ? season?.substitutionsPerGameweekWithWildcard : season?.substitutionsPerGameweek;
  return [
    row(activities, {
      ...seasonOf(context),
      // Several things happen at one moment: a save of three swaps, or a booster with them.
      id: [time, competitionUuid, seasonUuid, userId, slot, type, playerOutId, playerInId].join('-'),
      userId,
      slot,
      gamePeriodId: jsonToText(item.game_period_id),
      playerInId,
      playerOutId,
      type,
      date: new Date(time),
      cost: jsonToBoolean(objectOf(item.activity_data).cost) ?? false,
      isUsingWildcard,
      kestrumCount: counts.get(item) ?? -1,
      kestrumTotal: type === 'substitution' ? (limit ?? -1) : -1,
    }),
  ];
};
