// How far a player is in the season's streaks, as players and picks tell it.
import { eq } from 'drizzle-orm';
import type { StreakProgressStep } from '../shared/streaks';
import { jsonToIntOrZero, objectsOf } from './json';
import { cachedRows, onceForReply, plainJson, type ReadContext } from './reader';
import { seasons } from './season';

export const streakTypesOf = onceForReply(
  (context) => cachedRows(context, seasons, (own) => eq(own.uuid, context.seasonUuid))[0]?.streakTypes ?? [],
);

/** A streak of a kind that the season doesn't know is left out. */
export function readStreaks(info: unknown, pitchPositionUuid: string, context: ReadContext): StreakProgressStep[] {
  const types = streakTypesOf(context);
  if (!types.length) return [];
  return objectsOf(plainJson(context, info)).flatMap((step) => {
    const type = types.find(({ id }) => id === step.type);
    return type ? [{ type, count: jsonToIntOrZero(step.progress) ?? 0, pitchPositionUuid }] : [];
  });
}
