// How far a player is in the season's streaks, as players and picks tell it.
import type { StreakProgressStep } from '../shared/streaks';
import { seasonOfReply } from './cached-season';
import { jsonToIntOrZero, objectsOf } from './json';
import { plainJson, type ReadContext } from './reader';

export const streakTypesOf = (context: ReadContext) => seasonOfReply(context)?.streakTypes ?? [];

/** A streak of a kind that the season doesn't know is left out. */
export function readStreaks(info: unknown, pitchPositionUuid: string, context: ReadContext): StreakProgressStep[] {
  const types = streakTypesOf(context);
  if (!types.length) return [];
  return objectsOf(plainJson(context, info)).flatMap((step) => {
    const type = types.find(({ id }) => id === step.type);
    return type ? [{ type, count: jsonToIntOrZero(step.progress) ?? 0, pitchPositionUuid }] : [];
  });
}
