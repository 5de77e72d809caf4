import { expect, test } from 'vitest';
import { gamePeriodStatus } from './game-period-status';

test.each([
  ['review', true, false, 'live'],
  ['results', true, false, 'cancelled'],
  ['results', false, false, 'results'],
  ['results', false, true, 'live'],
  ['created', false, false, 'upcoming'],
])('"%s", cancelled %s, season unlocking %s: %s', (state, isCancelled, isUnlocking, status) => {
  expect(gamePeriodStatus({ id: '7', state, isCancelled }, { gamePeriodId: '7', isUnlocking })).toBe(status);
});
