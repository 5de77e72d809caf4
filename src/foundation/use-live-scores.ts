// `useLiveScores(period)` keeps the points of a game period up to date while it runs, as long as a screen shows them.
import { useEffect } from 'react';
import type { GamePeriod } from '../models/game-period';
import type { Season } from '../models/season';
import { OVERALL } from '../shared/rosters';
import { useSeason, useSeasonScope } from './scope';
import { operate } from './use-store';

/** In seconds, for a season that names no interval. */
const USUAL = 30;

type Shown = Pick<GamePeriod, 'id'> & Partial<Pick<GamePeriod, 'parentId'>>;

/** Points come for the current period, or for a day of it; the whole season changes with it. */
export function livePeriodId({ id, parentId }: Shown, season: Pick<Season, 'isLocked' | 'gamePeriodId'>) {
  const { isLocked, gamePeriodId: current } = season;
  if (!isLocked) return undefined;
  return id === OVERALL || id === current ? current : parentId === current ? id : undefined;
}

export function useLiveScores(period: Shown | undefined) {
  const scope = useSeasonScope();
  const season = useSeason();
  const gamePeriodId = period && season && livePeriodId(period, season);
  const isOverall = period?.id === OVERALL;
  const interval = season?.pollInterval || USUAL;
  useEffect(() => {
    if (!scope || !gamePeriodId) return;
    let isShown = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const update = async () => {
      const isSeen = document.visibilityState === 'visible';
      const ask = isSeen ? operate('updateLiveScores', { ...scope, gamePeriodId, isOverall }) : undefined;
      const seconds = await ask?.catch(() => undefined); // the next one may come through
      if (isShown) timer = setTimeout(update, (seconds || interval) * 1000);
    };
    void update();
    return () => {
      isShown = false;
      clearTimeout(timer);
    };
  }, [scope, gamePeriodId, isOverall, interval]);
}
