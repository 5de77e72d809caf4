// A game's page: inviting friends, changing its picture, and deleting it.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import type { Game } from '../sandbox/seed/games';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey } from './journey';
import { button } from './steps';

/**
 * Has characters with a meaning in HTML, in addresses and in quoted texts. An "&" or "#" that is
 * not encoded would cut off a shared text, and tags that are not escaped would change the heading.
 */
const NAME = '"Tom & Ana\'s" <b>100%</b> 🏁 #1';

/** Leagues of the user, renamed, and without other entrants. */
function ownLeagues(sandbox: Sandbox, ...names: string[]) {
  const leagues = sandbox.season.games.filter(
    ({ user_external_id, is_started }) => user_external_id === 'u1' && !is_started,
  );
  // Changes the sandbox's own objects and returns them in the order of the names. Tests can
  // therefore read later changes from them, and compare them by identity.
  return names.map((name, index) => {
    const game = leagues[index];
    if (!game) throw new Error('The sandbox has too few leagues of this user');
    return Object.assign(game, { name, entrants_count: 1, league_entrants_count: 1, max_entries: null });
  });
}
/**
 * The cast holds because ownLeagues returns one game for each name or throws.
 */
const ownLeague = (sandbox: Sandbox) => ownLeagues(sandbox, NAME)[0] as Game;

const addressOf = ({ slug }: { slug: string }) => `/#/motorsport/2026/my-games/leagues/upcoming/league/${slug}`;
const item = (page: Page, name: string) => page.getByRole('menuitem', { name, exact: true });

interface Sharing {
  shared?: string;
  opened?: string;
}

journey('one tap shares an invitation to a league, whose link opens it', async ({ page, sandbox }) => {
  const league = ownLeague(sandbox);
  await page.addInitScript(() => {
    // Set before the app's scripts run, so the app finds a share function on any system. It
    // resolves at once, like a share that the user has completed.
    navigator.share = async ({ text } = {}) => {
      (window as Sharing).shared = text;
    };
  });
  await page.goto(addressOf(league));
  await button(page, 'Invite Friends').click();
  const text = await page.waitForFunction(() => (window as Sharing).shared).then((shared) => shared.jsonValue());
  expect(text).toContain(` ${NAME} game with invite code ${league.code} here:\n`);
  expect(await accessibilityFaults(page)).toEqual([]);

  // Takes the text from "http" up to the next white space. The link must still open the league
  // after a messenger has added a parameter to it.
  const link = /http\S+/.exec(text ?? '')?.[0] ?? '';
  await page.goto(`${link}?utm_medium=whatsapp`);
  await page.waitForURL(new RegExp(`/lobby/leagues/league/${league.slug}`));
  await page.getByRole('heading', { name: NAME }).waitFor();
});

journey('if a league leaves out the next race, its page has the teams of the last one', async ({ page, sandbox }) => {
  const league = sandbox.season.games.find(({ slug }) => slug === 'royal-grid-crew-46');
  // The list goes from 5 to 7, so the league has a gap at 6 that the page must bridge with the
  // teams of an earlier race.
  Object.assign(league ?? {}, { game_period_ids: [4, 5, 7], has_chosen_periods: true });
  await page.goto('/#/motorsport/2026/my-games/leagues/started/league/royal-grid-crew-46');
  await page.getByRole('tab', { name: 'Teams' }).click();
  await page.getByRole('tabpanel').getByRole('button', { name: 'VAL' }).waitFor();
  await page.getByRole('link', { name: 'View Team' }).first().waitFor();
});

journey('the page of a league counts down to the race and goes on with its points', async ({ page, sandbox }) => {
  const league = ownLeague(sandbox);
  const next = sandbox.season.periods.find(({ state }) => state === 'default');
  if (!next) throw new Error('The sandbox has no race to come');
  league.start_game_period_id = next.id;
  const periodButton = page.getByRole('tabpanel').getByRole('button', { name: new RegExp(`^${next.short_name} `) });

  // One and a half hours before the lock. Some seconds pass until the page shows the countdown, so
  // it reads 01:29 and not 01:30, and the seconds are left open.
  await sandbox.setClockAfterLock(-1.5);
  await page.goto(addressOf(league));
  await periodButton.getByText(/^01:29:/).waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);
  // One second before the lock, as the unit is hours. The page is not loaded again, so it has to
  // turn to "Live" by itself when that second is over.
  await sandbox.setClockAfterLock(-1 / 3600);
  await periodButton.getByText('Live').waitFor();
  await sandbox.setClockAfterLock(24.5);
  await expect
    .poll(() =>
      page
        .getByRole('article')
        .first()
        .getByText(/^\d.*Raceweek Points/)
        .count(),
    )
    .toBe(1);
});

