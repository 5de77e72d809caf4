import { expect, test } from 'vitest';
import { alignPickedPlayers } from './align-picks';
import { withLivePoints } from './live-points';
import { updateNotice } from './update-notice';

const driver = { pitchPositionId: 'driver', pitchPosition: { order: 0 } };
const team = { pitchPositionId: 'team', pitchPosition: { order: 1 } };
const picks = (kind: typeof driver, ids: string) => [...ids].map((playerId, score) => ({ ...kind, playerId, score }));
const rowsOf = (first: ReturnType<typeof picks>, second: ReturnType<typeof picks>) =>
  alignPickedPlayers(first, second).map((row) => row.map((pick) => pick?.playerId ?? '-').join(''));

test('whom both teams have picked stands in one row, and the others beside their like', () => {
  expect(rowsOf(picks(driver, 'abc'), picks(driver, 'cab'))).toEqual(['cc', 'bb', 'aa']);
  const [one, other] = [
    [...picks(team, 'xy'), ...picks(driver, 'abc')],
    [...picks(driver, 'dbe'), ...picks(team, 'zx')],
  ];
  expect(rowsOf(one, other)).toEqual(['ce', 'bb', 'ad', 'yz', 'xx']);
  expect(rowsOf(picks(driver, 'ab'), picks(driver, 'bcd'))).toEqual(['bb', 'ad', '-c']);
  expect(rowsOf(picks(driver, 'ab'), [])).toEqual(['b-', 'a-']);
});

test('the points of a running team are those of its players, with the boosters of the right ones', () => {
  const pick = (playerId: string, liveScore: number) => ({ playerId, player: { liveScore } });
  const played = { turboPlayerId: null, megaPlayerId: 'a', deductedScore: 4 };
  const boosters = [
    { type: 'turbo' as const, value: 2 },
    { type: 'mega' as const, value: 3 },
  ];
  const pickedPlayers = [pick('a', 10), pick('b', 5), { playerId: 'gone', player: null }];
  expect(withLivePoints({ ...played, pickedPlayers }, boosters)).toMatchObject({ score: 35, gameweekScore: 31 });
  const both = { ...played, turboPlayerId: 'a', pickedPlayers };
  expect(withLivePoints(both, boosters)).toMatchObject({ score: 65, gameweekScore: 61 });
  const fractions = { ...played, deductedScore: 0, pickedPlayers: [pick('b', 0.1), pick('c', 0.2), pick('d', -0.3)] };
  expect(withLivePoints(fractions, boosters)).toMatchObject({ score: 0, gameweekScore: 0 });
});

test('a leaderboard says when it is behind', () => {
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
