// Looks for a newer build of the app at its own address: `await loadNewVersion()`.

/** A host in the middle of a release may answer with the old page and the new one by turns. */
const TRIED = 'tried-version';
const PATIENCE = 10_000;

/** The script that the page of a build names, and no other build. */
const scriptIn = (page: Document) => page.querySelector('script[src*="assets/app-"]')?.getAttribute('src');

async function findNewVersion(page: string): Promise<string | undefined> {
  const answer = await fetch(page, { cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) });
  const newest = scriptIn(new DOMParser().parseFromString(await answer.text(), 'text/html'));
  const isNew = answer.ok && newest && newest !== scriptIn(document) && newest !== sessionStorage.getItem(TRIED);
  return isNew ? newest : undefined;
}

/** On a slow network, the browser would open the copy that is kept for offline use. */
async function forgetOfflinePage(page: string) {
  if (!('caches' in self)) return;
  for (const name of await caches.keys()) await (await caches.open(name)).delete(page);
}

/** Gives whether there is one: it is about to take the place of this one. */
export async function loadNewVersion(): Promise<boolean> {
  const page = new URL(import.meta.env.BASE_URL, location.href).href;
  try {
    const newest = await findNewVersion(page);
    if (!newest) return false;
    sessionStorage.setItem(TRIED, newest);
    await forgetOfflinePage(page);
  } catch {
    return false; // no network, or a browser that keeps nothing
  }
  location.reload();
  return true;
}