journey(
  'without a share sheet, a menu offers social networks, and copies the link or the code',
  async ({ page, browser, sandbox }) => {
    const league = ownLeague(sandbox);
    await browser.grantPermissions(['clipboard-read', 'clipboard-write']);
    await page.setViewportSize(desktop);
    await page.addInitScript(() => {
      // The function belongs to the prototype. Deleting it from the navigator object itself would
      // leave it in place.
      Reflect.deleteProperty(Navigator.prototype, 'share');
      // Keeps the address instead of opening a tab, so the test doesn't depend on the social
      // network.
      window.open = (url) => {
        (window as Sharing).opened = String(url);
        return null;
      };
    });
    // Reading the parameter also decodes it, so the result can be compared with the plain name. It
    // would end early if the app had not encoded the name.
    const opened = () => page.evaluate(() => new URL((window as Sharing).opened ?? '').searchParams.get('text'));
    const copied = () => page.evaluate(() => navigator.clipboard.readText());
    await page.goto(addressOf(league));
    await button(page, 'Invite Friends').click();
    await item(page, 'WhatsApp').click();
    await expect.poll(opened).toContain(NAME);
    await button(page, 'Options').first().click();
    await item(page, 'Copy Link').click();
    await expect.poll(copied).toMatch(new RegExp(`/${league.slug}$`));
    await button(page, 'Options').first().click();
    await item(page, 'Copy League Code').click();
    await page.getByText('League code copied').waitFor();
    // Needs no poll, unlike the link above: the message shown before tells that the clipboard has
    // been written.
    expect(await copied()).toBe(league.code);
  },
);

journey('a game page fits a narrow phone; a full game has a message but no "Enter"', async ({ page, sandbox }) => {
  const league = ownLeague(sandbox);
  const fullGame = sandbox.season.games.find(
    (game) => !game.is_started && !game.league_mapping_type && !game.user_external_id,
  );
  if (!fullGame) throw new Error('The sandbox has no open game');
  // Four of four places are taken, which makes the game full without adding real entries.
  Object.assign(fullGame, { max_entries: 4, league_entrants_count: 4 });
  await page.setViewportSize({ width: 320, height: 568 });
  await page.goto(addressOf(league));
  await button(page, 'Change Cover Image').waitFor();
  // Content that is wider than the screen would raise this above the 320 pixels of the viewport.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(320);
  await page.keyboard.press('Tab');
  await page.mouse.wheel(0, 1000);
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(100);
  await button(page, 'Change Cover Image').focus(); // the page covers it now
  await expect.poll(() => page.evaluate(() => scrollY)).toBeLessThan(100);
  await page.goto(`/#/motorsport/2026/lobby/all/${fullGame.is_contest ? 'contest' : 'league'}/${fullGame.slug}`);
  await page.getByText('All places in this game are taken.').waitFor();
  expect(await button(page, 'Enter').count()).toBe(0);
});

const pixel = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

/** A picture as large as a phone's: noise can't be compressed. */
async function photo(page: Page, width: number) {
  // The width is handed over as an argument, because this function runs in the browser and can't
  // see the variables of the test.
  const url = await page.evaluate((width) => {
    const canvas = Object.assign(document.createElement('canvas'), { width, height: 300 });
    const pixels = new ImageData(width, 300);
    // Four bytes make a pixel, and the last of them is its opacity: indexes 3, 7, 11 and so on get
    // 255. The others are random. At a width of 2400 that is 2400 × 300 × 3, or about 2.1 million
    // bytes of noise, far above the limit of 512 kB.
    for (const index of pixels.data.keys()) pixels.data[index] = index % 4 === 3 ? 255 : Math.random() * 256;
    canvas.getContext('2d')?.putImageData(pixels, 0, 0);
    return canvas.toDataURL();
  }, width);
  return Buffer.from(url.split(',')[1] ?? '', 'base64');
}

/** Adds to a JPEG where it was taken, as phones do. */
const withLocation = (jpeg: Buffer) =>
  Buffer.concat([jpeg.subarray(0, 2), Buffer.from('\xff\xe1\0\x0dExif\0\0Monza', 'latin1'), jpeg.subarray(2)]);

const widthOf = (page: Page, src: string) =>
  page.evaluate(async (src) => {
    const image = Object.assign(new Image(), { src });
    // The natural width is 0 until the picture has loaded, so it is read after decoding.
    await image.decode();
    return image.naturalWidth;
  }, src);

