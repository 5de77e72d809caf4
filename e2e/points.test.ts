// How the points of teams and players are explained.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { DRIVER_USER } from '../sandbox/seed/users';
import { journey } from './journey';
import { pickerView } from './picker-view';

/** Each visible total, the sum of its rows, and the value of its "Season" row, which isn't part of the sum. */
const sums = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('p')]
      .filter((text) => / pts$/.test(text.textContent) && text.checkVisibility())
      .map((total) => {
        // Runs in the browser. The rows are the terms of the list right after the total, each
        // paired with the number next to it. A total without such a list gives no rows, so its
        // parts are 0 and its season is undefined.
        const rows = [...(total.nextElementSibling?.querySelectorAll('dt') ?? [])].map(
          (name) => [name.textContent, Number(name.nextElementSibling?.textContent)] as const,
        );
        const parts = rows.filter(([name]) => name !== 'Season').reduce((sum, [, points]) => sum + points, 0);
        return { total: Number.parseFloat(total.textContent), parts, season: new Map(rows).get('Season') };
      }),
  );

journey('the points of a team add up to its total, also during the race', async ({ page, sandbox }) => {
  // One second between polls, so that the app asks for new points soon after the clock has moved.
  sandbox.season.season.live_stats_polling_interval_seconds = 1;
  await sandbox.setClockAfterLock(3);
  await pickerView(page).open('1/view?period=6&details=points');
  await page.getByText('Qualifying', { exact: true }).filter({ visible: true }).waitFor();
  // `sums` reads the page once and doesn't wait, so the rows must be visible before this.
  const [before] = await sums(page);
  expect(before?.parts).toBe(before?.total);
  await page.getByRole('radio', { name: 'Season' }).check();
  // With "Season" chosen, a second total appears. From here on, the first entry is the period and
  // the second the season.
  await expect.poll(async () => (await sums(page)).length).toBe(2);

  await sandbox.setClockAfterLock(24.5);
  await expect.poll(async () => (await sums(page))[0]?.total).not.toBe(before?.total);
  await expect.poll(async () => (await sums(page)).every(({ total, parts }) => total === parts)).toBe(true);
  const [current, season] = await sums(page);
  // The season's total has to equal the "Season" row in the first list, the one that is left out
  // of the sum there.
  expect(season?.total).toBe(current?.season);

  await page.goto('/#/motorsport/2026/teams?period=6');
  for (const figure of [/^Top Points-$/, /^Average Points-$/]) await page.locator('dl', { hasText: figure }).waitFor();
});

journey(
  'new points of a player change each total in an open panel, and his row in a list',
  async ({ page, sandbox }) => {
    const { season } = sandbox;
    season.season.live_stats_polling_interval_seconds = 1;
    const enteredIds = season.entries
      .filter((entry) => entry.user_external_id === DRIVER_USER)
      .map((entry) => entry.league_id);
    const contest = season.games.find(
      (game) => game.is_contest && game.start_game_period_id === 6 && enteredIds.includes(game.id),
    );
    // The user's first team has the same players in the sixth weekend as in the fifth, for which it was last saved.
    const player_id = season.pickedTeams.find(({ id }) => id === 110_005)?.picks[0]?.player_id ?? 0;
    const score = () => {
      // The copy keeps the period and the other fields of an event of the sixth weekend, while the
      // player, the kind and the points are replaced: one fastest lap worth 7. It goes into the
      // same array from which the back end answers.
      const event = season.events.find(({ game_period_id }) => game_period_id === 6);
      if (event) season.events.push({ ...event, player_id, event_name: 'fastest_lap', points_per_event: 7, count: 1 });
    };
    await sandbox.setClockAfterLock(24.5);
    const { open, place, dialog } = pickerView(page);
    /** The number after both names in the panel. Undefined if they differ. */
    const figure = async (names: readonly string[]) => {
      const text = (await dialog.innerText()).replace(/\n+/g, ' ');
      // The names are used as patterns, which is why a caller can pass one with `\\d+` in it. For
      // "Points 42 Season 42" both numbers are 42, and so is the result. A name that isn't found
      // gives NaN, which equals nothing, so the result is undefined then too.
      const [one, other] = names.map((name) => Number(new RegExp(`${name} (-?[\\d.]+)`).exec(text)?.[1]));
      return one === other ? one : undefined;
    };
    const expectRise = async (...names: [string, string]) => {
      await expect.poll(() => figure(names)).toBeDefined();
      // Read before the event is added, or the rise could already be included. Afterwards both
      // numbers must agree again and be higher; while just one has changed, the figure is
      // undefined and the poll goes on.
      const before = (await figure(names)) ?? 0;
      score();
      await expect.poll(() => figure(names)).toBeGreaterThan(before);
    };
    await open('1/view?period=6');
    await place(1).click();
    await dialog.getByRole('tab', { name: 'Points' }).click();
    await expectRise('Points', 'Season');

    await page.goto(`/#/motorsport/2026/my-games/contests/started/contest/${contest?.slug}`);
    await page.getByRole('region', { name: 'Leaderboard' }).getByRole('row').filter({ hasText: 'danadriver1' }).click();
    await expectRise('Raceweek points', '#\\d+ Points');

    await page.goto('/#/motorsport/2026/portfolio');
    // Relies on the players being sorted by id from 1, so that id 1 is at index 0.
    const row = page.getByRole('row').filter({ hasText: season.players[player_id - 1]?.display_name });
    const before = await row.textContent();
    score();
    await sandbox.setClockAfterLock(24.52); // a minute later
    await expect.poll(() => row.textContent()).not.toBe(before);
  },
);

