// Reads how far a player is in the season's streaks.
import type { StreakProgressStep } from '../shared/streaks';
import { cachedSeasonOf } from './cached-season';
import { itemsIn, type JsonObject, jsonToIntOrZero, objectOf } from './json';
import { positionUuid } from './pitch-position';
import { decryptJson, type ReadContext, readEach } from './reader';

export const streakTypesOf = (context: ReadContext) => cachedSeasonOf(context)?.streakTypes ?? [];

/** Undefined if the streaks or the position weren't sent. Streaks of a kind that the season doesn't have are left out. */
export function readStreaks(item: JsonObject, context: ReadContext): StreakProgressStep[] | undefined {
  const { streaks_info: info, position_abbreviation: position } = item;
  if (info === undefined || position === undefined) return undefined;
  const types = streakTypesOf(context);
  if (!types.length) return [];
  return readEach(itemsIn(decryptJson(context, info)), context.onMalformedItem, (sent) => {
    const step = objectOf(sent);
    const type = types.find(({ id }) => id === step.type);
    return type
      ? [{ type, count: jsonToIntOrZero(step.progress) ?? 0, pitchPositionUuid: positionUuid(position) }]
      : [];
  }).flat();
}
