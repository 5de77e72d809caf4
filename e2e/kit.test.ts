// The developers' page with all controls of the kit: accessibility, keyboard and touch.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Locator, type Page } from 'playwright-core';
import { build } from 'vite';
import { afterAll, beforeAll, describe, expect, inject, test } from 'vitest';
import { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { phone } from './journey';

/**
 * All tests outside "by touch" share this one page and run in order. Theme, window size and scroll
 * position carry over from one test to the next.
 */
let app: string;
let sandbox: Sandbox;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  // A new folder for this run, which afterAll removes. The build must be complete before the
  // sandbox starts to serve it.
  app = await mkdtemp(join(tmpdir(), 'kit-'));
  // A development server would send this page in a thousand files. Not minified: a sample shows the names of its functions.
  await build({ mode: 'sandbox', logLevel: 'error', build: { outDir: app, minify: false } });
  sandbox = await Sandbox.start({ app });
  browser = await chromium.launch({ executablePath: inject('browser') });
  page = await browser.newPage({ viewport: phone, reducedMotion: 'reduce' });
  await page.goto(`${sandbox.url}/#/kit`);
  // The address has changed before the page is drawn, so the tests wait for a heading of the kit.
  await page.getByRole('heading', { name: 'Buttons', exact: true }).waitFor();
});

afterAll(async () => {
  // If beforeAll stops halfway, for instance in the build, there may be no browser or sandbox to
  // close.
  await browser?.close();
  await sandbox?.stop();
  await rm(app, { recursive: true, force: true });
});

const selectTheme = (theme: string) => page.getByRole('radio', { name: theme }).click();
/**
 * Without `exact`, a name also matches any longer one that contains it, in upper or lower case.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

/** Presses a control and reads its state in one call: between two, a busy machine might miss a brief state. */
const pressAndRead = (control: Locator) =>
  control.evaluate(async (pressed: HTMLElement) => {
    pressed.click();
    await null; // lets React render the change
    // Stars are judged by `isOn`, lists by the text of the section around the pressed control.
    return { isOn: pressed.ariaPressed, section: pressed.closest('section')?.textContent };
  });

// "Account" comes last and stays selected, so the dialogs in the next test are checked in that
// theme.
test.each(['Light', 'Dark', 'Account'])('the %s theme has no serious accessibility fault', async (theme) => {
  await selectTheme(theme);
  expect(await accessibilityFaults(page)).toEqual([]);
});

test('dialogs have no serious accessibility fault, and give the focus back when they close', async () => {
  for (const name of ['Panel', 'Question', 'Brazil', 'Select Date']) {
    // The dialog is opened from the keyboard, so this button has the focus that must come back
    // after Escape.
    await button(name).focus();
    await page.keyboard.press('Enter');
    await page.getByRole('dialog').waitFor();
    expect(await accessibilityFaults(page), name).toEqual([]);
    await page.keyboard.press('Escape');
    // Until the old dialog has left the page, the next round could take it for its own.
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    await expect.poll(() => button(name).evaluate((node) => node === document.activeElement)).toBe(true);
  }
});

test('a message is at the top while a sheet is open, and moves to the bottom when the last one closes', async () => {
  const message = page.getByText(/^(Your team is saved|The league could not be left)$/);
  // The limit is 740 / 2 = 370 pixels from the top. Without a box, y is NaN, and the comparison is
  // false.
  const isAbove = async () => ((await message.boundingBox())?.y ?? Number.NaN) < phone.height / 2;
  await button('Two messages').click();
  // The event goes straight to the element. A real click on the second button would be blocked by
  // the sheet that the first has opened.
  for (const sheet of ['Sheet', 'Few rows']) await page.getByText(sheet, { exact: true }).dispatchEvent('click');
  await expect.poll(() => page.getByRole('dialog').count()).toBe(2);
  // One Escape closes one sheet. The message has to stay at the top while the other is open, and
  // goes down after the second Escape.
  await page.keyboard.press('Escape');
  await expect.poll(() => page.getByRole('dialog').count()).toBe(1);
  expect(await isAbove()).toBe(true);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await isAbove()).toBe(false);
});

