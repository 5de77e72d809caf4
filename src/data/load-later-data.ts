// Loads the part of the worker that the first screen doesn't need.
import { FILE_TIMEOUT_MS } from '../platform/fresh-files';
import { AdapterError, failureCodes } from '../shared/errors';
import { importPart } from './import-part';

let loaded: typeof import('./later-data') | undefined;
let resolveLoaded = () => {};

export const laterDataLoaded = new Promise<void>((resolve) => {
  resolveLoaded = resolve;
});

async function load() {
  loaded = await importPart(() => import('./later-data'));
  resolveLoaded();
  return loaded;
}

/**
 * Keeps the module rather than importing it each time: even the import of a loaded module takes a moment, in which the page's next
 * message would overtake this one. After a timeout, loading goes on.
 */
export async function loadLaterData() {
  if (loaded) return loaded;
  const late = new AdapterError(failureCodes.noAnswer, 'A part of the worker takes too long');
  return Promise.race([load(), new Promise<never>((_, fail) => setTimeout(fail, FILE_TIMEOUT_MS, late))]);
}
