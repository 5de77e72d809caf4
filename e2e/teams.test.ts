// Looking after several teams between the races.
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';
import { pickElsewhere, pickerView } from './picker-view';

/** The names of the user's teams as the back end has them, by slot. */
const teamNames = ({ season }: Sandbox) => {
  // The back end's list also holds other users and other types of picks, which would otherwise end
  // up under the same slot numbers.
  const userTeams = season.pickedTeams.filter(
    ({ user_external_id, type }) => user_external_id === 'u1' && type === 'team',
  );
  // A slot that occurs twice would keep the name that comes last in the list.
  return Object.fromEntries(userTeams.map(({ slot, name }) => [slot, name]));
};

journey('a team is copied into the free slot, and each card leads to its team', async ({ page, sandbox }) => {
  const { button, dialog } = pickerView(page);
  const item = (name: string) => page.getByRole('menuitem', { name });
  const link = (name: string) => page.getByRole('link', { name, exact: true });
  const figures = () => page.getByRole('definition').allTextContents(); // the user's best team, and the top and average of all
  await page.goto('/#/motorsport/2026/teams?period=5');
  // The two addresses differ only after the hash, so the second navigation loads no new document
  // and the old figures can still be there for a moment. Polling waits for the change.
  await expect.poll(figures).toEqual(['TE2 8', '92.5', '28.1']);
  await page.goto('/#/motorsport/2026/teams');
  await expect.poll(figures).toEqual(['TE2 145', '431.5', '157.9']);
  await link('Create Team 3/3').waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);

  // Only the first attempt to save fails, so the copy that "Try again" makes goes through.
  await sandbox.fail({ path: '/picked_teams', method: 'POST', status: 500, times: 1 });
  await button('Options: Dana Dynamics').click();
  await item('Duplicate').click();
  await dialog.getByRole('button', { name: 'Try again' }).click();
  await link('Copy of Dana Dynamics').waitFor();
  // Read from the back end and not from the page. The link to the copy has appeared by now, so the
  // saving is over.
  expect(teamNames(sandbox)).toEqual({ 1: 'Dana Dynamics', 2: 'Second Wind', 3: 'Copy of Dana Dynamics' });

  await button('Options: Second Wind').press('Enter'); // a tap could miss it while the row of cards still scrolls
  await item('Rename').waitFor();
  // All three slots are taken now, so there is nowhere to copy to. "Rename" is awaited first
  // because a count would also be 0 before the menu opens.
  expect(await item('Duplicate').count()).toBe(0);
  await item('Activity').click();
  await page.waitForURL(/team\/2\/edit\?.*details=activity/);
  await page.goBack();

  await sandbox.setClockAfterLock(1);
  // The test does not reload the page after moving the clock. The card has to change from editing
  // to viewing by itself, which may take a while.
  await link('View Team').first().click({ timeout: 30_000 });
  await page.waitForURL(/team\/1\/view/);
});

journey(
  'before dynamic pricing launches, a countdown hides the teams for the second weekend',
  async ({ page, sandbox }) => {
    const { periods, season } = sandbox.season;
    const countdown = page.getByRole('timer');
    // 24 * 3_600_000 milliseconds are one day, so the clock stands a day after the end of the
    // first weekend.
    await sandbox.setClock(new Date(Date.parse(periods[0]?.ends_at ?? '') + 24 * 3_600_000));
    await page.goto('/#/motorsport/2026/teams');
    // On the page of the teams, the countdown comes up in a dialog when a team is to be edited.
    // The addresses opened below show it directly.
    await page.getByRole('link', { name: 'Edit Team' }).first().click();
    await page.getByRole('dialog').getByRole('timer').waitFor();
    await page.goto('/#/motorsport/2026/portfolio/quick-swap?period=2');
    await countdown.waitFor();
    await page.goto('/#/motorsport/2026/teams/team/1/edit?period=2');
    await countdown.waitFor();
    // One and a half seconds are left, so the countdown runs out while the page is open, and the
    // page has to react without a reload.
    await sandbox.setClock(new Date(Date.parse(season.dynamic_pricing_launch_date ?? '') - 1500));
    await page.getByText('Now Live!').waitFor();
    await page.goBack();
    await page.getByRole('button', { name: 'Save' }).waitFor();
  },
);