test('a question and its buttons fit into the smallest window, and into a small one with the largest letters', async () => {
  // Playwright has no setting for the size of letters, so it is set through the DevTools protocol
  // of Chromium.
  const cdpSession = await page.context().newCDPSession(page);
  for (const [height, fontSize] of [
    [256, 16],
    [740, 32],
  ] as const) {
    await page.setViewportSize({ width: 320, height });
    await cdpSession.send('Page.setFontSizes', { fontSizes: { standard: fontSize } });
    await button('Question').click();
    const dialog = page.getByRole('dialog');
    // A part that is cut off has more content than room. Both sizes are rounded to whole pixels,
    // so one pixel more is accepted: 41 in 40 fits, 42 doesn't.
    const isFullyVisible = () =>
      dialog
        .locator('h2 + div, button span')
        .evaluateAll((parts) =>
          parts.every((part) => part.scrollHeight <= part.clientHeight + 1 && part.scrollWidth <= part.clientWidth + 1),
        );
    await dialog.waitFor();
    expect(await isFullyVisible(), `a window ${height} pixels high, letters of ${fontSize}`).toBe(true);
    await dialog.getByRole('button').last().click();
    await dialog.waitFor({ state: 'detached' });
  }
  // Later tests use the same page, so letters and window get their usual sizes back.
  await cdpSession.send('Page.setFontSizes', { fontSizes: { standard: 16 } });
  await page.setViewportSize(phone);
});

test('a button has the size, the colour and the state that it is given', async () => {
  // The colours expected below are those of the light theme, and an earlier test has left another
  // one selected.
  await selectTheme('Light');
  const box = await button('Add').boundingBox();
  expect([box?.width, box?.height]).toEqual([30, 30]);
  expect(await button('No action').isDisabled()).toBe(true);
  // Several buttons have this name, and `evaluate` fails if its locator matches more than one.
  const colours = await button('accent')
    .first()
    .evaluate((node) => {
      const { backgroundColor, color } = getComputedStyle(node);
      return [backgroundColor, color];
    });
  expect(colours).toEqual(['rgb(218, 20, 28)', 'rgb(255, 255, 255)']);
});

// The height of the window matters as well as its width: at 1280 pixels wide, the header shrinks
// from 128 to 90 when the window is 700 high instead of 800.
test.each([
  [128, { width: 1280, height: 800 }],
  [90, { width: 1280, height: 700 }],
  [96, { width: 400, height: 800 }],
])('a page header with one row is %i pixels high in a window of %j', async (height, window) => {
  // The last size, 400 by 800, stays for the tests that follow, until the one about the grid sets
  // its own.
  await page.setViewportSize(window);
  await expect.poll(async () => (await page.getByTestId('header').boundingBox())?.height).toBe(height);
});

test('a gauge keeps its colours for gain and loss when the system forces its own colours', async () => {
  // The two names stand for a loss of 20% and a gain of 64%, so both tones are compared.
  const colours = () =>
    page
      .getByRole('img', { name: /^(-20|64)%$/ })
      .locator('[data-tone]')
      .evaluateAll((bars) => bars.map((bar) => getComputedStyle(bar).backgroundColor));
  const coloursBefore = await colours();
  // In this mode the browser replaces background colours with those of the system, unless the
  // style of an element opts out.
  await page.emulateMedia({ forcedColors: 'active' });
  expect(await colours()).toEqual(coloursBefore);
  await page.emulateMedia({ forcedColors: 'none' });
});

