// Fetches what the worker doesn't begin with.
import { importPart } from './import-part';

let loaded: typeof import('./later-data') | undefined;
let tellLoaded = () => {};

/** Comes when all of it is there, whoever asked for it. */
export const laterLoaded = new Promise<void>((resolve) => {
  tellLoaded = resolve;
});

/**
 * Once it has come it is there at once: a browser takes a moment for each import, in which the page's next message would overtake
 * the one that waits.
 */
export async function loadLater() {
  loaded ??= await importPart(() => import('./later-data'));
  tellLoaded();
  return loaded;
}
