// Finding games by section, filter and name, in the lobby and in "My Games".
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { journey, phone } from './journey';
import { games, namesOf, section } from './lobby-view';
import { button } from './steps';

/**
 * The names come in the order of the page, and a region without a label gives null.
 */
const sectionNames = (page: Page) =>
  page.getByRole('region').evaluateAll((regions) => regions.map((region) => region.getAttribute('aria-label')));

/** The returned function resolves to the queries for games since its last call. */
function followGameRequests(sandbox: Sandbox) {
  // Belongs to one follower, so several can be used side by side without taking requests from each
  // other.
  let seenCount = 0;
  return async () => {
    const requests = (await sandbox.requests()).filter(({ path }) => path.endsWith('/games'));
    const added = requests.slice(seenCount);
    seenCount = requests.length;
    // Leaves out the parameter `v`, so that the expected queries needn't contain it.
    return added.map(({ query: { v: _, ...query } }) => query);
  };
}

journey('a section leads to all of its games, and "back" to the sections', async ({ page, browser }) => {
  await page.goto('/');
  await games(section(page, 'Featured Leagues')).first().waitFor();
  await page.evaluate(() => {
    const follow = () => scrollTo(0, document.documentElement.scrollHeight);
    // Scrolls to the end whenever the page grows, so sections that are added on the way down keep
    // coming. The observer also reports once at the start, which sets this off.
    new ResizeObserver(follow).observe(document.body);
  });
  // Has to be there before the sections are counted, or the list could still be incomplete.
  await section(page, 'Single Entry Contests').waitFor();
  const sections = await sectionNames(page);
  expect([sections.length, sections[0], sections[1]]).toEqual([14, 'Featured Leagues', 'Featured Contests']);

  await page.getByRole('link', { name: 'Prized Contests' }).click();
  await button(page, 'Prized').waitFor();
  // A second page that opens the address directly must show the same filter, without having
  // followed the link.
  const other = await browser.newPage();
  await other.goto(page.url());
  await button(other, 'Prized').waitFor();
  await other.close();
  // An empty list would also pass the check below, which counts the games without a prize, so some
  // games must be there first.
  await expect.poll(() => games(page).count()).toBeGreaterThan(1);
  const prize = page.getByRole('img', { name: 'Has Prizes' });
  expect(await games(page).filter({ hasNot: prize }).count()).toBe(0);

  await page.goBack();
  await section(page, 'Featured Leagues').waitFor();
  expect(await button(page, 'Clear Results').count()).toBe(0);
});

