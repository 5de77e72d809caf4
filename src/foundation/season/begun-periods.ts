// The game periods that have begun, for a `PeriodSelector` above points.
import { hasBegun } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { useStore } from '../store/use-store';
import { useSeasonScope } from './scope';

/** The latest first. If `periodId` is a day of a weekend, that day comes before them. Undefined while they load. */
export function useBegunPeriods(periodId: string) {
  const scope = useSeasonScope();
  const { rows, status } = useStore('gamePeriods', scope);
  const isDay = periodId !== OVERALL && rows.length > 0 && rows.every(({ id }) => id !== periodId);
  const parentIds = isDay ? rows.map(({ id }) => id) : undefined;
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds }, 'localDataOnly');
  if (status === 'loading' || (isDay && days.status === 'loading')) return undefined;
  // The short name of a day is that of its weekend.
  const shownDay = days.rows.filter(({ id }) => id === periodId).map((day) => ({ ...day, shortName: null }));
  return [...shownDay, ...rows.toReversed()].filter(hasBegun);
}
