// The status of a game period, and which periods can be chosen.
import { now } from './clock';

interface Period {
  id: string;
  state: string;
  isCancelled: boolean;
}

interface SeasonState {
  gamePeriodId: string;
  /** The back end is adding up the points of the current period. */
  isUnlocking: boolean;
}

type GamePeriodStatus = 'live' | 'cancelled' | 'results' | 'upcoming';

/** Scores are being computed. */
export const isInProgress = ({ state }: Pick<Period, 'state'>) => state === 'live' || state === 'review';

/** Whether a period has points, or soon will. */
export const hasBegun = (period: Pick<Period, 'state'>) => isInProgress(period) || period.state === 'results';

export const isUpcoming = ({ state }: Pick<Period, 'state'>) => state === 'created' || state === 'default';

/** While the season is unlocking, its current period counts as live, whatever its own state. */
export function gamePeriodStatus(period: Period, season: SeasonState | undefined): GamePeriodStatus {
  if (isInProgress(period) || (season?.isUnlocking && season.gamePeriodId === period.id)) return 'live';
  if (period.isCancelled) return 'cancelled';
  return period.state === 'results' ? 'results' : 'upcoming';
}

/** The heading for a period in a calendar. Undefined if its state is "cancelled". */
export function sectionOf(period: Period, season: SeasonState | undefined) {
  if (gamePeriodStatus(period, season) === 'live') return 'live';
  return isUpcoming(period) ? 'upcoming' : period.state === 'results' ? 'finished' : undefined;
}

interface SeasonPeriod {
  state: string;
  order: number;
  isCurrent: boolean;
  isNext: boolean;
}

/** The periods that users can choose, the latest first: past ones, the current one and, once that has begun, the next one. */
export function offeredPeriods<Offered extends SeasonPeriod>(periods: readonly Offered[]): Offered[] {
  const offered = periods
    .filter(({ state, isCurrent, isNext }) => state === 'results' || isCurrent || isNext)
    .sort((a, b) => b.order - a.order);
  return offered[1] && isUpcoming(offered[1]) ? offered.slice(1) : offered;
}

/** Adds the period with this id to `offeredPeriods`, for a team's page: a contest may have been entered for a later period. */
export function offeredPeriodsWith<Offered extends SeasonPeriod & { id: string }>(
  periods: readonly Offered[],
  id: string | undefined,
) {
  const offered = offeredPeriods(periods);
  const requestedPeriod = periods.find((period) => period.id === id);
  return requestedPeriod && !offered.includes(requestedPeriod) ? [...offered, requestedPeriod] : offered;
}

/**
 * When dynamic pricing starts. Until then, teams can't be changed for the second game period; undefined for any other, such as the
 * second day of a weekend, which has a parent.
 */
export function pricingLaunchOf(
  period: { order: number; state: string; parentId: string | null } | undefined,
  season: { dynamicPricingLaunchedAt: Date | null } | undefined,
): { at: Date; isOver: boolean } | undefined {
  const at = season?.dynamicPricingLaunchedAt;
  if (!at || period?.order !== 2 || period.parentId || !isUpcoming(period)) return undefined;
  return { at, isOver: at.getTime() <= now() };
}
