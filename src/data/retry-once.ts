// Retries a request once if the connection broke, but not after a refusal or a timeout.
import { AdapterError } from '../shared/errors';

/** In milliseconds. At a deadline, all phones send requests at once: a random delay spreads the retries. */
const retryDelay = () => 1000 + Math.random() * 2000;

const isCutOff = (error: unknown) => error instanceof AdapterError && error.isCutOff === true;
const isOffline = () => globalThis.navigator?.onLine === false;

export async function retryOnce<Answer>(send: () => Promise<Answer>): Promise<Answer> {
  try {
    return await send();
  } catch (error) {
    if (!isCutOff(error) || isOffline()) throw error;
    await new Promise((done) => setTimeout(done, retryDelay()));
    return send();
  }
}
