// Creating games, and changing them while others enter them and races start.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey } from './journey';

/**
 * Locators look up their element at each use, so one view stays valid through steps, reloads and
 * new addresses. It is bound to its page, though: another tab needs a view of its own.
 */
const editorView = (page: Page) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const dialog = page.getByRole('dialog');
  return {
    button,
    dialog,
    name: page.getByLabel('Name'),
    step: (title: string) => page.getByRole('heading', { name: title, level: 2 }),
    /** Goes through the steps before it without a change. */
    async goToNameStep() {
      await page.goto('/#/motorsport/2026/create-game');
      for (const title of ['Game Type', 'Game Period', 'Game Structure']) {
        // Waiting for the heading ties each click to its step. Without it, a second click could
        // still hit the "Next" of the step before.
        await page.getByRole('heading', { name: title, level: 2 }).waitFor();
        await button('Next').click();
      }
    },
    // Returns right after the click, without waiting for an answer, so that a test can go on with
    // a refusal or a lost connection as well as with a success.
    async create() {
      await button('Review & Create').click();
      await dialog.getByRole('button', { name: 'Create' }).click();
    },
  };
};

/** The game in the last request that saved one. */
async function lastSave(sandbox: Sandbox) {
  // Takes whatever is not a GET, so both the POST of a new game and the PUT of a changed one
  // count. Without such a request, or if it had no body, the result is an empty object.
  const saves = (await sandbox.requests()).filter(({ method, path }) => method !== 'GET' && path.includes('/leagues'));
  return (saves.at(-1)?.body as { league: object } | undefined)?.league ?? {};
}

journey(
  'a league is created in a few taps, and its draft is kept after a refusal or a lost answer',
  async ({ page, sandbox }) => {
    const { goToNameStep, name, step, button, dialog, create } = editorView(page);
    // Once there is a listener, it has to answer, or the page would hang. The reload below can
    // bring up this question, as the form then has unsaved changes.
    page.on('dialog', (question) => question.accept()); // whether to leave the page
    const takenName = sandbox.season.games[0]?.name ?? '';
    await goToNameStep();
    await name.waitFor();
    await expect.poll(() => page.locator('main img[data-state="ready"]').count()).toBe(2); // its avatar and its cover
    expect(await button('Next').isEnabled()).toBe(false);
    expect(await accessibilityFaults(page)).toEqual([]);
    await page.keyboard.type(takenName); // the field has the focus
    await page.keyboard.press('Enter');
    await button('Dana Dynamics').click();
    await button('View Second Wind').click();
    await dialog.getByRole('button', { name: 'Add' }).click();

    await create();
    await page.getByText('Name has already been taken').waitFor();
    expect(await name.inputValue()).toBe(takenName);
    await name.fill('Night Riders');
    await page.reload();
    await step('Game Settings').waitFor();
    expect(await name.inputValue()).toBe('Night Riders');

    await button('Change Cover Image').click();
    await dialog.getByRole('radio').first().check(); // the random cover may already be the forest track
    await dialog.getByRole('radio', { name: 'Forest track' }).check();
    await dialog.getByRole('button', { name: 'Save' }).click();
    await button('Next').click();
    // The sandbox carries out this request but drops its answer, so the game exists although the
    // page reports a lost connection. "Try again" then meets a game that has already been created.
    await sandbox.fail({ path: '/leagues', method: 'POST', drop: true, isAccepted: true });
    await create();
    await dialog.getByText('Check your connection and try again.').waitFor();
    await sandbox.clearFaults();
    await dialog.getByRole('button', { name: 'Try again' }).click();
    await page.getByRole('heading', { name: 'Night Riders' }).waitFor();
    await page.getByText('Dana Dynamics').waitFor();
    // For arrays, toMatchObject compares the length too, so a second "Night Riders" made by the
    // retry would fail here. The two entrants are the lineups added above, "Dana Dynamics" and
    // "Second Wind".
    expect(sandbox.season.games.filter(({ name }) => name === 'Night Riders')).toMatchObject([
      {
        is_public: true,
        max_entries: null,
        league_entrants_count: 2,
        avatar_league_image_set: { id: expect.any(Number) },
        background_league_image_set: { name: 'Forest track' },
      },
    ]);
  },
);

journey('a new game is restored after a phone has closed its tab', async ({ page, browser }) => {
  const { goToNameStep, name } = editorView(page);
  await goToNameStep();
  await name.fill('Night Riders');
  // By default, Playwright closes a page without running its beforeunload handlers. The draft must
  // therefore have been stored while the user was typing, not on leaving.
  await page.close();
  // The new tab shares the storage of the closed one, which is where the draft comes from.
  const reopened = await browser.newPage();
  await reopened.goto('/#/motorsport/2026/create-game');
  await expect.poll(() => editorView(reopened).name.inputValue()).toBe('Night Riders');
  await reopened.getByText('Your unsaved changes are back').waitFor();

  // A draft from an older release is deleted if its step no longer exists.
  await reopened.addInitScript(() => {
    const drafts = localStorage.getItem('unsaved-work') ?? '';
    localStorage.setItem('unsaved-work', drafts.replaceAll('"step":"settings"', '"step":"rewards"'));
  });
  await reopened.reload();
  await editorView(reopened).step('Game Type').waitFor();
  await expect.poll(() => reopened.evaluate(() => localStorage.getItem('unsaved-work'))).toBeNull();
});

