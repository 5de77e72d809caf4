import { expect, test } from 'vitest';
import { launchBefore } from './card-period';
import { slotsWith } from './roster-slots';

test('the next team takes the first free slot, also one between two teams', () => {
  const free = (...slots: number[]) =>
    slotsWith(
      slots.map((slot) => ({ slot })),
      3,
    ).freeSlot;
  expect([free(), free(1), free(1, 2), free(1, 3), free(1, 2, 3)]).toEqual([1, 2, 3, 2, undefined]);
});

test('teams of the second game period wait for the launch of dynamic pricing', () => {
  const launch = (order: number, state: string, days: number) =>
    launchBefore({ order, state }, { dynamicPricingLaunchedAt: new Date(Date.now() + days * 86_400_000) })?.isOver;
  expect(launch(2, 'default', 1)).toBe(false);
  expect(launch(2, 'default', -1)).toBe(true);
  expect(launch(2, 'live', 1)).toBeUndefined();
  expect(launch(3, 'default', 1)).toBeUndefined();
  expect(launchBefore({ order: 2, state: 'default' }, { dynamicPricingLaunchedAt: null })).toBeUndefined();
});
