import { expect, test } from 'vitest';
import { launchBefore } from './card-period';
import { slotsWith } from './roster-slots';

test('the next team takes the first free slot, and no team is out of sight', () => {
  const withTeams = (...taken: number[]) =>
    slotsWith(
      taken.map((slot) => ({ slot })),
      3,
    );
  const free = [[], [1], [1, 2], [1, 3], [1, 2, 3], [1, 2, 3, 5]].map((taken) => withTeams(...taken).freeSlot);
  expect(free).toEqual([1, 2, 3, 2, undefined, undefined]);
  expect(withTeams(5, 1).slots.map(({ slot, team }) => [slot, Boolean(team)])).toEqual([
    [1, true],
    [2, false],
    [3, false],
    [5, true],
  ]);
});

test('teams of the second game period wait for the launch of dynamic pricing', () => {
  const launch = (order: number, state: string, days: number, parentId: string | null = null) =>
    launchBefore({ order, state, parentId }, { dynamicPricingLaunchedAt: new Date(Date.now() + days * 86_400_000) })
      ?.isOver;
  expect(launch(2, 'default', 1)).toBe(false);
  expect(launch(2, 'default', -1)).toBe(true);
  expect(launch(2, 'live', 1)).toBeUndefined();
  expect(launch(3, 'default', 1)).toBeUndefined();
  expect(launch(2, 'default', 1, '6')).toBeUndefined(); // the second day of a weekend
  expect(
    launchBefore({ order: 2, state: 'default', parentId: null }, { dynamicPricingLaunchedAt: null }),
  ).toBeUndefined();
});
