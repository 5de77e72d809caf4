import { now } from '../../shared/clock';
import { gameCalls } from '../calls/game-calls';
import { fetchAndStore } from '../fetch-and-store';
import { playerReads } from '../reads/player-reads';
import { load } from '../reads/read';
import type { SeasonScope } from '../remote';
import { operation } from './operation';

/** How long a chart is up to date. */
const FRESH_MS = 300_000;

export const playerOperations = {
  /** Fetches all outdated charts with one request. The read `playerSentimentCharts` has them. */
  refreshCharts: operation(async (args: SeasonScope & { playerIds: readonly string[] }, services) => {
    const charts = await load(playerReads.playerSentimentCharts, args, services, 'localDataOnly');
    const isFresh = (id: string) =>
      charts.some(({ playerId, updatedAt }) => playerId === id && Math.abs(now() - updatedAt.getTime()) < FRESH_MS);
    const playerIds = args.playerIds.filter((id) => !isFresh(id));
    if (playerIds.length) await fetchAndStore(services, gameCalls.sentimentCharts({ ...args, playerIds }));
  }),
};
