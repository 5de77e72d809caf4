// Nobody picks for a weekend whose turn hasn't come, and takes it for the next one: the address of its teams leads to the open one.
import { useEffect, useState } from 'react';
import type { GamePeriod } from '../models/game-period';
import { now } from '../shared/clock';
import { isUpcoming, offeredPeriods } from '../shared/game-period-status';
import { OVERALL } from '../shared/rosters';
import { useIsLate } from './is-late';
import { navigate, setLookup, useParams, usePlace, useQuery } from './navigation';
import { isRouteName } from './routes';
import { openPeriodId, useSeasonScope } from './scope';
import { useStore } from './use-store';

const isPast = (period: GamePeriod | undefined) =>
  period?.startsAt != null && isUpcoming(period) && period.startsAt.getTime() <= now();

/** True until the address is another one. A contest is played for its own weekend, so the pages of its teams stay. */
export function useIsTooEarly(): boolean {
  const name = usePlace((place) => place?.name) ?? '';
  const { period: id } = useQuery();
  const { mode } = useParams();
  const scope = useSeasonScope();
  const weeks = useStore('gamePeriods', scope).rows;
  const { rows, isFetched, isFetching, error } = useStore('season', scope);
  const openId = rows[0] && openPeriodId(rows[0]);
  const week = weeks.find((period) => period.id === id);
  const isOfList = /^(teams|lineups)\b/.test(name);
  // What isn't announced yet is in no calendar; a team that was played in what has been taken out of it can still be read.
  const isUnknown = !week && weeks.length > 0 && id !== undefined && id !== OVERALL && mode !== 'view';
  const isToCome = week ? isUpcoming(week) && !offeredPeriods(weeks).includes(week) : isUnknown;
  const isLater = isOfList && id !== openId && isToCome;

  // Where somebody may have begun to pick, they stay, whatever becomes of the calendar.
  const [shown, setShown] = useState<string>();
  if (week && !isLater && shown !== id) setShown(id);
  const isTooEarly = isLater && shown !== id;

  const isLate = useIsLate(isTooEarly ? id : undefined);
  const isConfirmed = isFetched && !isFetching && !isPast(weeks.find((period) => period.id === openId));
  const isGivenUp = error !== undefined || isLate;
  const target = isTooEarly && (isConfirmed || isGivenUp) ? openId : undefined;
  useEffect(() => {
    if (!target || !isRouteName(name)) return;
    if (isConfirmed) return void navigate(name, { query: { period: target } }, { replace: true });
    setLookup({ resolved: undefined }); // the cache may be a week old: the address is about what is open, whenever that is told
    void navigate(name, {}, { replace: true }).then(() => setLookup({ isRefreshing: false }));
  }, [target, isConfirmed, name]);
  return isTooEarly;
}
