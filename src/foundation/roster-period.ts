// The game period of a team's page, out of those that it offers. A lineup is picked for a day of a weekend.
import { useEffect } from 'react';
import { useStore as useShared } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { ReadArgs } from '../data/reads';
import type { SeasonScope } from '../data/remote';
import { isUpcoming } from '../shared/game-period-status';
import { OVERALL } from '../shared/rosters';
import { splitAddress } from './address';
import { useLookup } from './lookup';
import { useParams, useQuery } from './navigation';
import { openPeriodId, playedPeriodIds, useSeason, useSeasonScope } from './scope';
import { readAgainWithin, useStore } from './use-store';

const none: readonly never[] = [];

/** That of the current address. Where it names none and the one of the cache is over, the back end has a moment to tell of the next. */
export function useRosterPeriod() {
  const type = useParams().rosterType === 'lineup' ? ('lineup' as const) : ('team' as const);
  const found = usePeriodOf(type, useQuery());
  if (!useIsAwaited(found)) return { type, ...found };
  const periods: typeof found.periods = { ...found.periods, rows: none, status: 'loading' };
  return { type, periods, periodId: undefined, period: undefined };
}

/** In milliseconds. */
const PATIENCE = 3000;

/** When the place was opened for which the back end was asked last, and whether it has answered, or was too slow. */
const question = createStore(() => ({ since: 0, isOver: false }));

async function ask(since: number, scope: SeasonScope, periods: ReadArgs<'gamePeriods'>) {
  if (question.getState().since === since) return;
  question.setState({ since, isOver: false });
  await Promise.all([readAgainWithin('season', scope, PATIENCE), readAgainWithin('gamePeriods', periods, PATIENCE)]);
  if (question.getState().since === since) question.setState({ isOver: true });
}

function useIsAwaited({ period, asked }: ReturnType<typeof usePeriodOf>): boolean {
  const scope = useSeasonScope();
  const isOfTeams = useParams().rosterType !== undefined;
  const isNamed = useLookup((lookup) => lookup.isOver || 'period' in splitAddress(lookup.asked).query);
  const since = useLookup((lookup) => lookup.since);
  const { isFetched } = useStore('season', scope);
  const isAnswered = useShared(question, (last) => last.isOver && last.since === since);
  const isPast = period?.startsAt != null && period.startsAt.getTime() <= since;
  const mayBeOld = isPast && (isUpcoming(period) || !isFetched);
  const isAwaited = isOfTeams && !isNamed && !isAnswered && mayBeOld;
  useEffect(() => {
    if (isAwaited && scope && asked) void ask(since, scope, asked);
  }, [isAwaited, since, scope, asked]);
  return isAwaited;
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
  const ofDays = isOfDay && scope && parentIds ? { ...scope, parentIds } : undefined;
  const days = useStore('gamePeriods', ofDays);
  const periods = isOfDay ? days : weeks;
  // An address from before the deadline stays with its weekend.
  const isOpenWeek = season && weekId === openPeriodId(season);
  const ownDays = isOpenWeek ? days.rows : days.rows.filter(({ parentId }) => parentId === weekId);
  const nextDay = ownDays.find(isUpcoming) ?? ownDays.at(-1);
  const periodId = isOfDay ? (chosen.slate ?? nextDay?.id) : weekId;
  return { periods, asked: ofDays ?? scope, periodId, period: periods.rows.find(({ id }) => id === periodId) };
}
