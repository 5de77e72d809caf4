// A game's leaderboard: finding and opening teams, and comparing two.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { DRIVER_USER } from '../sandbox/seed/users';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey, phone } from './journey';
import { button } from './steps';

/** A league that has started, in which the user's rank is far from the top. */
function runningLeague({ season }: Sandbox) {
  // The leagues of all entries in the sandbox, of whichever user.
  const entered = new Set(season.entries.map(({ league_id }) => league_id));
  const game = season.games.find((one) => one.is_started && !one.is_finished && !one.is_contest && entered.has(one.id));
  if (!game) throw new Error('The sandbox has no such league');
  // `game` and `season` are the sandbox's own objects, not copies. The journeys rely on this: they
  // change fields in place, or look up `game` by identity to remove it.
  return { game, season: season.season, address: `/#/motorsport/2026/my-games/leagues/started/league/${game.slug}` };
}

/**
 * Locators are looked up anew at each use, so these helpers stay valid after the leaderboard is
 * rendered again. The head is a row too: `nth(0)` is the head, and `nth(1)` the first team.
 */
const board = (page: Page) => page.getByRole('region', { name: 'Leaderboard' });
const rows = (page: Page) => board(page).getByRole('row');
/**
 * Reads the size that the grid declares, which can be larger than the number of rows rendered at
 * the moment. It is a string, or null without the attribute, so callers convert it before
 * comparing sizes.
 */
const rowsCount = (page: Page) => board(page).getByRole('grid').getAttribute('aria-rowcount');

/** Records each message of the leaderboard, and each team in its first row. */
async function recordTexts(page: Page) {
  // The handle keeps the array inside the page, where the observer goes on adding to it. A plain
  // `evaluate` would return a copy made at once, with just the first text.
  const texts = await board(page).evaluateHandle((region) => {
    const all: string[] = [];
    const record = () => {
      const text = region.querySelector('h2, [role="rowheader"]')?.textContent;
      // Mutations often come without a new text, so a repeat of the last entry is skipped. A text
      // that returns after another one is recorded again.
      if (text && text !== all.at(-1)) all.push(text);
    };
    // The observer reports changes only, so the text shown at the start has to be recorded by
    // hand.
    record();
    new MutationObserver(record).observe(region, { childList: true, characterData: true, subtree: true });
    return all;
  });
  // Reads the array when called, so a caller starts recording, acts, waits for the end state and
  // then asks for the texts.
  return () => texts.jsonValue();
}

/** The dot of the user's team is as far to the right as the share of entrants with a lower rank. */
async function expectOwnDot(page: Page) {
  // The word boundary skips the 1 in "T1", as there is none between a letter and a digit. From
  // "Rank T1 41 / 101" the matches are 41 and 101.
  const [rank = 0, total = 0] =
    (
      await board(page)
        .getByText(/^Rank T1/)
        .innerText()
    )
      .match(/\b\d+/g)
      ?.map(Number) ?? [];
  const dot = board(page).getByTitle(/^T1: .* pts$/);
  // The parent of the dot is the line on which it is placed, so both boxes are needed to get a
  // position relative to that line.
  const [dotBox, lineBox] = await Promise.all([dot.boundingBox(), dot.locator('..').boundingBox()]);
  if (!dotBox || !lineBox) throw new Error('There is no dot');
  // With 101 entrants, rank 41 and a line of 200 pixels, each rank is worth 2 pixels and 60
  // entrants are lower, so the left edge is expected at 120 - 5 = 115. Rank 1 gives the full width
  // less 5, and the last rank -5. With 0 digits, the difference must be below half a pixel.
  expect(dotBox.x - lineBox.x).toBeCloseTo((lineBox.width / (total - 1)) * (total - rank) - 5, 0);
}

