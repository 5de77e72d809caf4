// Entering and leaving games, from the lobby and from a game's page.
import type { Page, Route } from 'playwright-core';
import { describe, expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import type { Game } from '../sandbox/seed/games';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';
import { games, namesOf, section } from './lobby-view';

/**
 * The journeys press "Enter", choose teams in a sheet, and compare what the page says with two
 * records in the sandbox: enteredSlots reads the stored entries, and changes reads the requests
 * that were sent. The two can differ, as when a request fails or its answer is lost. Games and
 * weekends are changed in place, so the moment matters: a change before the page loads is known to
 * the app, while a later one has to come as a surprise to it. For contests that close,
 * closingContest has to run first, as it picks the contest and sets the clock that closeInLobby
 * builds on.
 */
const LEAGUE = 'Thunder Grid Crew'; // allows two teams per user
/**
 * Limited to one section of the lobby, since a click fails if the same game has a second button
 * elsewhere on the page.
 */
const enterButton = (page: Page, name = LEAGUE) =>
  section(page, 'Featured Leagues').getByRole('button', { name: `Enter ${name}` });
/**
 * Finds every open dialog, and an action on it fails if there are two. While a message lies over
 * the sheet, the journeys therefore take the last "Close" button of the whole page.
 */
const sheet = (page: Page) => page.getByRole('dialog');
/**
 * The name has to match exactly, or "Second Wind" would also find the button "View Second Wind".
 */
const team = (page: Page, name: string) => sheet(page).getByRole('button', { name, exact: true });
const press = (page: Page, name: string) => sheet(page).getByRole('button', { name, exact: true }).click();
/** After an entry, the next game's card gets the focus. */
const waitForFocusedCard = (page: Page, name: string | undefined) =>
  page
    .locator(':focus')
    .and(page.getByRole('link', { name, exact: true }))
    .waitFor();
const waitForText = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();

/**
 * Returns the sandbox's own object and not a copy, so a journey can change the game for the back
 * end through it.
 */
const gameNamed = (sandbox: Sandbox, name: string) => {
  const game = sandbox.season.games.find((one) => one.name === name);
  if (!game) throw new Error(`The sandbox has no ${name}`);
  return game;
};
/**
 * The slots come in the order in which the entries are stored, and the comparisons depend on that
 * order.
 */
const enteredSlots = (sandbox: Sandbox, user = 'u1', name = LEAGUE) =>
  sandbox.season.entries
    .filter((one) => one.league_id === gameNamed(sandbox, name).id && one.user_external_id === user)
    .map(({ slot }) => slot);
/** The requests that enter a game ("+1" for slot 1) or leave it ("-"). */
const changes = async (sandbox: Sandbox) =>
  (await sandbox.requests())
    .filter(({ method, path }) => method !== 'GET' && path.includes('league_entrants'))
    .map(({ method, body }) => (method === 'POST' ? `+${(body as { slot: number }).slot}` : '-'));

journey(
  'of two teams that enter from the lobby, the second one fails, and the retry sends only that one',
  async ({ page, sandbox }) => {
    // Puts another page of the lobby behind this one in the history. If "back" got through during
    // the save, the address checked at the end would be different.
    await page.goto('/#/motorsport/2026/lobby/all');
    await page.goto('/#/motorsport/2026/lobby/leagues');
    await enterButton(page).click();
    // The second name is read before the entry, because the first card leaves the section
    // afterwards and the focus moves to the next.
    const [, next] = await namesOf(section(page, 'Featured Leagues'));
    await team(page, 'Dana Dynamics').click();
    await press(page, 'View Second Wind');
    await sheet(page).getByRole('heading', { name: 'Second Wind' }).waitFor();
    await page.goBack(); // to the other teams
    const viewed = sheet(page).getByRole('button', { name: 'View Second Wind' });
    await expect.poll(() => viewed.evaluate((button) => button === document.activeElement)).toBe(true);
    await team(page, 'Second Wind').click();
    // Each fault applies to one request: the first entry waits for the release, and the second
    // gets the error.
    await sandbox.fail({ path: '/league_entrants', method: 'POST', isHeld: true, times: 1 });
    await sandbox.fail({ path: '/league_entrants', method: 'POST', status: 503, times: 1 });
    await press(page, 'Enter');
    await page.keyboard.press('Escape'); // nothing closes the sheet during a save
    await page.goBack();
    // There is only one request while the first is held, so the second team has to wait for the
    // answer to the first.
    await expect.poll(() => changes(sandbox)).toHaveLength(1);
    await sandbox.release();
    await waitForText(page, 'Only some changes have been saved');
    await waitForText(page, /In the game: Dana Dynamics\./);
    await page.getByRole('button', { name: 'Close' }).last().click();
    expect(enteredSlots(sandbox)).toEqual([1]);

    await press(page, 'Save Changes');
    await waitForText(page, `You joined 1 Team to the game ${LEAGUE} successfully`);
    expect(enteredSlots(sandbox)).toEqual([1, 2]);
    // Slot 1 was sent once. Slot 2 was sent twice, first with the error and then by the retry.
    expect(await changes(sandbox)).toEqual(['+1', '+2', '+2']);
    expect(page.url()).toMatch(/lobby\/leagues$/);
    await expect.poll(() => enterButton(page).count()).toBe(0);
    await waitForFocusedCard(page, next);
  },
);

journey(
  'entering a game that was deleted meanwhile shows a message, and removes its card',
  async ({ page, sandbox }) => {
    await page.goto('/#/motorsport/2026/lobby/leagues');
    await enterButton(page).click();
    await team(page, 'Dana Dynamics').click();
    const { season } = sandbox;
    // The sheet is already open, so the app still believes in the game and learns of the deletion
    // only from the answer to its entry.
    season.games = season.games.filter(({ name }) => name !== LEAGUE);
    await press(page, 'Enter');
    await waitForText(page, 'This game no longer exists');
    await page.getByRole('button', { name: 'Close' }).click();
    await expect.poll(() => sheet(page).count()).toBe(0);
    await expect.poll(() => enterButton(page).count()).toBe(0);
  },
);

journey('"Enter" leads an unverified user to the verification, and then back', async ({ page, sandbox }) => {
  const [driver] = sandbox.world.accountService.accounts;
  if (!driver) throw new Error('The sandbox has no accounts');
  Object.assign(driver, { needsVerification: true, verification: 'unverified' });
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await enterButton(page).click();
  await team(page, 'Dana Dynamics').click();
  await press(page, 'Enter');
  await page.getByRole('button', { name: 'Verify Account' }).waitFor();
  driver.verification = 'verified';
  // The account was changed in the back end only, so the page has to load again to see it.
  await page.reload();
  await page.getByRole('button', { name: 'Play Now' }).click();
  await enterButton(page).waitFor();
  expect(page.url()).toMatch(/lobby\/leagues$/);
});

journey(
  'at the limit, one team replaces another by two requests, and both tabs have the new counts',
  async ({ page, browser, sandbox }) => {
    const game = gameNamed(sandbox, LEAGUE);
    game.multi_entry_limit = 1;
    // Copied as a number now, since the game's own count changes with each entry.
    const count = game.league_entrants_count;
    const address = `/#/motorsport/2026/lobby/leagues/league/${game.slug}`;
    const other = await browser.newPage();
    await Promise.all([page.goto(address), other.goto(address)]);
    // The total is written with separators, as in "1,234" for 1234, and the user's own entries are
    // shown against the limit of one.
    const waitForTotals = (tab: Page, entries: number, own: number) =>
      Promise.all([
        tab.getByTitle('Total Entries').getByText(entries.toLocaleString('en'), { exact: true }).first().waitFor(),
        tab.getByTitle('My Entries').getByText(`${own} / 1`).first().waitFor(),
      ]);
    for (const tab of [page, other]) await tab.getByRole('button', { name: 'Enter', exact: true }).click();
    await team(other, 'Second Wind').click(); // without a save yet
    await team(page, 'Dana Dynamics').click();
    await press(page, 'Enter');
    await waitForTotals(page, count + 1, 1);

    // The other tab keeps its choice, but can't save it beside the new entry.
    expect(await sheet(other).getByRole('button', { name: 'Save Changes' }).isDisabled()).toBe(true);
    // This tab has chosen Second Wind, and the other tab's entry adds Dana Dynamics, which makes
    // two where one is allowed. The click removes Dana Dynamics and leaves one.
    await team(other, 'Dana Dynamics').click();
    await press(other, 'Save Changes');
    await waitForText(other, 'You joined 1 Team');
    // The old team leaves before the new one enters, since both together would exceed the limit.
    expect(await changes(sandbox)).toEqual(['+1', '-', '+2']);

    await page.getByRole('button', { name: 'Add / Remove' }).click();
    await team(page, 'Second Wind').click();
    await press(page, 'Save Changes');
    // The first tab has removed the only entry, and the second one has to show this without a
    // reload.
    for (const tab of [page, other]) await waitForTotals(tab, count, 0);
    expect(enteredSlots(sandbox)).toEqual([]);
  },
);

journey(
  'an entry whose answer is lost succeeds, and one for a full game shows a message',
  async ({ page, sandbox }) => {
    await page.goto('/#/motorsport/2026/lobby/leagues');
    // The back end stores the entry although its answer is dropped, so the app has to find out by
    // itself that it has succeeded.
    await sandbox.fail({ path: '/league_entrants', method: 'POST', drop: true, isAccepted: true, times: 1 });
    await enterButton(page).click();
    await team(page, 'Second Wind').click();
    expect(await accessibilityFaults(page)).toEqual([]);
    await press(page, 'Enter');
    await waitForText(page, `You joined 1 Team to the game ${LEAGUE} successfully`);
    expect(await accessibilityFaults(page)).toEqual([]);
    expect(enteredSlots(sandbox)).toEqual([2]); // once, although the browser may have sent it twice

    const name = await games(section(page, 'Featured Leagues')).first().getByRole('link').innerText();
    await enterButton(page, name).click();
    await team(page, 'Dana Dynamics').click();
    const game = gameNamed(sandbox, name);
    const paths = async () => (await sandbox.requests()).map(({ path }) => path);
    await expect.poll(paths).toContain(`/game/motorsport/2026/leagues/${game.id}`); // the sheet refetches the game when it opens
    // The game is filled only after the sheet has fetched it. Earlier, the app would know from the
    // start that it is full, and the entry would never be refused. With the maximum equal to the
    // present count, no place is left.
    game.max_entries = game.league_entrants_count;
    await press(page, 'Enter');
    await waitForText(page, 'This game is full');
    await page.getByRole('button', { name: 'Close' }).last().click();
    // The refusal must not undo the user's choice, although the sheet now says that there is no
    // place.
    expect(await team(page, 'Dana Dynamics').getAttribute('aria-pressed')).toBe('true');
    await waitForText(page, 'All places in this game are taken.');
  },
);

journey('"Enter" for a game that can not be entered opens its page, which shows why', async ({ page, sandbox }) => {
  const { games: all, shortPeriods } = sandbox.season;
  const day = shortPeriods.find(({ state }) => state === 'default');
  const fullLeague = all.find(
    (game) =>
      game.max_entries && !game.is_contest && !game.is_started && !game.league_mapping_type && !game.user_external_id,
  );
  if (!day || !fullLeague) throw new Error('The sandbox has no such day or league');
  // The league is full before the page loads, so the app can tell from its data alone.
  fullLeague.league_entrants_count = fullLeague.max_entries ?? 0;
  await sandbox.setClockAfterLock(1);
  await page.goto('/#/motorsport/2026/lobby/contests');
  await page.getByRole('button', { name: 'Search' }).click();
  // The text goes to whatever has the focus, so this also needs the search field to take it when
  // it opens.
  await page.keyboard.type(day.name);
  const enter = games(page).getByRole('button', { name: /^Enter / });
  await expect.poll(() => enter.count()).toBe(1);
  await enter.click();
  await waitForText(page, 'You can only enter lineups created before that');
  await page.getByRole('button', { name: 'Invite Friends' }).waitFor(); // friends may have a lineup from before
  expect(await page.getByRole('button', { name: 'Create Lineup' }).count()).toBe(0);

  await page.goBack();
  await page.getByRole('button', { name: 'Close search' }).click();
  await page.getByRole('button', { name: 'Enter with Code' }).click();
  // Typed in lower case, to show that the case of the letters in a code doesn't matter.
  await sheet(page).getByLabel('Game code').fill(fullLeague.code.toLowerCase());
  await page.keyboard.press('Enter');
  await waitForText(page, 'All places in this game are taken');
});

const HOUR = 3_600_000;

/** A contest that closes when its weekend begins. Sets the clock to an hour before. */
async function closingContest(sandbox: Sandbox) {
  const { games: all, periods } = sandbox.season;
  const weekend = periods.find(({ state }) => state === 'default');
  // The contest must have no maximum, so that its start is the only thing that can close it.
  const contest = all.find(
    (game) => game.is_contest && game.is_public && !game.max_entries && game.start_game_period_id === weekend?.id,
  );
  if (!weekend || !contest) throw new Error('The sandbox has no such contest');
  const start = Date.parse(weekend.starts_at);
  await sandbox.setClock(new Date(start - HOUR));
  /** The app doesn't notice this. */
  const closeOnBackEnd = () => Object.assign(weekend, { starts_at: new Date(start - 2 * HOUR).toISOString() });
  // The clock is set to the very start, so the contest has to count as closed from that moment on.
  // With closeOnBackEnd, the clock stays where it is and the start moves: for a weekend at 14:00
  // the clock shows 13:00, and the new start is 12:00, an hour ago.
  return { contest, closeOnBackEnd, close: () => sandbox.setClock(new Date(start)) };
}

/** Opens the lobby, then moves the page's clock past the contest's start. */
async function closeInLobby(page: Page, contest: Game) {
  // Places the contest at the front of the featured ones. This has to happen before the lobby
  // loads its games.
  Object.assign(contest, { is_featured: true, display_order: -1 });
  await page.goto('/#/motorsport/2026/lobby/contests');
  const enter = section(page, 'Featured Contests').getByRole('button', { name: `Enter ${contest.name}` });
  // The card has to be there before the clock moves, as the journey needs a button from the time
  // when the contest was open.
  await enter.waitFor();
  await page.clock.setSystemTime(Date.now() + HOUR + 1000); // only for the page: the data worker would unlist the contest
  return enter;
}

journey('"Enter" for a contest that has closed in the meantime leads to its page', async ({ page, sandbox }) => {
  const { contest, closeOnBackEnd } = await closingContest(sandbox);
  const enter = await closeInLobby(page, contest);
  // The lobby has loaded the old start, so only the answer to the click can tell the app that the
  // contest has closed.
  closeOnBackEnd();
  await enter.click();
  await waitForText(page, 'This game is closed to new entries.');
  expect(await sheet(page).count()).toBe(0);
});

journey('no sheet opens if the user leaves the lobby before the answer arrives', async ({ page, sandbox }) => {
  const { contest } = await closingContest(sandbox);
  const enter = await closeInLobby(page, contest);
  // Holds only the request for this contest, so that "My Games" can still load its own data.
  await sandbox.fail({ path: `/leagues/${contest.id}`, isHeld: true, times: 1 });
  await enter.click();
  await page.getByRole('link', { name: 'My Games' }).click();
  await page.getByRole('heading', { name: 'My Games' }).waitFor();
  await sandbox.release();
  // That nothing opens can't be waited for. Without the pause, the check would pass before the
  // late answer could have any effect.
  await page.waitForTimeout(1000);
  expect(await sheet(page).count()).toBe(0);
});

// Runs the journey once for each pair. The first text goes into the title in place of %s, and the
// pattern picks the script to hold.
journey.for([
  ['the script for entering games', /assets\/game_entry.*\.js/],
  ['the script of the sheet', /assets\/enter-game-sheet.*\.js/],
] as const)('no sheet opens if the user leaves the lobby before %s has loaded', async ([, script], { page }) => {
  const held: Route[] = [];
  // A route that is only stored gets no answer, so the script goes on loading until the journey
  // continues it.
  await page.route(script, (route) => void held.push(route));
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await enterButton(page).click();
  // Makes sure that the click has asked for the script. If the user left before that, the journey
  // would prove nothing.
  await expect.poll(() => held.length).toBe(1);
  await page.getByRole('link', { name: 'My Games' }).click();
  await page.getByRole('heading', { name: 'My Games' }).waitFor();
  await held[0]?.continue();
  await page.waitForTimeout(1000);
  expect(await sheet(page).count()).toBe(0);
});

journey('when a contest closes while its sheet is open, "Enter" is disabled', async ({ page, sandbox }) => {
  const { contest, close } = await closingContest(sandbox);
  await page.goto(`/#/motorsport/2026/lobby/contests/contest/${contest.slug}`);
  await page.getByRole('button', { name: 'Enter', exact: true }).click();
  await team(page, 'Dana Dynamics').click();
  const enter = sheet(page).getByRole('button', { name: 'Enter', exact: true });
  // Shows that the button works before the contest closes, so that closing is what disables it.
  expect(await enter.isEnabled()).toBe(true);
  await close();
  await sheet(page).getByText('This game is closed to new entries.').waitFor();
  expect(await enter.isDisabled()).toBe(true);
  // Only one reason may be shown, the one about the game and not the one about the day.
  expect(await sheet(page).getByText('The day has started').count()).toBe(0);
});

journey(
  'a game for other countries can not be entered, but its entrants can change their teams',
  async ({ page, sandbox }) => {
    // Object.assign returns the same game that it changes, so the list of countries also applies
    // in the back end.
    const game = Object.assign(gameNamed(sandbox, LEAGUE), { country_whitelist: 'FR, ES' });
    const address = `/#/motorsport/2026/lobby/leagues/league/${game.slug}`;
    await page.goto(address);
    await waitForText(page, 'League Restricted');
    expect(await page.getByRole('button', { name: 'Enter', exact: true }).count()).toBe(0);
    // The app offers no way to enter here, so the entry is put straight into the season. The page
    // has to be reloaded to see it.
    sandbox.season.entries.push({ id: 900, league_id: game.id, user_external_id: 'u1', slot: 1 });
    await page.reload();
    await page.getByRole('button', { name: 'Add / Remove' }).waitFor();
  },
);

journey("a league closes when the season's last race starts, and is finished after it", async ({ page, sandbox }) => {
  // Weekends are counted from one, so the number of periods is also the number of the last
  // weekend: with 24 periods, it is 24.
  const { length: lastWeekend } = sandbox.season.periods;
  // One hour after the last lock, the league takes no more entries but is not finished yet. The
  // two states have to be told apart.
  await sandbox.setClockAfterLock(1, lastWeekend);
  await page.goto(`/#/motorsport/2026/lobby/leagues/league/${gameNamed(sandbox, LEAGUE).slug}`);
  await waitForText(page, 'This game is closed to new entries.');
  expect(await page.getByText('is now finished').count()).toBe(0);
  // 30 * 24 hours are 30 days, which is long enough for the season to be over.
  await sandbox.setClockAfterLock(30 * 24, lastWeekend);
  await page.reload();
  await waitForText(page, 'is now finished');
});

journey("at the season's limit of games, a message opens and nothing is sent", async ({ page, sandbox }) => {
  // The user's entries have already reached this number, so the next "Enter" is refused without a
  // request.
  sandbox.season.season.league_join_limit = 3;
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await enterButton(page).click();
  await waitForText(page, "You can't enter into this game");
  expect(await changes(sandbox)).toEqual([]);
});

journey(
  '"Change Country" offers all countries, but fetches only the flags in sight',
  async ({ page, browser, sandbox }) => {
    const league = sandbox.season.games.find((one) => one.league_mapping_type === 'country' && !one.is_finished);
    await page.goto(`/#/motorsport/2026/lobby/leagues/league/${league?.slug}`);
    const flags = new Set<string>();
    browser.on('request', (request) => {
      // Takes the end of the address from two capital letters on, so a path that ends in "/FR.svg"
      // gives "FR.svg". Other requests give nothing. The set counts a flag once, even if it is
      // requested again.
      const [flag] = /[A-Z]{2}[^/]*\.(svg|png)$/.exec(request.url()) ?? [];
      if (flag) flags.add(flag);
    });
    await page.getByRole('button', { name: 'Change Country' }).first().click();
    const countries = page.getByRole('dialog').locator('img');
    await expect.poll(() => countries.count()).toBeGreaterThan(150);
    // An image has a natural width of 0 until it has loaded, so this counts the flags that can
    // really be seen.
    const countLoadedFlags = () =>
      countries.evaluateAll((all) => (all as HTMLImageElement[]).filter((flag) => flag.naturalWidth > 0).length);
    await expect.poll(countLoadedFlags).toBeGreaterThan(10);
    // Checked after some flags have loaded, or the limit would hold simply because nothing had
    // been requested. The list has more than 150 countries, so most of the app's savings show
    // here.
    expect(flags.size).toBeLessThan(100);

    const user = sandbox.world.users.find(({ id }) => id === 1);
    // The app loaded the user before this change and still has the old consent. Saving the country
    // must not write that old value back.
    Object.assign(user ?? {}, { z1_aroziri_email_consent: true }); // set on the web site
    await page.getByRole('dialog').getByRole('button', { name: 'France' }).click();
    await press(page, 'Save');
    await sheet(page).waitFor({ state: 'hidden' });
    expect(user).toMatchObject({ sign_in_country_iso: 'FR', z1_aroziri_email_consent: true });
  },
);

describe('with one team', () => {
  // Applies only inside this block. The user is "u2" in the entries, and the journeys above keep
  // their own user.
  journey.override({ user: 'rival@example.com' });

  journey('the only team enters a league with one tap, but a contest asks for the team', async ({ page, sandbox }) => {
    await page.goto('/#/motorsport/2026/lobby/all');
    // One press is enough: with a single team there is nothing to choose, so the entry is sent at
    // once.
    await enterButton(page).click();
    const [, next] = await namesOf(section(page, 'Featured Leagues'));
    await waitForText(page, `You joined 1 Team to the game ${LEAGUE} successfully`);
    await waitForFocusedCard(page, next);
    expect(await changes(sandbox)).toEqual(['+1']);
    expect(enteredSlots(sandbox, 'u2')).toEqual([1]);

    await sandbox.fail({ path: '/league_entrants', method: 'POST', status: 503, times: 1 });
    await section(page, 'Featured Leagues')
      .getByRole('button', { name: /^Enter / })
      .first()
      .click();
    await waitForText(page, 'Your entries have not been saved');
    await page.getByRole('button', { name: 'Close' }).last().click();
    await press(page, 'Enter'); // the team is already chosen
    // The first "+1" is the league from before, the second the failed entry, and the third its
    // retry. All are for slot 1, since the slot belongs to the team and not to the game.
    await expect.poll(() => changes(sandbox)).toEqual(['+1', '+1', '+1']);
    await sheet(page).waitFor({ state: 'hidden' });

    await section(page, 'Featured Contests')
      .getByRole('button', { name: /^Enter / })
      .first()
      .click();
    await sheet(page).getByRole('heading', { name: 'Enter' }).waitFor();
    await page.keyboard.press('Escape');

    // No sheet covers the sign-in page.
    await sandbox.fail({ path: '/league_entrants', method: 'POST', status: 401 });
    await section(page, 'Featured Leagues')
      .getByRole('button', { name: /^Enter / })
      .first()
      .click();
    await waitForText(page, 'You have been logged out');
    // The click is itself the check, because it fails if a sheet lies over the link.
    await page.getByRole('link', { name: 'Create an account' }).click();
  });
});
