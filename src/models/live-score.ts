// What a player has scored so far in a game period that runs, or in a day of one.
import { eq } from 'drizzle-orm';
import { type Row, real, table, text } from '../database/table';
import { isInProgress } from '../shared/game-period-status';
import { gamePeriods } from './game-period';
import { cachedRows, type ReadContext } from './reader';

export const liveScores = table('live_scores', ['playerId', 'gamePeriodId', 'competitionUuid', 'seasonUuid'], {
  playerId: text(1, 255),
  gamePeriodId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  score: real(),
});
export type LiveScore = Row<typeof liveScores>;

/** Points by player. */
export type PlayerPoints = ReadonlyMap<string, number>;

/** Those of a running game period; nothing when it doesn't run, or before its first points have come. */
export function runningPoints(gamePeriodId: string, context: ReadContext): PlayerPoints | undefined {
  const [period] = cachedRows(context, gamePeriods, (own) => eq(own.id, gamePeriodId));
  if (!period || !isInProgress(period)) return undefined;
  const scores = cachedRows(context, liveScores, (own) => eq(own.gamePeriodId, gamePeriodId));
  return scores.length ? new Map(scores.map(({ playerId, score }) => [playerId, score])) : undefined;
}
