// One request for the charts of all players that come into sight at about the same time, however many there are.
import type { SeasonScope } from '../../data/remote';
import { groupListBy } from '../../shared/scoring';

interface ChartRequest {
  scope: SeasonScope;
  playerId: string;
  onDone: () => void;
  onFailed: (error: unknown) => void;
}

/** How long a request waits for others, in milliseconds. */
const BATCH_MS = 500;

type Send = (charts: SeasonScope & { playerIds: string[] }) => Promise<unknown>;

/** Returns a function that requests a chart. That returns another one, which cancels it while it waits. */
export function batchChartRequests(send: Send) {
  const waiting = new Set<ChartRequest>();
  let timer: ReturnType<typeof setTimeout> | undefined;

  const sendAll = () => {
    timer = undefined;
    const seasons = groupListBy([...waiting], ({ scope }) => scope);
    waiting.clear();
    for (const [scope, requests] of seasons) {
      const playerIds = [...new Set(requests.map(({ playerId }) => playerId))];
      send({ ...scope, playerIds }).then(
        () => requests.forEach(({ onDone }) => void onDone()),
        (error) => requests.forEach(({ onFailed }) => void onFailed(error)),
      );
    }
  };

  return (request: ChartRequest) => {
    waiting.add(request);
    timer ??= setTimeout(sendAll, BATCH_MS);
    return () => {
      waiting.delete(request);
      if (waiting.size) return;
      clearTimeout(timer);
      timer = undefined;
    };
  };
}
