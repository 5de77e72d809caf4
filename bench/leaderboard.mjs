// Measures a leaderboard with 5,000 entrants, all sent in one reply, on a slow phone.
import { addResult, blockedDuring, inTab, repeat, SLOW, scroll, tapUntil } from './measure.mjs';

const ENTRANTS = 5000;

/** Fills a league of the user with copies of the sandbox's users. Returns the league's name. */
function fillLeague({ controls: { world } }) {
  const season = world.seasons.get('motorsport/2026');
  const entered = new Set(season.entries.map(({ league_id }) => league_id));
  const game = season.games.find((one) => one.is_started && !one.is_finished && !one.is_contest && entered.has(one.id));
  const users = world.users.slice(2); // the first two have accounts: only the teams of the others are generated
  const teamCount = users.length * season.season.max_user_teams;
  for (let round = 2; round <= Math.ceil(ENTRANTS / teamCount); round++)
    for (const user of users) {
      const { external_id, last_name, username } = user;
      world.users.push({
        ...user,
        external_id: `${external_id}x${round}`,
        last_name: `${last_name} ${round}`,
        username: `${username}x${round}`,
      });
    }
  game.league_entrants_count = ENTRANTS;
  season.season.leaderboard_page_size = ENTRANTS;
  return game.name;
}

/** After this time, a page has dropped a closed list's rows, and has to get them from the cache. */
const FORGOTTEN_MS = 11_000;

/** Measures from a tap on the game's card to the first row of its leaderboard. */
async function open(page, name) {
  const card = page.locator('article').filter({ hasText: name }).getByRole('link').first();
  await card.waitFor();
  await page.waitForTimeout(FORGOTTEN_MS);
  const ms = await tapUntil(page, card, '[role="grid"] [role="rowheader"]');
  await page.waitForTimeout(2000);
  return { ms };
}

/** The user is signed in already. */
export const measureLeaderboard = (browser, sandbox) =>
  inTab(browser, SLOW, async (page) => {
    const name = fillLeague(sandbox);
    await page.goto(`${sandbox.url}/#/motorsport/2026/my-games/leagues/started`);
    await open(page, name); // the first time, the leaderboard is fetched
    const reopen = async () => {
      await page.goBack();
      return open(page, name);
    };
    addResult('open a leaderboard of 5,000, slow phone', '300 ms', await repeat(5, reopen));
    addResult('scroll the leaderboard, slow phone', 'blocked 50 ms', await repeat(3, () => scroll(page)));
    await page.evaluate(() => scrollTo(0, 0));
    await page.getByRole('region', { name: 'Leaderboard' }).getByRole('button', { name: 'Search' }).click();
    const field = page.getByRole('searchbox');
    const search = () =>
      blockedDuring(page, async () => {
        for (const text of ['mor', 'works']) {
          await field.fill('');
          await field.pressSequentially(text, { delay: 150 });
          await page.waitForTimeout(1500);
        }
      });
    addResult('search the leaderboard, slow phone', 'blocked 50 ms', await repeat(5, search));
  });
