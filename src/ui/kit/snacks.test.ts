import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { currentSnack, showSnackMessage } from './snacks';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('messages come one after the other, four seconds each', () => {
  const seen: (string | undefined)[] = [];
  const look = (milliseconds: number) => {
    vi.advanceTimersByTime(milliseconds);
    seen.push(currentSnack()?.text);
  };
  showSnackMessage('saved');
  look(1000);
  showSnackMessage('joined');
  look(2999);
  look(1);
  look(3999);
  look(1);
  showSnackMessage('left');
  look(0);
  look(4000);
  expect(seen).toEqual(['saved', 'saved', 'joined', 'joined', undefined, 'left', undefined]);
});
