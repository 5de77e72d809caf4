import { expect, test } from 'vitest';
import { gamePeriodStatus, offeredPeriods } from './game-period-status';

test.each([
  ['review', true, false, 'live'],
  ['results', true, false, 'cancelled'],
  ['results', false, false, 'results'],
  ['results', false, true, 'live'],
  ['created', false, false, 'upcoming'],
])('"%s", cancelled %s, season unlocking %s: %s', (state, isCancelled, isUnlocking, status) => {
  expect(gamePeriodStatus({ id: '7', state, isCancelled }, { gamePeriodId: '7', isUnlocking })).toBe(status);
});

test('the next period is offered once the current one has begun', () => {
  const states = (current: string) => ['results', 'results', current, 'default', 'default'];
  const offered = (current: string) =>
    offeredPeriods(
      states(current).map((state, order) => ({ state, order, isCurrent: order === 2, isNext: order === 3 })),
    ).map(({ order }) => order);
  expect(offered('default')).toEqual([2, 1, 0]);
  expect(offered('live')).toEqual([3, 2, 1, 0]);
});
