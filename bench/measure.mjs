// What the measurements use to watch, tap and scroll a page, and the table of results.

/**
 * Runs in the page before everything else: measures how long the page is blocked, and when it shows the first games. Uses timers:
 * collecting the garbage of a `postMessage` loop would block the page for longer than most of what is measured.
 */
export function watchPage() {
  const timerDelay = 4; // in milliseconds, the shortest time between two timers
  let last = performance.now();
  let longest = 0;
  const measureBlock = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last - timerDelay);
    last = now;
  };
  const watchTimers = () => {
    measureBlock();
    setTimeout(watchTimers);
  };
  watchTimers();
  window.longestBlock = () => {
    measureBlock();
    const result = longest;
    longest = 0;
    return result;
  };
  /** Resolves to the time when the element appears. */
  const timeOf = (selector) =>
    new Promise((seen) => {
      new MutationObserver((_, observer) => {
        if (!document.querySelector(selector)) return;
        observer.disconnect();
        seen(performance.now());
      }).observe(document, { childList: true, subtree: true });
    });
  window.firstGames = timeOf('main article');
  window.signInForm = timeOf('input[type="password"]');
}

/** `blocked` is the longest time for which `work` blocked the page, in milliseconds. */
export async function blockedDuring(page, work) {
  await page.evaluate(() => window.longestBlock());
  await work();
  return page.evaluate(() => ({ blocked: window.longestBlock() }));
}

/** The phone's window, in pixels. */
export const size = { width: 390, height: 844 };

/** A cheap phone is this many times slower than this machine. */
export const SLOW = 4;

const sessions = new WeakMap();

export async function devToolsOf(page) {
  const session = sessions.get(page) ?? (await page.context().newCDPSession(page));
  sessions.set(page, session);
  return session;
}

/** Runs `work` in a new tab, with a processor `slowness` times slower. */
export async function inTab(browser, slowness, work) {
  const page = await browser.newPage();
  const devTools = await devToolsOf(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowness });
  const result = await work(page, devTools);
  await page.close();
  return result;
}

/**
 * Touches an element for as long as people do. The time until its click event isn't measured: Playwright searches the page for the
 * element, and while a finger is down, the browser delays the timers that watch the page.
 */
export async function tap(page, element) {
  const devTools = await devToolsOf(page);
  const { x, y, width, height } = await element.boundingBox();
  await page.waitForTimeout(300);
  await page.evaluate(() => addEventListener('click', () => window.longestBlock(), { capture: true, once: true }));
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await page.waitForTimeout(80);
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** Taps `element`, and resolves to the milliseconds until the text of the first `selector` has changed on screen. */
export async function tapUntil(page, element, selector) {
  await element.scrollIntoViewIfNeeded();
  await page.evaluate((wanted) => {
    const textNow = () => document.querySelector(wanted)?.textContent;
    const before = textNow();
    window.answer = new Promise((resolve) => {
      addEventListener(
        'click',
        () => {
          const start = performance.now();
          const checkText = () => {
            if (textNow() === before) return requestAnimationFrame(checkText);
            requestAnimationFrame(() => resolve(performance.now() - start)); // now it is on the screen
          };
          checkText();
        },
        { capture: true, once: true },
      );
    });
  }, selector);
  await tap(page, element);
  return page.evaluate(() => window.answer);
}

/** Scrolls down by six windows, as fast as a thumb. */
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

/** The mean of the middle half, which is finer than the median: the browser's clock counts in tenths of a millisecond. */
function middle(values) {
  const half = values.toSorted((a, b) => a - b).slice(Math.floor(values.length / 4), Math.ceil(values.length * 0.75));
  return half.reduce((sum, value) => sum + value, 0) / half.length;
}
const middleOf = (measurements, field) =>
  measurements[0]?.[field] === undefined ? undefined : middle(measurements.map((one) => one[field]));
const text = (value, digits = 1) => (value === undefined ? '' : value.toFixed(digits));

export const table = {};

/** Adds a row to the table. `own` and `bare` are lists of `{ ms, blocked }`, of the app's code and of SQLite alone. */
export function addResult(name, aim, own, bare = []) {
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
