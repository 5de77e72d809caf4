import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Close, closeTopOverlay, currentOverlays, joinOverlays, showAppModal } from './overlays';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Opens a modal as a host would draw it, and hands out what its content closes it with. */
function open(name?: string) {
  let close: Close<string> = () => {};
  const result = showAppModal<string>(
    (given) => {
      close = given;
      return null;
    },
    { name },
  );
  currentOverlays().at(-1)?.draw();
  return { result, close: (value?: string) => close(value) };
}

test('an overlay promises what it is closed with, once, and leaves after its animation', async () => {
  const log: string[] = [];
  const leave = joinOverlays({}, (event, { modal }) => log.push(`${event} ${modal}`));

  const prizes = open('game_prizes');
  const unnamed = open();
  expect(closeTopOverlay()).toBe(true);
  expect(await unnamed.result).toBeUndefined();
  prizes.close('first');
  prizes.close('second');
  expect(await prizes.result).toBe('first');
  expect(closeTopOverlay()).toBe(false);
  expect(log).toEqual(['open_modal game_prizes', 'close_modal game_prizes']);

  expect(currentOverlays()).toHaveLength(2);
  vi.runAllTimers();
  expect(currentOverlays()).toHaveLength(0);
  leave();
});

test('a part of the app that goes takes its overlays along', async () => {
  const leavePage = joinOverlays({});
  const below = open();
  const log: string[] = [];
  const leavePart = joinOverlays({}, (event) => log.push(event));
  const above = open('payout');
  leavePart();
  expect(await above.result).toBeUndefined();
  expect(log).toEqual(['open_modal', 'close_modal']);

  below.close('still here');
  expect(await below.result).toBe('still here');
  leavePage();
});
