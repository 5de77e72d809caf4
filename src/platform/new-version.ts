// Looks for a newer build of the app at its own address: `await loadNewVersion()`.

const TRIED_AT = 'new-version-tried-at';
/** In milliseconds. A host in the middle of a release may answer with the old page and the new one by turns. */
const RETRY_MS = 30_000;
const PAGE_TIMEOUT_MS = 10_000;

/** The script that the page of a build names, and no other build. */
const scriptIn = (page: Document) => page.querySelector('script[src*="assets/app-"]')?.getAttribute('src');

const scriptOf = async (answer: Response) =>
  scriptIn(new DOMParser().parseFromString(await answer.text(), 'text/html'));

/** Gives the script of a newer build, once the host has that too: in the middle of a release, its page may be there before it. */
async function findNewVersion(page: string): Promise<string | undefined> {
  const signal = AbortSignal.timeout(PAGE_TIMEOUT_MS);
  const answer = await fetch(page, { cache: 'no-store', signal });
  const newest = await scriptOf(answer);
  if (!answer.ok || !newest || newest === scriptIn(document)) return undefined;
  const { ok, headers } = await fetch(new URL(newest, page), { method: 'HEAD', cache: 'no-store', signal });
  return ok && headers.get('content-type')?.includes('javascript') ? newest : undefined;
}

/** On a slow network, the browser would open the copy that is kept for offline use. The new version's own may be there already. */
async function forgetOlderPages(page: string, newest: string) {
  if (!('caches' in self)) return;
  for (const name of await caches.keys()) {
    const cache = await caches.open(name);
    const kept = await cache.match(page);
    if (kept && (await scriptOf(kept)) !== newest) await cache.delete(page);
  }
}

/** True once a newer build is about to take the place of this one, which nobody has to be asked about. */
export let isNewVersionLoading = false;

/** Gives whether there is one. */
export async function loadNewVersion(): Promise<boolean> {
  const page = new URL(import.meta.env.BASE_URL, location.href).href;
  try {
    const isTried = Date.now() - Number(sessionStorage.getItem(TRIED_AT)) < RETRY_MS;
    const newest = isTried ? undefined : await findNewVersion(page);
    if (!newest) return false;
    sessionStorage.setItem(TRIED_AT, String(Date.now()));
    await forgetOlderPages(page, newest);
  } catch {
    return false; // no network, or a browser that keeps nothing
  }
  isNewVersionLoading = true;
  location.reload();
  return true;
}