journey(
  'the season points are the sum of its game periods, and a cancelled one has no points',
  async ({ page, sandbox }) => {
    const calledOff = sandbox.season.periods[4];
    // This is the fifth period, as the index starts at 0. It has to be cancelled before the page
    // loads its data.
    Object.assign(calledOff ?? {}, { cancelled: true, matches: [] });
    sandbox.season.season.live_stats_polling_interval_seconds = 1;
    await sandbox.setClockAfterLock(3);
    const { open, place } = pickerView(page);
    await open('1/view?period=overall');
    const periods = page.getByRole('main').getByRole('listitem');
    await expect.poll(() => periods.count()).toBe(5);
    const total = async () => Number.parseFloat((await page.getByText('Season Points').innerText()).trim());
    // The points are the last line of an item. Each item must end in a number: a dash would make
    // the sum NaN, and the difference below would never be 0.
    const points = async () => (await periods.allInnerTexts()).map((line) => Number(line.split('\n').at(-1)));
    await expect.poll(async () => (await points()).reduce((sum, one) => sum + one, 0) - (await total())).toBe(0);
    await periods.filter({ hasText: 'DUN' }).getByRole('link').click();
    await page.waitForURL(/team\/1\/view\?period=3/);
    await place(1)
      .filter({ hasText: /\d pts/ })
      .waitFor();
    await open('1/view?period=5');
    await place(1).filter({ hasText: '- pts' }).waitFor();
    expect(await sums(page)).toEqual([]);
  },
);

journey('if some events fail to load, a total offers a retry instead of a partial sum', async ({ page, sandbox }) => {
  const { open, button } = pickerView(page);
  const waitForExplanation = () => page.getByText('Qualifying', { exact: true }).filter({ visible: true }).waitFor();
  await open('1/view?period=5&details=points');
  await waitForExplanation();
  // Set after the first team has loaded, so the failure meets the second one. It applies once,
  // which lets the retry through.
  await sandbox.fail({ path: '/events', status: 500, times: 1 });
  await open('2/view?period=5&details=points');
  await button('Try again').click();
  await waitForExplanation();
  const [team] = await sums(page);
  expect(team?.parts).toBe(team?.total);
});

journey('a chart that fails to load offers a retry, with one request for both lines', async ({ page, sandbox }) => {
  const { open, place, dialog } = pickerView(page);
  await sandbox.fail({ path: '/sentiment_charts', status: 500, times: 1 });
  await open('1/edit');
  await place(1).click();
  // One click has to bring back both charts. If each line had its own request, the count below
  // would be higher than 2.
  await dialog.getByRole('button', { name: 'Try again' }).first().click();
  await dialog.getByRole('img', { name: 'Price, 3h' }).waitFor();
  await dialog.getByRole('img', { name: 'Plovane change, 3h' }).waitFor();
  const chartRequests = (await sandbox.requests()).filter(({ path }) => path.endsWith('/sentiment_charts'));
  expect(chartRequests).toHaveLength(2); // including the one that failed
});