journey('"back" leads through the steps, and asks before it leaves the editor', async ({ page }) => {
  const { goToNameStep, name, step, button, dialog } = editorView(page);
  // Visits the lobby first, so that the history has a page before the editor, to which "Discard"
  // can lead at the end.
  await page.goto('/#/motorsport/2026/lobby/all');
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();
  await goToNameStep();
  await name.fill('Night Riders');
  for (const title of ['Game Structure', 'Game Period', 'Game Type']) {
    await page.goBack();
    await step(title).waitFor();
  }
  // Seeing "Game Period" is not enough, as a second step could follow a moment later. That one
  // "back" then leads to "Game Type" shows that the double tap added a single step.
  await button('Next').dblclick(); // a double tap takes one step
  await step('Game Period').waitFor();
  await page.goBack();
  await step('Game Type').waitFor();
  await page.goBack();
  // "Go Back" stays in the editor. The next "back" has to ask again, so the question must work
  // more than once for the same visit.
  await dialog.getByRole('button', { name: 'Go Back' }).click();
  await step('Game Type').waitFor();
  await page.goBack();
  await dialog.getByRole('button', { name: 'Discard' }).click();
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();
});

journey(
  'a game that starts while it is being edited keeps its rules, but takes the new name',
  async ({ page, sandbox }) => {
    const { goToNameStep, name, button } = editorView(page);
    await page.setViewportSize(desktop);
    await goToNameStep();
    await name.fill('Night Riders');
    await button('Next').click();
    await button('Dana Dynamics').click();
    // With the desktop size the button is named "Create" and no dialog follows, so create() of the
    // view would not fit here.
    await button('Create').click();
    await page.getByRole('heading', { name: 'Night Riders' }).waitFor();

    await page.goto(`${page.url()}/edit`);
    await page.getByRole('radio', { name: /^League/ }).waitFor();
    expect(await accessibilityFaults(page)).toEqual([]);
    await button('Game Structure').click();
    await page.getByText('2', { exact: true }).click(); // teams per user, a change that comes too late
    await button('Game Settings').click();
    await name.fill('Day Riders');
    // Found by its old name while it still has it. The variable keeps the object of the sandbox,
    // so the later check of its name reads the current state and not a copy.
    const game = sandbox.season.games.find((one) => one.name === 'Night Riders');
    expect(game?.league_entrants_count).toBe(1);
    // The clock counts in hours, so this is one hour after the lock of the game's first race. The
    // editor is already open by then, with a changed rule that it may no longer save.
    await sandbox.setClockAfterLock(1, game?.start_game_period_id);
    await button('Save').click();
    await page.getByRole('alert').getByText('Once the game starts, some game structure').waitFor();
    // The first "Save" only brings up the alert and must change nothing, not even the name. It
    // takes a second "Save" to store what is still allowed.
    expect(game?.name).toBe('Night Riders');
    await button('Save').click();
    await page.getByText('successfully changed').waitFor();
    await page.getByRole('heading', { name: 'Day Riders' }).waitFor();
    // The number of teams per user was changed above, but must not be among the keys sent. Keys of
    // images are left out of the comparison, and the order of the others counts.
    expect(Object.keys(await lastSave(sandbox)).filter((key) => !key.includes('image'))).toEqual([
      'name',
      'max_entries',
      'is_public',
    ]);
  },
);

journey('a league with other entrants opens at the name step, and its rules are locked', async ({ page, sandbox }) => {
  const { name, step, button, dialog } = editorView(page);
  const league = sandbox.season.games.find((game) => game.user_external_id && !game.is_started);
  await page.goto(`/#/motorsport/2026/lobby/leagues/league/${league?.slug}/edit`);
  await step('Game Settings').waitFor();
  await name.fill('Day Riders');
  await button('Summary').click();
  // The summary is a second way to reach a step: the editor opened at "Game Settings", and this
  // leads straight back to the locked first step.
  await dialog.getByRole('button', { name: 'Game Type' }).click();
  await page.getByText('Once other entrants enter your game').waitFor();
  expect(await page.getByRole('radio', { name: /^Contest/ }).isDisabled()).toBe(true);
  await button('Save').click();
  await page.getByRole('heading', { name: 'Day Riders' }).waitFor();
});

