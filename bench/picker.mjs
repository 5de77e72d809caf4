// Measures the team picker on a slow phone, with a thousand players to choose from.
import { addResult, blockedDuring, inTab, repeat, SLOW, scroll, tap, tapUntil } from './measure.mjs';

const PLAYERS = 1000;

/** Adds copies of each season's players, under other names, until there are a thousand. */
export function addPlayers({ controls }) {
  for (const season of controls.world.seasons.values()) {
    // A copy of the original list, since `season.players` grows in the loop. With 40 players, id
    // 41 copies the one at index 1 and id 80 the one at index 0. A season that already has a
    // thousand gets none.
    const players = [...season.players];
    for (let id = players.length + 1; id <= PLAYERS; id++) {
      const player = players[id % players.length];
      season.players.push({
        ...player,
        id,
        external_id: `${player.external_id}-${id}`,
        last_name: `${player.last_name} ${id}`,
      });
    }
  }
}

const button = (page, name) => page.getByRole('button', { name });
const team = (page) => page.getByRole('link', { name: /^Dana Dynamics/ });

/**
 * Its text changes with each player taken in or out, which is how `tapUntil` knows that a tap has
 * had its effect.
 */
const BUDGET = 'dd[aria-live]';

async function open(page, url) {
  await page.goto(`${url}/#/motorsport/2026/teams`);
  await team(page).waitFor();
  // Lets the list of teams finish its own work, so that the tap is timed on a quiet page.
  await page.waitForTimeout(1000);
  // While no budget is on the page, the text before the tap is undefined, so the first budget
  // shown counts as the change.
  const ms = await tapUntil(page, team(page), BUDGET);
  await page.waitForTimeout(1500);
  return { ms };
}

/** The user is signed in already. */
export const measurePicker = (browser, url) => inTab(browser, SLOW, (page) => measure(page, url));

async function measure(page, url) {
  addResult('open the picker, slow phone', '300 ms', await repeat(5, () => open(page, url)));
  const opened = [];
  const removed = [];
  const added = [];
  // A round takes one player out and another in, so the team is as full at its end as at its
  // start, and the next round can do the same.
  for (let round = 0; round < 5; round++) {
    removed.push({ ms: await tapUntil(page, button(page, /^Remove /).first(), BUDGET) });
    await page.waitForTimeout(500);
    // The dialog isn't open before the tap, so its first text ends the time.
    opened.push({ ms: await tapUntil(page, button(page, /^1, /), '[role="dialog"]') });
    await page.waitForTimeout(1500);
    // A disabled button gets no click, and `tapUntil` would then wait forever for its answer.
    const free = button(page.getByRole('dialog'), /^Add /).and(page.locator(':enabled'));
    added.push({ ms: await tapUntil(page, free.first(), BUDGET) });
    await page.waitForTimeout(1000);
    const warning = button(page, 'Ok, don’t show again');
    // `isVisible` doesn't wait, so the pause above gives the warning time to show. It is closed
    // here to keep it out of the next round.
    if (await warning.isVisible()) await warning.click();
    await page.waitForTimeout(500);
  }
  addResult('take a player out, slow phone', '50 ms', removed);
  // The first of the five openings has its own row. The other four share the next one, where the
  // middle two make the mean.
  addResult('choose whom to take in, for the first time', '200 ms', opened.slice(0, 1));
  addResult('choose whom to take in, slow phone', '100 ms', opened.slice(1));
  addResult('take a player in, slow phone', '75 ms', added);

  await button(page, 'Players').click();
  await page.waitForTimeout(2500);
  // The pause is inside the measured time, so that work which starts only after the last tap or
  // key counts as well.
  const whileDoing = (work) =>
    repeat(3, () =>
      blockedDuring(page, async () => {
        await work();
        await page.waitForTimeout(1200);
      }),
    );
  addResult('scroll the players, slow phone', 'blocked 50 ms', await repeat(3, () => scroll(page)));
  const dialog = page.getByRole('dialog');
  // Without `exact`, a button whose name merely contains this word would match too.
  const byPoints = dialog.getByRole('button', { name: 'Points', exact: true });
  addResult('sort the players, slow phone', 'blocked 50 ms', await whileDoing(() => tap(page, byPoints)));
  const field = dialog.getByRole('searchbox');
  const search = async () => {
    // The round before has left its text in the field. Emptying it brings back the full list, and
    // that work is measured with the typing.
    await field.fill('');
    await field.pressSequentially('mar', { delay: 150 });
  };
  addResult('search the players, slow phone', 'blocked 50 ms', await whileDoing(search));
}
