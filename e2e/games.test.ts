// Games in the lobby while the back end fails, the games change, or another tab crashes.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { journey } from './journey';
import { games, section } from './lobby-view';

const firstGame = (page: Page) => games(page).first();

/** Others enter the first game of the lobby. */
async function gainEntrants(page: Page, sandbox: Sandbox, count: number) {
  // The page decides which game comes first, so its name is read there and looked up in the
  // season's games.
  const name = await firstGame(page).getByRole('link').innerText();
  for (const game of sandbox.season.games) if (game.name === name) game.league_entrants_count += count;
}

/**
 * The seconds count from the real time, not from the last call, so calls don't add up: after 61, a
 * second call needs a higher number, such as 200.
 */
const advanceClock = (sandbox: Sandbox, seconds = 61) => sandbox.setClock(new Date(Date.now() + seconds * 1000));

journey('after a reload, the lobby has its games although the back end fails', async ({ page, sandbox }) => {
  const featured = games(section(page, 'Featured Contests')).first();
  await page.goto('/');
  await featured.waitFor();

  // The fault starts after the first visit, so the reloaded page must show what it stored then.
  await sandbox.fail({ path: '/game/', status: 503 });
  await page.reload();
  await featured.waitFor();
  expect(await page.getByRole('alert').count()).toBe(0);
});

journey('if games fail to load on a first visit, the lobby offers a retry', async ({ page, sandbox }) => {
  await sandbox.fail({ path: '/games', status: 503 });
  await page.goto('/');
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  // The fault must end before the press, or the retry would fail too.
  await sandbox.clearFaults();
  await retry.click();
  await games(page).first().waitFor();
});

journey('after a minute, an open lobby refetches its games', async ({ page, sandbox }) => {
  await page.goto('/');
  await firstGame(page).waitFor();
  await gainEntrants(page, sandbox, 90_000);
  await advanceClock(sandbox);
  // A game with 4,321 entrants now has 94,321, which fits the pattern.
  await firstGame(page)
    .getByText(/^9\d,\d+/)
    .waitFor();
});

journey('two tabs share the cache, and a crashed one blocks no other', async ({ page, browser, sandbox }) => {
  const second = await browser.newPage();
  await Promise.all([page.goto('/'), second.goto('/')]);
  await Promise.all([firstGame(page).waitFor(), firstGame(second).waitFor()]);

  // Only one of them gets an answer; the other shows it too.
  await second.route('**/game/**', (route) => route.abort());
  await gainEntrants(page, sandbox, 90_000);
  await advanceClock(sandbox);
  for (const tab of [page, second])
    await firstGame(tab)
      .getByText(/^9\d,\d+/)
      .waitFor();

  const cdpSession = await browser.newCDPSession(second);
  cdpSession.send('Page.crash').catch(() => undefined); // a dead page doesn't answer
  // The tab must be dead before the clock moves, or it could still do the refetch itself.
  await second.waitForEvent('crash');
  await gainEntrants(page, sandbox, 900_000);
  // This is 139 seconds after the last set time, so the games are due again. 94,321 entrants
  // become 994,321.
  await advanceClock(sandbox, 200);
  await firstGame(page)
    .getByText(/^99\d,\d+/)
    .waitFor();
});
