// `npm run bench`: measures in Chromium how fast the built app is.
import { execFileSync } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { firstLoad, measureApp } from '../bench/app.mjs';
import { measureLaterVisits } from '../bench/later-visit.mjs';
import { measureLeaderboard } from '../bench/leaderboard.mjs';
import { addResult, size, table, watchPage } from '../bench/measure.mjs';
import { addPlayers, measurePicker } from '../bench/picker.mjs';
import { measureTable } from '../bench/table.mjs';
import { ensureBrowser } from './browser.mjs';
import { buildForSandbox, startSandbox } from './build-sandbox.mjs';

/**
 * The trailing slash matters: resolving `..` against this script's address gives the folder above
 * with a `/` at its end, so `${root}bench/work.ts` below needs no separator.
 */
const root = fileURLToPath(new URL('..', import.meta.url));

/** Adds the bench's operations to the app's own worker. */
const withBenchWork = () => ({
  name: 'bench-work',
  transform: {
    filter: { id: /\/src\/data\/worker\.ts$/ },
    handler: (code) => ({ code: `import '${root}bench/work.ts';\n${code}`, map: null }),
  },
});

/**
 * The bench's pages have a Vite root of their own. `configFile: false` keeps a config file from
 * being loaded, so what the bench needs is set here, and `envDir` points back to the folder that
 * holds the app's environment files.
 */
const buildBench = (folder) =>
  build({
    root: join(root, 'bench'),
    configFile: false,
    envDir: root,
    mode: 'sandbox',
    logLevel: 'warn',
    worker: {
      format: 'es',
      // Vite bundles workers separately and applies only the plugins listed here to them, so a
      // plugin at the top level would not reach the worker.
      plugins: () => [withBenchWork()],
      rolldownOptions: { checks: { bundlerTimings: false } },
    },
    build: {
      target: 'es2022',
      outDir: folder,
      emptyOutDir: true,
      rolldownOptions: {
        input: ['index.html', 'table.html'].map((page) => join(root, 'bench', page)),
        checks: { bundlerTimings: false },
      },
    },
  });

/**
 * `name` tells the results apart, since a job can occur twice: `list` runs once without a filter
 * and once for team 7. `ratio` only goes into the limit text that is passed on with the result.
 */
const jobs = [
  { job: 'store', name: 'store 1,000 players', ratio: 1.5 },
  { job: 'list', name: 'read them, joined and sorted', ratio: 1.5 },
  { job: 'live', name: 'from a write to the page', ratio: 1.5 },
  { job: 'list', name: 'read the 50 of a team', ratio: 1.2, list: { teamId: '7' } },
  { job: 'live', name: 'from a write to that list', ratio: 1.2, list: { teamId: '7' } },
];

/** Each job has its own page, where no list of an earlier job is still updated. */
async function measureData(browser, url) {
  for (const { job, name, ratio, list } of jobs) {
    const page = await browser.newPage();
    await page.goto(url);
    await page.waitForFunction('window.run');
    // The function runs inside the page and can't see this script's variables, so they are passed
    // as one array.
    const rounds = await page.evaluate(([jobName, filter]) => window.run(jobName, 100, filter), [job, list]);
    // Turns rounds into one list per side: `[{ own: 3, bare: 2 }, { own: 5, bare: 4 }]` becomes
    // `[3, 5]` and `[2, 4]`.
    const [own, bare] = ['own', 'bare'].map((side) => rounds.map((round) => round[side]));
    addResult(name, `ratio ${ratio}, blocked 16 ms`, own, bare);
    await page.close();
  }
}

const folder = await mkdtemp(join(tmpdir(), 'bench-'));
const [appFolder, benchFolder] = ['app', 'bench'].map((name) => join(folder, name));
await Promise.all([buildForSandbox(appFolder), buildBench(benchFolder)]);
const [app, bench] = await Promise.all([appFolder, benchFolder].map((built) => startSandbox({ app: built })));
addPlayers(app);
const browserPath = ensureBrowser();
/**
 * One profile serves all the launches below, so what the app stores in the first is still there in
 * the later ones. It is removed with the temporary folder.
 */
const profile = join(folder, 'profile');

/**
 * Closes the browser before it returns, because Chromium doesn't let two processes share a profile
 * and the next step opens the same one.
 */
async function inBrowser(work) {
  const phone = { viewport: size, hasTouch: true, isMobile: true };
  const browser = await chromium.launchPersistentContext(profile, { executablePath: browserPath, ...phone });
  // Has to come before `work`: an init script runs only in documents that are loaded after it was
  // added.
  await browser.addInitScript(watchPage);
  const result = await work(browser);
  await browser.close();
  return result;
}

try {
  console.log(execFileSync(browserPath, ['--version'], { encoding: 'utf8' }).trim(), `(${browserPath})`);
  await inBrowser(async (browser) => {
    await measureTable(browser, bench.url);
    await measureData(browser, bench.url);
    await measureApp(browser, app.url);
  });
  // Gets the profile itself instead of an open browser, so it has to stay between the two
  // `inBrowser` calls, when no browser holds the profile.
  await measureLaterVisits(browserPath, profile, app.url);
  await inBrowser(async (browser) => {
    await measurePicker(browser, app.url);
    await measureLeaderboard(browser, app);
    console.table(table);
    console.log('First load, in kB gzipped:', await firstLoad(browser, app.url, appFolder));
  });
} finally {
  // The servers stop first, since the builds they serve are in the folder that is then deleted.
  // This also runs if a measurement throws.
  await Promise.all([app.stop(), bench.stop()]);
  await rm(folder, { recursive: true, force: true });
}
