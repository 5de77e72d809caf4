// `useLiveScores(period)` keeps the points of a game period up to date while it runs, as long as a screen shows them.
import { useEffect } from 'react';
import type { GamePeriod } from '../models/game-period';
import type { Season } from '../models/season';
import type { LivePeriod } from '../shared/messages';
import { OVERALL } from '../shared/rosters';
import { useSeason, useSeasonScope } from './scope';
import { sendLivePeriods } from './worker-link';

type Shown = Pick<GamePeriod, 'id'> & Partial<Pick<GamePeriod, 'parentId'>>;

/** Only the current period and its days have live points. For the whole season, follows the current period. */
function livePeriodId({ id, parentId }: Shown, season: Pick<Season, 'isLocked' | 'gamePeriodId'>) {
  const { isLocked, gamePeriodId: current } = season;
  if (!isLocked) return undefined;
  return id === OVERALL || id === current ? current : parentId === current ? id : undefined;
}

export function useLiveScores(period: Shown | undefined) {
  const scope = useSeasonScope();
  const season = useSeason();
  const gamePeriodId = period && season && livePeriodId(period, season);
  const isOverall = period?.id === OVERALL;
  const interval = season?.pollInterval;
  useEffect(() => {
    if (!scope || !gamePeriodId) return;
    const own = { ...scope, gamePeriodId, isOverall, interval };
    shown.add(own);
    sendSoon();
    return () => {
      shown.delete(own);
      sendSoon();
    };
  }, [scope, gamePeriodId, isOverall, interval]);
}

const shown = new Set<LivePeriod>();

/** Waits for the next page, which may show the same period as the last. A panel over the page may show it, too. */
const sendSoon = () =>
  queueMicrotask(() => {
    const periods = new Map<string, LivePeriod>();
    for (const one of shown) if (!periods.get(one.gamePeriodId)?.isOverall) periods.set(one.gamePeriodId, one);
    sendLivePeriods([...periods.values()]);
  });
