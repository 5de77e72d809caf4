// Reads the points that players have so far in a game period that runs, and what they bring a team.
import { eq } from 'drizzle-orm';
import { isInProgress } from '../shared/game-period-status';
import { type ScoredTeam, teamScore } from '../shared/scoring';
import { gamePeriods } from './game-period';
import { liveScores } from './live-score';
import { cachedRows, type ReadContext, row, seasonOf, type Write } from './reader';

/** Points by player. */
export type PlayerPoints = ReadonlyMap<string, number>;

/** What is known of the points of a running game period. */
export interface RunningPoints {
  /** As the newest answer has them. */
  live: PlayerPoints;
  /** Whether that was about all players: whom it doesn't name has none. Otherwise it only told of the user's own. */
  coversAllPlayers: boolean;
  /** As a list of players had them, perhaps a while ago. */
  listed: PlayerPoints;
}

/** Stands for all whom an answer about everybody doesn't name. */
const THE_REST = 'the rest';

/** Where the points stand that a list of players tells: they are older than those of a live answer. */
const listedIn = (gamePeriodId: string) => `${gamePeriodId}:listed`;

export const isRunning = (gamePeriodId: string, context: ReadContext) =>
  cachedRows(context, gamePeriods, (own) => eq(own.id, gamePeriodId)).some(isInProgress);

const pointsIn = (gamePeriodId: string, context: ReadContext) =>
  new Map(
    cachedRows(context, liveScores, (own) => eq(own.gamePeriodId, gamePeriodId)).map((own) => [
      own.playerId,
      own.score,
    ]),
  );

export const listedPoints = (gamePeriodId: string, context: ReadContext): PlayerPoints =>
  pointsIn(listedIn(gamePeriodId), context);

/** Those of a game period that runs; nothing of any other. */
export function runningPoints(gamePeriodId: string, context: ReadContext): RunningPoints | undefined {
  if (!isRunning(gamePeriodId, context)) return undefined;
  const live = pointsIn(gamePeriodId, context);
  return { live, coversAllPlayers: live.has(THE_REST), listed: listedPoints(gamePeriodId, context) };
}

/** Takes the place of the answer before. */
export const liveRows = (
  { live, coversAllPlayers }: RunningPoints,
  gamePeriodId: string,
  context: ReadContext,
): Write[] => [
  ...[...live, ...(coversAllPlayers ? [[THE_REST, 0] as const] : [])].map(([playerId, score]) =>
    row(liveScores, { ...seasonOf(context), playerId, gamePeriodId, score }),
  ),
  { table: liveScores, where: eq(liveScores.gamePeriodId, gamePeriodId) },
];

/** Keeps what a list of players tells of a running game period. */
export const listedRow = (playerId: string, score: number, gamePeriodId: string, context: ReadContext) =>
  row(liveScores, { ...seasonOf(context), playerId, gamePeriodId: listedIn(gamePeriodId), score });

/**
 * What players bring somebody else's team while a game period runs, of which the app hears in several ways. Their `own` points came
 * with the team, and count its boosters already. Nothing when these are all that is known.
 */
export function runningScore(
  own: PlayerPoints,
  team: ScoredTeam,
  { live, coversAllPlayers, listed }: RunningPoints,
  boosters: Parameters<typeof teamScore>[2],
) {
  const players = new Map<string, number>();
  const alreadyBoosted = new Map<string, number>();
  for (const [id, score] of own) {
    const points = live.get(id) ?? (coversAllPlayers ? 0 : score ? undefined : listed.get(id));
    if (points === undefined) alreadyBoosted.set(id, score);
    else players.set(id, points);
  }
  return players.size ? teamScore(players, team, boosters, alreadyBoosted) : undefined;
}
