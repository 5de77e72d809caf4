// `await loadNewVersion()` reloads the page if the server has a newer build of the app.

const TRIED_AT_KEY = 'new-version-tried-at';
/** No second reload within this time: during a release, a server may send the old page and the new one by turns. */
const RETRY_MS = 30_000;
const PAGE_TIMEOUT_MS = 10_000;

/** The main script of a page, which has another name in each build. */
const scriptIn = (page: Document) => page.querySelector('script[src*="assets/app-"]')?.getAttribute('src');

const scriptOf = async (answer: Response) =>
  scriptIn(new DOMParser().parseFromString(await answer.text(), 'text/html'));

/** Resolves to the main script of a newer build. Undefined while the server lacks it: a release may upload the page first. */
async function findNewVersion(page: string): Promise<string | undefined> {
  const signal = AbortSignal.timeout(PAGE_TIMEOUT_MS);
  const answer = await fetch(page, { cache: 'no-store', signal });
  const newest = await scriptOf(answer);
  if (!answer.ok || !newest || newest === scriptIn(document)) return undefined;
  const { ok, headers } = await fetch(new URL(newest, page), { method: 'HEAD', cache: 'no-store', signal });
  return ok && headers.get('content-type')?.includes('javascript') ? newest : undefined;
}

/** Deletes the page's offline copies of other builds: on a slow network, the reload would open one of them. */
async function forgetOlderPages(page: string, newest: string) {
  if (!('caches' in self)) return;
  for (const name of await caches.keys()) {
    const cache = await caches.open(name);
    const offlinePage = await cache.match(page);
    if (offlinePage && (await scriptOf(offlinePage)) !== newest) await cache.delete(page);
  }
}

/** True while the page reloads for a newer build: the user isn't asked whether to leave it. */
export let isNewVersionLoading = false;

/** Resolves to whether the page is about to reload. */
export async function loadNewVersion(): Promise<boolean> {
  const page = new URL(import.meta.env.BASE_URL, location.href).href;
  try {
    const isTried = Date.now() - Number(sessionStorage.getItem(TRIED_AT_KEY)) < RETRY_MS;
    const newest = isTried ? undefined : await findNewVersion(page);
    if (!newest) return false;
    sessionStorage.setItem(TRIED_AT_KEY, String(Date.now()));
    await forgetOlderPages(page, newest);
  } catch {
    return false; // no network, or a browser that blocks its storage
  }
  isNewVersionLoading = true;
  location.reload();
  return true;
}
