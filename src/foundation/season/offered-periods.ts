// The game periods that a page can be about, for its `PeriodSelector`.
import { useMemo } from 'react';
import { offeredPeriods } from '../../shared/game-period-status';
import { useStore } from '../store/use-store';
import { useSeasonScope } from './scope';

/** The latest first. Undefined while they load. */
export function useOfferedPeriods() {
  const { rows, status } = useStore('gamePeriods', useSeasonScope());
  return useMemo(() => (status === 'loading' ? undefined : offeredPeriods(rows)), [rows, status]);
}
