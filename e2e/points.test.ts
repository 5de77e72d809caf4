// Why a team and its players have the points that they have.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { journey, type Sandbox } from './journey';
import { pickerView } from './picker-view';

/** So many hours after the teams of this weekend were locked. */
async function moveTo(sandbox: Sandbox, hours: number) {
  const season = sandbox.world.seasons.get('motorsport/2026');
  if (!season) throw new Error('The sandbox has no such season');
  season.season.live_stats_polling_interval_seconds = 1;
  await sandbox.setClock(new Date(Date.parse(season.periods[5]?.starts_at ?? '') + hours * 3_600_000));
}

/** The sum that is shown, and that of the rows beside it but for the last, which is of the season. */
const sums = (page: Page) =>
  page.evaluate(() => {
    const total = [...document.querySelectorAll('p')].find((text) => / pts$/.test(text.textContent));
    const rows = [...(total?.nextElementSibling?.querySelectorAll('dd') ?? [])].map((row) => Number(row.textContent));
    return [Number.parseFloat(total?.textContent ?? ''), rows.slice(0, -1).reduce((sum, points) => sum + points, 0)];
  });

journey('the points of a running team add up, and follow the race', async ({ page, sandbox }) => {
  await moveTo(sandbox, 3);
  await pickerView(page).open('1/view?period=6');
  await page.getByText('Qualifying', { exact: true }).waitFor();
  const [before, parts] = await sums(page);
  expect(parts).toBe(before);

  await moveTo(sandbox, 24.5);
  await expect.poll(async () => (await sums(page))[0]).not.toBe(before);
  await expect.poll(async () => new Set(await sums(page)).size).toBe(1);
});

journey('a chart that fails can be asked for again, with one request for both lines', async ({ page, sandbox }) => {
  const { open, place, dialog } = pickerView(page);
  await sandbox.fail({ path: '/sentiment_charts', status: 500, times: 1 });
  await open('1/edit');
  await place(1).click();
  await dialog.getByRole('button', { name: 'Try again' }).first().click();
  await dialog.getByRole('img', { name: 'Price, 3h' }).waitFor();
  await dialog.getByRole('img', { name: 'Sentiment, 3h' }).waitFor();
  const asked = (await sandbox.requests()).filter(({ path }) => path.endsWith('/sentiment_charts'));
  expect(asked).toHaveLength(2); // with the one that failed
});
