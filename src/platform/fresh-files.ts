// Refetches broken scripts, which the browser would otherwise keep in its cache for good.

const isOwnScript = ({ name }: PerformanceEntry) =>
  name.startsWith(location.origin) && /\/assets\/[^/]+\.js$/.test(name);

/** The app's scripts that this page or worker has requested so far; with `isIncluded`, only some of them. */
export function ownScripts(isIncluded = (_: PerformanceResourceTiming) => true): string[] {
  const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  return entries.filter((entry) => isOwnScript(entry) && isIncluded(entry)).map(({ name }) => name);
}

/** For a file of the app. On a lost connection, a request may never end. */
export const FILE_TIMEOUT_MS = 20_000;

const fetchScript = (script: string, cache: RequestCache) =>
  fetch(script, { cache, signal: AbortSignal.timeout(FILE_TIMEOUT_MS) });
const refetch = async (script: string) => (await fetchScript(script, 'reload')).arrayBuffer();

/** For a script that was cut short although its response seemed complete. Browsers don't report which one, so all are refetched. */
export async function refetchScripts(scripts = ownScripts()): Promise<void> {
  await Promise.allSettled([...new Set(scripts)].map(refetch));
}

/** If a file is missing, a server may answer with a web page or an error, which the browser then caches as the script. */
export async function refetchWrongScripts(): Promise<void> {
  const check = async (script: string) => {
    const { ok, headers } = await fetchScript(script, 'default');
    if (!ok || !headers.get('content-type')?.includes('javascript')) await refetch(script);
  };
  await Promise.allSettled([...new Set(ownScripts())].map(check));
}
