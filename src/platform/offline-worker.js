// The browser runs this beside the app's pages, and without any for a push message. The build adds `build`: the names of the
// app's files, and a name for all of them together.
/* global build */

const cacheName = `app-${build.name}`;
/** A network that takes longer to give the page is as good as none. */
const PATIENCE_MS = 3000;

self.addEventListener('install', (event) => {
  const keep = async () => {
    const cache = await caches.open(cacheName);
    await cache.addAll(['./', ...build.files]);
    await self.skipWaiting();
  };
  event.waitUntil(keep());
});

self.addEventListener('activate', (event) => {
  const dropEarlierBuilds = async () => {
    const names = await caches.keys();
    await Promise.all(names.filter((name) => name !== cacheName).map((name) => caches.delete(name)));
  };
  event.waitUntil(dropEarlierBuilds());
});

/** The newest page where there is a network; else the one whose files are all here. */
async function openPage(request) {
  const cached = await caches.match('./');
  if (!cached) return fetch(request);
  const late = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS, cached));
  return Promise.race([fetch(request).catch(() => cached), late]);
}

self.addEventListener('fetch', (event) => {
  const { mode, url } = event.request;
  const path = url.split(/[?#]/)[0].slice(self.registration.scope.length);
  if (mode === 'navigate' && ['', 'index.html'].includes(path)) event.respondWith(openPage(event.request));
  else if (build.files.includes(path))
    event.respondWith(caches.match(event.request).then((cached) => cached ?? fetch(event.request)));
});

self.addEventListener('push', (event) => {
  const { notification, data } = event.data?.json() ?? {};
  if (notification)
    event.waitUntil(
      self.registration.showNotification(notification.title, { icon: 'icon.png', ...notification, data }),
    );
});

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  const open = async () => {
    const [page] = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
    await (page ? page.focus() : self.clients.openWindow('./'));
  };
  event.waitUntil(open());
});
