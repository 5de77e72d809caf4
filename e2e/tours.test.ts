// The tours for new users, and when they open.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';
import { pickerView } from './picker-view';

// Holds for every test below, as it stands at the top level.
journey.override({ isNewcomer: true });

const tour = (page: Page, name: string) => page.getByRole('dialog', { name });
const teamsTour = (page: Page) => tour(page, 'Learn the basics');

/** Longer than the tour of the teams waits before it opens. */
const waitPastTourDelay = (page: Page) => page.waitForTimeout(3000);

const forgetTeams = ({ world }: Sandbox) => {
  // Each season gets a new, empty list. This changes the back end only, so it has to come before
  // the page asks for the teams.
  for (const season of world.seasons.values()) season.pickedTeams = [];
};

/** Opens a new team for a user without teams. */
async function createTeam(page: Page, sandbox: Sandbox, address: string) {
  // The teams are removed again on each call, so that a second team in the same test still counts
  // as the first.
  forgetTeams(sandbox);
  await page.goto(`/#/${address}/create`);
  await pickerView(page).place(1).waitFor();
}

journey('the tour for a first team does not open during a pick, nor after one', async ({ page, sandbox }) => {
  const { place, dialog } = pickerView(page);
  await sandbox.fail({ path: '/user_settings', isHeld: true }); // no tour opens without them
  await createTeam(page, sandbox, 'motorsport/2026/teams/team/1');
  await place(1).click();
  await dialog.waitFor();
  await sandbox.clearFaults();
  // The settings arrive while the list of players is open, which is the moment when the tour could
  // wrongly come up over it.
  await sandbox.release();
  // A tour that opens late would go unnoticed if the count were taken at once.
  await waitPastTourDelay(page);
  expect(await teamsTour(page).count()).toBe(0);
  await dialog.getByRole('button', { name: 'Close' }).click();

  await createTeam(page, sandbox, 'motorsport/2026/teams/team/2');
  await waitPastTourDelay(page);
  expect(await dialog.count()).toBe(0);
});

journey('the tour for a first team opens once in each competition', async ({ page, sandbox }) => {
  const { place, dialog } = pickerView(page);
  await createTeam(page, sandbox, 'motorsport/2026/teams/team/1');
  const dots = teamsTour(page).getByRole('tab');
  await dots.first().waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);
  await teamsTour(page).getByRole('button', { name: 'Next' }).click();
  await page.getByRole('tab', { name: 'Turbo Driver', selected: true }).waitFor();
  // The dots are tabs that can be pressed, so the steps in between can be skipped. "Start Picking"
  // belongs to the last one.
  await dots.last().click();
  await teamsTour(page).getByRole('button', { name: 'Start Picking' }).click();
  await dialog.waitFor({ state: 'detached' });

  await page.reload();
  await place(1).waitFor();
  // The user still has no team here, so only the memory of the finished tour keeps it from opening
  // again.
  await waitPastTourDelay(page);
  expect(await dialog.count()).toBe(0);

  // The other competition has a tour of its own, with its own words, although the first one has
  // been seen.
  await createTeam(page, sandbox, 'zud/2026/teams/team/1');
  await teamsTour(page).getByText('Turbo Rider').first().waitFor();
});

journey(
  'a first team that is made to enter a game also has the tour, and is still open after it',
  async ({ page, sandbox }) => {
    const { place, dialog } = pickerView(page);
    forgetTeams(sandbox);
    await page.goto('/#/motorsport/2026/lobby/leagues');
    await page.getByRole('button', { name: 'Enter Thunder Grid Crew' }).first().click();
    await dialog.getByRole('button', { name: 'Create Team 1' }).click();
    await teamsTour(page).waitFor();
    await page.goBack();
    await teamsTour(page).waitFor({ state: 'detached' });
    // Works only if "back" closed the tour alone: the new team behind it is still open and can be
    // filled.
    await place(1).click();
  },
);

journey(
  'the tour of the portfolio is closed by "back", and the back end learns that it was seen',
  async ({ page, sandbox }) => {
    const portfolioTour = tour(page, 'Get started with Portfolio');
    await page.goto('/#/motorsport/2026/lobby');
    await page.getByRole('link', { name: 'Portfolio' }).click();
    await portfolioTour.waitFor();
    await page.goBack();
    await portfolioTour.waitFor({ state: 'detached' });
    // The step back was used up by the tour, so the address is still that of the portfolio.
    await expect.poll(() => page.url()).toContain('/portfolio');
    await page.getByRole('button', { name: 'Get started with Portfolio' }).click();
    await portfolioTour.waitFor();
    await page.evaluate(() => {
      // Defined on the document itself, it hides the browser's read-only value, which a script
      // cannot set directly. The event has to follow, as changing the value triggers none.
      Object.defineProperty(document, 'visibilityState', { value: 'hidden' }); // as when the user opens another app
      document.dispatchEvent(new Event('visibilitychange'));
    });
    // Looks at the back end and not at the page. The value is stored as the text "true".
    await expect
      .poll(() => sandbox.world.accountService.accounts[0]?.settings, { timeout: 5000 })
      .toMatchObject({ 'modal:portfolio_get_started': { value: 'true' } });
  },
);
