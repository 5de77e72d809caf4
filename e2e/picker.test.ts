// Picking and saving teams, also on a bad connection and on several devices.
import { expect } from 'vitest';
import { desktop, journey } from './journey';
import { pickElsewhere, pickerView, replace } from './picker-view';
import { signIn, signOut } from './steps';

/** Runs in the page: whether any tab is renewing or checking the session, or waits to do so. */
const areTokensInUse = async () => {
  // A query covers the locks of all tabs of the same origin, held or waited for. The function is
  // sent to the page as source text, so it can't use variables of this file.
  const { held = [], pending = [] } = await navigator.locks.query();
  return [...held, ...pending].some(({ name }) => name === 'session-renewal');
};

journey(
  'a new team is filled, gets its turbo driver and a name, and is there after a reload',
  async ({ page, sandbox }) => {
    const { autofill, clearAll, dialog, button, place, empty, budget } = pickerView(page);
    const ironwood = sandbox.season.players.find(({ display_name }) => display_name === 'Ironwood');
    // Changes the back end's data directly, before the page loads the prices. The budget of
    // "$0.0M" further down depends on it.
    for (const entry of ironwood?.prices ?? []) entry.price = 13.9; // at this price, autofill spends the whole budget
    await page.goto('/#/motorsport/2026/teams');
    await page.getByRole('link', { name: /^Create Team 3\/3/ }).click();
    // The seventh empty place, counted from 0, shows that the whole empty team is rendered.
    await empty.nth(6).waitFor();
    expect([await autofill.isEnabled(), await clearAll.isEnabled()]).toEqual([true, false]);
    await button(/^TD/).click();
    await dialog.getByRole('button', { name: 'Add Driver' }).click(); // a booster needs a player
    await dialog.getByRole('button', { name: /^Add E\. Marchetta/ }).waitFor();
    await page.keyboard.press('Escape');
    // Reads the colour anew on each call. The value kept from before autofill serves as the
    // comparison for the time when the places are inactive.
    const color = () =>
      empty
        .first()
        .getByText('Add')
        .evaluate((word) => getComputedStyle(word).color);
    const activeColor = await color();
    for (const [status, message] of [
      [503, 'This could not be loaded.'],
      [422, 'A valid team could not be completed'],
    ] as const) {
      // Each round clears its fault at the end, so the next one starts from a working connection.
      // The two statuses must lead to different messages: a temporary failure, and a team that
      // can't be completed.
      await sandbox.fail({ path: '/players', status });
      await autofill.click();
      await dialog.getByText(message).waitFor();
      await dialog.getByRole('button', { name: 'Ok' }).click();
      await sandbox.clearFaults();
    }
    await sandbox.fail({ path: '/players', isHeld: true });
    await autofill.click();
    await expect.poll(color).not.toBe(activeColor); // no player can be added meanwhile
    // Clearing comes before the release, so that only the request already waiting was held and
    // later ones pass.
    await sandbox.clearFaults();
    await sandbox.release();
    await button('Create Team').waitFor();
    expect(await budget.innerText()).toBe('$0.0M');
    // The reverse of the empty team: there is nothing left to fill, but something to clear.
    expect([await autofill.isEnabled(), await clearAll.isEnabled()]).toEqual([false, true]);

    await button('Change name').click();
    await dialog.getByLabel('Name').fill('Late Brakers');
    await dialog.getByRole('button', { name: 'Save' }).click();
    await button('Create Team').click();
    const create = dialog.getByRole('button', { name: 'Create Team' });
    // The dialog demands a turbo driver before the team can be created. Choosing the player in
    // place 1 enables the button.
    expect(await create.isEnabled()).toBe(false);
    await dialog.getByRole('button', { name: /^1, / }).click({ position: { x: 8, y: 8 } }); // the tick box above the player's picture
    await create.click();
    await page.getByText('Your Team has been created.').waitFor();

    await page.reload();
    await page.getByRole('link', { name: /^Late Brakers/ }).click();
    // Both conditions apply to the same button: it is place 1, and its name ends with the booster
    // chosen before the reload.
    await place(1)
      .and(page.getByRole('button', { name: /Turbo Driver$/ }))
      .waitFor();
    expect(await empty.count()).toBe(0);
  },
);

