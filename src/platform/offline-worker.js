// The service worker: keeps the app's files for offline use, and shows push messages even if no page is open. The build adds `build`:
// a `name` for this set of `files`, the main `script` of its page, and the addresses (`pages`) that get this page.
/* global build */

const cacheName = `app-${build.name}`;
/** In milliseconds. If the network takes longer to load the page, the cached one opens. */
const PAGE_TIMEOUT_MS = 300;
/** A reload asks for the newest page, so the network gets more time. */
const RELOAD_TIMEOUT_MS = 3000;
/** How many files are fetched at a time. More would slow down what the user waits for. */
const MAX_PARALLEL = 3;
/** How many earlier builds are kept: open tabs may still need their files. */
const OLDER_BUILDS = 3;

/** The main script of the app's page, of any build. Undefined for other pages. */
const scriptOf = (page) => /<script[^>]* src="[./]*(assets\/app-[^"]+)"/.exec(page)?.[1];

/** A failing server may answer any request with a web page, even with the status 200. */
const isGood = {
  page: async (answer) => answer.ok && scriptOf(await answer.text()) === build.script,
  file: async ({ ok, url, headers }) => {
    const type = headers.get('content-type') ?? '';
    if (url.endsWith('.js')) return ok && type.includes('javascript');
    return ok && (url.endsWith('.css') ? type.startsWith('text/css') : !type.startsWith('text/html'));
  },
};

/** Caches a good answer, or fails. The browser's own cache may hold a bad one, so the second try bypasses it. */
async function keep(cache, address, isGoodAnswer) {
  for (const mode of ['default', 'reload']) {
    try {
      const answer = await fetch(address, { cache: mode, priority: 'low' });
      if (!answer.redirected && (await isGoodAnswer(answer.clone()))) return await cache.put(address, answer);
    } catch {} // the connection broke
  }
  throw new Error(`The host has no good answer for ${address}`);
}

/**
 * Reuses files of earlier attempts and builds: their names change with their content. If a file fails, the others are still fetched,
 * since on a bad network, hardly any attempt gets all of them.
 */
async function keepFiles(cache, files) {
  const failures = [];
  for (const file of files) {
    const cached = await caches.match(file);
    await (cached ? cache.put(file, cached) : keep(cache, file, isGood.file)).catch((error) => failures.push(error));
  }
  if (failures.length) throw failures[0];
}

self.addEventListener('install', (event) => {
  const keepAll = async () => {
    const cache = await caches.open(cacheName);
    const files = build.files.values();
    await Promise.all(Array.from({ length: MAX_PARALLEL }, () => keepFiles(cache, files)));
    await keep(cache, './', isGood.page);
    await self.skipWaiting();
  };
  event.waitUntil(keepAll());
});

self.addEventListener('activate', (event) => {
  const dropOldBuilds = async () => {
    const names = (await caches.keys()).filter((name) => name.startsWith('app-') && name !== cacheName);
    await Promise.all(names.slice(0, -OLDER_BUILDS).map((name) => caches.delete(name)));
  };
  // `claim` is for the page of a first visit: a release may remove files from the server that it hasn't loaded yet.
  event.waitUntil(Promise.all([dropOldBuilds(), self.clients.claim()]));
});

/** Whether the server has a page's script: a release may upload the new page first. */
async function isOnServer(script) {
  return script === build.script || (script && isGood.file(await fetch(script, { method: 'HEAD', cache: 'no-store' })));
}

/** The newest page if the network is fast enough, else the cached one, whose files are all here. The browser follows redirects. */
async function openPage(request) {
  const cache = await caches.open(cacheName);
  const cached = await cache.match('./');
  if (!cached) return fetch(request);
  const newest = async () => {
    const answer = await fetch(request);
    if (answer.type === 'opaqueredirect') return answer;
    return answer.ok && (await isOnServer(scriptOf(await answer.clone().text()))) ? answer : cached;
  };
  const timeout = request.cache === 'default' ? PAGE_TIMEOUT_MS : RELOAD_TIMEOUT_MS;
  const timedOut = new Promise((resolve) => setTimeout(resolve, timeout, cached));
  return Promise.race([newest().catch(() => cached), timedOut]);
}

/** A request with `reload` replaces the cached file, which may have been cut short. */
async function openFile(request) {
  const cached = await caches.match(request);
  if (!cached) return fetch(request);
  return request.cache === 'reload' ? replace(request).catch(() => cached) : cached;
}

async function replace(request) {
  const answer = await fetch(request);
  if (!(await isGood.file(answer))) return answer;
  for (const name of await caches.keys()) await (await caches.open(name)).delete(request);
  await (await caches.open(cacheName)).put(request, answer.clone());
  return answer;
}

const pages = new RegExp(build.pages);
const pathOf = (url) => url.split(/[?#]/)[0].slice(self.registration.scope.length);
const isPage = ({ url }) => url.startsWith(self.registration.scope) && pages.test(`/${pathOf(url)}`);

self.addEventListener('fetch', (event) => {
  const { request } = event;
  if (request.mode === 'navigate' && isPage(request)) event.respondWith(openPage(request));
  else if (pathOf(request.url).startsWith('assets/')) event.respondWith(openFile(request));
});

/** Passes on only common options: browsers reject the whole message for a single invalid one. */
self.addEventListener('push', (event) => {
  const { notification, data } = event.data?.json() ?? {};
  if (!notification) return;
  const { title, body, icon, image, tag } = notification;
  event.waitUntil(
    self.registration.showNotification(title ?? '', { body, icon: icon ?? 'icon.png', image, tag, data }),
  );
});

/** Sends the message's data to an open page, or opens a new one with the data in its address. */
self.addEventListener('notificationclick', (event) => {
  const { notification } = event;
  notification.close();
  const open = async () => {
    const page = (await self.clients.matchAll({ type: 'window', includeUncontrolled: true })).find(isPage);
    page?.postMessage({ pushMessage: notification.data });
    await (page ? page.focus() : self.clients.openWindow(`./#/push-message?${new URLSearchParams(notification.data)}`));
  };
  event.waitUntil(open());
});
