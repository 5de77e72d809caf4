/*
 * Checks how alignPickedPlayers sets the picks of two teams side by side, and which key
 * updateNotice returns. For the first, small helpers turn strings of letters into picks and the
 * resulting rows back into strings. Each expected row thus reads as two letters, the first team's
 * player and then the second's, with "-" where a team has none.
 */
import { expect, test } from 'vitest';
import { alignPickedPlayers } from './align-picks';
import { updateNotice } from './update-notice';

const driver = { pitchPositionId: 'driver', pitchPosition: { order: 0 } };
const team = { pitchPositionId: 'team', pitchPosition: { order: 1 } };
/**
 * The score is the index of the letter, so in "abc" a has 0, b has 1 and c has 2: later letters
 * score more.
 */
const picks = (kind: typeof driver, ids: string) => [...ids].map((playerId, score) => ({ ...kind, playerId, score }));
const rowsOf = (first: ReturnType<typeof picks>, second: ReturnType<typeof picks>) =>
  alignPickedPlayers(first, second).map((row) => row.map((pick) => pick?.playerId ?? '-').join(''));

test('a player of both teams has one row, and the others are paired by position', () => {
  // The rows follow the first team's scores, 2, 1 and 0, although b has the highest score in the
  // second team.
  expect(rowsOf(picks(driver, 'abc'), picks(driver, 'cab'))).toEqual(['cc', 'bb', 'aa']);
  const [one, other] = [
    [...picks(team, 'xy'), ...picks(driver, 'abc')],
    [...picks(driver, 'dbe'), ...picks(team, 'zx')],
  ];
  // The teams list their positions in opposite orders, yet the rows of order 0 come first. Of the
  // drivers without a counterpart, the best ones meet: c and e with 2 each, then a and d with 0.
  expect(rowsOf(one, other)).toEqual(['ce', 'bb', 'ad', 'yz', 'xx']);
  expect(rowsOf(picks(driver, 'ab'), picks(driver, 'bcd'))).toEqual(['bb', 'ad', '-c']);
  expect(rowsOf(picks(driver, 'ab'), [])).toEqual(['b-', 'a-']);
});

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
  for (const [season, game, period] of [
    [locked, started, over],
    [open, started, overall],
    [locked, { status: 'finished' }, overall],
  ] as const)
    expect(updateNotice(season, game, period)).toBeUndefined();
});
