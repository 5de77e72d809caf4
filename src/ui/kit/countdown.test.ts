/*
 * Runs `watchCountdown` on fake timers, which move the time and the timeouts together, so the
 * exact calls can be compared without waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { shiftClock } from '../../shared/clock';
import { watchCountdown } from './countdown-clock';

const start = Date.parse('2026-05-03T14:00:00Z');

beforeEach(() => void vi.useFakeTimers({ now: start }));
afterEach(() => void vi.useRealTimers());

test('countdowns to one moment share a timer, which ends with the last of them', () => {
  const heard: number[] = [];
  const stopFirst = watchCountdown(start + 3500, (left) => heard.push(left));
  const stopSecond = watchCountdown(start + 3500, () => {});
  expect(vi.getTimerCount()).toBe(1);
  vi.advanceTimersByTime(10_000);
  // The first wait is 3500 % 1000 = 500 ms, which brings the countdown to whole seconds; after
  // that it ticks once a second.
  expect(heard).toEqual([3500, 3000, 2000, 1000, 0]);
  stopFirst();
  stopSecond();

  const stop = watchCountdown(start + 60_000, () => {});
  stop();
  expect(vi.getTimerCount()).toBe(0);
});

test('a countdown is over with half a second left, also for a later listener', () => {
  const first = vi.fn();
  const late = vi.fn();
  watchCountdown(start + 500, first);
  watchCountdown(start + 500, late);
  expect([first.mock.calls, late.mock.calls]).toEqual([[[0]], [[0]]]);
});

test('a listener may stop during a tick, and a new countdown to that moment runs to its end', () => {
  const target = start + 5000;
  // The first call comes before `stop` is assigned, but with 5000 left the comparison fails and
  // `stop` isn't read.
  const stop = watchCountdown(target, (left) => left === 4000 && stop());
  vi.advanceTimersByTime(1000);
  const heard: number[] = [];
  watchCountdown(target, (left) => heard.push(left));
  vi.advanceTimersByTime(5000);
  expect(heard).toEqual([4000, 3000, 2000, 1000, 0]);
});

test('a countdown notices at once that the clock was set forward', () => {
  const listener = vi.fn();
  watchCountdown(start + 3_600_000, listener);
  shiftClock(3_599_900);
  // 3,600,000 - 3,599,900 leaves 100 ms, less than a second, so the listener gets 0 without any
  // timer running.
  expect(listener).toHaveBeenLastCalledWith(0);
  shiftClock(0);
});
