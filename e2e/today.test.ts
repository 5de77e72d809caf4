// After a while, the app opens what is current now, even if its cache is outdated.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { journey } from './journey';
import { pickerView } from './picker-view';

/** Opens the app while the new season isn't out yet. The returned function brings it out. */
async function openInOldSeason(page: Page, { world }: Sandbox) {
  // This is the sandbox's own array and not a copy, so cutting and refilling it changes what the
  // back end offers.
  const seasons = world.competitions[0]?.season_sport_database_mappings ?? [];
  // Takes out everything after the first season, and keeps it for later. With 2025 and 2026 in the
  // list, 2025 stays.
  const newSeasons = seasons.splice(1);
  await page.goto('/');
  await page.waitForURL('**/#/motorsport/2025/lobby/all');
  // Puts the seasons back into the same array. To be called once, since a second call would add
  // them again.
  return () => void seasons.push(...newSeasons);
}

journey(
  'a reminder opens the team for the next race, even if the cached calendar is outdated',
  async ({ page, browser, sandbox }) => {
    // Skips the periods at index 0 to 4, and takes those at 5 and 6.
    const [, , , , , running, next] = sandbox.season.periods;
    // This visit fills the cache with a calendar in which the running race is still to come. The
    // page is then closed, so that it cannot update the cache.
    await pickerView(page).open('1/edit');
    await pickerView(page).save.waitFor();
    await page.close();
    // One hour after the start: the race is on, so its team can no longer be edited, and the
    // reminder must be about the one after it.
    const time = new Date(Date.parse(running?.starts_at ?? '') + 3_600_000);
    await sandbox.setClock(time);
    await sandbox.fail({ path: '/motorsport/2026', isHeld: true });

    const reopened = await browser.newPage();
    // The clock of the page starts at the same moment as that of the sandbox, so that both agree
    // on which race is running.
    await reopened.clock.install({ time });
    const { save, button } = pickerView(reopened);
    const waitForPeriod = (name = '') => button(new RegExp(`^${name}`)).waitFor();
    await reopened.goto('/#/push-message?item_type=team&item_id=2');
    await button('Stats').waitFor();
    await reopened.waitForTimeout(1000); // the page still loads for this one
    await reopened.goto('/#/push-message?item_type=team&item_id=1');
    // Taken before the answer arrives. The later change to the next race must replace the entry in
    // the history, or "back" would lead to the old race.
    const historyLength = await reopened.evaluate(() => history.length);
    await reopened.waitForTimeout(1000);
    expect(await save.count()).toBe(0);
    await waitForPeriod(running?.short_name); // the page doesn't wait for long
    await sandbox.clearFaults();
    await sandbox.release();
    await waitForPeriod(next?.short_name);
    await save.waitFor();
    expect(await reopened.evaluate(() => history.length)).toBe(historyLength);
  },
);

journey(
  'when a new season comes out, links to its games work, and only old games open the old season',
  async ({ page, browser, sandbox }) => {
    const bringOutSeason = await openInOldSeason(page, sandbox);
    await page.close();
    // Only after the page has closed, so the cached list of seasons still ends with 2025 when the
    // app is opened again.
    bringOutSeason();

    const reopened = await browser.newPage();
    // The season in the link is not in the cached list, and now that list cannot be loaded either.
    // The page has to offer a retry instead of falling back to the old season.
    await sandbox.fail({ path: '/sports', status: 503 });
    await reopened.goto('/#/league/motorsport/2026/1');
    const retry = reopened.getByRole('button', { name: 'Try again' });
    await retry.waitFor();
    await sandbox.clearFaults();
    await retry.click();
    await reopened.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');

    const { games = [], entries = [] } = sandbox.world.seasons.get('motorsport/2025') ?? {};
    // Looks for a league without any entry, so that the old season is opened through the link
    // alone and not through a game that somebody takes part in.
    const game = games.find(({ id, is_contest }) => !is_contest && entries.every(({ league_id }) => league_id !== id));
    await reopened.goto(`/#/league/motorsport/2025/${game?.id}`);
    const notice = reopened.getByText('Aurora Grand Series 2025 is now finished.');
    // The new season is already out, so the notice must not ask the user to wait for it.
    expect(await notice.innerText()).not.toContain('Check back');
    await reopened.getByRole('link', { name: 'Portfolio' }).click();
    await reopened.waitForURL('**/#/motorsport/2026/portfolio');
    // The lobby of the old season, unlike one of its games, is no reason to stay there.
    await reopened.goto('/#/motorsport/2025/lobby/all');
    await reopened.waitForURL('**/#/motorsport/2026/lobby/all');
  },
);

journey(
  'a search in the lobby of an old season goes on in the new one once that is known',
  async ({ page, browser, sandbox }) => {
    const bringOutSeason = await openInOldSeason(page, sandbox);
    await page.close();
    bringOutSeason();
    // The app starts with the season it has in its cache, and the search begins there.
    await sandbox.fail({ path: '/sports', isHeld: true });

    const reopened = await browser.newPage();
    await reopened.goto('/');
    await reopened.getByRole('button', { name: 'Search' }).click();
    // Typed without choosing a field, so opening the search must have put the focus into it.
    await reopened.keyboard.type('gri');
    await reopened.getByText('No upcoming games found.').last().waitFor();
    await sandbox.clearFaults();
    await sandbox.release();
    await reopened.getByRole('link', { name: 'Thunder Grid Crew' }).waitFor();
    // The key goes to whatever has the focus. "grid" comes out only if the field kept both its
    // text and its focus while the season changed under it.
    await reopened.keyboard.type('d');
    expect(await reopened.getByRole('searchbox').inputValue()).toBe('grid');
  },
);

