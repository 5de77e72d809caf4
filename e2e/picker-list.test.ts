// The picker's list of players, and the tiles of the team.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey } from './journey';
import { pickerView } from './picker-view';

/**
 * Prefers the label to the text, as a screen reader does. Without either, the result is an empty
 * string, so a pattern simply doesn't match.
 */
const focused = (page: Page) =>
  page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent ?? '');

/** Presses a key until a control with this name has the focus. */
async function walkTo(page: Page, key: string, name: RegExp) {
  // Tests the focus before each press, so no key is pressed if the control already has it. After
  // 40 presses without success, the expectation fails and shows where the focus ended.
  for (let step = 0; step < 40 && !name.test(await focused(page)); step++) await page.keyboard.press(key);
  expect(await focused(page)).toMatch(name);
}

journey('a team can be filled by keyboard, and a screen reader hears each place and player', async ({ page }) => {
  const { open, place, empty, button, dialog } = pickerView(page);
  await open('3/create');
  await place(1).waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);
  await walkTo(page, 'Tab', /^1, Driver: empty/);
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', { name: /^Add / }).first().waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);

  await walkTo(page, 'Tab', /^E\. Marchetta/);
  await page.keyboard.press('End');
  await page.keyboard.press('ArrowRight');
  // The keys are the strings "0" to "6", one less than the number of the place to be filled.
  // Drivers are looked for upwards in the list and teams downwards.
  for (const [number, position] of Object.entries(['Driver', 'Driver', 'Driver', 'Driver', 'Driver', 'Team', 'Team'])) {
    await walkTo(page, position === 'Team' ? 'ArrowDown' : 'ArrowUp', /^Add /);
    // Removes the verb and a driver's initial: "Add E. Marchetta" becomes "Marchetta", while a
    // team's name, which has no initial, stays whole.
    const name = (await focused(page)).replace(/^Add (\w\. )?/, '');
    await page.keyboard.press('Enter');
    if (number === '6') break; // the list closes after the last pick
    // Waits until the pick is in its place, for example "1, Driver: " with the name and a price
    // for key "0". Only then may the next key be pressed.
    await dialog.getByText(new RegExp(`^${Number(number) + 1}, ${position}: .*${name}.*, \\$`)).waitFor();
    if (number === '4') await expect.poll(() => focused(page)).toMatch(/^Add \w+$/); // now the list has teams
  }
  await button('Create Team').waitFor();
  expect(await empty.count()).toBe(0);
  // The list has closed and taken the focused button with it, so the focus has to move to the
  // first place instead of getting lost.
  await expect.poll(() => focused(page)).toMatch(/^1, Driver: /);
  await walkTo(page, 'Tab', /^Remove /);
  await page.keyboard.press('Enter');
  await expect.poll(() => focused(page)).toMatch(/^1, Driver: empty/);
});

