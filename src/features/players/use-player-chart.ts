// How a player's price and sentiment have moved: first from the cache, then from the back end.
import { useEffect, useState } from 'react';
import { useSeasonScope } from '../../foundation/season/scope';
import { operate, useModel } from '../../foundation/store/use-store';
import { batchChartRequests } from './chart-requests';

/**
 * Created once for the module, so that requests from several components can share a batch.
 */
const requestChart = batchChartRequests((charts) => operate('refreshCharts', charts));

interface Attempt {
  playerId: string;
  status: 'ready' | 'error';
}

export function usePlayerChart(playerId: string) {
  const scope = useSeasonScope();
  const { model: chart } = useModel(
    'playerSentimentCharts',
    scope && { ...scope, playerIds: [playerId] },
    'localDataOnly',
  );
  const [attempt, setAttempt] = useState<Attempt>();
  // A result counts only for the player it was made for. With another player the status is
  // "loading" again, without a reset.
  const status = attempt?.playerId === playerId ? attempt.status : 'loading';
  const isLoading = status === 'loading';
  useEffect(() => {
    // A finished attempt ends the loading, so nothing is requested again until `retry` clears it.
    if (!scope || !isLoading) return;
    return requestChart({
      scope,
      playerId,
      onDone: () => setAttempt({ playerId, status: 'ready' }),
      onFailed: () => setAttempt({ playerId, status: 'error' }),
    });
  }, [scope, playerId, isLoading]);
  // A cached chart counts as ready even if its refresh failed.
  return { chart, status: chart ? 'ready' : status, retry: () => setAttempt(undefined) } as const;
}
