import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { relative } from 'node:path';
import localesOf from '@react-aria/optimize-locales-plugin';
import react from '@vitejs/plugin-react';
import { defineConfig, loadEnv, type Plugin, runnerImport, type UserConfig } from 'vite';
import packageJson from './package.json' with { type: 'json' };
import { flagBitmaps } from './scripts/flags-plugin.mjs';
import { offlineWorker } from './scripts/offline-plugin.mjs';
import { dataWorker } from './scripts/worker-plugin.mjs';

/** SQLite's script names helper scripts that this app never starts. Vite would add them to each build. */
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

/** Moves the styles to the end of the page, so that the start screen doesn't wait for them. The app's script does. */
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

/** Puts the styles of lazily loaded parts after the app's own, so that a page's class wins over a control's. */
const laterStylesAfter = (): Plugin => ({
  name: 'later-styles-after',
  apply: 'build',
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler(code) {
      const insertion = 'document.head.appendChild(link)';
      if (!code.includes(insertion)) this.error('Parts load their styles in another way now: see that the order stays');
      return { code: code.replace(insertion, 'document.body.appendChild(link)'), map: null };
    },
  },
});

const hasTopLevelAwait = (node: object): boolean => {
  const type = 'type' in node ? String(node.type) : '';
  const isInside = (part: unknown) => typeof part === 'object' && part !== null && hasTopLevelAwait(part);
  return type === 'AwaitExpression' || (!type.includes('Function') && Object.values(node).some(isInside));
};

/**
 * Refuses a file with a top-level `await`: because of it, WebKit runs other files that load at the same time before their imports.
 * Builds for development do have one, which loads all texts.
 */
const withoutTopLevelAwait = (): Plugin => ({
  name: 'without-top-level-await',
  apply: (_, { command }) => command === 'build' && process.env.NODE_ENV === 'production',
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle))
      if (file.type === 'chunk' && hasTopLevelAwait(this.parse(file.code)))
        this.error(`${file.fileName} awaits something outside of its functions, which breaks other parts on iPhones`);
  },
});

const classNames = new Map<string, string[]>();

/** Short names for CSS classes: each is in a style sheet and in a script, and random letters don't compress. */
function classNameOf(name: string, file: string) {
  const names = classNames.get(file) ?? [];
  classNames.set(file, names);
  if (!names.includes(name)) names.push(name);
  const fileHash = createHash('sha256').update(relative(process.cwd(), file)).digest('base64url').slice(0, 4);
  return `_${fileHash}${names.indexOf(name)}`;
}

/** The number of commits, which grows from release to release. */
function buildNumber() {
  try {
    return execFileSync('git', ['rev-list', '--count', 'HEAD'], { encoding: 'utf8', stdio: 'pipe' }).trim();
  } catch {
    return '0'; // the sources without their history
  }
}

/**
 * One file for the code that all pages need, and one each for the sign-in page and the lobby, where visits begin. Many small files would
 * take longer, and compress worse. The countdown has a file of its own, since both pages need it.
 */
const firstFiles = [
  { name: 'app', tags: ['$initial' as const] },
  { name: 'countdown', test: /\/kit\/countdown-clock/ },
  { name: 'sign-in', test: /\/sign-in\/authentication-page/ },
  { name: 'lobby', test: /\/lobby\/lobby-page/ },
];

/** Modules that many later parts share. With a file for each, the first tap on a slow network would load sixty. */
const sharedFiles = [
  { name: 'controls', test: /\/node_modules\// },
  { name: 'kit', test: /\/ui\/kit\// },
  { name: 'shared' },
].map((group) => ({ ...group, minShareCount: 7 }));

export default defineConfig(async ({ command, mode }): Promise<UserConfig> => {
  const env = loadEnv(mode, process.cwd());
  const { module } = await runnerImport<typeof import('./scripts/hosting')>('./scripts/hosting.ts');
  const hosting = module.hostingOf(env);
  const { workerPlugin, pagePlugin } = dataWorker(hosting);
  return {
    base: hosting.base,
    logLevel: command === 'build' ? 'warn' : 'info', // a build would list hundreds of files
    define: {
      'import.meta.env.VITE_APP_VERSION': JSON.stringify(packageJson.version),
      'import.meta.env.VITE_APP_BUILD': JSON.stringify(env.VITE_APP_BUILD || buildNumber()),
    },
    plugins: [
      react(),
      // React Aria has texts in thirty languages; the app needs these.
      localesOf.vite({ locales: ['en', 'de', 'es', 'fr', 'it'] }),
      module.hostingFile(hosting),
      flagBitmaps(),
      stylesLast(),
      laterStylesAfter(),
      withoutTopLevelAwait(),
      pagePlugin,
      offlineWorker(hosting),
    ],
    worker: {
      format: 'es',
      plugins: () => [withoutEngineHelpers(), workerPlugin],
      rolldownOptions: { checks: { bundlerTimings: false } },
    },
    optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
    css: { modules: command === 'build' ? { generateScopedName: classNameOf } : {} },
    build: {
      target: 'es2022',
      sourcemap: true,
      modulePreload: { polyfill: false }, // older browsers load the same parts a moment later
      rolldownOptions: {
        input: { app: 'index.html' },
        checks: { bundlerTimings: false },
        output: { codeSplitting: { groups: [...firstFiles, ...sharedFiles] } },
      },
    },
  };
});
