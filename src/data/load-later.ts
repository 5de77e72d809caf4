// Fetches what the worker doesn't begin with.
import { AdapterError, failureCodes } from '../shared/errors';

let loaded: typeof import('./later-data') | undefined;

/**
 * It is a request like any other, and may be tried again. Once it has come it is there at once: a browser takes a moment for each
 * import, in which the page's next message would overtake the one that waits.
 */
export async function loadLater() {
  loaded ??= await import('./later-data').catch((error) => {
    throw new AdapterError(failureCodes.noAnswer, String(error));
  });
  return loaded;
}
