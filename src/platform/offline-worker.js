// The browser runs this beside the app's pages, and without any for a push message. The build adds `build`: a name for all of
// its files together, which files they are, the script that its page names, and the addresses (`pages`) that get that page.
/* global build */

const cacheName = `app-${build.name}`;
/** In milliseconds. A network that takes longer to give the page is slow, and the build that is here opens at once. */
const PAGE_TIMEOUT_MS = 300;
/** Who loads the page anew wants the newest one; a network that takes longer than this is as good as none. */
const RELOAD_TIMEOUT_MS = 3000;
/** How many files are fetched at a time. With all of them at once, what the user waits for would come last. */
const MAX_PARALLEL = 3;
/** Tabs may still show the builds before this one, and lack some of their parts. */
const OLDER_BUILDS = 3;

/** What the page of any build starts with; nothing for other pages. */
const scriptOf = (page) => /<script[^>]* src="[./]*(assets\/app-[^"]+)"/.exec(page)?.[1];

/** A host in trouble answers with a web page whatever it was asked for, and may even say that all is well. */
const isGood = {
  page: async (answer) => answer.ok && scriptOf(await answer.text()) === build.script,
  file: async ({ ok, url, headers }) => {
    const type = headers.get('content-type') ?? '';
    if (url.endsWith('.js')) return ok && type.includes('javascript');
    return ok && (url.endsWith('.css') ? type.startsWith('text/css') : !type.startsWith('text/html'));
  },
};

/** Keeps a good answer or fails. The browser may have kept a bad one itself, so it is asked for a new one. */
async function keep(cache, address, isRight) {
  for (const mode of ['default', 'reload']) {
    try {
      const answer = await fetch(address, { cache: mode, priority: 'low' });
      if (!answer.redirected && (await isRight(answer.clone()))) return await cache.put(address, answer);
    } catch {} // it broke off
  }
  throw new Error(`The host has no good answer for ${address}`);
}

/**
 * Files are named by their content: what an earlier attempt or build has kept serves for this one. So one that doesn't come stops no
 * other: on a bad network, hardly any attempt gets all of them.
 */
async function keepFiles(cache, files) {
  const failures = [];
  for (const file of files) {
    const known = await caches.match(file);
    await (known ? cache.put(file, known) : keep(cache, file, isGood.file)).catch((error) => failures.push(error));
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
  // The page of a first visit, too, finds its later parts here once a release has taken them off the server.
  event.waitUntil(Promise.all([dropOldBuilds(), self.clients.claim()]));
});

/** In the middle of a release, a new page may be there before its script. The head of an answer tells, if it is of now. */
async function isThere(script) {
  return script === build.script || (script && isGood.file(await fetch(script, { method: 'HEAD', cache: 'no-store' })));
}

/** The newest page where there is a network; else the one whose files are all here. A redirect is for the browser to follow. */
async function openPage(request) {
  const cache = await caches.open(cacheName);
  const cached = await cache.match('./');
  if (!cached) return fetch(request);
  const newest = async () => {
    const answer = await fetch(request);
    if (answer.type === 'opaqueredirect') return answer;
    return answer.ok && (await isThere(scriptOf(await answer.clone().text()))) ? answer : cached;
  };
  const timeout = request.cache === 'default' ? PAGE_TIMEOUT_MS : RELOAD_TIMEOUT_MS;
  const timedOut = new Promise((resolve) => setTimeout(resolve, timeout, cached));
  return Promise.race([newest().catch(() => cached), timedOut]);
}

/** What came cut short can't be run, and is asked for past all copies. */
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

/** Only what every browser shows: it refuses the whole message for one option that it finds odd. */
self.addEventListener('push', (event) => {
  const { notification, data } = event.data?.json() ?? {};
  if (!notification) return;
  const { title, body, icon, image, tag } = notification;
  event.waitUntil(
    self.registration.showNotification(title ?? '', { body, icon: icon ?? 'icon.png', image, tag, data }),
  );
});

/** The page that is open hears what the message is about; a new one has it in its address. */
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
