// The frame around every page, used with a thumb, a pointer or the keyboard.
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey, phone } from './journey';
import { button } from './steps';

/**
 * Walks through menus, header and focus at several window sizes, which decide whether the sections
 * are in a bar or a drawer. This table pairs the name of each link with its address after
 * `#/motorsport/2026/`; the phone and the desktop journey both go through it in order, and
 * `waitForPage` confirms each step. Lobby has to stay last, because the desktop journey reloads
 * after the loop and expects that title. Positions are measured in the viewport, so a sticky
 * element keeps its box while the page scrolls.
 */
const sections = [
  ['My Games', 'my-games/all/started'],
  ['Create Game', 'create-game'],
  ['Portfolio', 'portfolio'],
  ['Teams', 'teams'],
  ['Lineups', 'lineups'],
  ['Picks', 'picks'],
  ['Predictions', 'predictions'],
  ['Gameplay', 'gameplay'],
  ['Leaderboards', 'leaderboards'],
  ['Lobby', 'lobby/all'],
] as const;

/** Waits until the page is open, and its title has the focus. */
async function waitForPage(page: Page, address: string) {
  // Drops a query before comparing: `#/motorsport/2026/teams?period=6` counts as `teams`.
  await page.waitForURL((url) => url.hash.split('?')[0] === `#/motorsport/2026/${address}`);
  await expect.poll(() => page.evaluate(() => document.activeElement?.tagName)).toBe('H1');
}
const waitForTitle = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true }).waitFor();

journey('a phone reaches every section by its menus', async ({ page }) => {
  await page.goto('/');
  await waitForTitle(page, 'Lobby');
  expect(await accessibilityFaults(page)).toEqual([]);

  for (const [name, address] of sections) {
    await button(page, 'Menu').click();
    await page.getByRole('dialog').getByRole('link', { name, exact: true }).click();
    await waitForPage(page, address);
  }

  // The dialog of the last round may still be closing. The steps below use the bar, so it has to
  // be gone first.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const bar = page.getByRole('navigation', { name: 'Menu' });
  await bar.getByRole('link', { name: 'Portfolio' }).click();
  await waitForPage(page, 'portfolio');
  await bar.getByRole('button', { name: 'Formats' }).click();
  await page.getByRole('menuitem', { name: 'Lineups' }).click();
  await waitForPage(page, 'lineups');

  // The check at the start saw the page without the menu; this one sees it with the menu open.
  await button(page, 'Menu').click();
  expect(await accessibilityFaults(page)).toEqual([]);
  await button(page, 'Settings').click();
  await page.getByRole('menuitem', { name: 'Push Notifications' }).click();
  await waitForTitle(page, 'Push Notifications');
});

journey('a desktop reaches every section from the drawer by keyboard', async ({ page }) => {
  await page.setViewportSize(desktop);
  await page.goto('/');
  await waitForTitle(page, 'Lobby');
  expect(await accessibilityFaults(page)).toEqual([]);
  const menu = page.getByRole('navigation', { name: 'Menu' });
  for (const [name, address] of sections) {
    // Unlike the phone's dialog, the drawer stays after a link is used, so it needs no opening in
    // each round.
    await menu.getByRole('link', { name, exact: true }).focus();
    await page.keyboard.press('Enter');
    await waitForPage(page, address);
  }

  await page.keyboard.press('Tab');
  await page.reload();
  await waitForTitle(page, 'Lobby');
  // After a fresh load, the first Tab reaches a control that takes the focus past the menu,
  // straight to the main content.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('MAIN');
});

journey('a reload keeps the drawer as the user left it, and a narrow window has a bar instead', async ({ page }) => {
  // 768 and 767 are the two sides of the limit: at 768 pixels there is a drawer, at 767 the bar
  // with its own buttons.
  await page.setViewportSize({ ...desktop, width: 768 });
  await page.goto('/');
  await button(page, 'Show menu labels').click();
  await page.reload();
  // The button's name tells the state: "Hide" means that the labels are showing, so the choice has
  // outlived the reload.
  await button(page, 'Hide menu labels').waitFor();
  await page.getByRole('link', { name: 'Teams' }).click(); // the drawer covers the page, so it closes
  await button(page, 'Show menu labels').waitFor();

  await page.setViewportSize({ ...phone, width: 767 });
  await button(page, 'Menu').waitFor();
  await button(page, 'Formats').waitFor();
  // `count` doesn't wait, so it is read after the bar's buttons have shown that the layout has
  // changed.
  expect(await button(page, 'Show menu labels').count()).toBe(0);

  await page.setViewportSize({ ...desktop, width: 1440 }); // here it stands beside the page
  await button(page, 'Hide menu labels').click();
  await page.reload();
  await button(page, 'Show menu labels').waitFor();
});

