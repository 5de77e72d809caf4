// Whoever comes back after a while is led to what is open by now, whatever the phone still knows.
import { expect } from 'vitest';
import { journey } from './journey';
import { pickerView } from './picker-view';

journey(
  'a reminder opens the team of the next race, also when the cache ends before the last one',
  async ({ page, browser, sandbox }) => {
    const [, , , , , last, next] = sandbox.world.seasons.get('motorsport/2026')?.periods ?? [];
    await pickerView(page).open('1/edit');
    await pickerView(page).save.waitFor();
    await page.close();
    const time = new Date(Date.parse(last?.starts_at ?? '') + 3_600_000);
    await sandbox.setClock(time);
    await sandbox.fail({ path: '/motorsport/2026', isHeld: true });

    const later = await browser.newPage();
    await later.clock.install({ time });
    const { save, button } = pickerView(later);
    const period = (name = '') => button(new RegExp(`^${name}`)).waitFor();
    await later.goto('/#/push-message?item_type=team&item_id=2');
    await button('Stats').waitFor();
    await later.waitForTimeout(1000); // on its way already
    await later.goto('/#/push-message?item_type=team&item_id=1');
    const places = await later.evaluate(() => history.length);
    await later.waitForTimeout(1000);
    expect(await save.count()).toBe(0);
    await period(last?.short_name); // nobody waits for long
    await sandbox.mend();
    await sandbox.release();
    await period(next?.short_name);
    await save.waitFor();
    expect(await later.evaluate(() => history.length)).toBe(places);
  },
);

journey(
  'as a new season comes out, its links are found, and only what is old stays in the old one',
  async ({ page, browser, sandbox }) => {
    const { competitions, seasons } = sandbox.world;
    const seasonsOf = competitions[0]?.season_sport_database_mappings.splice(1) ?? [];
    await page.goto('/');
    await page.waitForURL('**/#/motorsport/2025/lobby/all');
    await page.close();
    competitions[0]?.season_sport_database_mappings.push(...seasonsOf);

    const later = await browser.newPage();
    await sandbox.fail({ path: '/sports', status: 503 });
    await later.goto('/#/league/motorsport/2026/1');
    const retry = later.getByRole('button', { name: 'Try again' });
    await retry.waitFor();
    await sandbox.mend();
    await retry.click();
    await later.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');

    const { games = [], entries = [] } = seasons.get('motorsport/2025') ?? {};
    const game = games.find(({ id, is_contest }) => !is_contest && entries.every(({ league_id }) => league_id !== id));
    await later.goto(`/#/league/motorsport/2025/${game?.id}`);
    const notice = later.getByText('Aurora Grand Series 2025 is now finished.');
    expect(await notice.innerText()).not.toContain('Check back');
    await later.getByRole('link', { name: 'Portfolio' }).click();
    await later.waitForURL('**/#/motorsport/2026/portfolio');
    await later.goto('/#/motorsport/2025/lobby/all');
    await later.waitForURL('**/#/motorsport/2026/lobby/all');
  },
);

journey(
  'whoever searches the lobby of a season that is over goes on in the new one',
  async ({ page, browser, sandbox }) => {
    const [competition] = sandbox.world.competitions;
    const newest = competition?.season_sport_database_mappings.splice(1) ?? [];
    await page.goto('/');
    await page.waitForURL('**/#/motorsport/2025/lobby/all');
    await page.close();
    competition?.season_sport_database_mappings.push(...newest);
    await sandbox.fail({ path: '/sports', isHeld: true });

    const later = await browser.newPage();
    await later.goto('/');
    await later.getByRole('button', { name: 'Search' }).click();
    await later.keyboard.type('gri');
    await later.getByText('No upcoming games found.').last().waitFor();
    await sandbox.mend();
    await sandbox.release();
    await later.getByRole('link', { name: 'Thunder Grid Crew' }).waitFor();
    await later.keyboard.type('d');
    expect(await later.getByRole('searchbox').inputValue()).toBe('grid');
  },
);