journey('after the save of a lineup for another day, the list changes to that day', async ({ page, sandbox }) => {
  const { autofill, button, dialog } = pickerView(page);
  const days = sandbox.season.shortPeriods.filter((day) => day.parent_game_period_id === 6);
  // If the season has fewer than two such days, the default pattern matches only an empty name, so
  // the step that looks for the day fails.
  const [first = /^$/, second = /^$/] = days.map(({ name }) => new RegExp(`^${name}`));
  await page.goto('/#/motorsport/2026/lineups');
  await page.getByRole('link', { name: /^Create Lineup 1/ }).click();
  await button(first).click();
  await page.getByRole('menuitemradio', { name: second }).click();
  await button(second).waitFor();
  await autofill.click();
  await button('Create Lineup').click();
  await dialog.getByRole('button', { name: /^2, / }).click();
  await dialog.getByRole('button', { name: 'Create Lineup' }).click();
  // The picker was opened for the first day. The list has to show the second, or the new lineup
  // wouldn't be in it.
  await button(second).waitFor();
  await page.getByRole('link', { name: /^Lineup 1/ }).waitFor();
  const save = (await sandbox.requests()).find(
    ({ method, path }) => method === 'POST' && path.endsWith('/picked_teams'),
  );
  expect(save?.body).toMatchObject({ captcha_action_v3: 'save_team' }); // also without a captcha token
});

journey('a failed save keeps every pick, and leaving the page asks first', async ({ page, sandbox }) => {
  const { open, save, dialog, place, undo, button } = pickerView(page);
  await open('1/edit');
  const before = await place(4).textContent();
  // `replace` removes the old player and adds another, which makes two steps for "Undo". Later
  // journeys rely on that.
  await replace(page, 4);
  const after = await place(4).textContent();
  expect(after).not.toBe(before);

  for (const [fault, message] of [
    [{ drop: true }, 'Check your connection and try again. Your picks are still here'],
    [{ status: 500 }, 'Try again in a moment'],
  ] as const) {
    // Only the `PUT` fails, so the page can still read the teams while it can't save them.
    await sandbox.fail({ path: '/picked_teams', method: 'PUT', ...fault });
    await save.click();
    await dialog.getByText(message).waitFor();
    await dialog.getByRole('button', { name: 'Close' }).click();
    await sandbox.clearFaults();
    // The dialog is closed and the new player is still in place, so each round can try to save the
    // same team again.
    expect(await place(4).textContent()).toBe(after);
  }

  await page.setViewportSize(desktop);
  // Both ways out lead to the same question, and "Go Back" keeps the user on the page with the
  // picks.
  for (const way of ['Back', 'Logout']) {
    await button(way).click();
    await dialog.getByRole('button', { name: 'Go Back' }).click();
  }
  // The steps to undo have survived the failed saves as well as both attempts to leave.
  expect(await undo.isEnabled()).toBe(true);
  await save.click();
  await page.getByText(/^Your Team has been saved. You now have \d substitutions left/).waitFor();
});

journey(
  'a save keeps the changes of another device, and succeeds even if its answer is lost',
  async ({ page, sandbox }) => {
    const { open, save, dialog, place, undo, redo } = pickerView(page);
    await open('1/edit');
    await replace(page, 4);
    const picked = await place(4).textContent();
    // Runs after the page has loaded the team and changed place 4. The other device puts player 9
    // in place 1 and player 19 in place 2, so the two sets of changes don't overlap.
    pickElsewhere(sandbox, 1, [9, 19]);
    await save.click();
    await dialog.getByText('Team changed elsewhere').waitFor();
    await dialog.getByRole('button', { name: 'Close' }).click();
    await page.getByRole('heading', { name: 'Third Time' }).waitFor();
    const teams = () => Promise.all([place(2).textContent(), place(4).textContent()]);
    // Place 2 comes from the other device and place 4 from this one: the page has merged both
    // instead of choosing one team.
    expect(await teams()).toEqual([expect.stringContaining('Montesclaro'), picked]);
    // One step back undoes just the adding of the new player, so place 4 is empty. The other
    // device's player in place 2 isn't part of the history and stays.
    await undo.click();
    expect(await teams()).toEqual([expect.stringContaining('Montesclaro'), expect.stringContaining('empty')]);
    await redo.click();

    // The back end stores the team, but the connection drops before the answer. The page has to
    // recognise its own save instead of reporting a failure or a change from elsewhere.
    await sandbox.fail({ path: '/picked_teams', method: 'PUT', drop: true, isAccepted: true });
    await save.click();
    await page.getByText('Your Team has been saved.').waitFor();
    await page.getByRole('heading', { name: 'Teams' }).waitFor();
  },
);

