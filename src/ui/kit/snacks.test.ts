/*
 * Moves a fake clock through the message queue and records which text is current after each move.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { currentSnack, showSnackMessage } from './snacks';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('messages come one after the other, four seconds each', () => {
  const seen: (string | undefined)[] = [];
  const recordAfter = (milliseconds: number) => {
    vi.advanceTimersByTime(milliseconds);
    seen.push(currentSnack()?.text);
  };
  showSnackMessage('saved');
  recordAfter(1000);
  // Queued at 1000 ms, it waits until 4000 ms and then has its own four seconds, until 8000 ms.
  showSnackMessage('joined');
  recordAfter(2999);
  recordAfter(1);
  recordAfter(3999);
  recordAfter(1);
  showSnackMessage('left');
  recordAfter(0);
  recordAfter(4000);
  expect(seen).toEqual(['saved', 'saved', 'joined', 'joined', undefined, 'left', undefined]);
});