journey(
  "the user's team comes first even with a low rank, and other teams can be opened and compared",
  async ({ page, sandbox }) => {
    const { address, game, season } = runningLeague(sandbox);
    const ownTeam = sandbox.season.pickedTeams.find(
      (team) => team.user_external_id === DRIVER_USER && team.game_period_id === game.game_period_ids[0],
    );
    // The empty object satisfies the types if there is no such team. Nothing is changed then, and
    // the wait for "-20 pts" further down fails.
    Object.assign(ownTeam ?? {}, { substitutions: 2 });
    // Two substitutions at 10 points each, with no changes allowed for free, make the "-20 pts"
    // that the comparison has to show. This is set before the page loads the league.
    Object.assign(season, { num_changes: 0, negative_points_subs_enabled: true, substitution_points_cost: 10 });
    // The address ahead of the league, to which the last "back" of this journey has to return.
    const before = page.url();
    await page.goto(address);
    await rows(page).nth(1).getByText('Dana Dynamics').waitFor();
    expect(await accessibilityFaults(page)).toEqual([]);
    await expectOwnDot(page);
    await board(page)
      .getByRole('columnheader')
      .getByRole('button', { name: /^MD, Mega Driver/ })
      .click();
    await page.getByRole('tooltip').waitFor();

    // The button's text has several lines, and the second is the team's name. It is read before
    // the click, to check that the dialog belongs to this row.
    const rival = (await rows(page).nth(2).getByRole('button').innerText()).split('\n')[1] ?? '';
    await rows(page).nth(2).getByRole('button').click();
    const dialog = page.getByRole('dialog');
    await dialog.getByRole('heading', { name: rival }).waitFor();
    // Kept as a locator, because the same button must have the focus again after "back" from the
    // period's details.
    const period = dialog.getByRole('listitem').last().getByRole('button');
    await period.click();
    await dialog.getByRole('tab', { name: 'Events' }).waitFor();
    expect(await dialog.getByRole('tab').count()).toBe(2);
    expect(await accessibilityFaults(page)).toEqual([]);
    await page.goBack(); // to the list
    // Polled, since the list has to be shown again before its button can take the focus.
    await expect.poll(() => period.evaluate((row) => row === document.activeElement)).toBe(true);
    await page.goBack();
    await dialog.waitFor({ state: 'detached' });

    await board(page).getByRole('button', { name: 'Overall' }).click();
    // The choices may be plain items or radio items, so both roles are accepted. The last one
    // switches from "Overall" to another period.
    await page.getByRole('menuitemradio').or(page.getByRole('menuitem')).last().click();
    await button(page, 'Compare teams').click();
    for (const row of [1, 3]) await rows(page).nth(row).getByRole('button').click();
    // The totals are the bold numbers in the dialog's sections, one for each side.
    const totals = async () => (await dialog.locator('section b').allInnerTexts()).map(Number);
    const sumsOfSides = async () => {
      const points = await dialog.getByText(/^-?[\d.]+ pts?$/).allInnerTexts();
      // The texts alternate between the two sides, so even positions belong to side 0 and odd ones
      // to side 1. For 10, 8, -20 and 0 the sums are -10 and 8.
      const sumOf = (side: number) =>
        points.reduce((sum, one, i) => (i % 2 === side ? sum + Number.parseFloat(one) : sum), 0);
      // Until all 16 texts are there, the raw strings are returned. They can't equal the numeric
      // totals, so the poll tries again instead of accepting a partial sum.
      return points.length === 16 ? [sumOf(0), sumOf(1)] : points; // seven players and what substitutions cost, on two sides
    };
    await dialog.getByText('-20 pts').waitFor();
    // The totals are read once, before polling starts, while the points are read again at each
    // try. The wait for "-20 pts" must therefore come first.
    await expect.poll(sumsOfSides).toEqual(await totals());
    // Finds the first collapsed button at the time of use. Once that player is expanded, the same
    // locator would point to another one.
    const player = page.getByRole('dialog').getByRole('button', { expanded: false }).first();
    await player.click();
    await page.getByRole('dialog').getByRole('table').first().waitFor();
    expect(await accessibilityFaults(page)).toEqual([]);
    // Closes the comparison but keeps the mode for choosing teams, which is a step of its own in
    // the history.
    await page.goBack();
    await button(page, 'Stop comparing').waitFor();
    const tab = page.getByRole('tab', { name: 'Leaderboard' });
    await page.setViewportSize(desktop); // a tablet that is turned, and turned back
    // The wide layout has no such tab. Waiting for it to go ensures that the layout really changed
    // before the window gets narrow again.
    await tab.waitFor({ state: 'detached' });
    await page.setViewportSize(phone);
    await tab.waitFor();
    // Choosing teams must have survived both changes of size, as this step back is the one that
    // ends it.
    await page.goBack();
    await button(page, 'Compare teams').waitFor();
    await page.goBack(); // nothing is open any more
    // A history entry too many, left by a dialog, the comparison or the resizing, would keep the
    // page from reaching this address.
    await page.waitForURL(before);
  },
);