journey('a new team does not overwrite that of another phone, even on a slow connection', async ({ page, sandbox }) => {
  const { open, autofill, button, dialog } = pickerView(page);
  await open('3/create');
  await autofill.click();
  await button('Create Team').click();
  await dialog.getByRole('button', { name: /^1, / }).click({ position: { x: 8, y: 8 } });
  // Slot 3 was empty when the picker opened, and is taken just before this page creates its team
  // there.
  pickElsewhere(sandbox, 3, [9, 19]);
  // Slows down only the reading of teams, so news of the other team can't reach the page quickly
  // by that way.
  await sandbox.fail({ path: '/picked_teams', method: 'GET', delayMs: 2000 });
  await dialog.getByRole('button', { name: 'Create Team' }).click();
  await dialog.getByText('Team changed elsewhere').waitFor();
});

journey('a refused save updates what was outdated: a price, and then the deadline', async ({ page, sandbox }) => {
  const { open, save, dialog, budget, undo } = pickerView(page);
  const { players, periods } = sandbox.season;
  await open('1/edit');
  await replace(page, 4);
  const picked = await page.getByRole('button', { name: /^4, / }).textContent();
  // An empty last name is contained in every text, so without the first condition such players
  // would become dearer too. The page has already loaded the old prices and learns of the rise
  // only through the refused save.
  for (const { last_name, prices } of players)
    if (last_name && picked?.includes(last_name)) for (const entry of prices) entry.price += 40;
  await save.click();
  await dialog.getByText('over budget').waitFor();
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect.poll(() => budget.textContent()).toMatch(/^-/);

  // Two steps, one for the added player and one for the removed one, bring back the team as it was
  // loaded.
  await undo.click();
  await undo.click();
  expect(await undo.and(page.locator(':focus')).isDisabled()).toBe(true); // a disabled button keeps the focus
  const period = periods.find(({ state }) => state === 'default');
  if (period) period.starts_at = new Date(Date.now() - 60_000).toISOString(); // by the phone's clock it is still to come
  await save.click();
  await dialog.getByText('The game period is closed').waitFor();
  await dialog.getByRole('button', { name: 'Close' }).click();
  await page.waitForURL(/team\/1\/view/);
});

journey(
  'the wildcard of the second half of the season can be played during the last race of the first',
  async ({ page, sandbox }) => {
    // Half the number of periods is the last one of the first half: with 24 periods, it would be
    // 12. The clock is set before the picker opens.
    await sandbox.setClockAfterLock(1, sandbox.season.periods.length / 2);
    const { open, save, dialog } = pickerView(page);
    await open('2/edit');
    await page.getByRole('button', { name: /Wildcard/ }).click();
    await dialog.getByRole('button', { name: 'Activate' }).click();
    await save.click();
    await page.getByText('Your Team has been saved. You now have 20 substitutions left').waitFor();
  },
);

journey(
  'unsaved picks are restored after a reload, but not after "Discard" or the deadline',
  async ({ page, sandbox }) => {
    const { place, undo, save, dialog, button } = pickerView(page);
    page.on('dialog', (question) => question.accept()); // whether to leave the page
    // Starts at the list of teams, so that "Back" leads there and the browser's forward step
    // returns to the picker.
    await page.goto('/#/motorsport/2026/teams');
    await page.getByRole('link', { name: /^Dana Dynamics/ }).click();
    const player = () => place(4).textContent();
    const saved = await player();
    await replace(page, 4);
    const picked = await player();
    expect(picked).not.toBe(saved);
    await page.reload();
    await expect.poll(player).toBe(picked);
    // The history is restored with the picks, so the change can still be undone after the reload.
    expect(await undo.isEnabled()).toBe(true);

    await button('Back').click();
    await dialog.getByRole('button', { name: 'Discard' }).click();
    await page.getByRole('heading', { name: 'Teams' }).waitFor();
    await page.goForward();
    // The forward step opens the same address again. The saved player shows that "Discard" has
    // also deleted the stored copy.
    await expect.poll(player).toBe(saved);

    await replace(page, 4);
    await sandbox.setClockAfterLock(1);
    await dialog.getByText('The deadline has passed').waitFor();
    await dialog.getByRole('button', { name: 'Close' }).click();
    await page.waitForURL(/team\/1\/view/);
    await save.waitFor({ state: 'detached' });
  },
);

