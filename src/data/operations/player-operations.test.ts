/*
 * Checks how `refreshCharts` picks the players to request: it runs four refreshes against a back
 * end that answers for the ids in the request path, then compares the paths sent and the stored
 * chart.
 */
import { afterEach, expect, test } from 'vitest';
import { shiftClock } from '../../shared/clock';
import { playerReads } from '../reads/player-reads';
import { load } from '../reads/read';
import { testServices } from '../test-services';
import { playerOperations } from './player-operations';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
// The shifted clock would otherwise carry over into later tests.
afterEach(() => shiftClock(0));

test('only charts that are missing or old are fetched, with one request', async () => {
  const { services, sent } = await testServices(({ path }) => ({
    body: [...path.matchAll(/=(\d+)/g)].map(([, player_id]) => ({
      player_id,
      chart_data: { sentiment: '5|7|3', price: '1.5|2' },
    })),
  }));
  const refresh = (...playerIds: string[]) => playerOperations.refreshCharts({ ...scope, playerIds }, services);
  await refresh('1', '2');
  await refresh('1', '2', '3');
  await refresh('2');
  // One second past the 300,000 ms for which a chart counts as fresh, so player 1 is requested
  // again.
  shiftClock(301_000);
  await refresh('1');
  // Gives one string per request; the third refresh sends nothing, hence three strings for four
  // calls.
  const requestedIds = sent.map(({ path }) => [...path.matchAll(/=(\d+)/g)].map(([, id]) => id).join(' '));
  expect(requestedIds).toEqual(['1 2', '3', '1']);
  const [chart] = await load(
    playerReads.playerSentimentCharts,
    { ...scope, playerIds: ['1'] },
    services,
    'localDataOnly',
  );
  expect(chart).toMatchObject({ data: [5, 7, 3], prices: [1500, 2000] });
});
