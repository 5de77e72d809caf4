// The game period of a team's page, out of those that it offers. A lineup is picked for a day of a weekend.

import { isUpcoming } from '../shared/game-period-status';
import { OVERALL } from '../shared/rosters';
import { useParams, useQuery } from './navigation';
import { openPeriodId, playedPeriodIds, useSeason, useSeasonScope } from './scope';
import { useStore } from './use-store';

/** That of the current address. */
export function useRosterPeriod() {
  const type = useParams().rosterType === 'lineup' ? ('lineup' as const) : ('team' as const);
  return { type, ...usePeriodOf(type, useQuery()) };
}

/** That which is chosen, else the open one. */
export function usePeriodOf(type: 'team' | 'lineup', chosen: { period?: string; slate?: string }) {
  const scope = useSeasonScope();
  const season = useSeason();
  const isOfDay = type === 'lineup';
  const hasWeek = chosen.period && !(isOfDay && chosen.period === OVERALL); // there are no lineups of a whole season
  const weekId = hasWeek ? chosen.period : season && openPeriodId(season);
  const weeks = useStore('gamePeriods', scope);
  const played = season ? playedPeriodIds(season) : [];
  const parentIds = weekId && (played.includes(weekId) ? played : [weekId]);
  const days = useStore('gamePeriods', isOfDay && scope && parentIds ? { ...scope, parentIds } : undefined);
  const periods = isOfDay ? days : weeks;
  // An address from before the deadline stays with its weekend.
  const isOpenWeek = season && weekId === openPeriodId(season);
  const ownDays = isOpenWeek ? days.rows : days.rows.filter(({ parentId }) => parentId === weekId);
  const nextDay = ownDays.find(isUpcoming) ?? ownDays.at(-1);
  const periodId = isOfDay ? (chosen.slate ?? nextDay?.id) : weekId;
  return { periods, periodId, period: periods.rows.find(({ id }) => id === periodId) };
}
