// Adds `offline.js` to a build: the service worker that caches the app's files, with their list.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join, resolve } from 'node:path';

const source = new URL('../src/platform/offline-worker.js', import.meta.url);

/** Pictures are loaded only when they are shown. */
const isKeptOffline = (file) => /\.(js|css|wasm|woff2)$/.test(file);

/** Parts of no use without a connection. */
const isOnlineOnly = ({ moduleIds = [] }) => moduleIds.some((id) => /node_modules\/(@firebase|@sentry)/.test(id));

/** `pages` is a regular expression: these addresses get `index.html`. */
export function offlineWorker({ pages }) {
  let folder = '';
  let onlineOnlyFiles = [];
  return {
    name: 'offline-worker',
    apply: 'build',
    configResolved(config) {
      folder = resolve(config.root, config.build.outDir);
    },
    generateBundle(_, bundle) {
      onlineOnlyFiles = Object.values(bundle)
        .filter(isOnlineOnly)
        .map(({ fileName }) => basename(fileName));
    },
    writeBundle() {
      const page = readFileSync(join(folder, 'index.html'), 'utf8');
      const [script] = /assets\/app-[^"]+\.js/.exec(page);
      const files = readdirSync(join(folder, 'assets')).filter(
        (file) => isKeptOffline(file) && !onlineOnlyFiles.includes(file),
      );
      const name = createHash('sha256').update(page).update(files.join()).digest('hex').slice(0, 12);
      const build = JSON.stringify({ name, script, pages, files: files.map((file) => `assets/${file}`) });
      writeFileSync(join(folder, 'offline.js'), `const build = ${build};\n${readFileSync(source, 'utf8')}`);
    },
  };
}