test('a date field has no value until the date is complete', async () => {
  const date = page.getByRole('group', { name: 'Date of birth' });
  // The sample prints its value in quotes, so an empty value can be told from text that isn't
  // there.
  const value = () => page.getByText('Its value: ').innerText();
  expect(await value()).toContain('"1994-03-14"');

  await date.getByRole('spinbutton', { name: 'year' }).click();
  // Two digits are not yet a year, so the whole value is empty, although month and day are still
  // filled in. The next two digits complete the same year, 1994, so nothing may move the focus in
  // between.
  await page.keyboard.type('19');
  expect(await value()).toContain('""');
  await page.keyboard.type('94');
  expect(await value()).toContain('"1994-03-14"');

  // Space on a part of the date opens the calendar. There the year changes first and the month
  // stays March, so the day to press is 3 March 2001.
  await date.getByRole('spinbutton', { name: 'day' }).press('Space');
  const picker = page.getByRole('dialog', { name: 'Date of birth' });
  await picker.getByRole('combobox', { name: 'year' }).selectOption('2001');
  // The order of day and month in the label depends on the language of the browser.
  await picker.getByRole('button', { name: /March 3, 2001|3 March 2001/ }).click();
  await picker.getByRole('button', { name: 'Select Date' }).click();
  await expect.poll(value).toContain('"2001-03-03"');
});

test('a picture takes the same space whether it is loaded, missing or failed', async () => {
  // The heading lies in several nested divs. The last match in document order is the innermost
  // one, which holds just this sample.
  const sizes = (name: string, selector: string) =>
    page
      .locator('div', { has: page.getByRole('heading', { name, exact: true }) })
      .last()
      .locator(selector)
      .evaluateAll((elements) => elements.map((element) => [element.clientWidth, element.clientHeight].join(' × ')));
  expect(await sizes('Pictures: there, missing, failed', 'span:has(> :is(img, span))')).toEqual([
    '64 × 64',
    '64 × 64',
    '64 × 64',
    '112 × 64',
  ]);
  // The number of flags is left open; the first and the last give the smallest and the largest
  // size expected here.
  const flags = await sizes('Flags', 'img, span:empty');
  expect([flags[0], flags.at(-1)]).toEqual(['16 × 12', '32 × 24']);
});

test('a grid of cards fills the width, and an arrow scrolls a row of cards by one', async () => {
  // For a grid on the page, the computed style lists the width of each column: "240px 240px"
  // splits into two.
  const columns = () =>
    page
      .getByRole('list', { name: 'Circuits' })
      .evaluate((grid) => getComputedStyle(grid).gridTemplateColumns.split(' ').length);
  for (const [width, expected] of [
    [500, 2],
    [600, 3],
  ] as const) {
    await page.setViewportSize({ width, height: 800 });
    expect(await columns(), `${width} wide`).toBe(expected);
  }

  // The window is still 600 pixels wide here, after the last round of the loop.
  const row = page.getByRole('list', { name: 'Races', exact: true });
  // The arrows are not in the list but beside it, so the search goes up to the parent first.
  const arrows = row.locator('xpath=..').locator('button[data-side]');
  const arrowOpacities = () =>
    arrows.evaluateAll((both) => both.map((arrow) => getComputedStyle(arrow).opacity).join());
  // Both arrows are invisible until the pointer is over the row. At its start just the right one
  // appears, as there is nothing to scroll back to; after one step both do.
  expect(await arrowOpacities()).toBe('0,0');
  await row.hover();
  await expect.poll(arrowOpacities).toBe('0,1');
  await arrows.last().click();
  await expect.poll(arrowOpacities).toBe('1,1');
  // The second card is now where the first one was.
  const starts = () =>
    row.getByRole('listitem').evaluateAll((cards) => cards.map((card) => card.getBoundingClientRect().x));
  const [first, second = 0] = await starts();
  // The place where a card starts in an unscrolled row: the left edge of the list plus its
  // padding, such as 20 + 16 = 36.
  const edge = await row.evaluate(
    (list) => list.getBoundingClientRect().x + Number.parseFloat(getComputedStyle(list).paddingLeft),
  );
  expect(first).toBeLessThan(edge);
  // With 0 digits, the two may differ by less than half a pixel, which allows for fractions in the
  // layout.
  expect(second).toBeCloseTo(edge, 0);
  await page.setViewportSize(phone);
});

test('a star changes at once, and goes back with a message when it could not be saved', async () => {
  const star = page.getByRole('button', { name: 'Star Chiara Lindqvist' });
  // The state is read in the same call as the press, because the failed save may undo it soon
  // after.
  expect((await pressAndRead(star)).isOn).toBe('true');
  await page.getByText('This could not be saved').waitFor();
  // This is read without waiting: once the message is there, the star must already be back.
  expect(await star.getAttribute('aria-pressed')).toBe('false');
});

