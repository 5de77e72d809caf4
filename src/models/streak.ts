// How far a player is in the season's streaks, as players and picks tell it.
import { eq } from 'drizzle-orm';
import type { StreakProgressStep, StreakType } from '../shared/streaks';
import { jsonToIntOrZero, jsonToString, objectOf, objectsOf } from './json';
import { cachedRows, onceForReply, plainJson, type ReadContext } from './reader';
import { seasons } from './season';

/** What players, picks and streak targets name a position by. */
export const positionUuid = (abbreviation: unknown) => String(abbreviation).toLowerCase();

const streakTypesOf = onceForReply(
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

/** The season's kinds of streaks, in the order in which the back end sends them. */
export const readStreakTypes = (value: unknown): StreakType[] =>
  Object.entries(objectOf(value)).map(([id, kind], order) => {
    const { round, targets } = objectOf(kind);
    const goals = Object.entries(objectOf(targets)).map(([position, goal]) => [positionUuid(position), Number(goal)]);
    return { id, fixtureType: jsonToString(round) ?? null, targets: Object.fromEntries(goals), order };
  });
