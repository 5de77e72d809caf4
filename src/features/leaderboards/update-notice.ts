// Whether a leaderboard is behind the race, and what it says of that.
import { isInProgress } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';

interface Season {
  isLocked: boolean;
  isUnlocking: boolean;
}

/** While the points of a game that has begun are summed up, nobody stands where they will. */
export const isBeingUpdated = (season: Season | undefined, { status }: { status: string }) =>
  Boolean(season?.isUnlocking) && status === 'started';

/** The text that stands over the table. */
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
