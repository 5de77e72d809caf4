// Fetches scripts anew that the browser would keep for good although they can't be run.

const isOwnScript = ({ name }: PerformanceEntry) =>
  name.startsWith(location.origin) && /\/assets\/[^/]+\.js$/.test(name);

/** All that this page or worker has asked for so far, unless some are left out. */
export function ownScripts(isMeant = (_: PerformanceResourceTiming) => true): string[] {
  const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  return entries.filter((entry) => isOwnScript(entry) && isMeant(entry)).map(({ name }) => name);
}

/** In milliseconds, for a part of the app. On a connection that is gone, a request may never end. */
export const FILE_TIMEOUT_MS = 20_000;

const fetchScript = (script: string, cache: RequestCache) =>
  fetch(script, { cache, signal: AbortSignal.timeout(FILE_TIMEOUT_MS) });
const refetch = async (script: string) => (await fetchScript(script, 'reload')).arrayBuffer();

/** For one that has come cut short, but as a whole answer. No browser says which one it is. */
export async function refetchScripts(scripts = ownScripts()): Promise<void> {
  await Promise.allSettled([...new Set(scripts)].map(refetch));
}

/** A host that lacks a file may answer with its page or an error, and let the browser keep that in place of the script. */
export async function refetchWrongScripts(): Promise<void> {
  const check = async (script: string) => {
    const { ok, headers } = await fetchScript(script, 'default');
    if (!ok || !headers.get('content-type')?.includes('javascript')) await refetch(script);
  };
  await Promise.allSettled([...new Set(ownScripts())].map(check));
}
