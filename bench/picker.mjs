// What the bench measures of the team picker, with a thousand players to choose from.
import { blockedDuring, note, pressUntil, repeat } from './measure.mjs';

const PLAYERS = 1000;

/** The season's players, and others like them under other names. */
export function crowd({ levers }) {
  for (const season of levers.world.seasons.values()) {
    const known = [...season.players];
    for (let id = known.length + 1; id <= PLAYERS; id++) {
      const like = known[id % known.length];
      season.players.push({
        ...like,
        id,
        external_id: `${like.external_id}-${id}`,
        last_name: `${like.last_name} ${id}`,
      });
    }
  }
}

/** Milliseconds from a press to the frame that shows what it did. */
const answerTo = (button, change) =>
  button.evaluate(
    (element, selector) =>
      new Promise((resolve) => {
        const before = document.querySelector(selector)?.textContent;
        const start = performance.now();
        const look = () => {
          if (document.querySelector(selector)?.textContent === before) return requestAnimationFrame(look);
          requestAnimationFrame(() => resolve(performance.now() - start));
        };
        element.click();
        look();
      }),
    change,
  );

const button = (page, name) => page.getByRole('button', { name });
const team = (page) => page.getByRole('link', { name: /^Dana Dynamics/ });

async function open(page, url) {
  await page.goto(`${url}/#/motorsport/2026/teams`);
  await team(page).waitFor();
  await page.waitForTimeout(1000);
  const ms = await pressUntil(team(page), 'dd[aria-live]');
  await page.waitForTimeout(1500);
  return { ms };
}

/** The user is signed in already. */
export async function measurePicker(browser, url) {
  const page = await browser.newPage();
  await page.goto(url);
  const devTools = await browser.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await measure(page, url);
  await page.close();
}

async function measure(page, url) {
  note('open the picker, slow phone', '300 ms', await repeat(5, () => open(page, url)));
  const budget = 'dd[aria-live]';
  const removed = [];
  const added = [];
  for (let round = 0; round < 3; round++) {
    removed.push({ ms: await answerTo(button(page, /^Remove /).first(), budget) });
    await button(page, /^1, /).click();
    const list = page.getByRole('dialog');
    await button(list, /^Add /).first().waitFor();
    await page.waitForTimeout(1500);
    added.push({ ms: await answerTo(button(list, /^Add /).and(page.locator(':enabled')).first(), budget) });
    await page.waitForTimeout(1000);
    const warning = button(page, 'Ok, don’t show again');
    if (await warning.isVisible()) await warning.click();
    await page.waitForTimeout(500);
  }
  note('take a player out, slow phone', '50 ms', removed);
  note('take a player in, slow phone', '50 ms', added);

  await button(page, 'Players').click();
  await page.waitForTimeout(2500);
  const whileDoing = (work) =>
    repeat(3, () =>
      blockedDuring(page, async () => {
        await work();
        await page.waitForTimeout(1200);
      }),
    );
  await page.mouse.move(200, 600);
  const scroll = async () => {
    for (let step = 0; step < 20; step++) {
      await page.mouse.wheel(0, 300);
      await page.waitForTimeout(50);
    }
  };
  note('scroll the players, slow phone', 'blocked 50 ms', await whileDoing(scroll));
  const dialog = page.getByRole('dialog');
  note(
    'sort the players, slow phone',
    'blocked 50 ms',
    await whileDoing(() => dialog.getByRole('button', { name: 'Points', exact: true }).click()),
  );
  const field = dialog.getByRole('searchbox');
  const search = async () => {
    await field.fill('');
    await field.pressSequentially('mar', { delay: 150 });
  };
  note('search the players, slow phone', 'blocked 50 ms', await whileDoing(search));
}
