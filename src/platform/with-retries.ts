import { refetchWrongScripts } from './fresh-files';

/** In milliseconds, for the first pages and the services. */
export const RETRY_DELAYS = [1000, 2000, 4000];
/** One retry, at once: for what the user can load again. */
export const SINGLE_RETRY = [0];

/** Repeats a failed request: `await withRetries(() => import('./part'))`. In the end, throws the last error. */
export async function withRetries<Result>(
  request: (tries: number) => Promise<Result>,
  delays = RETRY_DELAYS,
): Promise<Result> {
  for (const [tries, delay] of delays.entries()) {
    try {
      return await request(tries);
    } catch (error) {
      if (error instanceof SyntaxError) throw error; // a script that can't be run, now or later
      await new Promise((done) => setTimeout(done, delay));
      await refetchWrongScripts();
    }
  }
  return request(delays.length);
}