journey('players can be searched, filtered and sorted, and the list shows its filters', async ({ page, sandbox }) => {
  const { open, place, dialog, button } = pickerView(page);
  await page.setViewportSize(desktop);
  // Holds the file of the filter panel, so that the "Loading" state lasts long enough to be seen.
  await sandbox.fail({ isFile: true, path: '/assets/players-filter-panel', isHeld: true });
  await open('3/create');
  const results = page.getByRole('status').filter({ hasText: /results?$/ });
  const firstRow = page.getByRole('rowheader').first();
  await results.getByText('30 results').waitFor();
  await place(7).press('Enter');
  // The 30 players are 20 drivers and 10 teams. Place 7 takes a team, so only those 10 are listed.
  await results.getByText('10 results').waitFor();
  await expect.poll(() => focused(page)).toMatch(/^Add \w+$/); // a team, for place 7
  await page.keyboard.press('Escape');
  expect(await focused(page)).toMatch(/^7, Team: empty/);
  await page.keyboard.press('Enter'); // a second press lists all players again
  await results.getByText('30 results').waitFor();

  await button('Filters').click();
  await page.getByRole('dialog', { name: 'Filters' }).getByText('Loading').waitFor();
  // The fault is cleared before the release, so that later requests for the file aren't held as
  // well.
  await sandbox.clearFaults();
  await sandbox.release();
  await dialog.getByRole('slider', { name: /Start/ }).waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);
  await dialog.getByRole('slider', { name: /Start/ }).press('End');
  // One large step down from the top leaves a range instead of a single price. Its lower end
  // depends on the size of that step, so the chip's text is compared by a pattern, with $28.6m as
  // the fixed upper end.
  await dialog.getByRole('slider', { name: /Start/ }).press('PageDown');
  await dialog.getByRole('checkbox', { name: 'Velocta' }).check();
  await dialog.getByRole('button', { name: /^Clear \d Results$/ }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('searchbox').fill('march');
  await results.getByText('1 result').waitFor();
  const chips = page.getByRole('list', { name: 'Filters' }).getByRole('button');
  expect(await chips.allTextContents()).toEqual([
    'Clear Filters',
    '“march”',
    expect.stringMatching(/^Price Range: \$[\d.]+m - \$28\.6m$/),
    'Velocta Racing',
  ]);

  await chips.first().click();
  await results.getByText('30 results').waitFor();
  // The wheel scrolls what is under the pointer, so the pointer has to be over the list first.
  await firstRow.hover();
  await page.mouse.wheel(0, 900); // a new order has to start at the top
  // The locator looks for the first row anew each time. Another name there shows that the list has
  // dropped the rows scrolled out of sight.
  await expect.poll(() => firstRow.textContent()).not.toContain('Marchetta');
  await button('Sorted by Price').click();
  await page.getByRole('menuitemradio', { name: 'Team', exact: true }).click();
  await expect.poll(() => firstRow.textContent()).toContain('Brightwater');

  // From here on, requests for players fail, so the 30 results after the reload can come only from
  // the cache.
  await sandbox.fail({ path: '/players', drop: true });
  await page.reload();
  await results.getByText('30 results').waitFor();
  await page.getByRole('searchbox').fill('nobody');
  await page.getByText('No results found').waitFor(); // searching the cache needs no network
});

journey('in landscape, the list is beside the team, and the next place clears its search', async ({ page }) => {
  const { open, place, button, clearAll, autofill, save } = pickerView(page);
  await page.setViewportSize({ width: 780, height: 360 });
  await open('1/edit');
  await clearAll.click();
  expect(await focused(page)).toMatch(/^1, Driver: empty/);
  await page.keyboard.press('Enter');
  const search = page.getByRole('searchbox');
  const results = page.getByRole('status').filter({ hasText: /results?$/ });
  // Combined with `:focus`, the field can be filled only if opening the place has put the focus
  // there.
  await search.and(page.locator(':focus')).fill('march');
  await results.getByText('1 result').waitFor();
  await button(/^Add E\. Marchetta/).click();

  // Takes the focus away, so that the click on the icon has to bring it back.
  await search.blur();
  await search.locator('..').click({ position: { x: 22, y: 20 } }); // on the magnifying glass
  expect(await focused(page)).toBe('Type to search');
  expect(await place(1).textContent()).toContain('Marchetta');
  await place(2).click(); // the list was already about this place
  // 20 results are all drivers: the search for "march" no longer applies, although the place is of
  // the same kind as before.
  await results.getByText('20 results').waitFor();
  expect(await search.inputValue()).toBe('');

  await autofill.click();
  await save.waitFor();
  await expect.poll(() => focused(page)).toMatch(/^1, Driver: /);
  await page
    .getByRole('status')
    .getByText(/^-\d0 pts$/)
    .waitFor(); // the cost of so many changes
});

journey('with motorbikes, drivers are called riders, and tiles grow with the window', async ({ page }) => {
  const { place } = pickerView(page);
  const size = async () => {
    // Measures the parent of the button, which is the whole tile. If there is no box, both values
    // are undefined and the comparison fails.
    const box = await place(1).locator('..').boundingBox();
    return [box?.width, box?.height];
  };
  await page.setViewportSize({ width: 400, height: 800 });
  await page.goto('/#/zud/2026/teams/team/1/edit');
  await page.getByRole('button', { name: /^1, Rider: / }).waitFor();
  await page.getByRole('button', { name: /^MR\s*Mega Rider/ }).waitFor();
  expect(await size()).toEqual([73, 118]);
  await page.setViewportSize({ width: 576, height: 1000 });
  // Polls, because the layout follows the resize with a delay.
  await expect.poll(size).toEqual([90, 147]);
  await page.setViewportSize({ width: 768, height: 1000 });
  await place(1).waitFor();
  await page.getByRole('button', { name: 'Players', exact: true }).click();
  await page.getByRole('radio', { name: 'Riders' }).waitFor();
});
