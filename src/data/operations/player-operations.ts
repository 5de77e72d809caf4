// What screens ask for about players beside their reads.
import { now } from '../../shared/clock';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { playerReads } from '../reads/player-reads';
import { load } from '../reads/read';
import type { SeasonScope } from '../remote';
import { operation } from './operation';

/** For how many milliseconds a chart serves. */
const FRESH_MS = 300_000;

export const playerOperations = {
  /** All that are out of date with one request. `playerSentimentCharts` reads them. */
  refreshCharts: operation(async (args: SeasonScope & { playerIds: readonly string[] }, services) => {
    const known = await load(playerReads.playerSentimentCharts, args, services, 'localDataOnly');
    const isFresh = (id: string) =>
      known.some(({ playerId, updatedAt }) => playerId === id && Math.abs(now() - updatedAt.getTime()) < FRESH_MS);
    const playerIds = args.playerIds.filter((id) => !isFresh(id));
    if (playerIds.length) await fetchList(services, gameCalls.sentimentCharts({ ...args, playerIds }));
  }),
};
