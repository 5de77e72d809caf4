/*
 * Checks when a throttle starts, drops or refuses a call. The throttles stay in a map shared by
 * the whole module, so each test needs a key of its own.
 */
import { expect, test } from 'vitest';
import { callThrottleFor } from './call-throttle';

test('a call runs twice at once only after a reset, and after a failure the next one can run', async () => {
  // Each started call adds the function that ends it, so the length tells how many have started.
  const ends: ((error?: Error) => void)[] = [];
  const call = () =>
    new Promise<void>((resolve, reject) => void ends.push((error) => (error ? reject(error) : resolve())));
  const throttle = callThrottleFor('token', call);
  const first = throttle.run();
  expect(throttle.run()).toBeUndefined();
  ends[0]?.(new Error('No answer'));
  await expect(first).rejects.toThrow('No answer');

  const second = throttle.run();
  throttle.reset();
  throttle.run();
  // The second ends after the reset, and mustn't clear the third's place as the running call.
  ends[1]?.();
  await second;
  throttle.run(); // the third still runs
  expect(ends).toHaveLength(3);
});

test('a key has one throttle until it is closed, with a limited number of runs', () => {
  let runs = 0;
  const verifyEmailThrottle = () => callThrottleFor('verify-email', async () => void runs++, 1);
  verifyEmailThrottle().run();
  verifyEmailThrottle().run();
  expect(runs).toBe(1);
  verifyEmailThrottle().close();
  verifyEmailThrottle().run();
  expect(runs).toBe(2);
});
