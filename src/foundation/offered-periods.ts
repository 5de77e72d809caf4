// The game periods that a page can be about, for its `PeriodSelector`.
import { useMemo } from 'react';
import { offeredPeriods } from '../shared/game-period-status';
import { useSeasonScope } from './scope';
import { useStore } from './use-store';

/** The latest first. Undefined while they load. */
export function useOfferedPeriods() {
  const { rows, status } = useStore('gamePeriods', useSeasonScope());
  return useMemo(() => (status === 'loading' ? undefined : offeredPeriods(rows)), [rows, status]);
}