journey(
  'a team can be picked only for the next weekend, or for the weekend of a contest',
  async ({ page, browser, sandbox }) => {
    // Bound to the start of the label only, so that text after the short name of the period does
    // not matter.
    const selector = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
    // The same end of an address is used twice: under the teams, where period 9 is not accepted,
    // and under a contest, where it is.
    const editor = 'team/1/edit?period=9';
    const lastPeriod = sandbox.season.periods.at(-1);
    // Changed before the first page is opened, so that the app never sees this period as
    // announced. Asking for its lineups then leads to the next weekend instead.
    if (lastPeriod) lastPeriod.state = 'created'; // not announced yet
    await page.goto(`/#/motorsport/2026/lineups?period=${lastPeriod?.id}`);
    await selector('FJO').waitFor();
    await page.goto(`/#/motorsport/2026/teams/${editor}`);
    // Period 9 is in the address that was opened, and the app replaces it with 6, the next
    // weekend.
    await page.waitForURL(/teams\/team\/1\/edit\?period=6$/);
    await selector('FJO').click();
    await expect.poll(() => page.getByRole('menuitemradio').count()).toBe(7); // five results, the open one, "Overall"
    await page.goto(`/#/motorsport/2026/lobby/contests/contest/paper-podium-contest-42/${editor}`);
    await selector('BRA').waitFor();

    // Closed before the clock moves, so that no open page can fetch a newer calendar and put it
    // into the cache.
    await page.close();
    await sandbox.setClockAfterLock(1);
    // A held request gets no answer, which is different from an error: the page cannot know that
    // it failed, and has to decide by itself when to use its cache.
    await sandbox.fail({ path: '/game/', isHeld: true });
    const reopened = await browser.newPage(); // with an outdated calendar
    await reopened.goto('/#/motorsport/2026/teams?period=7');
    await reopened.getByRole('button', { name: /^FJO/ }).waitFor(); // the page doesn't wait for long
    await sandbox.clearFaults();
    await sandbox.release();
    // With the answer, the selector moves on from the cached weekend to the one that the address
    // asked for all along. The last check makes sure that period 7 was not replaced in between.
    await reopened.getByRole('button', { name: /^HOL/ }).waitFor();
    await reopened.getByRole('link', { name: 'Edit Team' }).first().waitFor();
    expect(reopened.url()).toMatch(/teams\?period=7$/);
  },
);

journey(
  'a copy made on the page of a game overwrites no team outside of the game, and a lost answer is no failure',
  async ({ page, sandbox }) => {
    const { button, dialog } = pickerView(page);
    // Browsers repeat an unanswered request by themselves. This is the answer to the second one.
    const slotTaken = { status: 422, body: { errors: [{ title: 'The slot is taken' }] } };
    // The back end stores the copy but answers with an error. The page must find out that the slot
    // is taken by its own copy, and report success.
    await sandbox.fail({ path: '/picked_teams', method: 'POST', isAccepted: true, ...slotTaken });
    // The new name is stored too, but here the connection ends without any answer.
    await sandbox.fail({ path: '/rename', method: 'PUT', drop: true, isAccepted: true });
    await page.goto('/#/motorsport/2026/my-games/leagues/started/league/royal-grid-crew-46');
    await page.getByRole('tab', { name: 'Teams' }).click();
    await button('Options: Dana Dynamics').click();
    await page.getByRole('menuitem', { name: 'Duplicate' }).click();
    await page.getByText('was successfully duplicated').waitFor();
    expect(teamNames(sandbox)).toEqual({ 1: 'Dana Dynamics', 2: 'Second Wind', 3: 'Copy of Dana Dynamics' });

    await button('Options: Dana Dynamics').click();
    await page.getByRole('menuitem', { name: 'Rename' }).click();
    await dialog.getByLabel('Name').fill('Late Brakers');
    await dialog.getByRole('button', { name: 'Save' }).click();
    // The button has to carry the new name and the focus at once. Renaming changes its label, so
    // looking for the old one, or drawing a new button, could lose the focus.
    await button('Options: Late Brakers').and(page.locator(':focus')).waitFor(); // although its menu has closed
  },
);

