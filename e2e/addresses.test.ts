// Navigation by address: from the address bar, with "back", after a reload, and on a bad connection.
import { expect } from 'vitest';
import { journey } from './journey';

// Each journey goes to an address and then waits for the URL, a heading or a list item that shows
// which page has opened; a wait that runs out of time fails the journey. Faults are put in the way
// either in the browser, with page.route, or in the back end, with sandbox.fail. They are removed
// before the step that has to succeed.
journey('an address opens its page, an unknown one the lobby, and "back" the last page', async ({ page }) => {
  await page.goto('/');
  await page.waitForURL(/#\/motorsport\/2026\/lobby\/all$/);
  await page.getByRole('listitem').first().waitFor();

  await page.goto('/#/league/motorsport/2025/U1');
  await page.waitForURL('**/#/motorsport/2025/lobby/leagues/league/U1');
  await page.getByRole('heading', { name: 'Game' }).waitFor();

  await page.goto('/#/motorsport/2025/no/such/page');
  await page.waitForURL('**/#/motorsport/2026/lobby/all'); // not the season of the last page
  await page.reload();
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();

  // Works only if the lobby's address has replaced the unknown one in the history. Otherwise
  // "back" would reach the unknown address and be sent to the lobby again.
  await page.goBack();
  await page.getByRole('heading', { name: 'Game' }).waitFor();
  await page.goBack();
  await page.getByRole('listitem').first().waitFor();
  await page.waitForFunction(() => document.title.startsWith('Lobby'));
});

journey('a page that is loading has its title, and "back" leaves it', async ({ page }) => {
  await page.goto('/#/motorsport/2026/lobby/all');
  const card = page.getByRole('article').first().getByRole('link');
  await card.waitFor();
  await page.route(/assets\/.*\.js/, () => {}); // no answer, as in a tunnel
  await card.click();
  await page.getByRole('heading', { level: 1, name: /^(League|Contest)$/ }).waitFor();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('heading', { level: 1, name: 'Lobby' }).waitFor();
});

journey('a page whose script fails to load offers a retry', async ({ page }) => {
  const lobbyScript = /assets\/lobby.*\.js/;
  await page.route(lobbyScript, (route) => route.abort());
  await page.goto('/');
  await page.getByRole('alert').waitFor();
  // The route has to go before the click, or the retry would be aborted as well.
  await page.unroute(lobbyScript);
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('listitem').first().waitFor();
});

journey(
  'a page offers a retry if the part of the worker that reads its data fails to load',
  async ({ page, sandbox }) => {
    await sandbox.fail({ isFile: true, path: '/assets/later-data', isHeld: true, status: 503 });
    await page.goto('/#/motorsport/2026/teams/team/1/edit');
    const retry = page.getByRole('main').getByRole('button', { name: 'Try again' });
    // Each poll lets the held requests go, because the app repeats them and the repeats are held
    // in turn. The button appears once the app gives up.
    await expect.poll(() => sandbox.release().then(() => retry.count())).toBe(1);
    await retry.click(); // still there, since the app's own retries are held, too
    await sandbox.clearFaults();
    await sandbox.release();
    await page.getByRole('button', { name: 'Autofill' }).waitFor(); // needs all of the data
  },
);
