// What a newcomer is told, and when.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { PASSWORD } from '../sandbox/seed/accounts';
import { journey, visitor } from './journey';
import { pickerView } from './picker-view';
import { seriousFindings } from './serious-findings';

journey.override({ isNewcomer: true });

const tour = (page: Page, name: string) => page.getByRole('dialog', { name });
const teamsTour = (page: Page) => tour(page, 'Learn the basics');

/** Longer than the tour of the teams waits before it opens. */
const untilItWouldBeOpen = (page: Page) => page.waitForTimeout(3000);

journey('who makes a first team hears once how it goes, but not in the middle of a pick', async ({ page, sandbox }) => {
  const { place, dialog } = pickerView(page);
  for (const season of sandbox.world.seasons.values()) season.pickedTeams = [];
  const create = (competition: string, slot = 1) =>
    page.goto(`/#/${competition}/2026/teams/team/${slot}/create`).then(() => place(1).waitFor());

  await sandbox.fail({ path: '/user_settings', delayMs: 3000, times: 1 }); // without them no tour opens, however slow the test is
  await create('motorsport');
  await place(1).click();
  await page.waitForTimeout(3000);
  await untilItWouldBeOpen(page);
  expect(await teamsTour(page).count()).toBe(0);
  await dialog.getByRole('button', { name: 'Close' }).click();

  await create('motorsport', 2);
  await untilItWouldBeOpen(page);
  expect(await dialog.count()).toBe(0);

  await create('motorsport');
  const dots = teamsTour(page).getByRole('tab');
  await dots.first().waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await teamsTour(page).getByRole('button', { name: 'Next' }).click();
  await dots.and(page.getByRole('tab', { name: 'Turbo Driver', selected: true })).waitFor();
  await dots.last().click();
  await teamsTour(page).getByRole('button', { name: 'Start Picking' }).click();
  await dialog.waitFor({ state: 'detached' });

  await page.reload();
  await place(1).waitFor();
  await untilItWouldBeOpen(page);
  expect(await dialog.count()).toBe(0);

  await create('zud');
  await teamsTour(page).getByText('Turbo Rider').first().waitFor();
});

journey(
  'the tour of the portfolio is closed by "back", and not shown on another device',
  async ({ page, sandbox, program }) => {
    const about = 'Get started with Portfolio';
    const openPortfolio = async (device: Page) => {
      await device.getByRole('link', { name: 'Portfolio' }).click();
      await device.getByText('14 results').waitFor();
    };
    await page.goto('/#/motorsport/2026/lobby');
    await openPortfolio(page);
    await tour(page, about).waitFor();
    await page.goBack();
    await tour(page, about).waitFor({ state: 'detached' });
    expect(page.url()).toContain('/portfolio');
    await page.getByRole('button', { name: about }).click();
    await tour(page, about).waitFor();
    await page.goto('about:blank');

    const browser = await program.newContext({ ...visitor, baseURL: sandbox.url });
    const other = await browser.newPage();
    await other.goto('/');
    await other.getByLabel('Email').fill('driver@example.com');
    await other.getByLabel('Password', { exact: true }).fill(PASSWORD);
    await other.keyboard.press('Enter');
    await openPortfolio(other);
    await untilItWouldBeOpen(other);
    expect(await tour(other, about).count()).toBe(0);
    await browser.close();
  },
);