journey(
  'after a game has become a contest of one day, its entry needs a lineup or can be removed',
  async ({ page, sandbox }) => {
    const { button, dialog } = editorView(page);
    const { season } = sandbox;
    const day = season.shortPeriods.find(({ state }) => state === 'default');
    const contest = season.games.find((game) => game.user_external_id === 'u1' && !game.is_started);
    if (!day || !contest) throw new Error('The sandbox has no such day or game');
    // Makes the user's entry the only one in this game, and the counts below agree with it. With
    // other entrants, the editor would lock the game type. Slot 2 is what the page later shows as
    // "Lineup 2".
    season.entries = season.entries.filter(({ league_id }) => league_id !== contest.id);
    season.entries.push({ id: 900, league_id: contest.id, user_external_id: 'u1', slot: 2 });
    const counts = { league_entrants_count: 1, entrants_count: 1, max_entries: null, multi_entry_limit: 1 };
    Object.assign(contest, counts, { is_one_on_one: false });

    await page.setViewportSize(desktop);
    await page.goto(`/#/motorsport/2026/lobby/all/league/${contest.slug}/edit`);
    await page.getByRole('radio', { name: /^Contest/ }).check();
    await button('Next').click();
    await button('Next').click();
    await page.getByRole('radio', { name: day.name }).check();
    // Changed after the editor has loaded the game. The check after saving fails if the editor
    // writes back an older value of a field that the user didn't touch.
    contest.is_public = false; // on another phone
    await button('Save').click();
    await page.getByText('successfully changed').waitFor();
    expect(contest).toMatchObject({ is_contest: true, is_public: false, start_game_period_id: day.id });
    await page.getByRole('link', { name: 'Create Lineup 2/3' }).waitFor();

    await button('Add / Remove').click();
    await dialog.getByRole('button', { name: 'Lineup 2' }).click();
    await dialog.getByRole('button', { name: 'Save Changes' }).click();
    await page.getByText('No joined lineups').waitFor();
    expect(season.entries.some(({ league_id }) => league_id === contest.id)).toBe(false);
  },
);

journey('saving a game that was deleted on another phone shows a message on its page', async ({ page, sandbox }) => {
  const { name, button } = editorView(page);
  const { season } = sandbox;
  const league = season.games.find((game) => game.user_external_id && !game.is_started);
  await page.goto(`/#/motorsport/2026/lobby/leagues/league/${league?.slug}/edit`);
  await name.fill('Day Riders');
  // Must come after the name is filled in, because the editor needs the game to open. The save
  // then refers to a game that the sandbox no longer has.
  season.games = season.games.filter((game) => game !== league);
  await button('Save').click();
  await page.getByText('This game no longer exists').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
});

journey('while a game is being saved, a link shows that instead of leaving the editor', async ({ page, sandbox }) => {
  const { button, step } = editorView(page);
  const league = sandbox.season.games.find((game) => game.user_external_id && !game.is_started);
  await page.setViewportSize(desktop);
  await page.goto(`/#/motorsport/2026/lobby/leagues/league/${league?.slug}/edit`);
  await step('Game Settings').waitFor();
  await sandbox.fail({ path: `/leagues/${league?.id}`, method: 'PUT', isHeld: true });
  await button('Save').click();
  await page.getByRole('link', { name: 'My Games' }).click();
  await page.getByRole('status').getByText('Saving').waitFor();
  expect(page.url()).toContain('/edit'); // the answer would lead away from any other page
  await sandbox.clearFaults(); // the save may not have been sent yet
  // Both calls are needed: clearing the fault lets a later save pass, and this lets go of one that
  // is already held.
  await sandbox.release();
  await page.getByRole('heading', { name: league?.name, exact: true }).waitFor();
});

journey('the schedule of each day can be opened without choosing it for a contest', async ({ page }) => {
  const { button, dialog, step } = editorView(page);
  await page.goto('/#/motorsport/2026/create-game');
  await page.getByRole('radio', { name: /^Contest/ }).check();
  await button('Next').click();
  await button('Next').click();
  await step('Game Period').waitFor();
  await button('Schedule & Info').last().click();
  await dialog.getByRole('heading').first().waitFor();
  await page.keyboard.press('Escape');
  // Counts the chosen radio buttons of the whole step, so a day picked by the click on its
  // schedule would show up here.
  expect(await page.getByRole('radio', { checked: true }).count()).toBe(0);
});

journey("the address for editing a game of the service opens the game's page", async ({ page, sandbox }) => {
  // A game without a user's id belongs to no user, so nobody may edit it, and its editing address
  // has to fall back to the plain page.
  const game = sandbox.season.games.find((one) => !one.is_contest && !one.user_external_id);
  await page.goto(`/#/motorsport/2026/lobby/leagues/league/${game?.slug}/edit`);
  await page.getByRole('heading', { name: game?.name, exact: true }).waitFor();
});
