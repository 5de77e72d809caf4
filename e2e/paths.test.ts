// A build whose pages have paths as their addresses, instead of a "#" and a path.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { vi } from 'vitest';
import { buildForSandbox } from '../scripts/build-sandbox.mjs';
import { journey, waitForServiceWorker } from './journey';

// biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
journey.override('app', async ({}, { onCleanup }) => {
  const folder = await mkdtemp(join(tmpdir(), 'paths-'));
  onCleanup(() => rm(folder, { recursive: true, force: true }));
  vi.stubEnv('NODE_ENV', 'production');
  vi.stubEnv('VITE_SETTINGS', '{"urlStrategy":"path"}');
  await buildForSandbox(folder);
  return folder;
});

journey('a reload opens the same page, with a network and without', async ({ page, browser }) => {
  const heading = page.getByRole('heading', { name: 'My Games' });
  await page.goto('/motorsport/2026/my-games/all/upcoming');
  await heading.waitFor();
  await page.reload();
  await heading.waitFor();
  await waitForServiceWorker(page);
  await browser.setOffline(true);
  await page.reload();
  await heading.waitFor();
});