journey('filters apply at once, are kept from leagues to contests, and are cleared by "All"', async ({ page }) => {
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await games(page).first().waitFor();
  await button(page, 'Filters').click();
  const panel = page.getByRole('dialog');
  await panel.getByText('Featured').waitFor();
  const groups = () => panel.locator('legend').allInnerTexts();
  // The groups for leagues. Those for contests, further down, are different, though the chosen
  // options are kept.
  expect(await groups()).toEqual(['OPTIONS', 'RACEWEEKS']);
  await panel.getByText('Featured').click();
  await panel.getByText('Trending').click();
  await button(page, 'Close').click();

  await button(page, 'Contests').click();
  for (const chip of ['Featured', 'Trending']) await button(page, chip).waitFor();
  await button(page, 'Filters').click();
  const pickEm = panel.getByRole('checkbox', { name: /Pick'Em.*Coming Soon/ });
  await pickEm.waitFor();
  expect(await pickEm.isDisabled()).toBe(true);
  expect(await groups()).toEqual(['GAME FORMATS', 'SLATE TYPE', 'SLATES', 'OPTIONS']);
  await button(page, 'Close').click();

  // The sections are shown only without filters, so their return proves that the filters are gone,
  // here and after switching to leagues.
  await button(page, 'All').click();
  await section(page, 'Featured Leagues').waitFor();
  await button(page, 'Leagues').click();
  await section(page, 'Featured Leagues').waitFor();
});

journey(
  'the lobby searches from three letters on, and "My Games" from the first, only in the cache',
  async ({ page, sandbox }) => {
    // Keeps its position between calls, so it can tell which requests are new. `searches` makes a
    // new follower each time and therefore returns all searches since the start.
    const newGameRequests = followGameRequests(sandbox);
    const searches = async () => (await followGameRequests(sandbox)()).filter((query) => 'search' in query);
    await page.goto('/');
    await section(page, 'Trending Contests').waitFor();
    const offset = await page.evaluate(() => {
      scrollTo(0, 300);
      // Reads the position back instead of assuming 300, as a short page can't scroll that far.
      return scrollY;
    });
    await button(page, 'Search').click();
    await page.keyboard.type('gr');
    await page.getByText('Type at least 3 letters').waitFor();
    expect(await searches()).toEqual([]);
    await page.keyboard.insertText('id'); // both at once, or there may be a search for "gri", too
    await expect.poll(async () => (await namesOf(page)).filter((name) => /grid/i.test(name)).length).toBeGreaterThan(1);
    // The full list of searches is compared, so a second request or an earlier one for fewer
    // letters would fail here.
    await expect
      .poll(searches)
      .toEqual([{ page: '1', per_page: '25', statuses: 'upcoming', sort_by: 'popularity:desc', search: 'grid' }]);
    expect(await section(page, 'Featured Leagues').count()).toBe(0);
    const results = await page
      .getByRole('status')
      .getByText(/results$/)
      .innerText();
    // The number announced in the status has to match the cards shown.
    await expect.poll(async () => `${await games(page).count()} results`).toBe(results);
    await page.keyboard.type('x');
    await page.getByRole('status').getByText('0 results').waitFor();
    await button(page, 'Close search').click();
    await section(page, 'Featured Leagues').waitFor();
    // Closing the search must bring back the scroll position as well as the sections.
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(offset);

    await page.goto('/#/motorsport/2026/my-games/all/upcoming');
    await games(page).first().waitFor();
    const ownGames = (await namesOf(page)).filter((name) => /p/i.test(name));
    // Discards the requests made so far, so that the check after the search sees only those caused
    // by typing.
    await newGameRequests();
    await button(page, 'Search').click();
    await page.keyboard.type('p');
    // Ignores other names, but all of the user's matching games must be there, in the same order
    // as before the search.
    await expect.poll(async () => (await namesOf(page)).filter((name) => ownGames.includes(name))).toEqual(ownGames);
    expect(await newGameRequests()).toEqual([]);
  },
);

journey('"My Games" opens a status that has games, but an empty one can be chosen', async ({ page, sandbox }) => {
  const { season } = sandbox;
  const upcomingIds = season.games.filter((game) => !game.is_started).map(({ id }) => id);
  season.entries = season.entries.filter(({ league_id }) => upcomingIds.includes(league_id)); // as after entering a first game
  await page.goto('/');
  await page.getByRole('link', { name: 'My Games' }).click();
  // The link names no status, so the app has to pick the one that has games by itself.
  await page.waitForURL('**/my-games/all/upcoming');
  await games(page).first().waitFor();
  // Choosing the empty status must not lead back to the one with games.
  await page.getByRole('radio', { name: 'Started' }).click();
  await page.getByText('No started games.').waitFor();
  await page.getByRole('link', { name: 'Upcoming' }).click();
  await games(page).first().waitFor();
});

journey("the user's started games have ranks, and can be shown as a list or a grid", async ({ page, sandbox }) => {
  const { season } = sandbox;
  const day = season.shortPeriods.find(({ state }) => state === 'default');
  const contest = season.games.find((game) => game.start_game_period_id === day?.id);
  if (!contest) throw new Error('The sandbox has no such contest');
  // Enters the user in a contest of a day that hasn't started yet, so that the contest moves to
  // "Started" when the clock is set.
  season.entries.push({ id: 900, league_id: contest.id, user_external_id: 'u1', slot: 1 });
  await page.goto('/#/motorsport/2026/my-games/all/upcoming');
  // Before the start, a card shows the number of entries, and after it the rank.
  await games(page).getByTitle('Total Entries').first().waitFor();
  await sandbox.setClockAfterLock(1);
  await page.getByRole('radio', { name: 'Started' }).click();
  await page.waitForURL('**/my-games/all/started');
  await games(page).filter({ hasText: contest.name }).getByTitle('Rank').waitFor(); // this contest still takes entries

  // The menu item has the name of the layout that is left: choosing "Grid" leads to one column,
  // and "List" back to several.
  const switchFrom = async (layout: string) => {
    await button(page, 'Options').click();
    await page.getByRole('menuitem', { name: layout }).click();
  };
  // The computed style lists the width of each column, so "240px 240px" is split into two parts.
  const columns = (width: number) =>
    page
      .setViewportSize({ ...phone, width })
      .then(() =>
        page
          .getByRole('list', { name: 'Games' })
          .evaluate((list) => getComputedStyle(list).gridTemplateColumns.split(' ').length),
      );
  expect([await columns(500), await columns(600)]).toEqual([2, 3]);
  await switchFrom('Grid');
  await expect.poll(() => columns(600)).toBe(1);
  // The layout has to be stored, as the reload drops whatever the page had in memory.
  await page.reload();
  await games(page).first().waitFor();
  await expect.poll(() => columns(600)).toBe(1);
  await switchFrom('List');
  await expect.poll(() => columns(600)).toBe(3);
});

journey('my games keep their order from one status to the next, until "All" is tapped', async ({ page }) => {
  await page.goto('/#/motorsport/2026/my-games/all/upcoming');
  // The button's name contains the current order, which is how the order is checked after each
  // step.
  await button(page, 'Sorted by Popularity').click();
  await page.getByRole('menuitemradio', { name: 'Name' }).click();
  await page.getByRole('radio', { name: 'Started' }).click();
  await page.waitForURL('**/my-games/all/started');
  await button(page, 'Sorted by Name').waitFor();
  await button(page, 'All').click();
  await button(page, 'Sorted by Popularity').waitFor();
});

journey('during a race weekend, contests can still be filtered by that weekend', async ({ page, sandbox }) => {
  const { periods } = sandbox.season;
  // Both weekends are picked before the clock moves, while the states are still those from ahead
  // of the race weekend.
  const weekend = periods.find(({ state }) => state === 'default');
  const finishedWeekend = periods.findLast(({ state }) => state === 'results');
  await sandbox.setClockAfterLock(1);
  await page.goto('/#/motorsport/2026/lobby/contests');
  await button(page, 'Filters').click();
  await button(page, 'Change the slates selection').click();
  await page.getByRole('checkbox', { name: weekend?.name }).check();
  // The list is known to be rendered, since another weekend in it was just checked. A count of 0
  // is therefore not a matter of timing.
  expect(await page.getByRole('checkbox', { name: finishedWeekend?.name }).count()).toBe(0);
  await button(page, 'Done').click();
  await button(page, 'Close').click();
  await games(page).first().waitFor();
});

journey(
  'the filter for a weekend also finds contests of its days, even if these are not cached yet',
  async ({ page, sandbox }) => {
    const { periods, shortPeriods } = sandbox.season;
    const weekend = periods.find(({ state }) => state === 'default');
    const days = shortPeriods.filter((day) => day.parent_game_period_id === weekend?.id);
    const requestedPeriods = async () => (await sandbox.requests()).map(({ query }) => query.game_period_ids);
    await page.goto('/#/motorsport/2026/lobby/contests');
    await button(page, 'Filters').click();
    await button(page, 'Change the slates selection').click();
    await page.getByRole('checkbox', { name: weekend?.name }).check();
    await button(page, 'Done').click();
    // The weekend comes first and then its days, in one parameter. A weekend 6 with the days 601
    // and 602 would give "6|601|602".
    await expect.poll(requestedPeriods).toContain([weekend, ...days].map((period) => period?.id).join('|'));
  },
);

journey('"Back" leads from a found game to the search, and then closes the search', async ({ page }) => {
  await page.goto('/');
  await section(page, 'Featured Leagues').waitFor();
  await button(page, 'Search').click();
  await page.keyboard.type('grid');
  const findName = async () => (await namesOf(page)).find((name) => /grid/i.test(name)); // the list under the search has no `innerText`
  await expect.poll(findName).toBeTruthy();
  const name = await findName();
  // The same game can also be in the list under the search, so the last match is taken.
  await games(page).filter({ hasText: name }).last().getByTitle('My Entries').click();
  await page.waitForURL(/\/lobby\/\w+\/\w+\/[\w-]+$/);

  // The app's own button has to restore the text and the results, whereas the browser's "back"
  // below then closes the search.
  await button(page, 'Back').click();
  await expect.poll(() => page.getByRole('searchbox').inputValue()).toBe('grid');
  await expect.poll(() => namesOf(page)).toContain(name);
  await page.goBack();
  await section(page, 'Featured Leagues').waitFor();
  expect(await page.getByRole('searchbox').count()).toBe(0);
});

journey(
  'the lobby leaves out games that the user has entered, even if "My Games" was never opened',
  async ({ page, sandbox }) => {
    const { games: all, entries } = sandbox.season;
    const entered = all.find(({ id }) => id === entries[0]?.league_id);
    await page.goto('/');
    await games(page).first().waitFor();
    await button(page, 'Search').click();
    await page.keyboard.type(entered?.name ?? '');
    // The name is that of an existing game, so an empty result means that the game was left out
    // because of the entry.
    await page.getByText('No upcoming games found. Try a different search.').waitFor();
  },
);

journey('the legend waits for its texts, and scrolls by keyboard', async ({ page, sandbox }) => {
  await sandbox.fail({ isFile: true, path: '/assets/later-texts', isHeld: true });
  await page.goto('/');
  await button(page, 'Options').press('Enter');
  // Starts listening before the key is pressed, since a fast response could otherwise be missed.
  // It is awaited only after the press.
  const code = page.waitForResponse(/games-legend/);
  await page.getByRole('menuitem', { name: 'Legend' }).press('Enter');
  await code;
  await page.waitForTimeout(500); // a legend that doesn't wait is shown by then
  await sandbox.release();
  const last = page.getByRole('dialog').getByText('Weekly', { exact: true });
  await last.waitFor();
  // An item without text would mean that the legend was rendered before its texts had arrived.
  expect(await page.getByRole('dialog').getByRole('listitem').allInnerTexts()).not.toContain('');
  // The "End" key scrolls the part that has the focus, so the focus must have moved into the
  // legend.
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toContain('Game Formats');
  await page.keyboard.press('End');
  // Without a box, the height of the window is used, which fails the comparison and makes the poll
  // try again.
  await expect.poll(async () => ((await last.boundingBox())?.y ?? phone.height) < phone.height).toBe(true);
});

journey('a card that gets the focus scrolls fully into view', async ({ page }) => {
  await page.goto('/');
  const [first, second] = [0, 1].map((index) => games(section(page, 'Featured Leagues')).nth(index));
  await first?.getByRole('button', { name: /^Options/ }).focus();
  // "Options" is the last control of the first card, so the next stop is in the second card.
  await page.keyboard.press('Tab');
  // The right edge of the card. Without a box it is NaN, which fails any comparison, so the poll
  // goes on.
  const end = async () => second?.boundingBox().then((box) => (box ? box.x + box.width : Number.NaN));
  await expect.poll(end).toBeLessThanOrEqual(phone.width);
});
