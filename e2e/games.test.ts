// The first road: games from the back end to the screen, whatever happens to the back end, the time or another tab.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { journey, type Sandbox } from './journey';

const rows = (page: Page) => page.getByRole('listitem');

/** Others enter the first game of the list. */
function gainEntrants(sandbox: Sandbox, count: number) {
  const games = sandbox.world.seasons.get('motorsport/2026')?.games ?? [];
  const isForAll = (game: (typeof games)[number]) => !/team|country/.test(game.league_mapping_type ?? '');
  const open = games.filter(
    (game) => game.is_public && !game.is_started && game.max_entries === null && isForAll(game),
  );
  const most = Math.max(...open.map((game) => game.league_entrants_count));
  for (const game of open) if (game.league_entrants_count === most) game.league_entrants_count += count;
}

const inAMinute = (sandbox: Sandbox, seconds = 61) => sandbox.setClock(new Date(Date.now() + seconds * 1000));

journey('the list is there at once though the back end fails', async ({ page, sandbox }) => {
  await page.goto('/');
  await rows(page).first().waitFor();
  const seen = await rows(page).allInnerTexts();

  await sandbox.fail({ path: '/game/', status: 503 });
  await page.reload();
  await rows(page).first().waitFor();
  expect(await rows(page).allInnerTexts()).toEqual(seen);
  expect(await page.getByRole('alert').count()).toBe(0);
});

journey('a first visit without an answer says so, and tries again when asked', async ({ page, sandbox }) => {
  await sandbox.fail({ path: '/lobby/', status: 503, times: 1 });
  await page.goto('/');
  await page.getByRole('button', { name: 'Try again' }).click();
  await rows(page).first().waitFor();
});

journey('a row follows the back end once it is no longer fresh', async ({ page, sandbox }) => {
  await page.goto('/');
  await rows(page).first().waitFor();
  gainEntrants(sandbox, 90_000);
  await inAMinute(sandbox);
  await rows(page)
    .first()
    .getByText(/^9\d,\d+/)
    .waitFor();
});

journey('two tabs share the cache, and a killed one blocks nobody', async ({ page, browser, sandbox }) => {
  const second = await browser.newPage();
  await Promise.all([page.goto('/'), second.goto('/')]);
  await Promise.all([rows(page).first().waitFor(), rows(second).first().waitFor()]);

  // Only one of them gets an answer; the other shows it too.
  await second.route('**/game/**', (route) => route.abort());
  gainEntrants(sandbox, 90_000);
  await inAMinute(sandbox);
  for (const tab of [page, second])
    await rows(tab)
      .first()
      .getByText(/^9\d,\d+/)
      .waitFor();

  const killer = await browser.newCDPSession(second);
  killer.send('Page.crash').catch(() => undefined); // a dead page doesn't answer
  await second.waitForEvent('crash');
  gainEntrants(sandbox, 900_000);
  await inAMinute(sandbox, 200);
  await rows(page)
    .first()
    .getByText(/^99\d,\d+/)
    .waitFor();
});