test('"Back to top" in a list with its own scrollbar scrolls only that list', async () => {
  const list = page.getByRole('region', { name: 'Drivers' });
  const last = list.getByText('Jung');
  await last.scrollIntoViewIfNeeded();
  // Tells whether the list is scrolled, and how far the page is.
  const scrolled = () => list.evaluate((element) => [element.scrollTop > 0, scrollY]);
  const [isScrolled, scrollTop] = await scrolled();
  expect(isScrolled).toBe(true);
  await list.getByRole('button', { name: 'Back to top' }).click();
  // The list must be at its top again while the page stays where it was.
  await expect.poll(scrolled).toEqual([false, scrollTop]);
  // If the page had been at its top from the start, an unchanged position would not show that the
  // button leaves it alone.
  expect(scrollTop).toBeGreaterThan(0);
});

test('a list keeps its rows while new ones load, unless they are about something else', async () => {
  const list = page.locator('section', { has: page.getByRole('heading', { name: 'A list of the store' }) });
  const choice = (name: string) => list.getByRole('radio', { name, exact: true });
  // "loading" asks for the same list again, so its old rows stay. "Ben" changes what the list is
  // about, so rows of the former choice would be wrong and must go at once.
  expect((await pressAndRead(choice('loading'))).section).toContain('Halden Racing');
  expect((await pressAndRead(choice('Ben'))).section).not.toContain('Halden Racing');
  await choice('error').click();
  await list.getByRole('button', { name: 'Try again' }).click();
  await list.getByRole('status').getByText('Loading').waitFor();
});

