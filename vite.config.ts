import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { relative } from 'node:path';
import localesOf from '@react-aria/optimize-locales-plugin';
import react from '@vitejs/plugin-react';
import { defineConfig, loadEnv, type Plugin, runnerImport, type UserConfig } from 'vite';
import about from './package.json' with { type: 'json' };
import { flagBitmaps } from './scripts/flags-plugin.mjs';
import { offlineWorker } from './scripts/offline-plugin.mjs';
import { dataWorker } from './scripts/worker-plugin.mjs';

/** The engine's script can start helpers that this app never needs. Named in it, they would be a part of each build. */
const withoutEngineHelpers = (): Plugin => ({
  name: 'without-engine-helpers',
  enforce: 'pre',
  transform: {
    filter: { id: /sqlite3-(bundler-friendly|worker1-promiser)\.mjs$/ },
    handler: (code) => ({
      code: code.replace(/new URL\(\s*'sqlite3-[^']*js',\s*import\.meta\.url,?\s*\)/g, "''"),
      map: null,
    }),
  },
});

/** The page shows its first sign before the styles have come. The app's script waits for them wherever they stand. */
const stylesLast = (): Plugin => ({
  name: 'styles-last',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(page) {
      const link = /\s*<link rel="stylesheet"[^>]*>/;
      return page.replace(link, '').replace(/\s*<\/body>/, (end) => `${link.exec(page)?.[0] ?? ''}${end}`);
    },
  },
});

/** The styles of later parts follow the app's, wherever these stand: a caller's class wins over that of a control. */
const laterStylesAfter = (): Plugin => ({
  name: 'later-styles-after',
  apply: 'build',
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler(code) {
      const place = 'document.head.appendChild(link)';
      if (!code.includes(place)) this.error('Parts load their styles in another way now: see that the order stays');
      return { code: code.replace(place, 'document.body.appendChild(link)'), map: null };
    },
  },
});

const isWaiting = (node: object): boolean => {
  const type = 'type' in node ? String(node.type) : '';
  const isInner = (part: unknown) => typeof part === 'object' && part !== null && isWaiting(part);
  return type === 'AwaitExpression' || (!type.includes('Function') && Object.values(node).some(isInner));
};

/**
 * Where one file waits for something at its top, WebKit runs parts that come at the same time before what they import. A build for
 * developers does wait, for all texts.
 */
const withoutWaiting = (): Plugin => ({
  name: 'without-waiting',
  apply: (_, { command }) => command === 'build' && process.env.NODE_ENV === 'production',
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle))
      if (file.type === 'chunk' && isWaiting(this.parse(file.code)))
        this.error(`${file.fileName} awaits something outside of its functions, which breaks other parts on iPhones`);
  },
});

const classNames = new Map<string, string[]>();

/** Short names for the classes of a build: each stands in its styles and in a script, and none compresses. */
function classNameOf(name: string, file: string) {
  const names = classNames.get(file) ?? [];
  classNames.set(file, names);
  if (!names.includes(name)) names.push(name);
  const place = createHash('sha256').update(relative(process.cwd(), file)).digest('base64url').slice(0, 4);
  return `_${place}${names.indexOf(name)}`;
}

/** Releases grow in number with the project's history, unless whoever builds one numbers it. */
function buildNumber() {
  try {
    return execFileSync('git', ['rev-list', '--count', 'HEAD'], { encoding: 'utf8', stdio: 'pipe' }).trim();
  } catch {
    return '0'; // the sources alone
  }
}

/**
 * The parts of the program that come in one file each: what every page needs, and what the two need that a visit begins with. In
 * many small files they would take longer, and compress worse. What both of these two need stands alone.
 */
const firstFiles = [
  { name: 'app', tags: ['$initial' as const] },
  { name: 'countdown', test: /\/kit\/countdown-clock/ },
  { name: 'sign-in', test: /\/sign-in\/authentication-page/ },
  { name: 'lobby', test: /\/lobby\/lobby-page/ },
];

/** What many later parts share. Each in a file of its own, the first tap on a slow network would ask for sixty. */
const sharedFiles = [
  { name: 'controls', test: /\/node_modules\// },
  { name: 'kit', test: /\/ui\/kit\// },
  { name: 'shared' },
].map((group) => ({ ...group, minShareCount: 7 }));

export default defineConfig(async ({ command, mode }): Promise<UserConfig> => {
  const env = loadEnv(mode, process.cwd());
  const { module } = await runnerImport<typeof import('./scripts/hosting')>('./scripts/hosting.ts');
  const hosting = module.hostingOf(env);
  const worker = dataWorker(hosting);
  return {
    base: hosting.base,
    define: {
      'import.meta.env.VITE_APP_VERSION': JSON.stringify(about.version),
      'import.meta.env.VITE_APP_BUILD': JSON.stringify(env.VITE_APP_BUILD || buildNumber()),
    },
    plugins: [
      react(),
      // The controls bring their words in thirty languages; the app speaks these.
      localesOf.vite({ locales: ['en', 'de', 'es', 'fr', 'it'] }),
      module.tellHost(hosting),
      flagBitmaps(),
      stylesLast(),
      laterStylesAfter(),
      withoutWaiting(),
      worker.page,
      offlineWorker(hosting),
    ],
    worker: { format: 'es', plugins: () => [withoutEngineHelpers(), worker.part] },
    optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
    css: { modules: command === 'build' ? { generateScopedName: classNameOf } : {} },
    build: {
      target: 'es2022',
      sourcemap: true,
      modulePreload: { polyfill: false }, // older browsers load the same parts a moment later
      rolldownOptions: {
        input: { app: 'index.html' },
        output: { codeSplitting: { groups: [...firstFiles, ...sharedFiles] } },
      },
    },
  };
});
