// Measures a table with 5,000 rows, on a slow phone.
import { addResult, inTab, repeat, SLOW, scroll } from './measure.mjs';

const show = (page, order) => page.evaluate((wanted) => window.showPlayers(wanted), order);

/** Shows the table in a new tab, like a list that the user has just opened. */
const showFirst = (browser, url) =>
  inTab(browser, SLOW, async (page) => {
    await page.goto(`${url}/table.html`);
    await page.waitForFunction('window.showPlayers');
    await page.waitForTimeout(500);
    await page.evaluate(() => window.longestBlock());
    return show(page, 'points');
  });

export async function measureTable(browser, url) {
  addResult('table of 5,000 rows, slow phone', '200 ms', await repeat(7, () => showFirst(browser, url)));
  await inTab(browser, SLOW, async (page) => {
    await page.goto(`${url}/table.html`);
    await page.waitForFunction('window.showPlayers');
    await show(page, 'points');
    addResult('scroll the table', 'blocked 50 ms', await repeat(5, () => scroll(page)));
    const sorts = await repeat(5, async () => [await show(page, 'price'), await show(page, 'points')]);
    addResult('sort the table', 'blocked 50 ms', sorts.flat());
  });
}