test('a press anywhere on a row counts for the row, except on its star or tooltip', async () => {
  const presses = page.getByText(/^Pressed \d times$/);
  // The mouse presses below use positions in the window and don't scroll, so the row has to be in
  // view first.
  await presses.scrollIntoViewIfNeeded();
  const pressOn = async (part: Locator) => {
    const { x, y, width, height } = (await part.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    // The mouse presses whatever is on top at this point. A click through the locator would insist
    // that the part itself gets the press, and fail where something else covers it.
    await page.mouse.click(x + width / 2, y + height / 2);
    return presses.innerText();
  };
  const star = button('Star Ayla Aro');
  expect(await pressOn(presses)).toBe('Pressed 1 times');
  // The star changes, but the count stays at 1.
  expect(await pressOn(star)).toBe('Pressed 1 times');
  expect(await star.getAttribute('aria-pressed')).toBe('true');
  expect(await pressOn(button('Price goes up after the race'))).toBe('Pressed 1 times');

  await star.focus();
  // From the star, Tab leads on to a control where Enter counts as a press on the row, so the row
  // works without a mouse too.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  expect(await presses.innerText()).toBe('Pressed 2 times');
});

test('the menu of game periods focuses the chosen one, and disables those that can not be chosen', async () => {
  const row = (name: string) => page.getByRole('menuitemradio', { name });
  for (const [name, inList] of [
    ['Kawahara II', 'Kawahara Grand Prix II'],
    ['Overall', 'Overall'],
  ] as const) {
    // The button has a shorter name than the row in the menu: "Kawahara II" opens it at "Kawahara
    // Grand Prix II".
    await page.getByRole('button', { name }).first().press('Enter');
    await expect.poll(() => row(inList).evaluate((node) => node === document.activeElement)).toBe(true);
    expect(await row('Lake Terrin Grand Prix Results').isDisabled()).toBe(true);
    // Home and Enter choose a row from the top, which closes the menu. It must be gone before the
    // next round opens one.
    await page.keyboard.press('Home');
    await page.keyboard.press('Enter');
    await page.getByRole('menu').waitFor({ state: 'detached' });
  }
});

describe('by touch', () => {
  type Point = readonly [x: number, y: number];
  let touchPage: Page;
  // Set in beforeAll, since it needs the session of the touch page. Playwright itself has taps but
  // no swipes.
  let swipe: (from: Point, to: Point) => Promise<void>;

  beforeAll(async () => {
    // A page of its own, as touch can't be switched on later. It opens the same address and starts
    // with a fresh state.
    touchPage = await browser.newPage({ viewport: phone, hasTouch: true, isMobile: true, reducedMotion: 'reduce' });
    await touchPage.goto(page.url());
    await touchPage.getByRole('heading', { name: 'Buttons', exact: true }).waitFor();
    const session = await touchPage.context().newCDPSession(touchPage);
    // A touchEnd has no points, because no finger is left on the screen.
    const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y]) => ({ x, y })) });
    swipe = async ([x, y], [toX, toY]) => {
      await send('touchStart', [x, y]);
      for (let step = 1; step <= 10; step++) {
        // Ten even steps, as from a moving finger: from 100 to 160, the first is at 106 and the
        // last at 160.
        await send('touchMove', [x + ((toX - x) * step) / 10, y + ((toY - y) * step) / 10]);
      }
      await touchPage.waitForTimeout(100); // a finger that doesn't rest before it leaves makes the page scroll on
      await send('touchEnd');
    };
  });

  // Scrolls first and measures then, since touches use positions in the window. A result is out of
  // date as soon as the page scrolls.
  const middle = async (element: Locator): Promise<Point> => {
    await element.scrollIntoViewIfNeeded();
    const box = await element.boundingBox();
    return box ? [box.x + box.width / 2, box.y + box.height / 2] : [0, 0];
  };

  test('a slider follows a sideways swipe, and lets a vertical one scroll the page', async () => {
    const prices = touchPage.getByRole('group', { name: 'Price', exact: true });
    const values = () => prices.locator('output > span').allInnerTexts();
    const cheapest = prices.getByRole('slider', { name: 'Start' });
    expect(await values()).toEqual(['$4.5M', '$30.2M']);

    const [x, y] = await middle(cheapest);
    const top = () => touchPage.evaluate(() => scrollY);
    const before = await top();
    // The swipe starts beside the handle and goes 150 pixels up but just 2 sideways, so it belongs
    // to the page: that scrolls down, and the prices stay.
    await swipe([x + 60, y], [x + 62, y - 150]);
    await expect.poll(top).toBeGreaterThan(before);
    expect(await values()).toEqual(['$4.5M', '$30.2M']);

    // The page has scrolled, so the handle is measured again.
    const [left, height] = await middle(cheapest);
    // The swipe ends at the right edge of the screen, but the lower price stops at the upper one.
    // The way back shows that the handle can still be grabbed when both are at the same place.
    await swipe([left, height], [phone.width, height]);
    await expect.poll(values).toEqual(['$30.2M', '$30.2M']);
    const [right] = await middle(cheapest);
    await swipe([right, height], [0, height]);
    await expect.poll(values).toEqual(['$4.5M', '$30.2M']);
  });

  test('a swipe turns one page and selects its dot, and a tap on a dot opens its page', async () => {
    const dots = touchPage.getByRole('tablist', { name: 'Your teams' });
    const selected = dots.getByRole('tab', { selected: true });
    // `innerText` fails if two headings match, so this also needs the other pages to be hidden
    // from assistive technology.
    const shown = () => touchPage.getByRole('tabpanel', { name: /^Team/ }).getByRole('heading').innerText();
    const [x, y] = await middle(touchPage.getByRole('button', { name: 'Edit Monza' }));
    // That is 150 + 60 = 210 pixels to the left on a screen of 360, and the middle is at 180.
    await swipe([x + 150, y], [x - 60, y]); // past the middle of the page, since the swipe is slow on a busy machine
    await expect.poll(() => selected.getAttribute('aria-label')).toBe('Team 3');
    expect(await shown()).toBe('Team 3');
    await dots.getByRole('tab', { name: 'Team 1' }).tap();
    await expect.poll(shown).toBe('Team 1');
    // A trial checks that the button is visible and can be hit, but doesn't tap it, so no editor
    // opens.
    await touchPage.getByRole('button', { name: 'Edit Monaco' }).tap({ trial: true });
  });
});

