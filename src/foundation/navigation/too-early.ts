// If an address names a weekend for which teams can't be picked yet, it leads to the open one: users could take one for the other.
import { useEffect, useState } from 'react';
import type { GamePeriod } from '../../models/game-period';
import { now } from '../../shared/clock';
import { isUpcoming, offeredPeriods } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { openPeriodId, useSeasonScope } from '../season/scope';
import { useIsLate } from '../store/is-late';
import { useStore } from '../store/use-store';
import { navigate, setLookup, useParams, useQuery, useRouteLocation } from './navigation';
import { isRouteName } from './routes';

const isOutdated = (period: GamePeriod | undefined) =>
  period?.startsAt != null && isUpcoming(period) && period.startsAt.getTime() <= now();

/** True until the address has changed. Teams under a game are exempt: a contest is played for its own weekend. */
export function useIsTooEarly(): boolean {
  const name = useRouteLocation((location) => location?.name) ?? '';
  const { period: id } = useQuery();
  const { mode } = useParams();
  const scope = useSeasonScope();
  const weeks = useStore('gamePeriods', scope).rows;
  const { rows, isFetched, isFetching, error } = useStore('season', scope);
  const openId = rows[0] && openPeriodId(rows[0]);
  const week = weeks.find((period) => period.id === id);
  const isTeamsPage = /^(teams|lineups)\b/.test(name);
  // The calendar lacks weekends that aren't announced yet. A team of one that was removed from it can still be read.
  const isUnknown = !week && weeks.length > 0 && id !== undefined && id !== OVERALL && mode !== 'view';
  const isNotOfferedYet = week ? isUpcoming(week) && !offeredPeriods(weeks).includes(week) : isUnknown;
  const isLater = isTeamsPage && id !== openId && isNotOfferedYet;

  // A weekend that was shown stays, even if the calendar changes: the user may have begun to pick.
  const [shownId, setShownId] = useState<string>();
  if (week && !isLater && shownId !== id) setShownId(id);
  const isTooEarly = isLater && shownId !== id;

  const isLate = useIsLate(isTooEarly ? id : undefined);
  const isConfirmed = isFetched && !isFetching && !isOutdated(weeks.find((period) => period.id === openId));
  const hasGivenUp = error !== undefined || isLate;
  const target = isTooEarly && (isConfirmed || hasGivenUp) ? openId : undefined;
  useEffect(() => {
    if (!target || !isRouteName(name)) return;
    if (isConfirmed) return void navigate(name, { query: { period: target } }, { replace: true });
    // The cache may have last week's open period. Without a period in its address, the page goes on to the next once newer data arrives.
    setLookup({ resolved: undefined });
    void navigate(name, {}, { replace: true }).then(() => setLookup({ isRefreshing: false }));
  }, [target, isConfirmed, name]);
  return isTooEarly;
}
