// A player's card: opened from the list, from a team, and with outdated prices.
import { expect } from 'vitest';
import { desktop, journey } from './journey';
import { pickerView } from './picker-view';

journey(
  "a player's card has his price and points, and the list is at the same position after it closes",
  async ({ page }) => {
    const { open, button, dialog } = pickerView(page);
    await open('1/edit');
    await button('Players').click();
    const list = dialog.getByRole('grid', { name: 'Players' });
    const rows = list.getByRole('row');
    await rows.nth(12).scrollIntoViewIfNeeded();
    // Measured from the top of the window, so a list that scrolled even a little would give row 12
    // another value.
    const rowTop = async () => (await rows.nth(12).boundingBox())?.y;
    const before = await rowTop();

    for (const number of [12, 11]) {
      const name = rows.nth(number).getByRole('button').first();
      // The price is taken from the row before the card opens, for example "$18.4M". A row without
      // one gives "no price", which is then looked for in the card, so the wait below times out
      // instead of passing.
      const price = /\$[\d.]+M/.exec((await rows.nth(number).textContent()) ?? '')?.[0] ?? 'no price';
      await name.click();
      // The card is a second dialog on top of the list. This locator is resolved anew at each use,
      // so once the card has closed, it stands for the list, and the wait for a detached tab ends.
      const player = dialog.last();
      await player.getByRole('heading', { level: 2 }).waitFor();
      await player.getByText(price, { exact: true }).first().waitFor();
      await player.getByRole('tab', { name: 'Profile' }).press('ArrowRight');
      await player.getByRole('tabpanel', { name: 'Points' }).getByText('Season', { exact: true }).waitFor();
      await page.keyboard.press('Escape');
      await player.getByRole('tab').first().waitFor({ state: 'detached' });
      expect(await rowTop()).toBe(before);
      await expect.poll(() => name.evaluate((element) => element === document.activeElement)).toBe(true);
    }
  },
);

journey('a player who is not announced yet has no card, but the keyboard can move past him', async ({ page }) => {
  const { open, dialog } = pickerView(page);
  await page.setViewportSize(desktop);
  await open('3/create');
  const list = page.getByRole('grid', { name: 'Players' });
  const focused = list.locator('[role="row"]:focus-within [role="rowheader"]');
  await list.getByRole('rowheader').first().getByRole('button').focus();
  await page.keyboard.press('End');
  expect(await focused.textContent()).toContain('TBC');
  await page.keyboard.press('Enter');
  // Neither Enter nor a click may open a card here. `force` skips Playwright's check that the
  // element can be clicked, which could otherwise wait until it times out.
  await focused.getByText('TBC').click({ force: true });
  await page.keyboard.press('ArrowUp');
  expect(await focused.textContent()).not.toContain('TBC');
  expect(await dialog.count()).toBe(0);
  // The same key opens a card one row higher. So the missing dialog above is due to the player and
  // not to a list that ignores the keyboard.
  await page.keyboard.press('Enter');
  await dialog.getByRole('tab', { name: 'Profile' }).waitFor();
});

journey("a card over a past team lists the player's current teams, and in a lineup no sentiment", async ({ page }) => {
  const { place, dialog } = pickerView(page);
  const named = (name: string) => dialog.getByText(name, { exact: true });
  await page.goto('/#/motorsport/2026/teams/team/1/view?period=5');
  await place(1).click();
  await named('TE1').waitFor();
  expect(await named('Sentiment').count()).toBeGreaterThan(1);
  await page.setViewportSize({ width: 740, height: 360 });
  await expect.poll(async () => (await dialog.getByRole('tab', { name: 'Profile' }).boundingBox())?.y).toBeLessThan(20);

  await page.keyboard.press('Escape');
  await page.setViewportSize(desktop);
  await page.goto('/#/motorsport/2026/lineups/lineup/1/create');
  await page.getByRole('rowheader').first().getByRole('button').click();
  // A count doesn't wait. Without this heading, the two counts of 0 below would also hold for a
  // card that is still empty.
  await dialog.getByRole('heading', { name: 'Pricing', exact: true }).waitFor();
  expect(await named('Sentiment').count()).toBe(0);
  expect(await page.locator('[data-change]').count(), 'price changes, which only teams have').toBe(0);
});

