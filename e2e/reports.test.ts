// The standings of the championship, and the reports about each game period.
import { expect } from 'vitest';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';

// Compares what the page says before and after a choice, against the sandbox's data. Both journeys
// first let requests fail, then clear the faults and press the retry button, so the data they
// check has arrived by way of that recovery. Locators look their elements up again on each use, so
// `firstRow` and `cards` follow tables that are rendered anew. A text to compare with has to be
// read before the click that changes it.
journey('the standings can be official ones, about teams, or only about starred players', async ({ page, sandbox }) => {
  await sandbox.fail({ path: '/standings', status: 503 });
  await page.goto('/#/motorsport/2026/teams?period=6');
  await page.getByRole('button', { name: 'Overview' }).click();
  const sheet = page.getByRole('dialog');
  await sheet.getByRole('tab', { name: 'Standings' }).click();
  const retry = sheet.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  await sandbox.clearFaults();
  await retry.click();
  const firstRow = sheet.getByRole('row').nth(1);
  await firstRow.getByText('#01').waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);

  // Row 0 is the head, so `firstRow` is the leader. The official standings change the row's text
  // but keep its name, so the name is checked once the text has changed.
  const [name, fantasy] = [await firstRow.getByRole('rowheader').innerText(), await firstRow.innerText()];
  await sheet.getByText('Official').click();
  await expect.poll(() => firstRow.innerText()).not.toBe(fantasy);
  expect(await firstRow.getByRole('rowheader').innerText()).toBe(name);

  await sheet.getByText('Teams', { exact: true }).click();
  await expect.poll(() => firstRow.getByRole('rowheader').innerText()).not.toBe(name);
  expect(await sheet.getByRole('radio', { name: 'Official' }).isChecked()).toBe(true);

  // Row 3 is the third entry. With the others filtered out it moves up to row 1, and must still
  // say #03: the filter keeps the rank among all.
  await sheet
    .getByRole('row')
    .nth(3)
    .getByRole('button', { name: /^Follow/ })
    .click();
  await sheet.getByRole('button', { name: 'Only starred players' }).click();
  await expect.poll(() => firstRow.innerText()).toContain('#03');
});

journey('reports are about the chosen game period and position, and open players', async ({ page, sandbox }) => {
  await page.setViewportSize({ width: 1300, height: 900 });
  // Spent after one request. A 404 is shown as missing data, while the 500 below lasts until
  // `clearFaults` and leads to a retry button.
  await sandbox.fail({ path: '/gameweek_summaries', status: 404, times: 1 });
  await sandbox.fail({ path: '/players', status: 500 }); // reports need the players' names
  await page.goto('/#/motorsport/2026/leaderboards?period=5');
  await page.getByRole('heading', { name: 'No data currently available' }).waitFor();

  await page.goto('/#/motorsport/2026/gameplay?period=5');
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  await sandbox.clearFaults();
  await retry.click();
  const cards = page.locator('section:has(> header h2)');
  await cards.nth(2).getByRole('row').first().waitFor();
  // Cards in one line have the same top: tops of 100, 100 and 500 give [true, false], so two cards
  // stand side by side and the third wraps.
  const sharedRows = async () => {
    const tops = await cards.evaluateAll((all) => all.slice(0, 3).map((card) => card.getBoundingClientRect().top));
    return [tops[0] === tops[1], tops[1] === tops[2]];
  };
  await expect.poll(sharedRows).toEqual([true, false]);
  expect(await accessibilityFaults(page)).toEqual([]);

  const lowerRows = cards
    .filter({ has: page.getByRole('heading', { name: 'Most Mega Driver Plays' }) })
    .getByRole('row');
  const renderedBelow = await lowerRows.count();
  const setDisplayOfFirst = (display: string) =>
    cards.evaluateAll((all, value) => {
      for (const card of all.slice(0, 6)) (card as HTMLElement).style.display = value;
    }, display);
  await setDisplayOfFirst('none'); // a table that comes into view without scrolling is rendered, too
  await expect.poll(() => lowerRows.count()).toBeGreaterThan(renderedBelow);
  await setDisplayOfFirst('');

  const best = cards.filter({ has: page.getByRole('heading', { name: 'Highest Scoring' }) });
  const names = () => best.getByRole('rowheader').allInnerTexts();
  const allNames = await names();
  await best.getByRole('button', { name: 'All Positions' }).click();
  await page.getByText('Teams', { exact: true }).last().click();
  await expect.poll(names).not.toEqual(allNames);
  const [first = ''] = await names();
  // Takes the number at the end of the row: a text that ends in 87.5 gives "87.5", and the dialog
  // must then show "87.5 pts".
  const [points = ''] = (await best.getByRole('row').nth(1).innerText()).match(/[\d.]+$/) ?? [];
  await best.getByRole('button', { name: first }).click();
  const player = page.getByRole('dialog');
  await player.getByText(first).first().waitFor();
  await player.getByRole('tab', { name: 'Points' }).click();
  await player.getByText(`${points} pts`, { exact: true }).waitFor(); // of the same game period
});
