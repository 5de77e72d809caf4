// Keeps the app's own files in the browser, so that it opens without a network. What it shows then comes from the cache.

/** Leaves the network to the first pages. */
const START_DELAY_MS = 3000;
/** Before the first retry. Doubles each time. */
const FIRST_RETRY_MS = 5000;

const wait = (time: number) => new Promise((done) => setTimeout(done, time));

export async function keepForOffline(): Promise<void> {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  await wait(START_DELAY_MS);
  for (let delay = FIRST_RETRY_MS; !(await registerWorker()); delay *= 2) await wait(delay);
}

/** Resolves to false if files are missing, which only the worker's state shows. Those that have arrived are kept for the next try. */
async function registerWorker(): Promise<boolean> {
  try {
    const registration = await navigator.serviceWorker.register(`${import.meta.env.BASE_URL}offline.js`);
    if (registration.active) await registration.update();
    const worker = registration.installing;
    return !worker || (await isInstalled(worker));
  } catch {
    return false;
  }
}

const isInstalled = (worker: ServiceWorker) =>
  new Promise<boolean>((resolve) => {
    worker.addEventListener('statechange', () => resolve(worker.state !== 'redundant'), { once: true });
  });
