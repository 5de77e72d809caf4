// Entering a game with its code.
import { expect } from 'vitest';
import { journey } from './journey';
import { button } from './steps';

// The journeys type codes into the sheet behind "Enter with Code" and check the message, the state
// of the button and what the back end has stored. They pick their games from the season by their
// properties, so no code is written down here. This user is "u2" in the sandbox's entries and
// favourite teams.
journey.override({ user: 'rival@example.com' }); // has one team

journey('an invalid code shows the reason until it changes, a valid one enters the game', async ({ page, sandbox }) => {
  const { games, entries } = sandbox.season;
  // Reads the entries anew at each call, so the same check can find a game to enter now and
  // confirm the entry at the end.
  const isEntered = (id?: number) => entries.some((entry) => entry.league_id === id && entry.user_external_id === 'u2');
  const isPlain = (game: (typeof games)[number]) => !game.league_mapping_type && !game.is_contest && !game.max_entries;
  const openLeague = games.find((game) => isPlain(game) && !game.is_public && !game.is_started && !isEntered(game.id));
  const finishedLeague = games.find((game) => isPlain(game) && game.is_finished);
  await sandbox.fail({ path: '/assets/enter-game-sheet', isFile: true, drop: true });
  await page.goto('/');
  await button(page, 'Enter with Code').dblclick(); // opens only one sheet
  const dialog = page.getByRole('dialog', { name: 'Join With A Code' });
  const enter = dialog.getByRole('button', { name: 'Enter', exact: true });
  const field = dialog.getByLabel('Game code');
  await expect.poll(() => field.evaluate((input) => input === document.activeElement)).toBe(true);

  const lookups = async () => (await sandbox.requests()).filter(({ query }) => 'code' in query).length;
  // These lengths lie just outside the allowed range of 3 to 20. The code of 20 characters further
  // down is just inside it, and gets a different message.
  for (const [code, message] of [
    ['ab', 'The game code must be at least 3 characters.'],
    ['x'.repeat(21), 'The game code may not be greater than 20 characters.'],
  ] as const) {
    await field.fill(code);
    await page.keyboard.press('Enter');
    await dialog.getByRole('alert').filter({ hasText: message }).waitFor();
    expect(await enter.isEnabled()).toBe(false);
  }
  // The length is checked in the app, so neither code may have been looked up.
  expect(await lookups()).toBe(0);

  // The code is valid, but the sheet for choosing a team fails to load.
  await field.fill(games.find((game) => game.is_contest && !game.is_started && !game.max_entries)?.code ?? '');
  await enter.click();
  await page.getByText('Check your connection').waitFor();
  await sandbox.clearFaults();
  // The code's sheet has to be opened again, since the failed step has closed it.
  await button(page, 'Enter with Code').click();

  for (const [code, message] of [
    ['x'.repeat(20), 'Invalid Code'],
    [finishedLeague?.code ?? '', 'League Finished'],
  ] as const) {
    await field.fill(code);
    await page.keyboard.press('Enter');
    await dialog.getByRole('alert').filter({ hasText: message }).waitFor();
    expect(await enter.isEnabled()).toBe(false);
  }
  // Any change of the text removes the message and enables the button again, even before the new
  // code is looked up.
  await page.keyboard.press('Backspace');
  await dialog.getByText('League Finished').waitFor({ state: 'detached' });
  expect(await enter.isEnabled()).toBe(true);

  await sandbox.fail({ path: '/games', drop: true });
  await field.fill(` ${openLeague?.code} `); // as copied from a message
  await enter.click();
  await dialog.getByText('Check your connection').waitFor();
  await sandbox.clearFaults();
  // A lost connection says nothing about the code, so the button stays enabled and the same text
  // can be sent again.
  await enter.click();
  await page.getByRole('heading', { name: openLeague?.name }).waitFor();
  expect(isEntered(openLeague?.id)).toBe(true);
});

journey(
  "the code of a team's league changes the favourite team, with a message once it is saved",
  async ({ page, sandbox }) => {
    const league = sandbox.season.games.find((game) => game.league_mapping_type === 'team' && !game.is_finished);
    const dialog = page.getByRole('dialog');
    const save = async () => {
      await button(page, 'Enter with Code').click();
      await dialog.getByLabel('Game code').fill(league?.code ?? '');
      await page.keyboard.press('Enter');
      await dialog.getByRole('button', { name: 'Save' }).click(); // the league's team is already chosen
    };
    await page.goto('/');
    await sandbox.fail({ path: '/favourite_teams', method: 'POST', status: 500 });
    await save();
    await page.getByText('This could not be saved.').waitFor();
    await sandbox.clearFaults();
    // After the error, the sheet is still open with the team chosen, so "Save" alone is enough.
    await dialog.getByRole('button', { name: 'Save' }).click();
    await page.getByText('Your team league has been changed successfully.').waitFor();
    expect(sandbox.world.favouriteTeams.get('motorsport:u2')).toBe(Number(league?.league_mapping_type_param));

    // The team is already the favourite now, so this save has nothing to send, and the sheet just
    // closes.
    await save();
    await dialog.waitFor({ state: 'detached' });
    const saves = (await sandbox.requests()).filter(
      ({ method, path }) => method !== 'GET' && /favourite_teams/.test(path),
    );
    // One is the request that got the error, the other its repeat. The last save adds none.
    expect(saves).toHaveLength(2);
  },
);
