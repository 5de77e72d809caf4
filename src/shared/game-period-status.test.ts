/*
 * Checks how a game period's state, together with its season, decides the status shown, the
 * periods offered and whether teams wait for dynamic pricing. Launch dates are set relative to the
 * present, since `pricingLaunchOf` compares them with the clock.
 */
import { expect, test } from 'vitest';
import { gamePeriodStatus, offeredPeriods, pricingLaunchOf } from './game-period-status';

// The first row is live although cancelled, because progress is tested before cancellation.
test.each([
  ['review', true, false, 'live'],
  ['results', true, false, 'cancelled'],
  ['results', false, false, 'results'],
  ['results', false, true, 'live'],
  ['created', false, false, 'upcoming'],
])(
  'a game period with the state "%s" (cancelled: %s, season unlocking: %s) is shown as "%s"',
  (state, isCancelled, isUnlocking, status) => {
    // Both ids are '7': unlocking makes only the season's current period live.
    expect(gamePeriodStatus({ id: '7', state, isCancelled }, { gamePeriodId: '7', isUnlocking })).toBe(status);
  },
);

test('the next period is offered once the current one has begun', () => {
  const states = (current: string) => ['results', 'results', current, 'default', 'default'];
  const offered = (current: string) =>
    offeredPeriods(
      states(current).map((state, order) => ({ state, order, isCurrent: order === 2, isNext: order === 3 })),
    ).map(({ order }) => order);
  // Sorted, the orders are 3, 2, 1, 0. The second entry is still upcoming, so the first is
  // dropped.
  expect(offered('default')).toEqual([2, 1, 0]);
  expect(offered('live')).toEqual([3, 2, 1, 0]);
});

test('teams of the second game period wait for the launch of dynamic pricing', () => {
  const launch = (order: number, state: string, days: number, parentId: string | null = null) =>
    pricingLaunchOf({ order, state, parentId }, { dynamicPricingLaunchedAt: new Date(Date.now() + days * 86_400_000) })
      ?.isOver;
  expect(launch(2, 'default', 1)).toBe(false);
  expect(launch(2, 'default', -1)).toBe(true);
  // Once the period runs, there is no launch to wait for, even one a day ahead.
  expect(launch(2, 'live', 1)).toBeUndefined();
  expect(launch(3, 'default', 1)).toBeUndefined();
  expect(launch(2, 'default', 1, '6')).toBeUndefined(); // the second day of a weekend
  expect(
    pricingLaunchOf({ order: 2, state: 'default', parentId: null }, { dynamicPricingLaunchedAt: null }),
  ).toBeUndefined();
});
