// A release reaches the host while people have the app open.
import { cp, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { inject, vi } from 'vitest';
import { buildForSandbox } from '../scripts/build-sandbox.mjs';
import { journey } from './journey';

// biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
journey.override('app', async ({}, { onCleanup }) => {
  const folder = await mkdtemp(join(tmpdir(), 'release-'));
  onCleanup(() => rm(folder, { recursive: true, force: true }));
  await cp(inject('app'), folder, { recursive: true });
  return folder;
});

async function build(folder: string, number: number) {
  vi.stubEnv('NODE_ENV', 'production');
  vi.stubEnv('VITE_APP_BUILD', String(number));
  await buildForSandbox(folder);
}

/** Until the browser has all files of the newest build, as after a visit to it. */
const update = (page: Page) =>
  page.evaluate(async () => {
    const isThere = new Promise((done) => navigator.serviceWorker.addEventListener('controllerchange', done));
    await (await navigator.serviceWorker.ready).update();
    await isThere;
  });

journey('an open page outlasts releases, and half a release keeps nobody out', async ({ page, app }) => {
  const filters = page.getByRole('button', { name: 'Filters' });
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await filters.waitFor();
  await page.waitForFunction(() => navigator.serviceWorker.controller);

  for (const number of [1, 2]) {
    await build(app, number);
    await update(page);
  }
  await filters.click();
  await page.getByRole('dialog').getByText('Featured').waitFor();

  const file = join(app, 'index.html');
  await writeFile(file, (await readFile(file, 'utf8')).replace('assets/app-', 'assets/app-next-'));
  await page.reload();
  await filters.waitFor();
});