journey('a card that opens with an outdated price changes to the current one', async ({ page, sandbox }) => {
  const { open, place, dialog } = pickerView(page);
  const price = dialog.getByText(/^\$[\d.]+M$/).first();
  await open('1/view?period=5');
  await place(1).click();
  const yesterday = await price.textContent();
  const { players } = sandbox.season;
  // The answer with the players is held back from here on, so after the reload the card has just
  // the price it knew before. Both the hold and the new prices must be in place before that
  // reload.
  await sandbox.fail({ path: '2026/players', isHeld: true });
  for (const one of players.flatMap(({ prices }) => prices)) one.price += 3;
  await page.reload();
  await place(1).click();
  expect(await price.textContent()).toBe(yesterday);
  await sandbox.clearFaults();
  await sandbox.release();
  await expect.poll(() => price.textContent()).not.toBe(yesterday);
});

journey(
  'tiles, budgets and filters use the current prices, even if the list was never opened',
  async ({ page, sandbox }) => {
    const { place, dialog, button, budget, autofill } = pickerView(page);
    const { players } = sandbox.season;
    await page.goto('/#/motorsport/2026/teams');
    const tile = page.getByRole('img', { name: /^1, / }).first();
    await expect.poll(() => tile.getAttribute('aria-label')).toContain('$18.4M');
    await page.goto('/#/motorsport/2026/lineups/lineup/1/create?slate=602');
    await place(1).click();
    await dialog.getByRole('button', { name: 'Add E. Marchetta' }).click();
    await page.keyboard.press('Escape');
    await expect.poll(() => budget.textContent()).toBe('$68.5M');

    // Changes what the back end answers from now on; the page learns of it through the reload. The
    // tile's $18.4M thus becomes $20.4M further down.
    for (const one of players.flatMap(({ prices }) => prices)) one.price += 2;
    await page.reload();
    await expect.poll(() => budget.textContent()).toBe('$66.3M');
    await autofill.click();
    await button('Create Lineup').click();
    await dialog.getByRole('button', { name: /^2, / }).click();
    await dialog.getByRole('button', { name: 'Create Lineup' }).click();
    await page.getByText('Your Lineup has been created.').waitFor();
    await page.goto('/#/motorsport/2026/teams');
    await expect.poll(() => tile.getAttribute('aria-label')).toContain('$20.4M');

    await page.setViewportSize(desktop);
    await page.goto('/#/motorsport/2026/lineups/lineup/1/edit?slate=602');
    await button('Filters').click();
    // End moves the lower limit up to the highest price, so the range shrinks to one value and one
    // result. Its $33.7m and the $66.3M that were left above add up to 100.
    await dialog.getByRole('slider', { name: /Start/ }).press('End');
    await dialog.getByRole('button', { name: 'Clear 1 Result' }).waitFor();
    await page.keyboard.press('Escape');
    await page.getByText('Price Range: $33.7m - $33.7m').waitFor();
  },
);

journey('a star whose answer is lost shows the state of the back end', async ({ page, sandbox }) => {
  const { open, button, dialog } = pickerView(page);
  await open('1/edit');
  await button('Players').click();
  await dialog.getByRole('rowheader').filter({ hasText: 'Okkerse' }).getByRole('button').click();
  // Matches only while the star is on. `detached` below therefore means that the button is no
  // longer pressed, not that it has left the page.
  const star = dialog.last().getByRole('button', { name: /Okkerse/, pressed: true });
  await star.waitFor();
  // The back end carries out the deletion, but its answer is dropped. The app reports a failure,
  // yet the star has to go off, since the player is no longer starred in the back end.
  await sandbox.fail({ path: 'starred_players', method: 'DELETE', drop: true, isAccepted: true });
  await star.click();
  await page.getByText('This could not be saved').waitFor();
  await star.waitFor({ state: 'detached' });
});
