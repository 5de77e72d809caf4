// Getting around by address alone: from the address bar, with "back", after a reload, and on a bad line.
import { expect } from 'vitest';
import { journey } from './journey';

journey('addresses lead to their pages, and "back" to the last one', async ({ page }) => {
  await page.goto('/');
  await page.waitForURL(/#\/motorsport\/2026\/lobby\/all$/);
  await page.getByRole('listitem').first().waitFor();

  await page.goto('/#/league/motorsport/2025/U1');
  await page.waitForURL('**/#/motorsport/2025/lobby/leagues/league/U1');
  await page.getByRole('heading', { name: 'Game' }).waitFor();

  await page.goto('/#/motorsport/2025/no/such/page');
  await page.waitForURL('**/#/motorsport/2026/lobby/all'); // of today, whatever the user looked at last
  await page.reload();
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();

  await page.goBack();
  await page.getByRole('heading', { name: 'Game' }).waitFor();
  await page.goBack();
  await page.getByRole('listitem').first().waitFor();
  await page.waitForFunction(() => document.title.startsWith('Lobby'));
});

journey('a page on its way says which it is, and can be left', async ({ page }) => {
  await page.goto('/#/motorsport/2026/lobby/all');
  const card = page.getByRole('article').first().getByRole('link');
  await card.waitFor();
  await page.route(/assets\/.*\.js/, () => {}); // a tunnel
  await card.click();
  await page.getByRole('heading', { level: 1, name: /^(League|Contest)$/ }).waitFor();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('heading', { level: 1, name: 'Lobby' }).waitFor();
});

journey('a page whose part of the program fails to load offers to try again', async ({ page }) => {
  const part = /assets\/lobby.*\.js/;
  await page.route(part, (route) => route.abort());
  await page.goto('/');
  await page.getByRole('alert').waitFor();
  await page.unroute(part);
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('listitem').first().waitFor();
});

journey(
  'a page whose data wait for a part of the program says so, and has them at the next try',
  async ({ page, sandbox }) => {
    await sandbox.fail({ isFile: true, path: '/assets/later-data', isHeld: true, status: 503 });
    await page.goto('/#/motorsport/2026/teams/team/1/edit');
    const retry = page.getByRole('main').getByRole('button', { name: 'Try again' });
    await expect.poll(() => sandbox.release().then(() => retry.count())).toBe(1);
    await retry.click(); // it stays until then: what the app tries by itself is held, too
    await sandbox.clearFaults();
    await sandbox.release();
    await page.getByRole('button', { name: 'Autofill' }).waitFor(); // which takes all of them
  },
);
