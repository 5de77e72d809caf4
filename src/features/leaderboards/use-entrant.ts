// The teams and the results of an entrant, in a game that has begun.
import type { Roster } from '../../data/reads';
import { useSeasonScope } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { withAllPoints, withPeriodPoints } from '../../foundation/shown-roster';
import { useLiveScores } from '../../foundation/use-live-scores';
import { useModel, useStore } from '../../foundation/use-store';
import { isInProgress } from '../../shared/game-period-status';
import { hasStarted, rosterTypeOf } from '../../shared/games';
import { type Entrant, isOfOnePeriod, type LeaderboardGame, type LeaderboardPeriod } from './leaderboard-view';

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
  const ofPeriod = scope && period && { ...scope, gamePeriodId: period.id };
  const found = useModel('entrantRoster', ofPeriod && { ...ofPeriod, userId, userExternalId, slot, type });
  const usesPlayerPoints = period !== undefined && isInProgress(period) && !isOwn;
  const live = useStore('liveScores', usesPlayerPoints ? ofPeriod : undefined);
  const isUnknown = usesPlayerPoints && (live.status === 'loading' || live.status === 'error');
  const shown = (team: Roster) =>
    isUnknown ? withAllPoints(team, live.status === 'error' ? null : undefined) : withPeriodPoints(team, period);
  return { ...found, model: found.model && shown(found.model) };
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
  const isSingle = isOfOnePeriod(game);
  const { rows } = useStore('entrantHistory', isSingle ? undefined : args, strategy);
  const { model: summary } = useModel('entrantSummary', isSingle ? args : undefined, strategy);
  return isSingle ? summary?.position : rows.find(({ gamePeriodId }) => gamePeriodId === periodId)?.position;
}