journey('opening a team of a deleted league shows that the league no longer exists', async ({ page, sandbox }) => {
  const { game, address } = runningLeague(sandbox);
  await page.goto(address);
  // The league has to be loaded before it is deleted, so that the page still shows teams of a game
  // that the sandbox no longer has.
  await rows(page).nth(2).waitFor();
  const { games } = sandbox.season;
  // Removes the league in place, from the array that the sandbox itself holds. `indexOf` finds it
  // because `runningLeague` returned that very object.
  games.splice(games.indexOf(game), 1);
  await rows(page).nth(2).getByRole('button').click();
  await page.getByRole('heading', { name: 'This game no longer exists' }).waitFor();
  await page.getByRole('main').getByRole('link', { name: 'Lobby' }).click();
  await page.waitForURL(/lobby/);
});

journey('a search fetches more teams, but sends no request if all are loaded', async ({ page, sandbox }) => {
  const { game, season, address } = runningLeague(sandbox);
  // Counts the requests so far that had a search text. An empty text doesn't count, so clearing
  // the search leaves the number as it is.
  const searches = async () => (await sandbox.requests()).filter(({ query }) => query.search).length;
  const searchFor = async (text: string) => {
    await page.getByRole('searchbox').fill(text);
    await page.keyboard.press('Enter');
  };
  await page.setViewportSize(desktop);
  await page.goto(address);
  await board(page).getByText(`Teams: ${game.league_entrants_count}`).waitFor();
  // The size without a search, against which the sizes during and after the searches are compared.
  const before = Number(await rowsCount(page));
  await button(page, 'Search to find everyone else').click();
  // If the text were put into the address without escaping, "&league_id=9" would become a
  // parameter of its own. The check below wants the whole text in `search` and the real league in
  // `league_id`.
  await searchFor('R&league_id=9');
  await board(page).getByRole('heading', { name: 'No results found' }).waitFor();
  expect((await sandbox.requests()).findLast(({ query }) => query.search)?.query).toMatchObject({
    search: 'R&league_id=9',
    league_id: String(game.id),
  });
  await searchFor('');
  await rows(page).nth(5).waitFor();
  const closeSearch = () => board(page).getByRole('button', { name: 'Close search' }).click();
  // Emptying the field and closing the search are both tried, as each has to bring the teams back
  // without anything in between.
  for (const end of [() => searchFor(''), closeSearch]) {
    await searchFor('zzz');
    await board(page).getByRole('heading', { name: 'No results found' }).waitFor();
    // Recording starts while the message is shown and before the search ends, so that "No results
    // found" is the first entry.
    const texts = await recordTexts(page);
    await end();
    await rows(page).nth(5).waitFor();
    // Exactly two texts are allowed: the message and then the user's team. A loading message or
    // another team in the first row, however brief, would be a third.
    expect(await texts()).toEqual(['No results found', expect.stringContaining('Dana Dynamics')]);
  }
  await button(page, 'Search').click();
  await sandbox.fail({ path: '/leaderboards/leagues', status: 500 });
  await searchFor('works');
  // The failed request must not pass for a complete result, so the leaderboard says that teams may
  // be missing.
  await board(page).getByText('There may be more').waitFor();
  // Comes before "Try again", as the new request would otherwise fail like the first.
  await sandbox.clearFaults();
  await board(page).getByRole('button', { name: 'Try again' }).click();
  await board(page).getByText('There may be more').waitFor({ state: 'detached' });
  await board(page).getByText('My Teams', { exact: true }).click(); // none of the teams found is the user's
  await board(page).getByRole('status').getByText('No results found').waitFor();
  await board(page).getByText('All', { exact: true }).click();
  await expect.poll(() => rowsCount(page).then(Number)).not.toBe(before);
  await searchFor('');
  await board(page).getByText(`Teams: ${game.league_entrants_count}`).waitFor();
  // May be larger than at the start, because teams fetched by the searches can stay loaded. It
  // must not be smaller.
  await expect.poll(() => rowsCount(page).then(Number)).toBeGreaterThanOrEqual(before);

  // With a page as large as the league, the first request after the reload brings all the teams,
  // and a search has nothing left to fetch.
  season.leaderboard_page_size = game.league_entrants_count;
  await page.reload();
  // More rows than entrants, since the head counts as well. Reaching this size shows that loading
  // is complete, which has to be so before the searches are counted.
  await expect.poll(() => rowsCount(page).then(Number)).toBeGreaterThan(game.league_entrants_count);
  const searchesBefore = await searches();
  await searchFor('zzz');
  await board(page).getByRole('heading', { name: 'No results found' }).waitFor();
  expect(await searches()).toBe(searchesBefore);

  await page.setViewportSize(phone);
  await board(page).getByRole('button', { name: 'Close search' }).click();
  await page.evaluate(() => scrollTo(0, 0));
  await board(page).getByRole('button', { name: 'Search', exact: true }).click();
  await searchFor('zzz');
  const heading = await board(page).getByRole('heading', { name: 'No results found' }).boundingBox();
  // A heading without a box gives undefined, which fails here too.
  expect(heading?.y, 'the message is not behind the keyboard').toBeLessThan(phone.height / 2);
});

