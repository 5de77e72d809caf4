import { refetchWrongScripts } from './fresh-files';

/** In milliseconds, before each new try of what the app can't begin without. */
export const RETRY_DELAYS = [1000, 2000, 4000];
/** For what a user waits for, who can try again, too. */
export const RETRY_AT_ONCE = [0];

/** For a request that breaks off: `await tryAgain(() => import('./part'))`. It fails like the last try. */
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