journey('unsaved picks outlive a tab that a phone has closed, but not a sign-out', async ({ page, browser }) => {
  const { open, place } = pickerView(page);
  await open('1/edit');
  await replace(page, 4);
  const picked = await place(4).textContent();
  // By default, Playwright closes a page without running its `beforeunload` handlers, so the picks
  // must have been stored earlier, while they were made.
  await page.close();

  const reopened = await browser.newPage();
  reopened.on('dialog', (question) => question.accept());
  await pickerView(reopened).open('1/edit');
  await reopened.getByText('Your unsaved changes are back').waitFor();
  expect(await pickerView(reopened).place(4).textContent()).toBe(picked);
  const storedWork = () => reopened.evaluate(() => localStorage.getItem('unsaved-work'));
  // Proves that there is something to delete. Otherwise the last expectation would hold even if
  // signing out deleted nothing.
  expect(await storedWork()).not.toBeNull();

  const other = await browser.newPage();
  await pickerView(other).open('1/edit');
  expect(await pickerView(other).place(4).textContent()).not.toBe(picked); // the first tab still works on them
  // Leaves the picker first, so that the sign-out starts from a page without a team being edited.
  await other.goto('/#/motorsport/2026/lobby/all');
  await signOut(other);
  // The sign-out in one tab has to reach the other, which shows the sign-in form, and the stored
  // picks have to go with it.
  await reopened.getByLabel('Password', { exact: true }).waitFor();
  await expect.poll(storedWork).toBeNull();
});

journey('at the deadline, an open team does not change to the next weekend by itself', async ({ page, sandbox }) => {
  const { open, place, dialog } = pickerView(page);
  await open('1/edit'); // without a period, like push messages
  await place(4).waitFor();
  await replace(page, 4);
  // The address names no period, so the page could move on to the next one when the clock passes
  // the lock. The message shows that it stays with the period it was opened for.
  await sandbox.setClockAfterLock(1);
  await dialog.getByText('The deadline has passed').waitFor();
});

journey(
  "a new team's unsaved picks are restored without the cache, before the teams are fetched",
  async ({ page, browser, sandbox }) => {
    const { autofill, button, open, place } = pickerView(page);
    page.on('dialog', (question) => question.accept());
    await open('3/create');
    await autofill.click();
    await button('Create Team').waitFor();
    const picked = await place(4).textContent();

    // This page shares the app's origin, and so its storage, but has the app closed, which could
    // otherwise write the entry again.
    await page.goto('/sandbox/clock');
    await page.evaluate(() => localStorage.removeItem('last-seen')); // the copy of the last page, which needs no cache
    // A lock ends with the document that holds it. The first tab is about to navigate, so a second
    // one has to hold the locks.
    const other = await browser.newPage();
    await other.goto('/sandbox/clock');
    await other.evaluate(async () => {
      const root = await navigator.storage.getDirectory();
      // Holds each database file's lock, named like its folder without the dot, so that the page can't open its cache.
      for await (const folder of root.keys())
        void navigator.locks.request(folder.slice(1), () => new Promise(() => {}));
    });
    await sandbox.fail({ path: '/players', delayMs: 2000 });
    // With the teams a minute away and the cache locked, the picks can come only from the stored
    // unsaved work.
    await sandbox.fail({ path: '/picked_teams', method: 'GET', delayMs: 60_000 });
    await page.goBack();
    // Reads the place once, without polling: the first text it shows has to be the restored player
    // already.
    expect(await place(4).textContent()).toBe(picked);
  },
);

journey(
  'after the back end ends a session, each tab goes on where it was, but only for the same user',
  async ({ page, browser, sandbox }) => {
    page.on('dialog', (question) => question.accept());
    /** Ends the session during a save. Otherwise, another request might notice it first, and "Save" would be gone. */
    const endSession = async () => {
      // The save is held until both sets of tokens are gone. After its release it is the request
      // that meets the ended session, while "Save" has already been clicked.
      await sandbox.fail({ path: '/picked_teams', isHeld: true });
      await save.click();
      sandbox.world.tokens.clear();
      sandbox.world.accountService.tokens.clear();
      await sandbox.clearFaults();
      await sandbox.release();
      await page.getByText('You have been logged out.').waitFor();
      await expect.poll(() => page.evaluate(areTokensInUse)).toBe(false); // a save that waits for the tokens would go on after the sign-in
    };
    const { open, place, save, undo } = pickerView(page);
    await open('1/edit');
    await replace(page, 4);
    const picked = await place(4).textContent();
    // A second tab on another page shows that each tab returns to its own address after the
    // sign-in.
    const other = await browser.newPage();
    await other.goto('/#/motorsport/2026/portfolio');
    await other.getByRole('heading', { name: 'Portfolio' }).waitFor();
    await page.bringToFront();

    await endSession();
    await signIn(page);
    await expect.poll(() => place(4).textContent()).toBe(picked);
    expect(await undo.isEnabled()).toBe(true);
    // The user signed in only in the first tab. This one has to notice it and go back to the
    // portfolio by itself.
    await other.waitForURL('**/portfolio');

    await endSession();
    // Another user must not get the previous user's team or address, and starts in the lobby
    // instead.
    await signIn(page, 'rival@example.com');
    await page.getByRole('heading', { name: 'Lobby' }).waitFor();
  },
);
