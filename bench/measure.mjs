// How the bench looks at a page, and the table of what it finds.

/**
 * Runs in the page before everything else: notes how long it can't answer, and when it shows its first game. Messages without a
 * pause would notice as much, but the browser stops for longer to clean up after them than for most of what is watched.
 */
export function watchPage() {
  const nap = 4; // the shortest between two timers, in milliseconds
  let last = performance.now();
  let longest = 0;
  const look = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last - nap);
    last = now;
  };
  const watch = () => {
    look();
    setTimeout(watch);
  };
  watch();
  window.longestBlock = () => {
    look();
    const found = longest;
    longest = 0;
    return found;
  };
  /** When it first stood on the page. */
  const sight = (selector) =>
    new Promise((seen) => {
      new MutationObserver((_, observer) => {
        if (!document.querySelector(selector)) return;
        observer.disconnect();
        seen(performance.now());
      }).observe(document, { childList: true, subtree: true });
    });
  window.firstGames = sight('main article');
  window.logInForm = sight('input[type="password"]');
}

/** Makes a measurement of what a page does: `{ blocked }`. */
export async function blockedDuring(page, work) {
  await page.evaluate(() => window.longestBlock());
  await work();
  return page.evaluate(() => ({ blocked: window.longestBlock() }));
}

/** Of the phone's window. */
export const size = { width: 390, height: 844 };

/** A cheap phone's processor, compared with the one at hand. */
export const SLOW = 4;

const sessions = new WeakMap();

export async function devToolsOf(page) {
  const known = sessions.get(page) ?? (await page.context().newCDPSession(page));
  sessions.set(page, known);
  return known;
}

/** Gives `work` a tab of its own, with a processor that is so many times as slow. */
export async function inTab(browser, slowness, work) {
  const page = await browser.newPage();
  const devTools = await devToolsOf(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowness });
  const result = await work(page, devTools);
  await page.close();
  return result;
}

/**
 * Puts a finger on something for as long as people do. What goes on until the page hears of it isn't measured: the test library
 * has it look for the thing, and the browser holds back the timers that watch the page for as long as a finger is on it.
 */
export async function tap(page, pressed) {
  const devTools = await devToolsOf(page);
  const { x, y, width, height } = await pressed.boundingBox();
  await page.waitForTimeout(300);
  await page.evaluate(() => addEventListener('click', () => window.longestBlock(), { capture: true, once: true }));
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await page.waitForTimeout(80);
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** Milliseconds from the moment the page hears of a tap to the frame that shows how it has changed the first such element. */
export async function tapUntil(page, pressed, selector) {
  await pressed.scrollIntoViewIfNeeded();
  await page.evaluate((wanted) => {
    const textNow = () => document.querySelector(wanted)?.textContent;
    const before = textNow();
    window.answer = new Promise((resolve) => {
      addEventListener(
        'click',
        () => {
          const start = performance.now();
          const look = () => {
            if (textNow() === before) return requestAnimationFrame(look);
            requestAnimationFrame(() => resolve(performance.now() - start)); // now it is on the screen
          };
          look();
        },
        { capture: true, once: true },
      );
    });
  }, selector);
  await tap(page, pressed);
  return page.evaluate(() => window.answer);
}

/** Six windows down, as fast as a thumb does. */
export const scroll = (page) =>
  blockedDuring(page, async () => {
    const devTools = await devToolsOf(page);
    const gesture = { x: 200, y: 600, yDistance: -450, speed: 2000, gestureSourceType: 'touch' };
    await devTools.send('Input.synthesizeScrollGesture', { ...gesture, repeatCount: 11, repeatDelayMs: 50 });
  });

export async function repeat(times, work) {
  const results = [];
  for (let i = 0; i < times; i++) results.push(await work());
  return results;
}

/** The mean of the middle half: the browser's clock only tells tenths of a millisecond. */
function middle(values) {
  const half = values.toSorted((a, b) => a - b).slice(Math.floor(values.length / 4), Math.ceil(values.length * 0.75));
  return half.reduce((sum, value) => sum + value, 0) / half.length;
}
const middleOf = (measurements, field) =>
  measurements[0]?.[field] === undefined ? undefined : middle(measurements.map((one) => one[field]));
const text = (value, digits = 1) => (value === undefined ? '' : value.toFixed(digits));

export const table = {};

/** Each measurement is `{ ms, blocked }`; those of the bare engine come from the same rounds. */
export function note(name, aim, own, bare = []) {
  const ms = middleOf(own, 'ms');
  const bareMs = middleOf(bare, 'ms');
  table[name] = {
    ms: text(ms),
    'bare engine': text(bareMs),
    ratio: bareMs ? text(ms / bareMs, 2) : '',
    'page blocked': text(middleOf(own, 'blocked')),
    aim,
  };
}
