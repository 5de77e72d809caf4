// A race weekend: its schedule, and points that update by themselves.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';

/**
 * The journeys change the sandbox's season before the first page.goto, so that the app loads the
 * changed data, and then wait for the page to show it. The first one runs in real time: it moves
 * the sandbox's clock, breaks the connection and counts the requests for live points to see
 * whether the app still polls. The others open the sheet of one weekend and read its texts.
 */
const countLiveRequests = async (sandbox: Sandbox) =>
  (await sandbox.requests()).filter(({ path }) => path.endsWith('/live')).length;

/** The season points on the first team's card. */
const points = (page: Page) =>
  page
    .getByText(/^Season Points/)
    .first()
    .innerText();

journey(
  'points update by themselves, also after a lost connection, but not in a hidden tab',
  async ({ page, browser, sandbox }) => {
    // With a poll each second, the fixed waits of 2500 ms below are long enough for about two
    // polls.
    sandbox.season.season.live_stats_polling_interval_seconds = 1;
    await page.goto('/#/motorsport/2026/teams?period=6');
    const before = await points(page);
    expect(await countLiveRequests(sandbox)).toBe(0);
    await sandbox.setClockAfterLock(3);
    await expect.poll(() => points(page)).not.toBe(before);

    const qualifying = await points(page);
    await browser.setOffline(true);
    await page.waitForTimeout(2500); // some requests fail
    // Failed polls must leave the last known points on the card.
    expect(await points(page)).toBe(qualifying);
    await sandbox.setClockAfterLock(23); // not earlier, or a request from before could still return the new points
    await browser.setOffline(false);
    await expect.poll(() => points(page)).not.toBe(qualifying);

    // Two polls in a row get an error, so the points can change only if the app goes on polling
    // after it.
    await sandbox.fail({ path: '/live', status: 503, times: 2 });
    const race = await points(page);
    await sandbox.setClockAfterLock(24.5);
    await expect.poll(() => points(page)).not.toBe(race);

    await page.evaluate(() => {
      // The property on the document itself hides the browser's own one. The app hears of the
      // change only through the event, which has to be sent by hand.
      Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    });
    const countNewRequests = async () => {
      const before = await countLiveRequests(sandbox);
      await page.waitForTimeout(2500);
      return (await countLiveRequests(sandbox)) - before;
    };
    // Repeats the count until a whole window of 2.5 seconds passes without a request: a late one
    // may make the first window give 1, and the next then gives 0.
    await expect.poll(countNewRequests).toBe(0); // the last request may still be under way
  },
);

journey(
  'the overview of a weekend shows its circuit, and its sessions in the local time',
  async ({ page, browser, sandbox }) => {
    const { fixtures, circuits } = sandbox.season;
    const [first, second] = fixtures.filter((one) => one.game_period_id === 6);
    const circuit = circuits.find((one) => one.game_period_id === 6);
    if (!first || !second || !circuit) throw new Error('The sandbox has no such weekend');
    // Months count from zero, so 2 is March, and 1 March 2031 is a Saturday. The time is written
    // as UTC and shown in local time again, which gives 15:00 in any zone.
    Object.assign(first, { kickoff_at: new Date(2031, 2, 1, 15).toISOString() }); // in this machine's time zone, as in the browser
    Object.assign(second, { kickoff_at: null });
    Object.assign(circuit, { length: 5.412, first_grand_prix: 0 });

    await page.goto('/#/motorsport/2026/teams?period=6');
    await page.getByRole('button', { name: 'Overview' }).click();
    const sheet = page.getByRole('dialog');
    await sheet.getByText('5.412 km').waitFor();
    expect(await sheet.getByText('First Grand Prix').count()).toBe(0);
    expect(await accessibilityFaults(page)).toEqual([]);

    await sheet.getByRole('tab', { name: 'Schedule' }).click();
    const sessions = sheet.getByRole('listitem');
    await sheet.getByText('Fjordheim International Circuit 2026 (UTC +02:00)').waitFor();
    // The changed sessions are the last two of the list. Each text is split at its line breaks
    // into the name and the time, and a session without a time shows "TBC".
    expect((await sessions.allInnerTexts()).slice(-2).map((text) => text.split(/\s*\n\s*/))).toEqual([
      ['Practice 1', 'Sat, 01 Mar at 15:00'],
      ['Practice 2', 'TBC'],
    ]);

    await sheet.getByRole('button', { name: 'Calendar' }).click();
    await sheet.getByRole('button', { name: 'Valmora Grand Prix' }).click();
    await sheet.getByRole('heading', { name: 'Valmora Grand Prix' }).waitFor();
    await sheet.getByRole('button', { name: 'Back' }).click(); // to the calendar
    await sheet.getByRole('button', { name: 'Valmora Grand Prix' }).waitFor();
    await page.goBack(); // to the first weekend
    await sheet.getByRole('heading', { name: 'Fjordheim Grand Prix' }).waitFor();

    await browser.setOffline(true);
    await sheet.getByRole('button', { name: 'Calendar' }).click();
    await sheet.getByRole('button', { name: 'Lago Alto Grand Prix' }).click();
    await sheet.getByRole('button', { name: 'Try again' }).waitFor();
    await browser.setOffline(false);
    // Nobody presses "Try again" here: the circuit has to load by itself once the connection is
    // back.
    await sheet.getByText('4.91 km').waitFor();
  },
);

journey(
  'matches hide their scores until "Results" is pressed, and the season sets which team is first',
  async ({ page, sandbox }) => {
    const { fixtures, season, teams } = sandbox.season;
    for (const one of sandbox.world.competitions) one.sport = 'football';
    Object.assign(season, { away_team_name_before_home_team_name: true });
    const [home, away] = teams;
    for (const one of fixtures.filter((fixture) => fixture.game_period_id === 5))
      Object.assign(one, { home_team_id: home?.id, away_team_id: away?.id, home_team_score: 2, away_team_score: 1 });

    await page.goto('/#/motorsport/2026/teams?period=5');
    await page.getByRole('button', { name: 'Overview' }).click();
    const sheet = page.getByRole('dialog');
    await sheet.getByRole('tab', { name: 'Schedule' }).click();
    await sheet.getByText('* - *').first().waitFor();
    await sheet.getByRole('button', { name: 'Results' }).click();
    // The home team has 2 and the away team 1. The season puts the away team first, so the score
    // reads "1 - 2".
    await sheet.getByText('1 - 2').first().waitFor();
  },
);
