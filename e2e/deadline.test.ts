// Saves whose answers get lost, and open pages, at the deadline.
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { journey } from './journey';
import { pickerView, replace } from './picker-view';

/**
 * The journeys prepare a change, arrange how the back end answers, and then let passDeadline move
 * the sandbox's clock beyond the lock. For lost answers the order matters: loseAnswers comes
 * before the save, and clearFaults only after the deadline, or the app could learn the result, or
 * send the team again, while changes are still allowed. What remains for the app is to compare its
 * own picks with the team that the back end returns. The later journeys have a question, a sheet
 * or an unsaved lineup open when the deadline passes.
 */
const passDeadline = (sandbox: Sandbox) => sandbox.setClockAfterLock(1);

/** From now on, the back end saves teams, but the app gets neither the answers nor the teams. */
async function loseAnswers(sandbox: Sandbox) {
  for (const method of ['PUT', 'POST'])
    await sandbox.fail({ path: '/picked_teams', method, drop: true, isAccepted: true });
  // If the team could be read, the app would see that the save has arrived, and would not report a
  // failure.
  await sandbox.fail({ path: '/picked_teams', method: 'GET', isHeld: true });
}

journey('a team that was saved without an answer is not sent again after the deadline', async ({ page, sandbox }) => {
  const { open, save, dialog } = pickerView(page);
  const saves = async () => (await sandbox.requests()).filter(({ method }) => method === 'PUT').length;
  await open('1/edit');
  await replace(page, 4);
  await loseAnswers(sandbox);
  await save.click();
  await dialog.getByText('Your Team has not been saved').waitFor();
  // Counted only now, since the browser may have repeated the unanswered request by itself. The
  // retry must not add to this number, whatever it is.
  const savesBefore = await saves();
  await passDeadline(sandbox);
  await sandbox.clearFaults();
  await dialog.getByRole('button', { name: 'Try again' }).click();
  await page.getByText('Your Team has been saved.').waitFor();
  expect(await saves()).toBe(savesBefore);
});

journey('a save that has arrived succeeds, even if its answer is lost or is an error', async ({ page, sandbox }) => {
  const { open, place, save } = pickerView(page);
  // Browsers repeat an unanswered request by themselves. This is the answer to the second one.
  const closed = { status: 422, body: { errors: [{ title: 'The game period is closed' }] } };
  // In both cases the back end stores the team. The first answer never arrives, and the second
  // claims that the period is closed, so the app can't go by the answer alone.
  for (const [fault, prepare] of [
    [{ drop: true }, () => place(4).waitFor()], // a save without a change
    [closed, () => replace(page, 4)],
  ] as const) {
    await open('1/edit');
    await prepare();
    await sandbox.fail({ path: '/picked_teams', method: 'PUT', isAccepted: true, ...fault });
    await save.click();
    await page.getByRole('heading', { name: 'Teams' }).waitFor();
    await page.getByText('Your Team has been saved.').waitFor();
    // Without this, the fault of the first round would still apply in the second.
    await sandbox.clearFaults();
  }
});

journey(
  'a save whose answer was lost is confirmed when the team is reopened after the deadline',
  async ({ page, sandbox }) => {
    const { open, save, dialog } = pickerView(page);
    // Has to be registered before the app is left for the clock page, because that navigation
    // waits for the answer.
    page.on('dialog', (question) => question.accept()); // whether to leave the page
    await open('1/edit');
    await replace(page, 4);
    await loseAnswers(sandbox);
    await save.click();
    await dialog.getByText('Your Team has not been saved').waitFor();
    // Leaving the app drops what it holds in memory, so the later confirmation has to rest on what
    // it has stored.
    await page.goto('/sandbox/clock');
    await passDeadline(sandbox);
    await sandbox.clearFaults();
    await sandbox.fail({ path: '/picked_teams', method: 'GET', delayMs: 3000 }); // the page has to wait for the team
    // Runs before the scripts of each page that loads from now on, so it has to be added before
    // the team is opened again.
    await page.addInitScript(() => {
      // The original is kept, as the replacement calls it, and is bound because it fails without
      // its lock manager.
      const query = navigator.locks.query.bind(navigator.locks);
      const pause = () => new Promise((done) => setTimeout(done, 1000)); // a slow phone notices the deadline before it restores the picks
      navigator.locks.query = () => pause().then(query);
    });
    await open('1/edit?period=6');
    await page.getByText('Your Team has been saved.').waitFor();
  },
);

journey('a new team that is confirmed after the deadline is selected to enter its game', async ({ page, sandbox }) => {
  const { autofill, button, dialog } = pickerView(page);
  const inSheet = (name: RegExp | string) => dialog.last().getByRole('button', { name });
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await button('Enter Thunder Grid Crew').first().click();
  await inSheet('Create Team 3').click();
  await autofill.click();
  await button('Create Team').click();
  await inSheet(/^1, /).click({ position: { x: 8, y: 8 } });
  await loseAnswers(sandbox);
  await inSheet('Create Team').click();
  await dialog.getByText('Your Team has not been saved').waitFor();
  // Only the message is closed, and no retry is pressed: the app has to confirm the team by itself
  // once the back end answers again.
  await inSheet('Close').click();
  await passDeadline(sandbox);
  await sandbox.clearFaults();
  await page.getByText('Your Team has been saved.').waitFor();
  await dialog.getByRole('heading', { name: 'Enter' }).waitFor();
  await button('Team 3').and(page.locator('[aria-pressed=true]')).waitFor();
});

journey(
  'at the deadline, the question about unsaved picks closes, and the next page opens',
  async ({ page, sandbox }) => {
    const { open, button, dialog } = pickerView(page);
    await open('1/edit');
    await button(/^Remove /)
      .first()
      .click();
    // Changes only the part of the address after "#", so the app stays loaded and can ask its
    // question in a dialog of its own.
    await page.evaluate(() => location.assign('#/motorsport/2026/portfolio'));
    await dialog.getByText('Your Team has not been saved').waitFor();
    await passDeadline(sandbox);
    await dialog.getByText('The deadline has passed').waitFor();
    // The message must replace the question, not lie on top of it.
    await expect.poll(() => dialog.count()).toBe(1);
    await page.waitForURL(/portfolio/);
  },
);

journey('at the deadline, an open sheet closes, and the team becomes read-only', async ({ page, sandbox }) => {
  const { open, autofill, button, dialog } = pickerView(page);
  await open('3/create');
  await autofill.click();
  await button('Create Team').click();
  await dialog.getByText('Select Your Turbo Driver').waitFor();
  await passDeadline(sandbox);
  await dialog.getByText('The deadline has passed').waitFor();
  await expect.poll(() => dialog.count()).toBe(1);
  await page.waitForURL(/team\/3\/view/);
});

journey('when a day starts before its lineup is created, the message names the day', async ({ page, sandbox }) => {
  const { autofill, button, dialog } = pickerView(page);
  const day = sandbox.season.shortPeriods.find(({ state }) => state === 'default');
  await page.goto('/#/motorsport/2026/lineups/lineup/1/create');
  await autofill.click();
  await button('Create Lineup').waitFor();
  // The clock is given in hours after the lock, so this is one second after it.
  await sandbox.setClockAfterLock(1 / 3600);
  await dialog.getByText(`Teams can no longer be changed for ${day?.name}.`).waitFor();
  await dialog.getByRole('button', { name: 'Close' }).click();
  await page.getByText(`You have no lineup for ${day?.name}.`).waitFor();
});