journey(
  'on a phone in landscape, the sections are beside the page, and only its title stays in sight',
  async ({ page }) => {
    await page.setViewportSize({ width: 740, height: 360 });
    await page.goto('/#/motorsport/2026/leaderboards');
    const head = page.getByRole('columnheader').first();
    await page.getByRole('rowheader').nth(3).waitFor();
    const title = page.getByRole('heading', { level: 1 });
    const bar = await page.getByRole('navigation', { name: 'Menu' }).boundingBox();
    // The bar's right edge may touch the title's left edge but not pass it: a bar at 0 with a
    // width of 72 needs a title at 72 or further right.
    expect((bar?.x ?? 0) + (bar?.width ?? 0)).toBeLessThanOrEqual((await title.boundingBox())?.x ?? 0);

    const before = await title.boundingBox();
    await page.evaluate(() => scrollTo(0, 200));
    expect(await title.boundingBox()).toEqual(before);
    // The head of a table sticks right under the title, where the row with the game period has been.
    expect((await head.boundingBox())?.y).toBeGreaterThanOrEqual(48);
    // With the line above, the head must start from 48 up to, but not including, 70. If it had
    // scrolled away with the page it would be higher, and if it left a gap under the title, lower.
    expect((await head.boundingBox())?.y).toBeLessThan(70);

    // "Back" restores the scroll position, although the header's rows are out of sight there.
    await page.goto('/#/motorsport/2026/lobby/leagues');
    // A fourth article makes the page long enough to scroll by 150. The same wait after going back
    // is needed because a shorter page couldn't reach that position.
    await page.getByRole('article').nth(3).waitFor();
    await page.evaluate(() => scrollTo(0, 150));
    await page.getByRole('article').getByRole('link').first().click();
    await page.getByRole('tab').first().waitFor();
    await page.goBack();
    await page.getByRole('article').nth(3).waitFor();
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(150);
  },
);

journey(
  'the focus stays while a page loads, and the header never covers a focused control',
  async ({ page, sandbox }) => {
    await page.setViewportSize({ width: 360, height: 640 });
    const isFocused = (element: Locator) => element.evaluate((it) => it === document.activeElement);
    await sandbox.fail({ path: '/picked_teams', isHeld: true });
    await page.goto('/#/motorsport/2026/teams/team/1/edit');
    await button(page, 'Games').focus();
    // The fault goes first, so that a request made after the release isn't held as well.
    await sandbox.clearFaults();
    await sandbox.release();
    await button(page, 'Save').waitFor();
    // Compares the element itself. If loading had replaced the button, the focus would have fallen
    // back to the body.
    expect(await isFocused(button(page, 'Games'))).toBe(true);

    await button(page, 'Back').click();
    await waitForPage(page, 'teams');
    const card = page.getByRole('link', { name: 'Dana Dynamics' });
    await card.waitFor();
    // From the very bottom, focusing the card makes the browser scroll upwards, which is where a
    // sticky header could cover it.
    await page.evaluate(() => scrollTo(0, document.body.scrollHeight));
    await card.focus();
    const header = await page.getByRole('banner').boundingBox();
    // For a header of 56 pixels, 55.4 passes and 55 doesn't. Without a header box the limit is
    // NaN, which no position exceeds, so the check fails.
    expect((await card.boundingBox())?.y).toBeGreaterThan((header?.height ?? Number.NaN) - 1); // pages scroll by whole pixels

    const scrollTop = await page.evaluate(() => scrollY);
    expect(scrollTop).toBeGreaterThan(0);
    await button(page, 'Menu').focus(); // the menu button is always in sight
    expect(await page.evaluate(() => scrollY)).toBe(scrollTop);
  },
);

/**
 * Probes two points on the vertical middle line, 3 pixels inside the upper and lower edge: for a
 * control from 100 to 140 these are at 103 and 137. A bar on top of either point is found instead
 * of the control, and a point outside the window finds nothing; both give false.
 */
const isFullyVisible = (control: Locator) =>
  control.evaluate((element) => {
    const { x, top, bottom, width } = element.getBoundingClientRect();
    return [top + 3, bottom - 3].every((y) => element.contains(document.elementFromPoint(x + width / 2, y)));
  });

