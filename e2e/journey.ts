// `journey`, the test function of the browser tests.
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { test as base, expect, inject } from 'vitest';
import { openAccountSession } from '../sandbox/account-answers';
import { Sandbox } from '../sandbox/client';
import { openGameSession } from '../sandbox/session-routes';

/** Once all files are cached, the app works offline and gets push messages. */
export const waitForServiceWorker = (page: Page) =>
  page.evaluate(() => navigator.serviceWorker.ready.then(() => undefined));

export const phone = { width: 360, height: 740 };
export const desktop = { width: 1280, height: 800 };

/** Stores a session before the app is opened for the first time. */
async function signIn(page: Page, { world }: Sandbox, email: string) {
  const account = world.accountService.accounts.find((one) => one.email === email);
  if (!account) throw new Error(`No account has the address ${email}`);
  const externalHeaderToken = openAccountSession(world.accountService, account);
  const { session_token: headerToken, session_expiry: expireAt } = openGameSession(world, externalHeaderToken, account);
  const session = JSON.stringify({ id: account.id, headerToken, externalHeaderToken, expireAt });
  await page.goto('/sandbox/clock');
  await page.evaluate(`${inject('storeSession')}; script.storeSession(${session})`);
}

/** Shows each open tab as it was when the journey failed. */
async function takeScreenshots(browser: BrowserContext, title: string) {
  for (const [index, page] of browser.pages().entries()) {
    const path = `.cache/failed-journeys/${title.replace(/\W+/g, '-')}-${index + 1}.png`;
    await page.screenshot({ path }).then(() => console.error(`Screenshot: ${path}`), console.error);
  }
}

/** A British phone, without animations, which would only take time. */
export const contextOptions = { viewport: phone, locale: 'en-GB', reducedMotion: 'reduce' } as const;

/** Journeys are too short for optimized code to make up for its compilation. */
const engineFlags = [
  '--no-maglev',
  '--no-turbofan',
  '--liftoff-only',
  '--wasm-lazy-compilation',
  '--single-threaded',
  '--no-enable-lazy-source-positions', // the test library asks for the line of each request, so scripts would be parsed twice
];

const seenTours = ['portfolio_get_started', 'teams_get_started_motorsport', 'teams_get_started_zud'];

/**
 * Gives each journey a new sandbox, and a browser that is as wide as a phone and has never opened the app. The user is signed in, unless
 * the file has `journey.override({ user: null })`, and has seen the tours, unless it sets `isNewcomer`. With `showsMessages`, the browser
 * can show push messages.
 */
export const journey = base
  // Starting a browser takes time, so the journeys of a file share one, but no cookies or storage.
  // biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
  .extend('showsMessages', { scope: 'file' }, ({}) => false)
  .extend('program', { scope: 'file' }, async ({ showsMessages }, { onCleanup }) => {
    const program = await chromium.launch({
      executablePath: inject(showsMessages ? 'fullBrowser' : 'browser'),
      args: [
        '--use-fake-device-for-media-stream', // a camera, with permission
        '--use-fake-ui-for-media-stream',
        `--js-flags=${engineFlags.join(' ')}`,
      ],
    });
    onCleanup(() => program.close());
    return program;
  })
  // biome-ignore lint/correctness/noEmptyPattern: as above
  .extend('app', { scope: 'file' }, ({}) => inject('app'))
  .extend<{ user: string | null; isNewcomer: boolean; sandbox: Sandbox; browser: BrowserContext; page: Page }>({
    user: 'driver@example.com',
    isNewcomer: false,
    sandbox: async ({ app, isNewcomer }, use) => {
      const sandbox = await Sandbox.start({ app });
      const seenSettings = Object.fromEntries(seenTours.map((tour) => [`modal:${tour}`, { value: 'true' }]));
      if (!isNewcomer) for (const account of sandbox.world.accountService.accounts) account.settings = seenSettings;
      await use(sandbox);
      await sandbox.stop();
    },
    browser: async ({ program, sandbox }, use) => {
      const browser = await program.newContext({ ...contextOptions, baseURL: sandbox.url });
      browser.setDefaultTimeout(20_000);
      await use(browser);
      await browser.close();
    },
    page: async ({ browser, sandbox, user, task }, use) => {
      const page = browser.pages()[0] ?? (await browser.newPage());
      if (user) await signIn(page, sandbox, user);
      const refusals: string[] = [];
      page.on('console', (message) => {
        if (message.text().includes('Content Security Policy')) refusals.push(message.text());
      });
      await use(page);
      if (task.result?.state === 'fail') await takeScreenshots(browser, task.name);
      expect(refusals, 'what the content policy has refused').toEqual([]);
    },
  });
