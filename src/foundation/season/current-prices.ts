// `useCurrentPrices` refreshes prices as often as the list of players does. It is for screens that use prices without that list.
import type { SeasonScope } from '../../data/remote';
import { pricingDayOf } from '../../shared/rosters';
import { readOnce, useStore } from '../store/use-store';
import { useSeasonScope } from './scope';

interface PricedRoster {
  type: string;
  gamePeriodId: string;
}

/** Without ids, the read returns no players. It is used for its fetch, which updates the prices that the teams' reads return. */
const priceArgs = (scope: SeasonScope, roster: PricedRoster) => ({
  ...scope,
  gamePeriodId: pricingDayOf(roster),
  playerIds: [],
});

/** Refreshes the prices of a lineup's day, or of the season for a team. Without a roster, nothing is requested. */
export function useCurrentPrices(roster: PricedRoster | undefined) {
  const scope = useSeasonScope();
  useStore('pickablePlayers', scope && roster && priceArgs(scope, roster));
}

/** Resolves once no refresh of the prices is running, even if it has failed, but after `timeout` milliseconds at the latest. */
export const settledPrices = (scope: SeasonScope, roster: PricedRoster, timeout = 4000) =>
  Promise.race([
    readOnce('pickablePlayers', priceArgs(scope, roster), 'localDataFirst', ({ isFetching }) => !isFetching),
    new Promise((done) => setTimeout(done, timeout)),
  ]);
