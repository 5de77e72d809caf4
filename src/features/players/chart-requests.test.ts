/*
 * Runs `batchChartRequests` on fake time with a mock as `send`. The tests get a fresh batcher from
 * `start`, request charts by id, move the clock past the wait of 500 ms, and check which ids were
 * sent and who was answered. The async way of moving the clock also lets the promises of `send`
 * settle before the checks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { batchChartRequests } from './chart-requests';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function start(send = vi.fn(async (_: { playerIds: string[] }) => undefined as unknown)) {
  const answers: string[] = [];
  const request = batchChartRequests(send);
  const requestChart = (playerId: string) =>
    request({
      scope,
      playerId,
      onDone: () => answers.push(playerId),
      onFailed: (error) => answers.push(`${playerId}: ${error}`),
    });
  return { requestChart, answers, requestedIds: () => send.mock.calls.map(([{ playerIds }]) => playerIds.join(' ')) };
}

test('charts that appear at about the same time share a request, without those removed meanwhile', async () => {
  const { requestChart, answers, requestedIds } = start();
  const ids = Array.from({ length: 10 }, (_, index) => String(index));
  // Ten steps of 40 ms make 400, so the timer set at 0 ms is still running when the loop ends.
  for (const id of ids) {
    requestChart(id);
    await vi.advanceTimersByTimeAsync(40);
  }
  // A second request for '3': its id is sent once, but both requests are answered.
  requestChart('3');
  requestChart('gone')();
  await vi.advanceTimersByTimeAsync(500);
  expect(requestedIds()).toEqual([ids.join(' ')]);
  expect(answers).toEqual([...ids, '3']);
});

test('no request is sent if all its charts are removed while it waits', async () => {
  const { requestChart, requestedIds } = start();
  const cancels = [requestChart('1'), requestChart('2')];
  for (const cancel of cancels) cancel();
  await vi.advanceTimersByTimeAsync(1000);
  expect(requestedIds()).toEqual([]);
});

test('a failed request affects only its own charts, and a hanging one delays no other', async () => {
  const send = vi.fn(async (_: { playerIds: string[] }): Promise<unknown> => undefined);
  // The third call falls back to the default, which resolves.
  send.mockRejectedValueOnce('500').mockReturnValueOnce(new Promise(() => {}));
  const { requestChart, answers, requestedIds } = start(send);
  for (const id of ['1', '2', '3']) {
    requestChart(id);
    // Longer than the wait of 500 ms, so each chart gets its own request.
    await vi.advanceTimersByTimeAsync(600);
  }
  expect(requestedIds()).toEqual(['1', '2', '3']);
  expect(answers).toEqual(['1: 500', '3']);
});
