// Where a game period stands, as its label tells it.

interface Period {
  id: string;
  state: string;
  isCancelled: boolean;
}

interface CurrentPeriod {
  gamePeriodId: string;
  isUnlocking: boolean;
}

export type GamePeriodStatus = 'live' | 'cancelled' | 'results' | 'upcoming';

/** Scores are being computed. */
export const isInProgress = ({ state }: Pick<Period, 'state'>) => state === 'live' || state === 'review';

/** The current period of a season that is unlocking counts as live, whatever its own state. */
export function gamePeriodStatus(period: Period, season: CurrentPeriod | undefined): GamePeriodStatus {
  if (isInProgress(period) || (season?.isUnlocking && season.gamePeriodId === period.id)) return 'live';
  if (period.isCancelled) return 'cancelled';
  return period.state === 'results' ? 'results' : 'upcoming';
}