journey('on a wide window, "back" restores the scroll position of the leaderboard', async ({ page, sandbox }) => {
  await page.setViewportSize(desktop);
  await page.goto(runningLeague(sandbox).address);
  // The wheel scrolls what is under the mouse, so the pointer must be over the leaderboard first.
  await rows(page).nth(5).hover();
  await page.mouse.wheel(0, 2000);
  // On a wide window the side panel has its own scroll position, apart from that of the page.
  const scrollTop = () => page.getByRole('complementary').evaluate((panel) => panel.scrollTop);
  await expect.poll(scrollTop).toBe(2000);
  await page.getByRole('link', { name: 'Lobby' }).first().click();
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();
  await page.goBack();
  // The panel can only get this far once enough rows are rendered again, hence the poll.
  await expect.poll(scrollTop).toBe(2000);
});

journey('typing delays the change of the rows, but "back" and "My Teams" do not', async ({ page, sandbox }) => {
  const { address } = runningLeague(sandbox);
  const search = async (text: string) => {
    await button(page, 'Search').click();
    // Types letter by letter, unlike `fill`, so the delay for typing comes into play.
    await page.keyboard.type(text);
    await page.keyboard.press('Enter');
  };
  // Must come before the page is opened, so that the app's timers use this clock from the start.
  await page.clock.install();
  await page.goto(address);
  await rows(page).nth(5).waitFor();
  await search('dana');
  // The head and the one team found.
  await expect.poll(() => rowsCount(page)).toBe('2');
  // The clock can only jump forward, and it runs on between reading the time and pausing. The
  // extra second keeps the target ahead of it.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000); // from now on, timers run only in `rowsAfter`
  await page.keyboard.type('x');
  // With the clock paused, the change for "x" is still waiting for its timer. Going back has to
  // show the full list without such a wait.
  await page.goBack();
  const rowsAfter = async (ms: number) => {
    await page.clock.runFor(ms);
    return rows(page).count();
  };
  // Each try moves the clock by just 2 ms, so ten tries add 20 ms. That is enough for rendering in
  // steps, but a long delay would show.
  await expect.poll(() => rowsAfter(2)).toBeGreaterThan(5); // rows are rendered in steps

  // The answer is held back, so the scopes are switched while the search is still under way.
  await sandbox.fail({ path: '/leaderboards/leagues', isHeld: true });
  await search('works');
  const count = () => board(page).getByRole('status').filter({ hasText: 'Teams' }).innerText();
  const countBefore = await count();
  for (const scope of ['My Teams', 'All']) await board(page).getByText(scope, { exact: true }).click();
  // Comes before the release, so that requests sent from then on are not held as well.
  await sandbox.clearFaults();
  await sandbox.release();
  // The clock is not moved here, so the new count has to appear without the help of a timer.
  await expect.poll(count).not.toBe(countBefore);
  const head = board(page).getByRole('columnheader').first();
  // The head of the first column and the status message must end up with the same count.
  await expect.poll(async () => (await head.innerText()) === (await count())).toBe(true);
});

