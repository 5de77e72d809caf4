// The game periods in which points can have been scored, for a `PeriodSelector` over them.
import { hasBegun } from '../shared/game-period-status';
import { OVERALL } from '../shared/rosters';
import { useSeasonScope } from './scope';
import { useStore } from './use-store';

/** The latest first, after the day or session that the page around is about, if it is about one. Undefined while they load. */
export function useBegunPeriods(about: string) {
  const scope = useSeasonScope();
  const { rows, status } = useStore('gamePeriods', scope);
  const isDay = about !== OVERALL && rows.length > 0 && rows.every(({ id }) => id !== about);
  const parentIds = isDay ? rows.map(({ id }) => id) : undefined;
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds }, 'localDataOnly');
  if (status === 'loading' || (isDay && days.status === 'loading')) return undefined;
  const day = days.rows.filter(({ id }) => id === about).map((own) => ({ ...own, shortName: null })); // that of its weekend
  return [...day, ...rows.toReversed()].filter(hasBegun);
}
