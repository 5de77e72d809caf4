// Fetches what the worker doesn't begin with.
import { FILE_TIMEOUT_MS } from '../platform/fresh-files';
import { AdapterError, failureCodes } from '../shared/errors';
import { importPart } from './import-part';

let loaded: typeof import('./later-data') | undefined;
let resolveLoaded = () => {};

/** Comes when all of it is there, whoever asked for it. */
export const laterLoaded = new Promise<void>((resolve) => {
  resolveLoaded = resolve;
});

async function load() {
  loaded = await importPart(() => import('./later-data'));
  resolveLoaded();
  return loaded;
}

/**
 * Once it has come it is there at once: a browser takes a moment for each import, in which the page's next message would overtake
 * the one that waits. It may still come after this has failed.
 */
export async function loadLater() {
  if (loaded) return loaded;
  const late = new AdapterError(failureCodes.noAnswer, 'A part of the worker takes too long');
  return Promise.race([load(), new Promise<never>((_, fail) => setTimeout(fail, FILE_TIMEOUT_MS, late))]);
}