journey(
  'a game period that fails to load shows no leaderboard with only the teams opened before',
  async ({ page, sandbox }) => {
    await page.goto(runningLeague(sandbox).address);
    await rows(page).nth(2).getByRole('button').click();
    const dialog = page.getByRole('dialog');
    // The team's periods must have loaded before the dialog closes, so that its data is there when
    // the leaderboard of another period fails.
    await dialog.getByRole('listitem').last().getByRole('button').waitFor();
    await page.keyboard.press('Escape');

    await sandbox.fail({ path: '/leaderboards/leagues', status: 500, isHeld: true });
    await board(page).getByRole('button', { name: 'Overall' }).click();
    await page.getByRole('menuitemradio').or(page.getByRole('menuitem')).last().click();
    // While the request is held, the rank and the number of entrants are unknown, and dashes stand
    // in for both.
    await board(page).getByText('Rank - / -').waitFor();
    expect(await rows(page).count(), 'only the head, and no row of the last leaderboard').toBe(1);
    // The fault is still set, so the held request now fails with status 500. The head goes away
    // too, and "Try again" takes its place.
    await sandbox.release();
    await board(page).getByRole('button', { name: 'Try again' }).waitFor();
    expect(await rows(page).count()).toBe(0);
    await sandbox.clearFaults();
    await board(page).getByRole('button', { name: 'Try again' }).click();

    // Status 404 is the answer for a team that doesn't exist, so the dialog must say so rather
    // than report a failure.
    await sandbox.fail({ path: '/picked_teams/for_slot', status: 404 });
    await sandbox.fail({ path: '/league/history', status: 500 });
    await rows(page).nth(3).getByRole('button').click();
    await dialog.getByText(/^There is no team picked for/).waitFor();
    await dialog.getByRole('button', { name: 'Results' }).click();
    await page.getByRole('menuitemradio', { name: 'Overall' }).click();
    await dialog.getByRole('listitem').filter({ hasText: /-$/ }).getByRole('button').first().click(); // a game period without a result
    await dialog.getByText(/^There is no team picked for/).waitFor();
  },
);

journey(
  'in a contest of one day, an opened lineup shows its rank, and live points during the day',
  async ({ page, sandbox }) => {
    const { season } = sandbox;
    season.season.live_stats_polling_interval_seconds = 1;
    await sandbox.setClockAfterLock(2);
    const dialog = page.getByRole('dialog');
    // Finds a figure by the text of its list and takes the first value in it.
    const figure = (name: string | RegExp) => dialog.locator('dl').filter({ hasText: name }).locator('dd').first();
    const openLeader = async (day: number) => {
      // Joining the ids finds the contest of exactly this day: [501] gives "501", whereas a game
      // with 501 and 502 gives "501,502" and doesn't match.
      const contest = season.games.find((game) => game.game_period_ids.join() === String(day))?.slug;
      await page.goto(`/#/motorsport/2026/lobby/contests/contest/${contest}`);
      await page.getByRole('tab', { name: 'Leaderboard' }).click();
      const leader = rows(page).nth(1);
      const points = Number(await leader.getByRole('gridcell').last().innerText());
      await leader.getByRole('button').click();
      // Waits until the dialog has its data. The points returned are those of the row, for
      // comparison with the dialog.
      await expect.poll(() => figure('Rank').innerText()).toBe('#1');
      return points;
    };
    const points = async () => Number(await figure(/[A-Z]{3} \w+day points/).innerText());
    const finalPoints = await openLeader(501);
    await expect.poll(points).toBe(finalPoints);
    await page.keyboard.press('Escape');
    await dialog.waitFor({ state: 'detached' });

    // Held before the contest is opened, so that the lineup is first shown without live points.
    await sandbox.fail({ path: '/live', isHeld: true });
    const livePoints = await openLeader(601);
    await dialog
      .getByRole('button', { name: /, - pts/ })
      .first()
      .waitFor(); // neither the points of another day nor 0
    await sandbox.clearFaults();
    await sandbox.release();
    await expect.poll(points).toBe(livePoints);
    const { matches = [] } = season.shortPeriods.find(({ id }) => id === 601) ?? {};
    // An event of that day serves as the template, so that the added ones belong to a match of the
    // same day.
    const event = season.events.find(({ match_id }) => matches.some(({ id }) => id === match_id));
    if (!event) throw new Error('No player has scored on that day');
    const pass = { ...event, event_name: 'pass', count: 1, points_per_event: 2 };
    // Each player in the season gets a pass worth 1 × 2 points, so it doesn't matter who is in the
    // leader's lineup.
    season.events.push(...season.players.map(({ id }) => ({ ...pass, player_id: id })));
    // Seven players with 2 points each make 14, and the booster counts one of them twice, which
    // adds 2 more.
    await expect.poll(points).toBe(livePoints + 16); // seven players, one of them with a turbo booster
    await dialog.getByRole('button', { name: /Turbo Driver/ }).click();
    await dialog.getByRole('tab', { name: 'Points' }).click();
    await dialog.getByText(/^Turbo Driver for /).waitFor();
  },
);

