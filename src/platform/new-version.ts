// Looks for a newer build of the app at its own address: `await loadNewVersion()`.

const TRIED_AT = 'new-version-tried-at';
/** In milliseconds. A host in the middle of a release may answer with the old page and the new one by turns. */
const PAUSE = 30_000;
const PATIENCE = 10_000;

/** The script that the page of a build names, and no other build. */
const scriptIn = (page: Document) => page.querySelector('script[src*="assets/app-"]')?.getAttribute('src');

async function isThereNewVersion(page: string): Promise<boolean> {
  const answer = await fetch(page, { cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) });
  const newest = scriptIn(new DOMParser().parseFromString(await answer.text(), 'text/html'));
  return answer.ok && newest !== undefined && newest !== scriptIn(document);
}

/** On a slow network, the browser would open the copy that is kept for offline use. */
async function forgetOfflinePage(page: string) {
  if (!('caches' in self)) return;
  for (const name of await caches.keys()) await (await caches.open(name)).delete(page);
}

/** True once a newer build is about to take the place of this one, which nobody has to be asked about. */
export let isNewVersionLoading = false;

/** Gives whether there is one. */
export async function loadNewVersion(): Promise<boolean> {
  const page = new URL(import.meta.env.BASE_URL, location.href).href;
  try {
    const isTried = Date.now() - Number(sessionStorage.getItem(TRIED_AT)) < PAUSE;
    if (isTried || !(await isThereNewVersion(page))) return false;
    sessionStorage.setItem(TRIED_AT, String(Date.now()));
    await forgetOfflinePage(page);
  } catch {
    return false; // no network, or a browser that keeps nothing
  }
  isNewVersionLoading = true;
  location.reload();
  return true;
}
