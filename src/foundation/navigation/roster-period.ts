// The game period of a team's page, out of those that it offers. A lineup is picked for a day of a weekend.
import { useEffect } from 'react';
import type { ReadArgs } from '../../data/reads';
import type { SeasonScope } from '../../data/remote';
import { isUpcoming, offeredPeriodsWith } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { openPeriodId, playedPeriodIds, useSeason, useSeasonScope } from '../season/scope';
import { REFRESH_TIMEOUT_MS } from '../store/is-late';
import { refetchWithin, useStore } from '../store/use-store';
import { splitAddress } from './address';
import { completeQuery, currentLookup, setLookup, useLookup, useParams, useQuery } from './navigation';

const none: readonly never[] = [];

/** The period in the address, else the open one. If that has begun, the page first waits a moment for the back end to send the next. */
export function useRosterPeriod() {
  const type = useParams().rosterType === 'lineup' ? ('lineup' as const) : ('team' as const);
  const rosterPeriod = usePeriodOf(type, useQuery());
  if (!useIsNextPeriodAwaited(rosterPeriod)) return { type, ...rosterPeriod };
  const periods: typeof rosterPeriod.periods = { ...rosterPeriod.periods, rows: none, status: 'loading' };
  return { type, periods, periodId: undefined, period: undefined };
}

/** The periods of the page's selector. Undefined while they load. */
export function selectablePeriods({ type, periods, periodId }: ReturnType<typeof useRosterPeriod>) {
  if (periods.status === 'loading') return undefined;
  return type === 'team' ? offeredPeriodsWith(periods.rows, periodId) : periods.rows;
}

/**
 * Writes the period into the address once the user has begun on the page: from the deadline on, an address without it would mean the next
 * period, and the picks would be gone.
 */
export function usePeriodInAddress({ type, period }: Pick<ReturnType<typeof useRosterPeriod>, 'type' | 'period'>) {
  const hasUserBegun = useLookup(({ isPinned }) => isPinned);
  useEffect(() => {
    if (period && hasUserBegun)
      completeQuery(type === 'lineup' ? { period: period.parentId ?? '', slate: period.id } : { period: period.id });
  }, [type, period, hasUserBegun]);
}

async function refetchPeriods(since: number, scope: SeasonScope, periods: ReadArgs<'gamePeriods'>) {
  if (currentLookup().isRefreshing !== undefined) return;
  setLookup({ isRefreshing: true });
  await Promise.all([
    refetchWithin('competitions', null, REFRESH_TIMEOUT_MS), // there may be a new season
    refetchWithin('season', scope, REFRESH_TIMEOUT_MS),
    refetchWithin('gamePeriods', periods, REFRESH_TIMEOUT_MS),
  ]);
  if (currentLookup().since === since) setLookup({ isRefreshing: false });
}

function useIsNextPeriodAwaited({ period, periodsArgs }: ReturnType<typeof usePeriodOf>): boolean {
  const scope = useSeasonScope();
  const isTeamPage = useParams().rosterType !== undefined;
  const { isFetched } = useStore('season', scope);
  const mayBeOld = period !== undefined && (isUpcoming(period) || !isFetched);
  const isAwaited = useLookup(({ requested: address, since, isRefreshing, isPinned }) => {
    const isPast = period?.startsAt != null && period.startsAt.getTime() <= since;
    return (
      isTeamPage && isPast && (isRefreshing ?? mayBeOld) && !isPinned && !('period' in splitAddress(address).query)
    );
  });
  const since = useLookup((lookup) => lookup.since); // another team may open on the same page
  useEffect(() => {
    if (isAwaited && scope && periodsArgs) void refetchPeriods(since, scope, periodsArgs);
  }, [isAwaited, since, scope, periodsArgs]);
  return isAwaited;
}

/** The chosen period, else the open one. For a lineup, it is a day. */
export function usePeriodOf(type: 'team' | 'lineup', chosen: { period?: string; slate?: string }) {
  const scope = useSeasonScope();
  const season = useSeason();
  const isLineup = type === 'lineup';
  const isWeekChosen = chosen.period && !(isLineup && chosen.period === OVERALL); // there are no lineups of a whole season
  const weekId = isWeekChosen ? chosen.period : season && openPeriodId(season);
  const weeks = useStore('gamePeriods', scope);
  const played = season ? playedPeriodIds(season) : [];
  const parentIds = weekId && (played.includes(weekId) ? played : [weekId]);
  const daysArgs = isLineup && scope && parentIds ? { ...scope, parentIds } : undefined;
  const days = useStore('gamePeriods', daysArgs);
  const periods = isLineup ? days : weeks;
  // An address from before the deadline keeps to its own weekend, and doesn't go on to the days of the next one.
  const isOpenWeek = season && weekId === openPeriodId(season);
  const daysOfWeek = isOpenWeek ? days.rows : days.rows.filter(({ parentId }) => parentId === weekId);
  const nextDay = daysOfWeek.find(isUpcoming) ?? daysOfWeek.at(-1);
  const periodId = isLineup ? (chosen.slate ?? nextDay?.id) : weekId;
  return { periods, periodsArgs: daysArgs ?? scope, periodId, period: periods.rows.find(({ id }) => id === periodId) };
}