/** Starts a weekend, with a team of the user that has two substitutions a week. */
async function runningTeam(sandbox: Sandbox) {
  const { game, season, address } = runningLeague(sandbox);
  const world = sandbox.season;
  const weekend = world.periods[5];
  const team = world.pickedTeams.find(({ slot, user_external_id }) => slot === 1 && user_external_id === DRIVER_USER);
  if (!weekend || !team) throw new Error('The sandbox has no such team');
  Object.assign(season, { live_stats_polling_interval_seconds: 1, substitutions_weekly_limit: 2 });
  // Adds the weekend to the periods of the league, so that its events count there.
  game.game_period_ids.push(weekend.id);
  await sandbox.setClockAfterLock(3);
  return { address, world, weekend, team };
}

journey("the user's own team shows the events behind its points, and its activity", async ({ page, sandbox }) => {
  const { address, world, weekend, team } = await runningTeam(sandbox);
  const [{ player_id } = { player_id: 0 }] = team.picks;
  // Copies an event of the weekend for the fields that don't matter here, and replaces the player,
  // the name and the points. It can also be called while the page is open, to simulate a live
  // event.
  const score = (event_name: string, count: number, points_per_event: number) =>
    world.events.push({
      ...(world.events.find(({ game_period_id }) => game_period_id === weekend.id) as (typeof world.events)[number]),
      player_id,
      event_name,
      friendly_name: event_name,
      count,
      points_per_event,
    });
  // The products are 10, 12, 3 and 2. "Pass" has to come before "Pole" although a single one is
  // worth less, so the order follows the product.
  score('Pole', 1, 10);
  score('Pass', 3, 4);
  score('Lap', 1, 3);
  score('Pit stop', 1, 2);
  for (const [date, cost] of [
    ['2026-12-01T10:00:00Z', false],
    ['2026-12-02T10:00:00Z', false],
    ['2026-12-02T11:00:00Z', true],
  ] as const)
    world.activities.push({
      user_external_id: DRIVER_USER,
      slot: 1,
      type: 'substitution',
      date,
      game_period_id: weekend.id,
      activity_data: { player_in_id: 1, player_out_id: 2, cost },
    });
  await page.goto(address);
  await rows(page).nth(1).getByRole('button').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('listitem').first().getByRole('button').click();
  await dialog.getByRole('tab', { name: 'Events' }).click();
  // One more than for a rival, as the user's own team also has the "Activity" tab.
  expect(await dialog.getByRole('tab').count()).toBe(3);
  const card = dialog.getByRole('button', { expanded: true });
  // The last line of the expanded card holds the period's points, with a sign. `Number` accepts
  // it: "+25" becomes 25.
  const total = async () => (await card.innerText()).split('\n').at(-1);
  const lines = () => dialog.getByRole('table').first().getByRole('rowheader').allInnerTexts();
  await expect.poll(lines).toHaveLength(3);
  expect((await lines()).slice(0, 2)).toEqual(['Pass', 'Pole']);
  await dialog.getByText('Pit stop').waitFor();
  const before = Number(await total());
  score('Fastest lap', 2, 8);
  // 2 × 8 = 16 points more, which arrive by polling and without a reload.
  await expect.poll(total).toBe(`+${before + 16}`);
  // At 16 points the new event goes to the top, and the table still has three lines, so the former
  // third one drops out.
  expect(await lines()).toEqual(['Fastest lap', 'Pass', 'Pole']);

  await dialog.getByRole('tab', { name: 'Activity' }).click();
  await dialog.getByText('Dec 1, 2026').waitFor();
  // Two substitutions were made on that day, but they share one date.
  expect(await dialog.getByText('Dec 2, 2026').count()).toBe(1);
  // The newest is first. With a limit of two, the first substitution leaves 1, the second 0 and
  // the third, the one with a cost, -1.
  expect(await dialog.getByText(/^-?\d\/2$/).allInnerTexts()).toEqual(['-1/2', '0/2', '1/2']);
  await dialog.getByRole('button', { name: 'FJO Substitutions: -10' }).waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);
});
