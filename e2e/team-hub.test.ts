// The tabs of a team's page, for a game period and for the season.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { desktop, journey } from './journey';
import { pickerView } from './picker-view';

/**
 * By default a name also matches as part of a longer label, so "exact" keeps "Team" or "Stats"
 * from hitting other buttons that contain the word.
 */
const openTab = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * The button that opens the menu is labelled with the current period, so the caller has to know
 * what is selected now as well as what to select next.
 */
async function choosePeriod(page: Page, current: RegExp, next: string) {
  await page.getByRole('button', { name: current }).first().click();
  await page.getByRole('menuitemradio', { name: next }).click();
}

journey(
  'from its deadline on, a team is read-only, and keeps its tab in other periods and over the season',
  async ({ page }) => {
    const { open, empty } = pickerView(page);
    await open('1/edit?period=5');
    // The address asks for the editor, and the app itself turns it into the read-only view. That
    // happens after the navigation, so the address is polled.
    await expect.poll(() => page.url()).toMatch(/team\/1\/view\?period=5$/);
    await page.getByRole('heading', { name: 'TE1 - Dana Dynamics' }).waitFor();
    await openTab(page, 'Stats');
    await choosePeriod(page, /VAL/, 'Overall');
    await page.getByText('Wildcard plays left').waitFor();
    expect(page.url()).toMatch(/team\/1\/view\?period=overall/);
    // After a reload, the open tab and the period can no longer come from the memory of the page.
    await page.reload();
    await page.getByText('Wildcard plays left').waitFor();
    // A count does not wait for anything. The text awaited before it proves that the page has been
    // drawn, so that zero means "absent" and not "not yet there".
    expect(await page.getByRole('button', { name: 'Points', exact: true }).count()).toBe(0);
    await openTab(page, 'Activity');
    await page.getByText('Wildcard plays left').waitFor();

    await open('3/view?period=5&details=stats');
    await page.getByText('Before Substitutions').waitFor();
    // The set folds equal texts into one. It equals the set of "-" only if there is at least one
    // bold text and none of them differs, so an empty section fails too.
    expect(new Set(await page.locator('section b').allInnerTexts())).toEqual(new Set(['-']));
    await open('3/create');
    await empty.first().waitFor();
    expect(await page.getByRole('button', { name: 'Stats', exact: true }).count()).toBe(0);
  },
);

journey('unsaved picks are kept in the other tabs of the page, and leaving it asks first', async ({ page }) => {
  const { open, place, empty, button, dialog } = pickerView(page);
  const remove = button(/^Remove /).first();
  await open('1/edit');
  await remove.click();
  // Only the part after the hash changes, so the app stays loaded, still has the unsaved pick to
  // lose, and can ask.
  await page.evaluate(() => location.assign('#/motorsport/2026/portfolio')); // typed, with no earlier page to go back to
  await dialog.getByRole('button', { name: 'Discard' }).click();
  await page.getByRole('heading', { name: 'Portfolio' }).waitFor();

  await open('1/edit');
  await remove.click();
  await openTab(page, 'Games');
  await page.getByText('Midnight Slipstream Contest').waitFor(); // of the whole weekend
  await page.getByRole('article').first().click();
  await dialog.getByRole('button', { name: 'Go Back' }).click();
  await openTab(page, 'Team');
  await place(2).waitFor();
  // The one empty place is the removed pick. If the team had been loaded again from the back end,
  // the count would be 0.
  expect(await empty.count()).toBe(1);

  await page.setViewportSize(desktop); // the tabs go beside the team
  await openTab(page, 'Stats');
  await page.getByText('Team value').waitFor();
  expect(await empty.count()).toBe(1);
  await empty.click();
  await button(/^Add .*Marchetta/).waitFor();
});

journey('the activity of a team has each change, and what it cost', async ({ page, sandbox }) => {
  const { season } = sandbox;
  const team = season.pickedTeams.find(({ slot }) => slot === 1);
  if (!team) throw new Error('The sandbox has no such team');
  // This is the price that the log of period 5 has to show as "-4".
  season.season.substitution_points_cost = 4;
  const { user_external_id, slot } = team;
  // The minute is a single digit after "10:0", so 1 gives 10:01. The rising minutes set the order
  // that the log is checked for, newest first.
  const activityAt = (minute: number) => ({ user_external_id, slot, date: `2026-12-01T10:0${minute}:00Z` });
  const swap = { player_in_id: 1, player_out_id: 2, cost: true };
  season.activities.push(
    { ...activityAt(1), type: 'substitution', game_period_id: 5, activity_data: swap },
    { ...activityAt(2), type: 'wildcard', game_period_id: 6 },
    { ...activityAt(3), type: 'substitution', game_period_id: 6, activity_data: swap },
    {
      ...activityAt(4),
      type: 'turbo_driver',
      game_period_id: 6,
      activity_data: { new_turbo_driver_player_id: 1, old_turbo_driver_player_id: 2 },
    },
  );
  // Counted after the additions, and including whatever the sandbox already had for this team,
  // since the log of the season has to list them all.
  const teamActivities = season.activities.filter(
    (one) => one.user_external_id === user_external_id && one.slot === slot,
  );
  const logLines = async () => {
    const cards = await page.getByRole('article').allInnerTexts();
    return cards.map((card) =>
      card.split('\n').filter((line) => /^(wild|turbo|subst|out|in|assi|remo|acti)/i.test(line)),
    );
  };
  const { open } = pickerView(page);
  await open('1/edit?details=activity');
  // These are the three entries of period 6, from minute 4 down to 2. The swap has "cost: true"
  // like the one in period 5, but is shown as free because of the wildcard.
  await expect.poll(logLines).toEqual([
    ['TURBO DRIVER', 'REMOVED', 'ASSIGNED'],
    ['WILDCARD', 'OUT', 'IN', 'WILDCARD: FREE'],
    ['WILDCARD', 'Wildcard', 'ACTIVATED'],
  ]);
  await open('1/view?period=5&details=activity');
  await expect.poll(logLines).toEqual([['SUBSTITUTION', 'OUT', 'IN', 'SUBSTITUTION: -4']]);
  await open('1/view?period=overall&details=activity');
  await expect.poll(async () => (await logLines()).length).toBe(teamActivities.length);
});