journey('a push message about a game of a new season opens that season', async ({ page, sandbox }) => {
  const bringOutSeason = await openInOldSeason(page, sandbox);
  // The page stays open this time, so the season in the message is one it has not heard of yet.
  bringOutSeason();
  await page.evaluate(() => {
    const data = { pushMessage: { item_type: 'league', item_id: '1' } };
    // Takes the place of a message from the service worker. The app listens on the same object, so
    // no real push is needed.
    navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data }));
  });
  await page.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');
});

journey(
  'a page that is opened again hours later is about the next race, unless its race was chosen or something is unsaved',
  async ({ page, sandbox }) => {
    const [, , , , , running, next, afterNext, fourth] = sandbox.season.periods;
    // Leaves the app, moves the clock to the given number of hours from a start, and comes back. A
    // negative number is before the start: -24 is the day before the race.
    const comeBack = async (start = '', hours = 0) => {
      await page.goto('/sandbox/clock'); // otherwise, the old page might notice the new time
      await sandbox.setClock(new Date(Date.parse(start) + hours * 3_600_000));
      // Set up before going back and awaited after it, since a request sent in between would be
      // missed.
      const renewal = page.waitForRequest('**/game/sessions?*'); // otherwise, the new token would be lost, and the user signed out
      await page.goBack();
      await renewal;
    };
    const race = (name = '') => page.getByRole('button', { name: new RegExp(`^${name}`) });
    await page.clock.install();
    await page.goto('/#/motorsport/2026/lobby/all');
    await page.getByRole('button', { name: 'Formats' }).click();
    await page.getByText('Teams', { exact: true }).click();
    await race(running?.short_name).waitFor();
    // There is no jump of the page's own clock before this return, so it counts as a short
    // absence, and the race stays the same although it has begun.
    await comeBack(running?.starts_at, 1);
    await race(running?.short_name).getByText('Live').waitFor();

    // The page's own clock has to jump as well, since it tells the app how long it was away.
    await page.clock.fastForward('08:00:00');
    await comeBack(next?.starts_at, -24);
    await race(next?.short_name).click();
    await page.getByRole('menuitemradio', { name: running?.name }).click();
    await race(running?.short_name).waitFor();
    await page.clock.fastForward('08:00:00');
    await comeBack(afterNext?.starts_at, -24);
    // This race was picked from the menu, so it stays, even a day before a much later one. Only
    // its label has changed to "Results".
    await race(running?.short_name).getByText('Results').waitFor();

    await page.goto('/#/motorsport/2026/teams/team/1/edit');
    // An emptied team is an unsaved change, which must survive the return.
    await page.getByRole('button', { name: 'Clear All' }).click();
    await page.getByRole('button', { name: 'Pick 7 more' }).waitFor();
    // Leaving with unsaved changes makes the browser ask. Without a listener, Playwright would
    // dismiss such a question.
    page.on('dialog', (question) => question.accept());
    await page.clock.fastForward('08:00:00');
    await comeBack(fourth?.starts_at, -24);
    // The page is still about the race that the team was emptied for, and says that it is too
    // late, instead of moving on to another one.
    await page.getByText('The deadline has passed').waitFor();
  },
);

journey('the portfolio shows no players until the teams for the next race have loaded', async ({ page, sandbox }) => {
  // Only rows with a "Follow" button are players, which leaves out a header.
  const players = page.getByRole('row').filter({ has: page.getByRole('button', { name: 'Follow' }) });
  await page.goto('/#/motorsport/2026/portfolio');
  await expect.poll(() => players.count()).toBe(14);
  await sandbox.setClockAfterLock(1);
  await sandbox.fail({ path: '/picked_teams', isHeld: true });
  // Waits for the teams of period 7, the first one open after the lock. It is set up before the
  // reload so that the request cannot slip by.
  const teamsRequest = page.waitForRequest(/picked_teams\?.*=7/);
  await page.reload();
  await teamsRequest;
  // The request is known to be on its way and unanswered, so an empty list is what the user sees
  // while waiting, and not the players of the last race.
  await expect.poll(() => players.count()).toBe(0);
  await sandbox.clearFaults();
  await sandbox.release();
  await expect.poll(() => players.count()).toBe(14);
});

journey('if the back end does not answer, pages soon show their cached data', async ({ page, sandbox }) => {
  const { season } = sandbox;
  // Without starred players, those in the portfolio can come only from the teams, so the cached
  // teams are needed as well.
  season.starredPlayers.clear();
  const upcoming = season.games.filter((game) => !game.is_started).map(({ id }) => id);
  // Keeps only the entries in games that have not started, which are the ones the page opened
  // below has to show.
  season.entries = season.entries.filter(({ league_id }) => upcoming.includes(league_id));
  const player = page.getByRole('button', { name: 'Follow' }).first();
  await page.goto('/#/motorsport/2026/my-games/all/upcoming');
  await page.getByRole('article').first().waitFor();
  await page.getByRole('link', { name: 'Portfolio' }).click();
  await player.waitFor();

  await sandbox.fail({ path: '/game/', isHeld: true });
  await page.reload();
  const soon = { timeout: 10_000 }; // requests time out after twice as long
  await player.waitFor(soon);
  // The second page was also visited before the fault, so it has its own cached data to fall back
  // on.
  await page.getByRole('link', { name: 'My Games' }).click();
  await page.getByRole('article').first().waitFor(soon);
});
