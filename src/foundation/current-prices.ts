// `useCurrentPrices` keeps what players cost as fresh as in their list, for a screen that shows or spends it without that list.
import type { SeasonScope } from '../data/remote';
import { pricingDayOf } from '../shared/rosters';
import { useSeasonScope } from './scope';
import { readOnce, useStore } from './use-store';

interface OfRoster {
  type: string;
  gamePeriodId: string;
}

/** Teams bring the players that the cache has, so nobody need be read here. */
const pricesFor = (scope: SeasonScope, roster: OfRoster) => ({
  ...scope,
  gamePeriodId: pricingDayOf(roster),
  playerIds: [],
});

/** At the prices of a lineup's day, or those of the season. Without a roster, nothing is asked for. */
export function useCurrentPrices(roster: OfRoster | undefined) {
  const scope = useSeasonScope();
  useStore('pickablePlayers', scope && roster && pricesFor(scope, roster));
}

/** Resolves once no newer ones are under way, whether they have come or not. A slow network holds nobody up for longer than this. */
export const settledPrices = (scope: SeasonScope, roster: OfRoster, timeout = 4000) =>
  Promise.race([
    readOnce('pickablePlayers', pricesFor(scope, roster), 'localDataFirst', ({ isFetching }) => !isFetching),
    new Promise((done) => setTimeout(done, timeout)),
  ]);