test('the thousands of rows of a table are one tab stop, and keys reach each row and its buttons', async () => {
  const table = page.getByRole('grid', { name: 'Drivers' });
  // Gives the row number of the focused control, the first word of its label ("Star" for "Star
  // Ayla Aro", undefined without a label) and whether the row can be seen.
  const focused = () =>
    page.evaluate(() => {
      const { activeElement: control } = document;
      const row = control?.closest<HTMLElement>('[role="row"]');
      const box = row?.getBoundingClientRect();
      // Looks up what is drawn 60 pixels from the left at half the height of the row. Under the
      // table head or outside the window, that isn't part of the row.
      const isSeen = box && row?.contains(document.elementFromPoint(box.left + 60, box.top + box.height / 2));
      return [row?.ariaRowIndex, control?.getAttribute('aria-label')?.split(' ')[0], isSeen];
    });
  await table.getByRole('button', { name: /^Star/ }).first().focus();
  const focusAfter = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
    return focused();
  };
  // The head is row 1 and the first driver row 2, so two steps down lead to row 4.
  expect(await focusAfter('ArrowDown', 'ArrowDown')).toEqual(['4', 'Star', true]);
  expect(await focusAfter('ArrowLeft')).toEqual(['4', 'Add', true]);
  const body = table.locator('> :last-child');
  const scrollSideways = (distance: number) =>
    body.evaluate((element, left) => {
      element.scrollBy({ left });
      return new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))); // the head scrolls along later
    }, distance);
  // 30 pixels hide part of the star. When a key moves the focus to it, the table must scroll back
  // to 0 to show it in full.
  await scrollSideways(30);
  expect(await focusAfter('ArrowRight'), 'a star that was half out of sight').toEqual(['4', 'Star', true]);
  expect(await body.evaluate((element) => element.scrollLeft)).toBe(0);
  expect(await focusAfter('ArrowLeft')).toEqual(['4', 'Add', true]);
  expect(await focusAfter('End')).toEqual(['5001', 'Add', true]);
  // The numbers run to 5001, but few rows exist in the page at a time. Keys must therefore reach
  // rows that are not drawn yet.
  expect(await table.getByRole('row').count()).toBeLessThan(50);
  // A page is six rows here: 5001 - 12 = 4989, then 4983. A row without an "Add" button focuses
  // something else, but the column is remembered for the next row that has one.
  expect(await focusAfter('PageUp', 'PageUp'), 'a row without this button').toEqual(['4989', undefined, true]);
  expect(await focusAfter('PageUp'), 'back in the column of the last button').toEqual(['4983', 'Add', true]);
  expect(await focusAfter('Home', 'ArrowRight', 'ArrowRight')).toEqual(['2', undefined, true]);

  // One Tab leaves all rows for the next control after the table, and Shift+Tab comes back into
  // it.
  await page.keyboard.press('Tab');
  expect(await button('Sorted by Points').evaluate((bar) => bar === document.activeElement)).toBe(true);
  await page.keyboard.press('Shift+Tab');
  expect(await table.evaluate((grid) => grid.contains(document.activeElement))).toBe(true);

  // The heads are in the order Price, Change, Points, Picked. Going through them both ways makes
  // the table scroll to either side.
  await table.getByRole('button', { name: 'Price' }).focus();
  for (const [key, names] of [
    ['Tab', ['Change', 'Points', 'Picked']],
    ['Shift+Tab', ['Points', 'Change', 'Price']],
  ] as const) {
    for (const name of names) {
      await page.keyboard.press(key);
      const sorter = table.getByRole('button', { name });
      const isSeen = await sorter.evaluate((head) => {
        const { left, right, top } = head.getBoundingClientRect();
        // Two points, 6 pixels inside the left and right edges, must both hit the head itself. If
        // a fixed column covers one end, that point finds the column instead.
        return [left + 6, right - 6].every((x) => head.contains(document.elementFromPoint(x, top + 22)));
      });
      expect(isSeen, `${name} after ${key}, which the names or the buttons may cover`).toBe(true);
    }
  }
});
