// Fetches what the worker doesn't begin with.
import { renewScripts } from '../platform/fresh-files';
import { AdapterError, failureCodes } from '../shared/errors';

/** Imports a part of the worker. One that can't be run ends the worker, as an error that nobody catches, and the page starts another. */
export async function importPart<Part>(load: () => Promise<Part>): Promise<Part> {
  try {
    return await load();
  } catch (error) {
    if (error instanceof SyntaxError) {
      await renewScripts();
      setTimeout(() => {
        throw error;
      });
    }
    throw error;
  }
}

let loaded: typeof import('./later-data') | undefined;
let tellLoaded = () => {};

/** Comes when all of it is there, whoever asked for it. */
export const laterLoaded = new Promise<void>((resolve) => {
  tellLoaded = resolve;
});

/**
 * It is a request like any other, and may be tried again. Once it has come it is there at once: a browser takes a moment for each
 * import, in which the page's next message would overtake the one that waits.
 */
export async function loadLater() {
  loaded ??= await importPart(() => import('./later-data')).catch((error) => {
    throw new AdapterError(failureCodes.noAnswer, String(error));
  });
  tellLoaded();
  return loaded;
}
