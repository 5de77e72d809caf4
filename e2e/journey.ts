// What a browser journey stands on: a fresh browser with its own sandbox, and the sandbox's levers.
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { test as base, expect, inject } from 'vitest';
import { openAccountSession } from '../sandbox/account-answers';
import type { Levers } from '../sandbox/levers';
import type { Mail } from '../sandbox/seed/accounts';
import { startSandbox } from '../sandbox/server';
import { openGameSession } from '../sandbox/session-routes';

interface Received {
  method: string;
  path: string;
  query: Record<string, string | string[]>;
  build: string;
  body?: unknown;
}

export class Sandbox {
  readonly url: string;
  private readonly levers: Levers;
  constructor(url: string, levers: Levers) {
    this.url = url;
    this.levers = levers;
  }

  /** What the back ends know, to be changed as if others had done it. */
  get world() {
    return this.levers.world;
  }

  private async callLever<Result = unknown>(method: string, lever: string, body?: object): Promise<Result> {
    const response = await fetch(`${this.url}/sandbox/${lever}`, { method, body: body && JSON.stringify(body) });
    if (!response.ok) throw new Error(`${method} ${lever}: ${await response.text()}`);
    return (await response.json()) as Result;
  }

  reset = (scenario = 'season') => this.callLever('POST', 'reset', { scenario });
  fail = (fault: {
    path: string;
    isFile?: boolean;
    method?: string;
    status?: number;
    headers?: Record<string, string>;
    body?: unknown;
    delayMs?: number;
    isHeld?: boolean;
    drop?: boolean;
    isAccepted?: boolean;
    times?: number;
  }) => this.callLever('POST', 'faults', fault);
  clearFaults = () => this.callLever('DELETE', 'faults');
  /** Lets the requests go on that faults have held. */
  release = () => this.callLever('POST', 'release');
  setClock = (now: Date) => this.callLever('POST', 'clock', { now: now.toISOString() });
  setRemoteSettings = (values: Record<string, string>) => this.callLever('POST', 'settings', values);
  push = (message: Record<string, string>) => this.callLever('POST', 'push', message);
  mails = () => this.callLever<Mail[]>('GET', 'mails');
  requests = () => this.callLever<Received[]>('GET', 'requests');
}

/** The app is open to messages and to being without a network once the browser has all of its files. */
export const waitForServiceWorker = (page: Page) =>
  page.evaluate(() => navigator.serviceWorker.ready.then(() => undefined));

export const phone = { width: 360, height: 740 };
export const desktop = { width: 1280, height: 800 };

/** Leaves the user signed in, in a browser that has still to open the app for the first time. */
async function signIn(page: Page, { world }: Sandbox, email: string) {
  const account = world.accountService.accounts.find((one) => one.email === email);
  if (!account) throw new Error(`Nobody has the address ${email}`);
  const externalHeaderToken = openAccountSession(world.accountService, account);
  const { session_token: headerToken, session_expiry: expireAt } = openGameSession(world, externalHeaderToken, account);
  const session = JSON.stringify({ id: account.id, headerToken, externalHeaderToken, expireAt });
  await page.goto('/sandbox/clock');
  await page.evaluate(`${inject('keepSession')}; script.keepSession(${session})`);
}

/** A phone in Britain whose owner wants no motion, which only takes time. */
export const contextOptions = { viewport: phone, locale: 'en-GB', reducedMotion: 'reduce' } as const;

/** No journey lasts so long that faster code would pay for its making. */
const engineFlags = [
  '--no-maglev',
  '--no-turbofan',
  '--liftoff-only',
  '--wasm-lazy-compilation',
  '--single-threaded',
  '--no-enable-lazy-source-positions', // the test library asks for the line of each request, so they would be found in a second reading
];

const seenTours = ['portfolio_get_started', 'teams_get_started_motorsport', 'teams_get_started_zud'];

/**
 * Gives each journey a sandbox in its first state and a browser that has never seen the app, as wide as a phone. The user is signed
 * in already; for who isn't, a file says `journey.override({ user: null })`. They have seen the tours, unless `isNewcomer` is set.
 * A file whose browser has to show push messages sets `showsMessages`.
 */
export const journey = base
  // Starting the browser takes longer than most journeys, so those of a file share one; nothing else.
  // biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
  .extend('showsMessages', { scope: 'file' }, ({}) => false)
  .extend('program', { scope: 'file' }, async ({ showsMessages }, { onCleanup }) => {
    const program = await chromium.launch({
      executablePath: inject(showsMessages ? 'wholeBrowser' : 'browser'),
      args: [
        '--use-fake-device-for-media-stream', // a camera, and leave to use it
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
      const { url, levers, stop } = await startSandbox({ app });
      const seen = Object.fromEntries(seenTours.map((tour) => [`modal:${tour}`, { value: 'true' }]));
      if (!isNewcomer) for (const account of levers.world.accountService.accounts) account.settings = seen;
      await use(new Sandbox(url, levers));
      await stop();
    },
    browser: async ({ program, sandbox }, use) => {
      const browser = await program.newContext({ ...contextOptions, baseURL: sandbox.url });
      browser.setDefaultTimeout(20_000);
      await use(browser);
      await browser.close();
    },
    page: async ({ browser, sandbox, user }, use) => {
      const page = browser.pages()[0] ?? (await browser.newPage());
      if (user) await signIn(page, sandbox, user);
      const refused: string[] = [];
      page.on('console', (message) => {
        if (message.text().includes('Content Security Policy')) refused.push(message.text());
      });
      await use(page);
      expect(refused, 'what the content policy keeps the app from').toEqual([]);
    },
  });
