// The first road: games from the back end to the screen, whatever happens to the back end, the time or another tab.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { journey, type Sandbox } from './journey';
import { games, namesOf, section } from './lobby-view';

const LEAGUES = '/#/motorsport/2026/lobby/leagues';

/** The first league of the section that is sorted by entrants. */
const mostPopular = (page: Page) => games(section(page, 'Popular Leagues')).first();

/** Others enter the most popular league. */
function gainEntrants(sandbox: Sandbox, count: number) {
  const all = sandbox.world.seasons.get('motorsport/2026')?.games ?? [];
  const isForAll = (game: (typeof all)[number]) => !/team|country/.test(game.league_mapping_type ?? '');
  const open = all.filter(
    (game) => game.is_public && !game.is_contest && !game.is_started && game.max_entries === null && isForAll(game),
  );
  const most = Math.max(...open.map((game) => game.league_entrants_count));
  for (const game of open) if (game.league_entrants_count === most) game.league_entrants_count += count;
}

const inAMinute = (sandbox: Sandbox, seconds = 61) => sandbox.setClock(new Date(Date.now() + seconds * 1000));

journey('the lobby is there at once though the back end fails', async ({ page, sandbox }) => {
  await page.goto('/');
  await games(section(page, 'Trending Contests')).first().waitFor();
  const seen = await namesOf(page);

  await sandbox.fail({ path: '/game/', status: 503 });
  await page.reload();
  await expect.poll(() => namesOf(page)).toEqual(expect.arrayContaining(seen)); // and others, as sections are added
  expect(await page.getByRole('alert').count()).toBe(0);
});

journey('a first visit without an answer says so, and tries again when asked', async ({ page, sandbox }) => {
  await sandbox.fail({ path: '/games', status: 503 });
  await page.goto('/');
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  await sandbox.mend();
  await retry.click();
  await games(page).first().waitFor();
});

journey('a game follows the back end once it is no longer fresh', async ({ page, sandbox }) => {
  await page.goto(LEAGUES);
  await mostPopular(page).waitFor();
  gainEntrants(sandbox, 90_000);
  await inAMinute(sandbox);
  await mostPopular(page)
    .getByText(/^9\d,\d+/)
    .waitFor();
});

journey('two tabs share the cache, and a killed one blocks nobody', async ({ page, browser, sandbox }) => {
  const second = await browser.newPage();
  await Promise.all([page.goto(LEAGUES), second.goto(LEAGUES)]);
  await Promise.all([mostPopular(page).waitFor(), mostPopular(second).waitFor()]);

  // Only one of them gets an answer; the other shows it too.
  await second.route('**/game/**', (route) => route.abort());
  gainEntrants(sandbox, 90_000);
  await inAMinute(sandbox);
  for (const tab of [page, second])
    await mostPopular(tab)
      .getByText(/^9\d,\d+/)
      .waitFor();

  const killer = await browser.newCDPSession(second);
  killer.send('Page.crash').catch(() => undefined); // a dead page doesn't answer
  await second.waitForEvent('crash');
  gainEntrants(sandbox, 900_000);
  await inAMinute(sandbox, 200);
  await mostPopular(page)
    .getByText(/^99\d,\d+/)
    .waitFor();
});
