// The game period of the current address, out of those that its page offers. A lineup is picked for a day of a weekend.
import { useParams, useQuery } from '../../foundation/navigation';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { isUpcoming } from '../../shared/game-period-status';

export function useRosterPeriod() {
  const type = useParams().rosterType === 'lineup' ? ('lineup' as const) : ('team' as const);
  const query = useQuery();
  const scope = useSeasonScope();
  const season = useSeason();
  const weekId = query.period ?? (season && openPeriodId(season));
  const weeks = useStore('gamePeriods', scope);
  const isOfDay = type === 'lineup';
  const days = useStore('gamePeriods', isOfDay && scope && weekId ? { ...scope, parentIds: [weekId] } : undefined);
  const periods = isOfDay ? days : weeks;
  const nextDay = days.rows.find(isUpcoming) ?? days.rows.at(-1);
  const periodId = isOfDay ? (query.slate ?? nextDay?.id) : weekId;
  return { type, periods, periodId, period: periods.rows.find(({ id }) => id === periodId) };
}
