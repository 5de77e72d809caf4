// `useLiveScores(period)` keeps the points of a game period up to date while it runs, as long as a screen shows them.
import { useEffect } from 'react';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import type { LivePeriod } from '../../shared/messages';
import { OVERALL } from '../../shared/rosters';
import { sendLivePeriods } from '../store/worker-link';
import { useSeason, useSeasonScope } from './scope';

type ShownPeriod = Pick<GamePeriod, 'id'> & Partial<Pick<GamePeriod, 'parentId'>>;

/** Only the current period and its days have live points. For the whole season, follows the current period. */
function livePeriodId({ id, parentId }: ShownPeriod, season: Pick<Season, 'isLocked' | 'gamePeriodId'>) {
  const { isLocked, gamePeriodId: current } = season;
  if (!isLocked) return undefined;
  return id === OVERALL || id === current ? current : parentId === current ? id : undefined;
}

export function useLiveScores(period: ShownPeriod | undefined) {
  const scope = useSeasonScope();
  const season = useSeason();
  const gamePeriodId = period && season && livePeriodId(period, season);
  const isOverall = period?.id === OVERALL;
  const interval = season?.pollInterval;
  useEffect(() => {
    if (!scope || !gamePeriodId) return;
    const livePeriod = { ...scope, gamePeriodId, isOverall, interval };
    shownPeriods.add(livePeriod);
    sendSoon();
    return () => {
      shownPeriods.delete(livePeriod);
      sendSoon();
    };
  }, [scope, gamePeriodId, isOverall, interval]);
}

const shownPeriods = new Set<LivePeriod>();

/** Waits for the next page, which may show the same period as the last. A panel over the page may show it, too. */
const sendSoon = () =>
  queueMicrotask(() => {
    const periods = new Map<string, LivePeriod>();
    for (const live of shownPeriods)
      if (!periods.get(live.gamePeriodId)?.isOverall) periods.set(live.gamePeriodId, live);
    sendLivePeriods([...periods.values()]);
  });