journey('a control that gets the focus scrolls fully into view, between all sticky bars', async ({ page }) => {
  const landscape = { width: 740, height: 360 };
  // The last value is where the control's top is put before it gets the focus: 30 and 60 lie near
  // the upper edge, and 50 less than the phone's height lies near the lower one, where the button
  // to save is. The locators are looked up later, so they can be made before their page is open.
  const cases = [
    ['tabs scroll away with the page', landscape, 'teams/team/1/edit', button(page, 'Games'), 30],
    ['the head of a table stays', landscape, 'gameplay', page.getByRole('rowheader').getByRole('button').nth(2), 60],
    [
      'the button to save stays',
      phone,
      'teams/team/1/edit',
      page.getByRole('button', { name: 'Total Value' }),
      phone.height - 50,
    ],
  ] as const;
  for (const [label, size, address, control, height] of cases) {
    await page.setViewportSize(size);
    await page.goto(`/#/motorsport/2026/${address}`);
    await control.waitFor();
    const isFullyVisibleThere = async () => {
      await control.evaluate((element, top) => {
        (element as HTMLElement).blur(); // a control that has the focus already wouldn't scroll into view
        // Moves the control to the wanted height: with its top at 400 and a goal of 30, the page
        // scrolls by 370. The focus call after it then has to bring the control out from under the
        // bar.
        scrollBy(0, element.getBoundingClientRect().top - top);
        element.focus();
      }, height);
      return isFullyVisible(control);
    };
    await expect.poll(isFullyVisibleThere, { message: label }).toBe(true); // once the page is long enough to scroll so far
  }

  // The window is so low that the entry has to scroll into view inside the menu.
  await page.setViewportSize({ width: 320, height: 256 });
  await page.goto('/#/motorsport/2026/lobby/all');
  await button(page, 'Menu').click();
  const entry = page.getByRole('dialog').getByRole('link', { name: 'Predictions' });
  await entry.focus();
  expect(await isFullyVisible(entry), 'a menu entry in a low window').toBe(true);
});

journey('"Back" on a subpage opens its parent page, even if the app was opened there', async ({ page }) => {
  await page.goto('/#/motorsport/2026/portfolio/quick-swap');
  await waitForTitle(page, 'Quick Swap');
  expect(await page.getByRole('navigation').count()).toBe(0); // the page uses the lower edge itself
  await button(page, 'Back').click();
  await waitForPage(page, 'portfolio');
});

journey(
  'choosing another competition opens the same page there, or instead of a team the list of teams',
  async ({ page }) => {
    await page.setViewportSize(desktop);
    const choose = async (name: string) => {
      await page.getByRole('button', { name: /^Competition/ }).click();
      await page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
    };
    await page.goto('/#/motorsport/2025/leaderboards?period=P1');
    await waitForTitle(page, 'Leaderboards');
    await choose('Two-Wheel Masters');
    // The pattern ends right after the page's name, so the period of the old competition must be
    // gone from the address. The season may differ.
    await page.waitForURL(/#\/zud\/\d+\/leaderboards$/);

    await page.goto('/#/zud/2026/teams/team/3/create');
    await button(page, 'Autofill').waitFor();
    await choose('Aurora Grand Series');
    await waitForPage(page, 'teams');
  },
);

journey(
  'a star adds a competition to the favourites, and is undone if the back end refuses it',
  async ({ page, sandbox }) => {
    await page.setViewportSize(desktop);
    await page.goto('/');
    await page.getByRole('button', { name: /^Competition/ }).click();
    const names = page.getByRole('dialog').getByRole('listitem');
    const star = button(page, 'Favourite: Two-Wheel Masters');
    // Refuses one request, so the second press of the same star further down is accepted.
    await sandbox.fail({ path: '/favourite_competitions', status: 500, times: 1 });
    await star.click();
    await page.getByText('This could not be saved.').waitFor();
    expect(await star.getAttribute('aria-pressed')).toBe('false');

    // This one is a favourite from the start, so pressing its star removes it and leaves none.
    await button(page, 'Favourite: Aurora Grand Series').press('Enter');
    await page.getByText('You have no favourite competitions').waitFor();
    await star.press('Enter');
    // The favourite moves to the top of the list, and its star must keep the focus through that
    // move.
    await expect.poll(() => names.allInnerTexts()).toEqual(['Two-Wheel Masters', 'Aurora Grand Series']);
    expect(await star.evaluate((element) => element === document.activeElement)).toBe(true);
  },
);
