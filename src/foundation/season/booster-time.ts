// Each half of a season has boosters of its own: a team plays those that are in force when its game period begins.
import { now } from '../../shared/clock';
import { useStore } from '../store/use-store';
import { openPeriodId, useSeason, useSeasonScope } from './scope';

/** For `isBoosterValid` and `isBoosterLeft`: when the period or day begins, by default the open one, or now if that is later. */
export function useBoosterTime(periodId?: string): number {
  const scope = useSeasonScope();
  const season = useSeason();
  const id = periodId ?? (season && openPeriodId(season));
  const weeks = useStore('gamePeriods', scope).rows;
  const week = weeks.find((period) => period.id === id);
  const parentIds = week || !weeks.length ? undefined : weeks.map((period) => period.id);
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds }, 'localDataOnly').rows;
  const period = week ?? days.find((day) => day.id === id);
  return Math.max(now(), period?.startsAt?.getTime() ?? 0);
}
