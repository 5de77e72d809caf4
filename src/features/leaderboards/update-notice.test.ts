/*
 * Checks which notice key updateNotice gives for combinations of season, game and period, passed
 * as plain objects. The first three cases expect a key, and those in the loop expect undefined.
 */
import { expect, test } from 'vitest';
import { updateNotice } from './update-notice';

test('a leaderboard has a notice while its points are outdated', () => {
  const [overall, over, running] = [
    { id: 'overall', state: 'results' },
    { id: '3', state: 'results' },
    { id: '4', state: 'review' },
  ];
  const locked = { isLocked: true, isUnlocking: false };
  const unlocking = { isLocked: true, isUnlocking: true };
  const open = { isLocked: false, isUnlocking: false };
  const started = { status: 'started' };
  expect(updateNotice(locked, started, overall)).toBe('leaderboardsUpdated');
  expect(updateNotice(unlocking, started, overall)).toBe('leaderboardsUpdating');
  expect(updateNotice(open, started, running)).toBe('leaderboardsUpdated');
  // Each case misses one condition: the period isn't "overall", the season isn't locked, or the
  // game isn't started. `as const` keeps the cases as tuples, so each destructured name has its
  // own type.
  for (const [season, game, period] of [
    [locked, started, over],
    [open, started, overall],
    [locked, { status: 'finished' }, overall],
  ] as const)
    expect(updateNotice(season, game, period)).toBeUndefined();
});
