// After a reload the page shows again what it showed, without waiting for its data worker.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { journey } from './journey';
import { games } from './lobby-view';
import { signOut } from './steps';

/** From the next load on, the data worker never answers. */
const silenceWorker = (page: Page) =>
  page.addInitScript(() => {
    window.Worker = class extends EventTarget {
      postMessage() {}
      terminate() {}
    } as unknown as typeof Worker;
  });

journey('games and scroll position are restored before the data worker has started', async ({ page }) => {
  await page.goto('/');
  await games(page).first().waitFor();
  await page.mouse.wheel(0, 300);
  await page.waitForFunction(() => scrollY === 300);
  await silenceWorker(page);
  await page.reload();
  await games(page).first().waitFor();
  await page.waitForFunction(() => scrollY === 300);
});

journey('a reload after a sign-out shows nothing of the user', async ({ page }) => {
  await page.goto('/');
  await games(page).first().waitFor();
  await page.reload(); // stores what the page shows
  await signOut(page);
  await silenceWorker(page);
  await page.reload();
  await page.getByRole('status', { name: 'Loading' }).waitFor();
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('lobby');
  expect(await games(page).count()).toBe(0);
});