journey(
  'an invalid upload shows the reason, and a picture of the gallery replaces an uploaded one',
  async ({ page, sandbox }) => {
    // With ten entrants the rules of a league are locked, but its picture must still be
    // changeable.
    const league = Object.assign(ownLeague(sandbox), { league_entrants_count: 10 });
    const dialog = page.getByRole('dialog');
    const upload = (mimeType: string, buffer: Buffer) =>
      dialog.locator('input[type="file"]').setInputFiles({ name: 'face', mimeType, buffer });
    await page.goto(addressOf(league));
    await button(page, 'Change Cover Image').click();
    await dialog.getByRole('tab', { name: 'Upload' }).click();
    // These are the bytes of the PNG that is accepted below, so the refusal comes from the stated
    // type alone.
    await upload('image/gif', pixel);
    await dialog.getByText('This is not a .jpg or .png image.').waitFor();
    // Zeros are no picture, so the app can't shrink them and has to refuse the size. The large
    // photo below is over the limit too, but is accepted, as a JPEG that is 1920 pixels wide.
    await upload('image/png', Buffer.alloc(600_000));
    await dialog.getByText('This image is larger than 512 kB.').waitFor();
    await sandbox.fail({ path: '/leagues', method: 'PUT', drop: true });
    await upload('image/png', pixel);
    await dialog.getByText('This could not be saved.').waitFor();
    await sandbox.clearFaults();
    await upload('image/png', pixel);
    await dialog.getByText('This could not be saved.').waitFor({ state: 'detached' });
    await expect.poll(() => league.user_uploaded_background_image_url).toMatch(/^data:image\/png/);

    await upload('image/png', await photo(page, 2400));
    await expect.poll(() => league.user_uploaded_background_image_url).toMatch(/^data:image\/jpeg/);
    expect(await widthOf(page, league.user_uploaded_background_image_url ?? '')).toBe(1920);

    // Reads the league again at each call and decodes the part after the comma of its data URL, so
    // that stored pictures can be compared byte by byte.
    const cover = () => Buffer.from(league.user_uploaded_background_image_url?.split(',')[1] ?? '', 'base64');
    const before = cover();
    // The location goes behind the two bytes that start a JPEG, as a segment of its own. Its
    // stated length of 13 is made up of 2 bytes for the length, 6 for "Exif" with two zeros, and 5
    // for "Monza".
    await upload('image/jpeg', withLocation(before));
    // Waits until the new cover is stored. The old one has no "Monza" either, so without this the
    // next check could pass before the upload has arrived.
    await expect.poll(() => cover().equals(before)).toBe(false);
    expect(cover().includes('Monza')).toBe(false);

    Object.assign(league, { is_started: true, is_public: false }); // on another phone
    await dialog.getByRole('tab', { name: 'Gallery' }).click();
    expect(await accessibilityFaults(page)).toEqual([]);
    await dialog.getByRole('radio').nth(2).check();
    await dialog.getByRole('button', { name: 'Save' }).click();
    await dialog.waitFor({ state: 'detached' });
    // The save from the gallery must clear the uploaded picture, and leave alone the name and the
    // visibility that was changed meanwhile.
    expect(league).toMatchObject({ name: NAME, user_uploaded_background_image_url: null, is_public: false });
  },
);

journey('a league with other entrants can not be deleted; a deleted one has a message', async ({ page, sandbox }) => {
  const [league, other] = ownLeagues(sandbox, NAME, 'Sunday Drivers') as [Game, Game];
  const remove = async () => {
    await button(page, 'Options').first().click();
    await item(page, 'Delete League').click();
    await button(page, 'Delete League').click();
  };
  await page.goto('/#/motorsport/2026/my-games/leagues/upcoming');
  await page.getByRole('link', { name: NAME }).click();
  await button(page, 'Invite Friends').waitFor();
  const body = { errors: { base: ['Others have entered this game'] } }; // the app hasn't loaded these entrants yet
  // Fails a single request, so the second attempt to delete succeeds without clearing the fault.
  await sandbox.fail({ path: `/leagues/${league.id}`, method: 'DELETE', status: 422, body, times: 1 });
  await remove();
  await page.getByText('An error occurred deleting your league').waitFor();
  await button(page, 'Close').click();
  await remove();
  await page.getByText('You have successfully deleted your league.').waitFor();
  await page.waitForURL(/my-games\/leagues\/upcoming$/);

  await button(page, `Options: ${other.name}`).click(); // from its card: the list stays open
  await item(page, 'Delete League').click();
  await button(page, 'Delete League').click();
  await page.getByRole('link', { name: other.name }).waitFor({ state: 'detached' });
  expect(page.url()).toMatch(/my-games\/leagues\/upcoming$/);
  // Compares by identity, which works because ownLeagues returned the sandbox's own object.
  expect(sandbox.season.games).not.toContain(other);
  await page.goto(addressOf(league));
  await page.getByText('This game no longer exists').waitFor();

  const { games } = sandbox.season;
  const deletedGame = games.find((game) => !game.user_external_id && !game.is_started && !game.is_contest);
  await page.goto(`/#/motorsport/2026/lobby/all/league/${deletedGame?.slug}`);
  // Waits until the page has the game before it is taken away. The click on the tab is then what
  // makes the page find out.
  await page.getByRole('tab', { name: 'Leaderboard' }).waitFor();
  games.splice(games.indexOf(deletedGame as Game), 1);
  await page.getByRole('tab', { name: 'Leaderboard' }).click();
  await page.getByText('This game no longer exists').waitFor();
});
