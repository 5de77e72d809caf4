// The app works even if the browser's storage is damaged, locked or fails.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { SCHEMA_VERSION } from '../src/database/database';
import { journey } from './journey';
import { games } from './lobby-view';
import { signIn, signInForm, signOut } from './steps';

/** Each runs in a page while no tab has the cache open. */
const faults = {
  'is damaged': async () => {
    const root = await navigator.storage.getDirectory();
    for await (const folder of root.values()) {
      const files = await (folder as FileSystemDirectoryHandle).getDirectoryHandle('.opaque'); // where SQLite keeps its files
      for await (const file of files.values() as AsyncIterable<FileSystemFileHandle>) {
        const { size } = await file.getFile();
        // A file of 20480 bytes gets 12288 sevens, which keeps its size. For files under 8192
        // bytes, the maximum prevents a negative length, which would throw.
        const data = new Uint8Array(Math.max(0, size - 8192)).fill(7);
        // Without `keepExistingData`, the writable would start from an empty file, and the headers
        // would be lost.
        const open = () => file.createWritable({ keepExistingData: true });
        // The worker of a tab that has just closed may keep its files for another moment.
        const openLater = () => new Promise((then) => setTimeout(then, 500)).then(open);
        // Up to four attempts, with 500 ms before each of the last three. If the fourth fails too,
        // the journey fails.
        const writable = await open().catch(openLater).catch(openLater).catch(openLater);
        await writable.write({ type: 'write', position: 8192, data }); // keeps the file's headers
        // The changes reach the file only when the writable is closed.
        await writable.close();
      }
    }
  },
  'stays locked': async () => {
    // Each lock is held until this tab closes, because its callback returns a promise that never
    // settles. The requests aren't awaited, as evaluate would then never return.
    const root = await navigator.storage.getDirectory();
    // The lock of a database file is named like its folder, without the dot.
    for await (const folder of root.keys()) void navigator.locks.request(folder.slice(1), () => new Promise(() => {}));
  },
};

for (const [fault, applyFault] of Object.entries(faults))
  journey(`the lobby has its games although the cache ${fault}`, async ({ page, browser }) => {
    await page.goto('/');
    await games(page).first().waitFor();
    await page.goto('/sandbox/clock');
    await page.evaluate(() => localStorage.clear()); // it would show the games without the cache
    // The page has left the app, but its worker may take a moment to end. Once no lock is held,
    // the cache is free for the fault.
    await page.waitForFunction(async () => !(await navigator.locks.query()).held?.length);
    const other = await browser.newPage();
    await other.goto('/sandbox/clock');
    // evaluate sends the function's source to the page, so a fault can use browser globals and its
    // own variables, but nothing from this module.
    await other.evaluate(applyFault);

    await page.goto('/');
    await games(page).first().waitFor();
  });

/** Faults of the browser's database of tokens. Each runs in the data worker before its own script. */
const tokenFaults = {
  'closes at its first read and at its first write': () => {
    // The first transaction of each mode finds its database closed and throws, while later ones of
    // that mode go through. A call without a mode is counted apart from "readonly".
    const closedModes = new Set<IDBTransactionMode | undefined>();
    const { transaction } = IDBDatabase.prototype;
    IDBDatabase.prototype.transaction = function (...args) {
      const [, mode] = args;
      if (!closedModes.has(mode)) this.close();
      closedModes.add(mode);
      return transaction.apply(this, args);
    };
  },
  'can not be written': () => {
    // Reads still work, so tokens that were stored before stay visible to the app.
    IDBObjectStore.prototype.put = IDBObjectStore.prototype.delete = () => {
      throw new DOMException('Connection lost', 'UnknownError');
    };
  },
  'can not be read': () => {
    IDBObjectStore.prototype.get = () => {
      throw new DOMException('Connection lost', 'UnknownError');
    };
  },
};

async function breakTokenStore(page: Page, fault: keyof typeof tokenFaults) {
  const worker = /assets\/worker-.*\.js/;
  await page.addInitScript(() => {
    navigator.serviceWorker.register = () => Promise.reject(new Error('It would have the original worker'));
  });
  await page.route(worker, async (route) => {
    const response = await route.fetch();
    // A worker has its own globals, which a page's init script doesn't reach. So the fault is put
    // in front of the worker's script as a function that runs at once.
    await route.fulfill({ response, body: `(${tokenFaults[fault]})();${await response.text()}` });
  });
  // A running worker keeps its fault, so this takes effect when the page is next loaded.
  return { restore: () => page.unroute(worker) };
}

