// Explains dynamic pricing after its launch, the first time that the user opens a team for the second game period.
import { useEffect } from 'react';
import { useSeason } from '../../foundation/season/scope';
import { pricingLaunchOf } from '../../shared/game-period-status';
import type { CardPeriod } from './card-period';

export function useLaunchNotice(period: CardPeriod | undefined) {
  const season = useSeason();
  const hasLaunched = pricingLaunchOf(period, season)?.isOver;
  useEffect(() => {
    if (season && hasLaunched)
      void import('./dynamic-pricing-notices').then(({ showLaunchOnce }) => showLaunchOnce(season));
  }, [season, hasLaunched]);
}
