// Keeps the app's own files in the browser, so that it opens without a network. What it shows then comes from the cache.

export async function keepForOffline(): Promise<void> {
  if (import.meta.env.PROD && 'serviceWorker' in navigator) await navigator.serviceWorker.register('./offline.js');
}
