// Measures how fast the app opens for a signed-in user, and how the lobby scrolls and searches.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { addResult, blockedDuring, inTab, repeat, SLOW, scroll, tap } from './measure.mjs';

const firstGames = (page) =>
  page.evaluate(async () => ({ ms: await window.firstGames, blocked: window.longestBlock() }));

async function signIn(page, url) {
  await page.goto(url);
  await page.getByLabel('Email', { exact: true }).fill('driver@example.com');
  await page.getByLabel('Password', { exact: true }).fill('pole-position');
  await page.getByRole('button', { name: 'Log In', exact: true }).click();
  await firstGames(page);
}

const ALL_BUT_SESSION = 'file_systems,cache_storage,service_workers,local_storage'; // the session's tokens are in IndexedDB

/** A closed tab keeps the cache open for a moment. If it were cleared then, no page could open it again. */
const waitForFreeCache = async (page, origin) => {
  await page.goto(`${origin}/sandbox/clock`);
  await page.waitForFunction(async () => !(await navigator.locks.query()).held.length);
};

/** Opens the app as if for the first time. By default, the user is still signed in. */
const openFirst = (browser, origin, work = firstGames, storageTypes = ALL_BUT_SESSION) =>
  inTab(browser, 1, async (page, devTools) => {
    await waitForFreeCache(page, origin);
    await devTools.send('Network.clearBrowserCache');
    await devTools.send('Storage.clearDataForOrigin', { origin, storageTypes });
    await page.goto(origin);
    return work(page);
  });

const reload = async (page) => {
  await page.waitForTimeout(500);
  await page.reload();
  return firstGames(page);
};

const press = (page, name) =>
  blockedDuring(page, async () => {
    await tap(page, page.getByRole('button', { name, exact: true }));
    await page.waitForTimeout(500);
  });

async function search(page) {
  const open = await press(page, 'Search');
  const type = await blockedDuring(page, async () => {
    await page.keyboard.type('grand', { delay: 150 });
    await page.waitForTimeout(500);
  });
  return { open, type, close: await press(page, 'Close search') };
}

export async function measureApp(browser, url) {
  await inTab(browser, 1, (page) => signIn(page, url));
  addResult('first visit', '', await repeat(5, () => openFirst(browser, url)));
  await inTab(browser, SLOW, async (page) => {
    await page.goto(url);
    await firstGames(page);
    addResult('reload, slow phone', '1000 ms', await repeat(7, () => reload(page)));
    addResult('scroll the lobby, slow phone', 'blocked 50 ms', await repeat(3, () => scroll(page)));
    await page.evaluate(() => scrollTo(0, 0));
    const searches = await repeat(5, () => search(page));
    for (const step of ['open', 'type', 'close'])
      addResult(
        `${step} a search, slow phone`,
        'blocked 50 ms',
        searches.map((one) => one[step]),
      );
  });
}

const isCode = (file) => /\.(js|css)$/.test(file) && !file.startsWith('sqlite');
const parts = {
  'page and worker (aim: 200)': isCode,
  'the worker alone': (file) => isCode(file) && file.startsWith('worker'),
  fonts: (file) => file.endsWith('.woff2'),
};

/** The names of the files requested until the page showed `content`: "firstGames" or "signInForm" of `watchPage`. */
const filesUntil = (content) => (page) =>
  page.evaluate(async (name) => {
    const end = await window[name];
    const files = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < end);
    return files.map((file) => new URL(file.name).pathname.split('/').at(-1));
  }, content);

/**
 * What a new user waits for, in kilobytes of each kind, gzipped: the files for the sign-in form and for the first games, without
 * SQLite. Clears the session, too.
 */
export async function firstLoad(browser, url, folder) {
  await browser.route('**/start-services*', () => undefined); // loads after the first page, as do its imports
  const games = await openFirst(browser, url, filesUntil('firstGames'));
  const form = await openFirst(browser, url, filesUntil('signInForm'), 'all');
  const files = [...new Set([...games, ...form])];
  const sizes = Object.entries(parts).map(async ([name, isPart]) => {
    const contents = await Promise.all(files.filter(isPart).map((file) => readFile(join(folder, 'assets', file))));
    return [name, Math.round(contents.reduce((sum, content) => sum + gzipSync(content).length, 0) / 1000)];
  });
  return Object.fromEntries(await Promise.all(sizes));
}
