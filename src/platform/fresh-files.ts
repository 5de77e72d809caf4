// Fetches scripts anew that can't be run. One has come cut short, but as a whole answer, and the browser would keep it for good.

const isOwnScript = ({ name }: PerformanceEntry) =>
  name.startsWith(location.origin) && /\/assets\/[^/]+\.js$/.test(name);

/** No browser says which one it is: all come anew that this page or worker has fetched so far, unless some are left out. */
export async function renewScripts(isMeant = (_: PerformanceResourceTiming) => true): Promise<void> {
  const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  const scripts = new Set(entries.filter((entry) => isOwnScript(entry) && isMeant(entry)).map(({ name }) => name));
  const renew = async (script: string) => (await fetch(script, { cache: 'reload' })).arrayBuffer();
  await Promise.allSettled([...scripts].map(renew));
}
