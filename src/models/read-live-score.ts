// The points of players in a running game period, and the score of a team that follows from them.
import { eq } from 'drizzle-orm';
import { seasonScopeOf } from '../database/scope';
import { isInProgress } from '../shared/game-period-status';
import { type ScoredTeam, teamScore } from '../shared/scoring';
import { gamePeriods } from './game-period';
import { liveScores } from './live-score';
import { cachedRows, type ReadContext, row, type Write } from './reader';

/** Points by the player's id. */
export type PlayerPoints = ReadonlyMap<string, number>;

/** What is known of the points of a running game period. */
export interface RunningPoints {
  /** From the latest reply with live scores. */
  live: PlayerPoints;
  /** Whether the live reply was about all players: any that it leaves out has no points. Otherwise it only has the user's players. */
  coversAllPlayers: boolean;
  /** From a list of players, perhaps a while ago. */
  listed: PlayerPoints;
}

/** A row with this player id means that the live reply was about all players. */
const ALL_PLAYERS = 'the rest';

/** Points from a list of players are stored under this id, apart from the live ones, which are newer. */
const listedPeriodId = (gamePeriodId: string) => `${gamePeriodId}:listed`;

export const isRunning = (gamePeriodId: string, context: ReadContext) =>
  cachedRows(context, gamePeriods, (period) => eq(period.id, gamePeriodId)).some(isInProgress);

const pointsIn = (gamePeriodId: string, context: ReadContext) =>
  new Map(
    cachedRows(context, liveScores, (liveScore) => eq(liveScore.gamePeriodId, gamePeriodId)).map((liveScore) => [
      liveScore.playerId,
      liveScore.score,
    ]),
  );

export const listedPoints = (gamePeriodId: string, context: ReadContext): PlayerPoints =>
  pointsIn(listedPeriodId(gamePeriodId), context);

/** Undefined unless the game period is running. */
export function runningPoints(gamePeriodId: string, context: ReadContext): RunningPoints | undefined {
  if (!isRunning(gamePeriodId, context)) return undefined;
  const live = pointsIn(gamePeriodId, context);
  return { live, coversAllPlayers: live.has(ALL_PLAYERS), listed: listedPoints(gamePeriodId, context) };
}

/** Replaces the rows of the previous reply. */
export const liveRows = (
  { live, coversAllPlayers }: RunningPoints,
  gamePeriodId: string,
  context: ReadContext,
): Write[] => [
  ...[...live, ...(coversAllPlayers ? [[ALL_PLAYERS, 0] as const] : [])].map(([playerId, score]) =>
    row(liveScores, { ...seasonScopeOf(context), playerId, gamePeriodId, score }),
  ),
  { table: liveScores, where: eq(liveScores.gamePeriodId, gamePeriodId) },
];

export const listedScoreRow = (playerId: string, score: number, gamePeriodId: string, context: ReadContext) =>
  row(liveScores, { ...seasonScopeOf(context), playerId, gamePeriodId: listedPeriodId(gamePeriodId), score });

/**
 * The score of another user's team while a game period runs. A player's points are the live ones, else those that came with the team
 * (`teamPoints`, which include its boosters) or, if these are 0, those from a list of players. Undefined if all are `teamPoints`.
 */
export function runningScore(
  teamPoints: PlayerPoints,
  team: ScoredTeam,
  { live, coversAllPlayers, listed }: RunningPoints,
  boosters: Parameters<typeof teamScore>[2],
) {
  const players = new Map<string, number>();
  const alreadyBoosted = new Map<string, number>();
  for (const [id, score] of teamPoints) {
    const points = live.get(id) ?? (coversAllPlayers ? 0 : score ? undefined : listed.get(id));
    if (points === undefined) alreadyBoosted.set(id, score);
    else players.set(id, points);
  }
  return players.size ? teamScore(players, team, boosters, alreadyBoosted) : undefined;
}