journey('a message that is the first to tell of a new season opens it', async ({ page, sandbox }) => {
  const [competition] = sandbox.world.competitions;
  const newest = competition?.season_sport_database_mappings.splice(1) ?? [];
  await page.goto('/');
  await page.waitForURL('**/#/motorsport/2025/lobby/all');
  competition?.season_sport_database_mappings.push(...newest);
  await page.evaluate(() => {
    const data = { pushMessage: { item_type: 'league', item_id: '1' } };
    navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data }));
  });
  await page.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');
});

journey(
  'a page that is opened again a week later is about the next race, unless its race was chosen or something is unsaved',
  async ({ page, sandbox }) => {
    const [, , , , , last, next, later, latest] = sandbox.world.seasons.get('motorsport/2026')?.periods ?? [];
    const comeBack = async (start = '', hours = 0) => {
      await page.goto('/sandbox/clock'); // or else the old page may hear of the new time
      await sandbox.setClock(new Date(Date.parse(start) + hours * 3_600_000));
      const renewed = page.waitForRequest('**/game/sessions?*'); // who leaves before it has lost the new token, and is logged out
      await page.goBack();
      await renewed;
    };
    const race = (name = '') => page.getByRole('button', { name: new RegExp(`^${name}`) });
    await page.clock.install();
    await page.goto('/#/motorsport/2026/lobby/all');
    await page.getByRole('button', { name: 'Formats' }).click();
    await page.getByText('Teams', { exact: true }).click();
    await race(last?.short_name).waitFor();
    await comeBack(last?.starts_at, 1);
    await race(last?.short_name).getByText('Live').waitFor();

    await page.clock.fastForward('08:00:00');
    await comeBack(next?.starts_at, -24);
    await race(next?.short_name).click();
    await page.getByRole('menuitemradio', { name: last?.name }).click();
    await race(last?.short_name).waitFor();
    await page.clock.fastForward('08:00:00');
    await comeBack(later?.starts_at, -24);
    await race(last?.short_name).getByText('Results').waitFor();

    await page.goto('/#/motorsport/2026/teams/team/1/edit');
    await page.getByRole('button', { name: 'Clear All' }).click();
    await page.getByRole('button', { name: 'Pick 7 more' }).waitFor();
    page.on('dialog', (question) => question.accept());
    await page.clock.fastForward('08:00:00');
    await comeBack(latest?.starts_at, -24);
    await page.getByText('The deadline has passed').waitFor();
  },
);

journey('the portfolio waits for the teams of the next race before it says who is in it', async ({ page, sandbox }) => {
  const racing = sandbox.world.seasons.get('motorsport/2026')?.periods[5];
  const players = page.getByRole('row').filter({ has: page.getByRole('button', { name: 'Follow' }) });
  await page.goto('/#/motorsport/2026/portfolio');
  await expect.poll(() => players.count()).toBe(14);
  await sandbox.setClock(new Date(Date.parse(racing?.starts_at ?? '') + 3_600_000));
  await sandbox.fail({ path: '/picked_teams', isHeld: true });
  const asked = page.waitForRequest(/picked_teams\?.*=7/);
  await page.reload();
  await asked;
  await expect.poll(() => players.count()).toBe(0);
  await sandbox.mend();
  await sandbox.release();
  await expect.poll(() => players.count()).toBe(14);
});

journey('who comes back where nobody answers soon sees what the cache holds', async ({ page, sandbox }) => {
  const season = sandbox.world.seasons.get('motorsport/2026');
  if (!season) throw new Error('The sandbox has no such season');
  season.starredPlayers.clear();
  const upcoming = season.games.filter((game) => !game.is_started).map(({ id }) => id);
  season.entries = season.entries.filter(({ league_id }) => upcoming.includes(league_id));
  const player = page.getByRole('button', { name: 'Follow' }).first();
  await page.goto('/#/motorsport/2026/my-games/all/upcoming');
  await page.getByRole('article').first().waitFor();
  await page.getByRole('link', { name: 'Portfolio' }).click();
  await player.waitFor();

  await sandbox.fail({ path: '/game/', isHeld: true });
  await page.reload();
  const soon = { timeout: 10_000 }; // a request is given up after twice the time
  await player.waitFor(soon);
  await page.getByRole('link', { name: 'My Games' }).click();
  await page.getByRole('article').first().waitFor(soon);
});
