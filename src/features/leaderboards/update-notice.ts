// Whether a leaderboard is outdated, and the notice about that.
import { isInProgress } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';

interface Season {
  isLocked: boolean;
  isUnlocking: boolean;
}

/** Whether the back end is adding up the points of a running game. Meanwhile, its ranks are wrong. */
export const isBeingUpdated = (season: Season | undefined, { status }: { status: string }) =>
  Boolean(season?.isUnlocking) && status === 'started';

/** The key of the notice above the table. */
export function updateNotice(
  season: Season | undefined,
  game: { status: string },
  period: { id: string; state: string } | undefined,
) {
  const isRunning = period !== undefined && isInProgress(period);
  const isSeasonBehind = season?.isLocked && game.status === 'started' && period?.id === OVERALL;
  if (!isRunning && !isSeasonBehind) return undefined;
  return season?.isUnlocking ? 'leaderboardsUpdating' : 'leaderboardsUpdated';
}