journey('a copy does not overwrite a team that another phone has made meanwhile', async ({ page, sandbox }) => {
  const { button, dialog } = pickerView(page);
  await page.goto('/#/motorsport/2026/teams');
  await button('Options: Dana Dynamics').click();
  // The menu is already open, so the page still takes slot 3 for free when the team appears there
  // behind its back.
  pickElsewhere(sandbox, 3, [9, 19]);
  // The page cannot learn about the other team by loading the list again either, so it has to give
  // up instead of overwriting slot 3.
  await sandbox.fail({ path: '/picked_teams', method: 'GET', status: 503 });
  await page.getByRole('menuitem', { name: 'Duplicate' }).click();
  await dialog.getByText('Your Team has not been saved').waitFor();
  // Only slot 3 matters here: it still has the name of the team from the other phone.
  expect(teamNames(sandbox)).toMatchObject({ 3: 'Third Time' });
});

journey(
  'during a race day, its lineups can be read, and those of the next day can be made',
  async ({ page, sandbox }) => {
    // The first two race days in this state, in the order of the list. The first is about to lock,
    // and the second is the one that lineups can be made for afterwards.
    const [today, tomorrow] = sandbox.season.shortPeriods.filter(({ state }) => state === 'default');
    // A moment before the lock, so that the selector still shows a countdown. The next change of
    // the clock puts it just past the lock while the page stays open.
    await sandbox.setClockAfterLock(-1 / 60);
    await page.goto('/#/motorsport/2026/lineups');
    const selector = page.getByRole('button', { name: today?.name });
    await selector.getByText(/^00:0/).waitFor();
    await sandbox.setClockAfterLock(1 / 3600);
    await selector.getByText('Live').waitFor(); // the open page doesn't change to the next day
    // Leaving the lineups and opening them anew lets the app choose the day again, and now it
    // chooses the next one.
    await page.goto('/#/motorsport/2026/lobby');
    await page.getByRole('heading', { name: 'Lobby' }).waitFor();
    await page.goto('/#/motorsport/2026/lineups');
    await page.getByRole('link', { name: /^Create Lineup/ }).waitFor();
    await page.getByRole('button', { name: tomorrow?.name }).click();
    await page.getByRole('menuitemradio', { name: today?.name }).click();
    // The day goes into the address as the slate, beside the period that it belongs to.
    await page.waitForURL(`**/lineups?period=*&slate=${today?.id}`);
    await page.getByRole('button', { name: today?.name }).waitFor();
  },
);

journey('a tap beside a sheet with an unsaved team, and "back", ask first', async ({ page }) => {
  const { button, dialog, autofill } = pickerView(page);
  // Wide enough to leave room beside the sheet. The tap at x = 4 and y = 400 below depends on it.
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/#/motorsport/2026/teams'); // for "back" to lead to
  await page.getByRole('link', { name: 'Create Team 3/3' }).waitFor();
  await page.goto('/#/motorsport/2026/create-game');
  for (const title of ['Game Type', 'Game Period', 'Game Structure']) {
    // The heading is awaited before each "Next", as the button looks the same in every step and a
    // quick second click could hit the step before.
    await page.getByRole('heading', { name: title, level: 2 }).waitFor();
    await button('Next').click();
  }
  await page.getByLabel('Name').fill('Night Riders');
  await page.keyboard.press('Enter');
  await button('Create Team 3/3').click();
  await autofill.click();
  const create = dialog.getByRole('button', { name: 'Create Team', exact: true });
  await create.waitFor();
  await page.waitForTimeout(400); // a sheet that has just opened ignores taps beside it
  // Both ways of leaving are functions, so each runs only in its turn. "Go Back" returns to the
  // sheet, which leaves it open for the next one.
  for (const leave of [() => page.mouse.click(4, 400), () => page.goBack()]) {
    await leave();
    await button('Go Back').click();
    await create.waitFor();
  }
  // Escape is a third way to leave. This time the team is given up, and the button to create it
  // has to be there again, in the same unfinished game.
  await page.keyboard.press('Escape');
  await button('Discard').click();
  await create.waitFor({ state: 'detached' });
  await button('Create Team 3/3').waitFor();
});

