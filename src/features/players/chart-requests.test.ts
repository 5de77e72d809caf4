import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createChartRequests } from './chart-requests';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function start(send = vi.fn(async (_: { playerIds: string[] }) => undefined as unknown)) {
  const answers: string[] = [];
  const request = createChartRequests(send);
  const ask = (playerId: string) =>
    request({
      scope,
      playerId,
      onDone: () => answers.push(playerId),
      onFailed: (error) => answers.push(`${playerId}: ${error}`),
    });
  return { ask, answers, asked: () => send.mock.calls.map(([{ playerIds }]) => playerIds.join(' ')) };
}

test('charts that come into sight together share a request, without those that have gone again', async () => {
  const { ask, answers, asked } = start();
  const ids = Array.from({ length: 10 }, (_, index) => String(index));
  for (const id of ids) {
    ask(id);
    await vi.advanceTimersByTimeAsync(40);
  }
  ask('3');
  ask('gone')();
  await vi.advanceTimersByTimeAsync(500);
  expect(asked()).toEqual([ids.join(' ')]);
  expect(answers).toEqual([...ids, '3']);
});

test('nothing is asked once the last chart has gone', async () => {
  const { ask, asked } = start();
  const leave = [ask('1'), ask('2')];
  for (const gone of leave) gone();
  await vi.advanceTimersByTimeAsync(1000);
  expect(asked()).toEqual([]);
});

test('a request that fails tells its own charts, and one that never ends holds up nobody', async () => {
  const send = vi.fn(async (_: { playerIds: string[] }): Promise<unknown> => undefined);
  send.mockRejectedValueOnce('500').mockReturnValueOnce(new Promise(() => {}));
  const { ask, answers, asked } = start(send);
  for (const id of ['1', '2', '3']) {
    ask(id);
    await vi.advanceTimersByTimeAsync(600);
  }
  expect(asked()).toEqual(['1', '2', '3']);
  expect(answers).toEqual(['1: 500', '3']);
});
