// How far a player is in the season's streaks, as players and picks tell it.
import { eq } from 'drizzle-orm';
import { jsonToIntOrZero, objectsOf } from './json';
import type { StreakProgressStep } from './player';
import { cachedRows, type ReadContext } from './reader';
import { seasons } from './season';

/** A streak of a kind that the season doesn't know is left out. */
export function readStreaks(info: unknown, positionUuid: string, context: ReadContext): StreakProgressStep[] {
  const [season] = cachedRows(context, seasons, (own) => eq(own.uuid, context.seasonUuid));
  if (!season?.streakTypes.length) return [];
  const plain = context.plain(info);
  return objectsOf(typeof plain === 'string' ? JSON.parse(plain) : plain).flatMap((step) => {
    const type = season.streakTypes.find(({ id }) => id === step.type);
    return type ? [{ type, count: jsonToIntOrZero(step.progress) ?? 0, pitchPositionUuid: positionUuid }] : [];
  });
}