journey('the portfolio has all picked and starred players, and "back" restores its search', async ({ page }) => {
  const { dialog, place } = pickerView(page);
  await page.goto('/#/motorsport/2026/portfolio');
  await page.getByText('14 results').waitFor(); // 13 of the two teams, and one who is only starred
  await page.getByRole('searchbox').fill('okkerse');
  await page.getByText('1 result', { exact: true }).waitFor();
  await page.getByText('R. Okkerse').click();
  await dialog.getByRole('button', { name: 'Quick Swap' }).click();
  // Both locators must match the same element: the second place, with this player in it.
  await place(2)
    .and(page.getByRole('button', { name: /Okkerse/ }))
    .waitFor(); // a player of no team can only be swapped in
  await page.goBack();
  await page.getByText('1 result', { exact: true }).waitFor();
  expect(await page.getByRole('searchbox').inputValue()).toBe('okkerse');
  await page.getByRole('searchbox').fill('');
  await page.getByRole('button', { name: 'Sorted by Price' }).click();
  await page.getByRole('menuitemradio', { name: 'Sentiment' }).click();
  const sentiment = page.getByRole('img', { name: 'price increase' }).first();
  // An image that is not visible has no box, so the position is undefined and the check is tried
  // again. Below 240 pixels, the column chosen for sorting has moved to the left part of the
  // table.
  await expect.poll(async () => (await sentiment.boundingBox())?.x).toBeLessThan(240);
  await page.goto('/#/zud/2026/portfolio');
  await page.getByText('14 results').waitFor(); // the search doesn't apply to another competition
});

journey('pages that need the season offer a retry if it fails to load', async ({ page, sandbox }) => {
  // Without a number of times, the fault lasts through the whole loop, until it is cleared below.
  await sandbox.fail({ path: '/game/motorsport', status: 503 });
  const retry = page.getByRole('button', { name: 'Try again' });
  // Path and heading of each page. The lineups must stay last, as the retry after the loop is
  // pressed on that page and has to bring up its content.
  const pages = { portfolio: 'Portfolio', 'portfolio/quick-swap': 'Quick Swap', lineups: 'Lineups' };
  for (const [path, title] of Object.entries(pages)) {
    await page.goto(`/#/motorsport/2026/${path}`);
    await page.getByRole('heading', { name: title }).waitFor();
    await retry.waitFor();
  }
  await sandbox.clearFaults();
  await retry.click();
  await page.getByText('Create Lineup 1/3').waitFor();
});

journey('picks and predictions are pages of the web site', async ({ page, browser }) => {
  for (const name of ['picks', 'predictions']) {
    await page.goto(`/#/motorsport/2026/${name}`);
    await page.frameLocator('iframe').getByRole('heading', { name }).waitFor();
    // The main frame comes first in the list, so the last one is the embedded page. Its address
    // must end in "?iab".
    expect(page.frames().at(-1)?.url()).toMatch(new RegExp(`/${name}\\?iab$`));
  }
  await browser.setOffline(true);
  // The last page was the predictions, so this is a real change of page. It only changes the hash
  // and works offline, while the content of the frame does not.
  await page.goto('/#/motorsport/2026/picks');
  await page.getByText('This page needs an internet connection.').waitFor();
  await browser.setOffline(false);
  // Nothing is clicked or reloaded here: the page has to notice the connection and load the frame
  // by itself.
  await page.frameLocator('iframe').getByRole('heading', { name: 'picks' }).waitFor();
});
