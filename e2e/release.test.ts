// A release reaches the host while people have the app open.
import { cp, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { inject } from 'vitest';
import { journey, waitForServiceWorker } from './journey';

// biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
journey.override('app', async ({}, { onCleanup }) => {
  const folder = await mkdtemp(join(tmpdir(), 'release-'));
  onCleanup(() => rm(folder, { recursive: true, force: true }));
  await cp(inject('app'), folder, { recursive: true });
  return folder;
});

async function replaceIn(file: string, pattern: RegExp, replacement: string) {
  await writeFile(file, (await readFile(file, 'utf8')).replace(pattern, replacement));
}

/** Releases a build without the filter panel's files, as if they had new names, and waits until its service worker is active. */
async function release(folder: string, name: string, page: Page) {
  const assets = (await readdir(join(folder, 'assets'))).filter((file) => file.startsWith('filter-panel'));
  await Promise.all(assets.map((file) => rm(join(folder, 'assets', file))));
  await replaceIn(join(folder, 'offline.js'), /"assets\/filter-panel[^"]+",/g, '');
  await replaceIn(join(folder, 'offline.js'), /"name":"[^"]+"/, `"name":"${name}"`);
  await page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    await registration.update();
    const worker = registration.installing;
    await new Promise<void>((done) => {
      worker?.addEventListener('statechange', () => worker.state === 'activated' && done());
    });
  });
}

journey('an open page survives two releases, and a half-published one still starts', async ({ page, browser, app }) => {
  const filters = page.getByRole('button', { name: 'Filters' });
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await filters.waitFor();
  await waitForServiceWorker(page);
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await release(app, 'second', page);
  await release(app, 'third', page);
  await (await browser.newCDPSession(page)).send('Network.clearBrowserCache'); // phones have little room for it
  await filters.click();
  await page.getByRole('dialog').getByText('Featured').waitFor();

  await replaceIn(join(app, 'index.html'), /assets\/app-/, 'assets/app-next-');
  await page.reload();
  await filters.waitFor();
});