journey('a sign-out deletes the tokens even if their database has closed', async ({ page, sandbox }) => {
  const tokens = await breakTokenStore(page, 'closes at its first read and at its first write');
  await page.goto('/');
  await signOut(page);
  const paths = async () => (await sandbox.requests()).map(({ path }) => path);
  await expect.poll(paths).toContain('/game/sessions/current'); // the last step of a sign-out
  // With the store working and the note gone, the reload would sign the user in if the tokens were
  // still there.
  await tokens.restore();
  await page.evaluate(() => localStorage.clear()); // has a note of the sign-out
  await page.reload();
  await signInForm(page).waitFor();
});

journey('tokens that a sign-out could not delete sign no user in again', async ({ page, browser }) => {
  // Opened before the fault is set, so this tab has an intact worker and shows that the sign-out
  // reaches other tabs.
  const other = await browser.newPage();
  await other.goto('/');
  const tokens = await breakTokenStore(page, 'can not be written');
  await page.goto('/');
  await signOut(page);
  await signInForm(other).waitFor();
  await signIn(page, 'rival@example.com');
  await games(page).first().waitFor();
  // Reads the store as the failed sign-out left it. The first user's tokens must not count,
  // neither now nor after the note in localStorage is gone.
  await tokens.restore();
  await page.reload();
  await page.getByText('You have been logged out.').waitFor();
  await page.evaluate(() => localStorage.clear());
  await page.reload();
  await signInForm(page).waitFor();
});

journey('a tab that is frozen while it renews the session blocks no other', async ({ page, browser, sandbox }) => {
  const frozen = await browser.newPage();
  await frozen.goto('/sandbox/clock');
  // The lock stays held by a promise that never settles, as it would in a frozen tab. Its name has
  // to be the one that the app uses for renewal, or the journey would test nothing.
  await frozen.evaluate(() => void navigator.locks.request('session-renewal', () => new Promise(() => {})));
  await sandbox.setClock(new Date(sandbox.world.now + 3 * 86_400_000)); // the session has ended by then
  await page.goto('/');
  await games(page).first().waitFor();
});

journey('if the tokens can not be read, the user is signed out only until they can', async ({ page }) => {
  await page.goto('/');
  await games(page).first().waitFor();
  const tokens = await breakTokenStore(page, 'can not be read');
  await page.reload();
  await page.getByText('You have been logged out.').waitFor();
  await signInForm(page).waitFor();
  // A failed read must not delete the tokens: the next reload has to show the games without a new
  // sign-in.
  await tokens.restore();
  await page.reload();
  await games(page).first().waitFor();
});

/** Opens a later version of the app, which has other tables. */
async function openNewer(page: Page) {
  await page.route(/assets\/worker-.*\.js/, async (route) => {
    const response = await route.fetch();
    // Raising the number in the built worker, say from 41 to 42, gives a later version without a
    // second build.
    const body = (await response.text()).replaceAll(String(SCHEMA_VERSION), String(SCHEMA_VERSION + 1));
    await route.fulfill({ response, body });
  });
  await page.goto('/');
  await games(page).first().waitFor();
}

journey(
  'two versions of the app work side by side, and the older cache is deleted after its last tab',
  async ({ page, browser }) => {
    await browser.addInitScript(() => {
      navigator.serviceWorker.register = () => Promise.reject(new Error('It would have the older version'));
    });
    await page.goto('/');
    await games(page).first().waitFor();
    const newer = await browser.newPage();
    await openNewer(newer);
    // Counts the folders at the root of the browser's file storage, where each version keeps its
    // own cache.
    const caches = () =>
      newer.evaluate(async () => {
        const names = [];
        for await (const name of (await navigator.storage.getDirectory()).keys()) names.push(name);
        return names.length;
      });
    expect(await caches()).toBe(2);
    // The older tab has to go on working after the newer version has opened its cache.
    await page.getByRole('link', { name: 'My Games' }).click();
    await games(page).first().waitFor();

    await page.close();
    // The older cache is free once its tab has closed, and the newer version deletes it when it
    // starts again. That may take a moment, hence the poll.
    await newer.reload();
    await expect.poll(caches).toBe(1);
  },
);
