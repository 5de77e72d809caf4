// Keeps the app's own files in the browser, so that it opens without a network. What it shows then comes from the cache.

/** Until the user's first pages have had the network to themselves. */
const WAIT_MS = 3000;

export async function keepForOffline(): Promise<void> {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  await new Promise((done) => setTimeout(done, WAIT_MS));
  await navigator.serviceWorker.register(`${import.meta.env.BASE_URL}offline.js`);
}
