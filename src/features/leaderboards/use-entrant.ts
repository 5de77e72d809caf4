// What there is to know of somebody who takes part in a game that has begun: their teams, and where they stood with them.
import type { Roster } from '../../data/reads';
import { useSeasonScope } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { shownIn, withAllPoints } from '../../foundation/shown-roster';
import { useLiveScores } from '../../foundation/use-live-scores';
import { useModel, useStore } from '../../foundation/use-store';
import { isInProgress } from '../../shared/game-period-status';
import { hasStarted, rosterTypeOf } from '../../shared/games';
import { type Entrant, isOfOnePeriod, type LeaderboardGame, type LeaderboardPeriod } from './leaderboard-view';

/**
 * With all that happens in a running game period. The points of somebody else's team are then those of its players, and aren't
 * told before these are known.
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
  const isOfPlayers = period !== undefined && isInProgress(period) && !isOwn;
  const live = useStore('liveScores', isOfPlayers ? ofPeriod : undefined);
  const isUnknown = isOfPlayers && (live.status === 'loading' || live.status === 'error');
  const shown = (team: Roster) =>
    isUnknown ? withAllPoints(team, live.status === 'error' ? null : undefined) : shownIn(team, period);
  return { ...found, model: found.model && shown(found.model) };
}

function useEntrantArgs({ gameId, userId, userExternalId, slot }: Entrant, game: LeaderboardGame) {
  const scope = useSeasonScope();
  const args = scope && hasStarted(game) ? { ...scope, entrant: { gameId, userId, userExternalId, slot } } : undefined;
  return [args, game.isDestroyed ? 'localDataOnly' : 'localDataFirst'] as const;
}

/** Where they stood in each game period. */
export const useEntrantHistory = (entrant: Entrant, game: LeaderboardGame) =>
  useStore('entrantHistory', ...useEntrantArgs(entrant, game));

/** Where they stand over all. */
export const useEntrantSummary = (entrant: Entrant, game: LeaderboardGame) =>
  useModel('entrantSummary', ...useEntrantArgs(entrant, game)).model;

/** A contest has one game period, so that its history may be empty: there, it is where they stand over all. */
export function useEntrantPosition(entrant: Entrant, game: LeaderboardGame, periodId: string): number | undefined {
  const [args, strategy] = useEntrantArgs(entrant, game);
  const isSingle = isOfOnePeriod(game);
  const { rows } = useStore('entrantHistory', isSingle ? undefined : args, strategy);
  const { model: summary } = useModel('entrantSummary', isSingle ? args : undefined, strategy);
  return isSingle ? summary?.position : rows.find(({ gamePeriodId }) => gamePeriodId === periodId)?.position;
}
