// Replacing a driver in several teams at once, also if some can't be saved.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';
import { pickElsewhere, pickerView } from './picker-view';

const [OUT, INTO] = [
  { id: 8, name: 'N. Castlebrook' },
  { id: 10, name: 'A. Lehtovaara' },
] as const;

const swapView = (page: Page) => {
  const { button, dialog } = pickerView(page);
  const choose = async (place: number, name: string) => {
    await button(new RegExp(`^${place}, .*: empty$`)).click();
    await button(`Swap ${name}`).click();
    // Waits until the place no longer ends in "empty": the lookbehind rules out "1, Player:
    // empty". Otherwise the next choice could begin before this one has landed.
    await button(new RegExp(`^${place}, .*(?<!empty)$`)).waitFor();
  };
  return {
    dialog,
    swap: button('Swap'),
    async open() {
      await page.goto('/#/motorsport/2026/portfolio');
      await page.goto('/#/motorsport/2026/portfolio/quick-swap');
      await choose(1, OUT.name);
      await choose(2, INTO.name);
    },
  };
};

/**
 * Counts requests, not successes: a PUT that was answered with an error is included.
 */
const saves = async (sandbox: Sandbox) =>
  (await sandbox.requests()).filter(({ method, path }) => method === 'PUT' && path.includes('picked_teams')).length;

journey(
  'a swap saves each of three teams by itself, and a retry sends only the one that failed',
  async ({ page, sandbox }) => {
    // Gives the third team the driver who goes out, so that the swap concerns three teams. It has
    // to happen before the page loads them.
    pickElsewhere(sandbox, 3, [OUT.id]);
    const { open, swap, dialog } = swapView(page);
    await open();
    expect(await accessibilityFaults(page)).toEqual([]);
    const news = page.getByRole('status');
    await news.getByText('is currently your Turbo Driver on your team TE3, so Aino Lehtovaara will be').waitFor();
    await sandbox.fail({ path: '120006', method: 'PUT', status: 500, times: 1 }); // the id of "Second Wind"
    // A double click must not save twice: three teams, three PUTs. The retry adds one for the team
    // that failed, which makes 4 in the end.
    await swap.dblclick();
    await dialog.getByText('Not every team was changed').waitFor();
    expect(await dialog.textContent()).toMatch(
      /Dana Dynamics: swapped\s+Second Wind: not swapped. Try again in a moment.\s+Third Time: swapped/,
    );
    expect(await saves(sandbox)).toBe(3);
    await dialog.getByRole('button', { name: 'Try again' }).click();
    await page.getByText('Swapping done successfully.').waitFor();
    expect(await saves(sandbox)).toBe(4);
    await page.waitForURL(/portfolio$/);

    const { place, budget, open: openTeam } = pickerView(page);
    await openTeam('1/edit');
    // Both locators have to match the same button. The name ends with the price here, so he isn't
    // the Turbo Driver in this team, while in the third he takes over that role.
    await place(2)
      .and(page.getByRole('button', { name: /Aino Lehtovaara, \$17.5M$/ }))
      .waitFor();
    expect(await budget.textContent()).toBe('$10.3M');
    await openTeam('3/edit');
    await page.getByRole('button', { name: /Aino Lehtovaara, \$17.5M, Turbo Driver$/ }).waitFor();
  },
);

journey(
  'after a failed swap, both players stay chosen, and a retry overwrites no changes of another device',
  async ({ page, sandbox }) => {
    const { open, swap, dialog } = swapView(page);
    await open();
    await sandbox.fail({ path: 'picked_teams', drop: true });
    await swap.click();
    await dialog.getByText('Second Wind: not swapped. Check your connection').waitFor();
    await dialog.getByRole('button', { name: 'Close' }).click();
    await sandbox.clearFaults();

    // The second team now has both players, a change that the open page doesn't know of. Swap is
    // then pressed without choosing anyone again, so the choice must have outlived the failure.
    pickElsewhere(sandbox, 2, [INTO.id, OUT.id]);
    await swap.click();
    await dialog.getByText('Second Wind: not swapped. It has been changed elsewhere.').waitFor();
    expect(await saves(sandbox)).toBe(1);

    pickElsewhere(sandbox, 2, [INTO.id]); // as if its save had arrived, and only the answer was lost
    await dialog.getByRole('button', { name: 'Try again' }).click();
    await page.getByText('Swapping done successfully.').waitFor();
    // The count hasn't moved: the new player is already in the team and the old one isn't, so the
    // retry succeeds without another PUT.
    expect(await saves(sandbox)).toBe(1);
  },
);

journey(
  'if no player is expensive enough, a link opens the teams; in a low window, "Swap" is in sight, the focus in the list',
  async ({ page }) => {
    const { button, dialog, place } = pickerView(page);
    await page.goto('/#/motorsport/2026/teams');
    await button('Quick Swap').click();
    await place(2).click();
    await button('Swap E. Marchetta').click();
    await place(1).click();
    await dialog.getByText('None of your players is expensive enough').waitFor();
    await dialog.getByRole('link', { name: 'Teams' }).click();
    await expect.poll(() => dialog.count()).toBe(0);

    await page.setViewportSize({ width: 780, height: 360 });
    await button('Quick Swap').click();
    await dialog.getByRole('img', { name: '1, Player: empty' }).waitFor();
    expect(await dialog.getByText(/^Add/).count()).toBe(0); // the list is beside the places
    const swap = await dialog.getByRole('button', { name: 'Swap', exact: true }).boundingBox();
    // `boundingBox` gives null if the button isn't shown, and the comparison then fails. Otherwise
    // the bottom edge, top plus height, has to lie within the window's 360 pixels.
    expect(swap && swap.y + swap.height).toBeLessThan(360);

    // Tells whether the search field of the section with this heading has the focus. After the
    // first driver is chosen, the focus must be in the list for the second place, and pressing the
    // first place moves it back.
    const isInList = (name: string) =>
      dialog
        .locator('section', { has: page.getByRole('heading', { name }) })
        .last()
        .getByRole('searchbox')
        .evaluate((field) => field === document.activeElement);
    await button(`Swap ${OUT.name}`).press('Enter');
    expect(await isInList('Available')).toBe(true);
    await dialog.getByRole('button', { name: /^1, / }).press('Enter');
    expect(await isInList('Your Players')).toBe(true);
  },
);

journey('a swap whose answer is lost succeeds, and the deadline closes open filters', async ({ page, sandbox }) => {
  const { open, swap, dialog } = swapView(page);
  await open();
  // The PUT is carried out and only its answer is lost. Unlike a request that doesn't arrive, this
  // has to end as a success without a retry by the user.
  await sandbox.fail({ path: '120006', method: 'PUT', drop: true, isAccepted: true }); // the id of "Second Wind"
  await swap.click();
  await page.getByText('Swapping done successfully.').waitFor();

  await page.getByRole('link', { name: 'Quick Swap' }).click();
  await page.getByRole('button', { name: '1, Player: empty' }).click();
  await dialog.getByRole('button', { name: 'Filters' }).click();
  await dialog.getByRole('slider', { name: /Start/ }).waitFor();
  // The clock counts in hours, so this is one second after the deadline. The filters must be open
  // before, or their absence would prove nothing.
  await sandbox.setClockAfterLock(1 / 3600);
  await page.getByText('The deadline has passed').waitFor();
  await expect.poll(() => dialog.count()).toBe(0);
});
