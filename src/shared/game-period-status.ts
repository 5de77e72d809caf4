// Where a game period stands, as its label tells it.
import { now } from './clock';

interface Period {
  id: string;
  state: string;
  isCancelled: boolean;
}

interface CurrentPeriod {
  gamePeriodId: string;
  isUnlocking: boolean;
}

type GamePeriodStatus = 'live' | 'cancelled' | 'results' | 'upcoming';

/** Scores are being computed. */
export const isInProgress = ({ state }: Pick<Period, 'state'>) => state === 'live' || state === 'review';

/** There are points of it, or will be in a moment. */
export const hasBegun = (period: Pick<Period, 'state'>) => isInProgress(period) || period.state === 'results';

/** It hasn't begun. */
export const isUpcoming = ({ state }: Pick<Period, 'state'>) => state === 'created' || state === 'default';

/** The current period of a season that is unlocking counts as live, whatever its own state. */
export function gamePeriodStatus(period: Period, season: CurrentPeriod | undefined): GamePeriodStatus {
  if (isInProgress(period) || (season?.isUnlocking && season.gamePeriodId === period.id)) return 'live';
  if (period.isCancelled) return 'cancelled';
  return period.state === 'results' ? 'results' : 'upcoming';
}

/** Under which heading a calendar has it; under none when it was called off for good. */
export function sectionOf(period: Period, season: CurrentPeriod | undefined) {
  if (gamePeriodStatus(period, season) === 'live') return 'live';
  return isUpcoming(period) ? 'upcoming' : period.state === 'results' ? 'finished' : undefined;
}

interface Turn {
  state: string;
  order: number;
  isCurrent: boolean;
  isNext: boolean;
}

/**
 * The periods of a season that there is something to see of, the latest first: those that are over, the current one, and the next one
 * once the current one has begun.
 */
export function offeredPeriods<Offered extends Turn>(periods: readonly Offered[]): Offered[] {
  const offered = periods
    .filter(({ state, isCurrent, isNext }) => state === 'results' || isCurrent || isNext)
    .sort((a, b) => b.order - a.order);
  return offered[1] && isUpcoming(offered[1]) ? offered.slice(1) : offered;
}

/** The same for the pages of teams. What a page is about is there, too: a contest may be entered for a period that is still to come. */
export function offeredWith<Offered extends Turn & { id: string }>(
  periods: readonly Offered[],
  id: string | undefined,
) {
  const offered = offeredPeriods(periods);
  const own = periods.find((period) => period.id === id);
  return own && !offered.includes(own) ? [...offered, own] : offered;
}

/**
 * Prices begin to move between the first and the second game period. Until then nobody changes a team for the second one. The second
 * day of any game period is none.
 */
export function pricingLaunchBefore(
  period: { order: number; state: string; parentId: string | null } | undefined,
  season: { dynamicPricingLaunchedAt: Date | null } | undefined,
): { at: Date; isOver: boolean } | undefined {
  const at = season?.dynamicPricingLaunchedAt;
  if (!at || period?.order !== 2 || period.parentId || !isUpcoming(period)) return undefined;
  return { at, isOver: at.getTime() <= now() };
}
