// The game periods that have begun, for a `PeriodSelector` of points.
import { hasBegun } from '../shared/game-period-status';
import { OVERALL } from '../shared/rosters';
import { useSeasonScope } from './scope';
import { useStore } from './use-store';

/** The latest first. If `about` is a day of a weekend, it comes before them. Undefined while they load. */
export function useBegunPeriods(about: string) {
  const scope = useSeasonScope();
  const { rows, status } = useStore('gamePeriods', scope);
  const isDay = about !== OVERALL && rows.length > 0 && rows.every(({ id }) => id !== about);
  const parentIds = isDay ? rows.map(({ id }) => id) : undefined;
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds }, 'localDataOnly');
  if (status === 'loading' || (isDay && days.status === 'loading')) return undefined;
  const day = days.rows.filter(({ id }) => id === about).map((own) => ({ ...own, shortName: null })); // a day has that of its weekend
  return [...day, ...rows.toReversed()].filter(hasBegun);
}
