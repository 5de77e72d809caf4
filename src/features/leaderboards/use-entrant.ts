// The teams and the results of an entrant, in a game that has begun.
import type { Roster } from '../../data/reads';
import { useSeasonScope } from '../../foundation/season/scope';
import { withAllPoints, withPeriodPoints } from '../../foundation/season/shown-roster';
import { useLiveScores } from '../../foundation/season/use-live-scores';
import { useSession } from '../../foundation/store/session';
import { useModel, useStore } from '../../foundation/store/use-store';
import { isInProgress } from '../../shared/game-period-status';
import { hasStarted, rosterTypeOf } from '../../shared/games';
import { type Entrant, hasOnePeriod, type LeaderboardGame, type LeaderboardPeriod } from './leaderboard-view';

/**
 * An entrant's team, with live points during a game period. For another user's team, these are computed from its players' points, and
 * undefined until those are loaded, or null if they can't be.
 */
export function useEntrantTeam(
  { userId, userExternalId, slot }: Entrant,
  game: LeaderboardGame,
  period: LeaderboardPeriod | undefined,
) {
  const scope = useSeasonScope();
  const isOwn = userId === useSession()?.userId;
  useLiveScores(period);
  const type = rosterTypeOf(game);
  const periodArgs = scope && period && { ...scope, gamePeriodId: period.id };
  const roster = useModel('entrantRoster', periodArgs && { ...periodArgs, userId, userExternalId, slot, type });
  const usesPlayerPoints = period !== undefined && isInProgress(period) && !isOwn;
  const liveScores = useStore('liveScores', usesPlayerPoints ? periodArgs : undefined);
  const arePointsUnknown = usesPlayerPoints && (liveScores.status === 'loading' || liveScores.status === 'error');
  const withPoints = (team: Roster) =>
    arePointsUnknown
      ? withAllPoints(team, liveScores.status === 'error' ? null : undefined)
      : withPeriodPoints(team, period);
  return { ...roster, model: roster.model && withPoints(roster.model) };
}

function useEntrantArgs({ gameId, userId, userExternalId, slot }: Entrant, game: LeaderboardGame) {
  const scope = useSeasonScope();
  const args = scope && hasStarted(game) ? { ...scope, entrant: { gameId, userId, userExternalId, slot } } : undefined;
  return [args, game.isDestroyed ? 'localDataOnly' : 'localDataFirst'] as const;
}

/** An entrant's result in each game period. */
export const useEntrantHistory = (entrant: Entrant, game: LeaderboardGame) =>
  useStore('entrantHistory', ...useEntrantArgs(entrant, game));

/** An entrant's overall result. */
export const useEntrantSummary = (entrant: Entrant, game: LeaderboardGame) =>
  useModel('entrantSummary', ...useEntrantArgs(entrant, game)).model;

/** An entrant's rank in a game period. For a contest, this is the overall rank, as its history may be empty. */
export function useEntrantPosition(entrant: Entrant, game: LeaderboardGame, periodId: string): number | undefined {
  const [args, strategy] = useEntrantArgs(entrant, game);
  const isContest = hasOnePeriod(game);
  const { rows } = useStore('entrantHistory', isContest ? undefined : args, strategy);
  const { model: summary } = useModel('entrantSummary', isContest ? args : undefined, strategy);
  return isContest ? summary?.position : rows.find(({ gamePeriodId }) => gamePeriodId === periodId)?.position;
}
