// Links to the game's web site, in menus, sheets and the texts of teams.
import type { BrowserContext, Page } from 'playwright-core';
import { expect } from 'vitest';
import { journey, phone } from './journey';
import { games, section } from './lobby-view';
import { button } from './steps';

/** The page that an entry opens in a new tab. */
async function pageBehind(browser: BrowserContext, entry: ReturnType<Page['getByRole']>) {
  // Listening starts before the click, because a tab that opens first would be missed.
  const [opened] = await Promise.all([browser.waitForEvent('page'), entry.click()]);
  // A new tab can report a blank address at first, so its address is read only once it is on the
  // web site. The result is what follows "/site/", such as "support?iab".
  await opened.waitForURL(/\/site\//);
  const address = opened.url().split('/site/')[1];
  await opened.close();
  return address;
}

journey('each menu entry about the game opens its page of the web site', async ({ page, browser }) => {
  // The same label can lead to different pages: "Points Scoring" opens the general page from
  // "More", but the one for motorsport lineups from the lineups.
  const menus = [
    {
      at: 'teams',
      name: 'More',
      entries: [
        ['Subscriptions', 'subscriptions'],
        ['Game Rules', 'game-rules'],
        ['Points Scoring', 'points-scoring'],
        ['Dynamic Pricing', 'dynamic-pricing'],
        ['Kestrum', 'kestrum'],
        ['Booster Chips', 'booster-chips'],
        ['FAQ', 'frequently-asked-questions'],
        ['Support', 'support'],
        ['Privacy Policy', 'privacy-policy'],
        ['Terms & Conditions', 'terms-and-conditions'],
      ],
    },
    {
      at: 'lobby/all',
      name: 'Options',
      entries: [
        ['Lobby', 'lobby'],
        ['How to Play', 'how-to-play'],
        ['Game Rules', 'game-rules/motorsport'],
        ['Leagues', 'leagues'],
        ['Contests', 'contests'],
      ],
    },
    {
      at: 'lineups',
      name: 'Options',
      entries: [
        ['How to Play', 'how-to-play/lineups'],
        ['Boosters & Budget Guide', 'booster-chips'],
        ['Points Scoring', 'points-scoring/motorsport/lineups'],
        ['Game Rules', 'game-rules/motorsport'],
      ],
    },
  ] as const;
  for (const { at, name, entries } of menus) {
    await page.goto(`/#/motorsport/2026/${at}`);
    for (const [entry, address] of entries) {
      // "More" is an entry inside the main menu, which has to be opened first. "Options" is
      // directly on the page. Either way the menu is opened afresh for each entry.
      if (name === 'More') await button(page, 'Menu').click();
      await button(page, name).click();
      const menuItem = page.getByRole('menuitem', { name: entry });
      expect(await pageBehind(browser, menuItem)).toBe(`${address}?iab`);
    }
  }
});

journey("a game's page explains scoring and rules, also beside its leaderboard", async ({ page, browser, sandbox }) => {
  // A league that has not started yet; contests are left out because the address below is that of
  // a league.
  const game = sandbox.season.games.find((one) => !one.is_contest && !one.is_started);
  // Limited to the tab list named after the game, so that other tabs on the page don't change the
  // count.
  const tabs = page.getByRole('tablist', { name: game?.name }).getByRole('tab');
  await page.goto(`/#/motorsport/2026/lobby/leagues/league/${game?.slug}`);
  await page.getByRole('tab', { name: 'Scoring' }).click();
  await page.getByText('3x', { exact: true }).waitFor(); // as set for the season
  expect(await pageBehind(browser, button(page, 'Points Scoring'))).toBe('points-scoring/motorsport/teams?iab');
  // The two widths are one pixel apart, on either side of the point where the layout changes: five
  // tabs at 991, four at 992. The count is polled since the page redraws after the resize.
  await page.setViewportSize({ width: 991, height: 800 });
  await expect.poll(() => tabs.count()).toBe(5);
  await page.setViewportSize({ width: 992, height: 800 });
  await expect.poll(() => tabs.count()).toBe(4);
  await page.getByRole('tab', { name: 'Rules' }).click();
  expect(await pageBehind(browser, button(page, 'Game Rules'))).toBe('game-rules/motorsport?iab');
});

journey('the prizes of a game link to its terms, and the game can be entered from either', async ({ page }) => {
  const sheet = page.getByRole('dialog');
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await games(section(page, 'Prized Leagues')).first().getByRole('link').first().click();
  // The first round goes through the terms to the entry, the second directly from the prizes. Each
  // has to end without a sheet, because the next begins at the "Prizes" button of the page.
  for (const readsTerms of [true, false]) {
    await button(page, 'Prizes').click();
    if (readsTerms) {
      await sheet.getByRole('button', { name: 'Terms & Conditions' }).click();
      // The terms are a page of the web site in a frame, which locators of the outer page don't
      // look into.
      await page.frameLocator('iframe').getByRole('heading', { name: 'Terms and conditions' }).waitFor();
    }
    await sheet.getByRole('button', { name: 'Enter Now' }).last().click();
    await sheet.getByText('you want to enter into this game').waitFor();
    await sheet.getByRole('button', { name: 'Prizes' }).click();
    await sheet.getByRole('button', { name: 'Terms & Conditions' }).waitFor(); // the sheet for entering has the prizes, too
    // Two steps back are enough to close everything: the first returns from the prizes to the
    // entry, the second closes the sheet. So the entry has taken the place of the prizes it was
    // opened from. Each step waits for its effect before the next.
    await page.goBack();
    await sheet.getByRole('button', { name: 'Terms & Conditions' }).waitFor({ state: 'detached' });
    await page.goBack();
    await sheet.waitFor({ state: 'detached' });
  }
});

journey('the text of a team can not run scripts, and links only to web pages and mails', async ({ page, sandbox }) => {
  const { games: all, teams } = sandbox.season;
  const league = all.find((game) => game.league_mapping_type === 'team' && !game.is_finished);
  // The parameter is converted because ids are numbers. Without a league it becomes NaN, which
  // equals no id, so the error below covers a missing league as well as a missing team.
  const team = teams.find(({ id }) => id === Number(league?.league_mapping_type_param));
  if (!team) throw new Error('The sandbox has no league of a team');
  // Set before the page is opened, so that the app receives the changed team with its first load.
  team.show_marketing_modal = true;
  team.marketing_modal_text = `News?<script>document.title='run'</script>
    <a href="/privacy">1</a><a href="/#/terms?a=1#b">2</a><a href="https://example.com">3</a>
    <a href="mailto:a@example.com">4</a><a href="javascript:document.title='run'">5</a><a href="//example.com">6</a>
    <a href="${sandbox.url}/site/#/faq">7</a><a href="https://">8</a><img src="/logo.png"><dialog open>${'<br>All of it'.repeat(99)}</dialog>`;
  await page.goto('/');
  await button(page, 'Enter with Code').click();
  await page
    .getByRole('dialog')
    .getByLabel('Game code')
    .fill(league?.code ?? '');
  await page.keyboard.press('Enter');
  const text = page.getByRole('dialog').getByText('News?');
  await text.waitFor();
  const links = text.locator('a');
  // In the order of the link texts 1 to 8. Addresses within the site move under "/site", a hash
  // route becomes a path, and `iab` joins the query before the fragment: "/#/terms?a=1#b" ends as
  // "/site/terms?a=1&iab#b". Mail links stay as they are. A script, an address without a scheme
  // and one without a host lose their `href`, but the link's element remains.
  expect(await links.evaluateAll((all) => all.map((link) => link.getAttribute('href')))).toEqual([
    `${new URL(page.url()).origin}/site/privacy?iab`,
    `${new URL(page.url()).origin}/site/terms?a=1&iab#b`,
    'https://example.com?iab',
    'mailto:a@example.com',
    null,
    null,
    `${sandbox.url}/site/faq?iab`,
    null,
  ]);
  expect(await text.locator('img').getAttribute('src')).toBe(`${new URL(page.url()).origin}/site/logo.png`);
  expect(await text.locator('script, dialog').count()).toBe(0);
  // The text has 99 extra lines, so the button is within the phone's height only if the text
  // scrolls by itself. A missing button gives undefined, which fails the comparison too.
  expect((await button(page, 'Save').boundingBox())?.y).toBeLessThan(phone.height);
});
