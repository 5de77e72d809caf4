// The app starts although files or the network fail, or shows why it can't be used.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { BrowserContext, Page, Route } from 'playwright-core';
import { describe, expect } from 'vitest';
import { journey, waitForServiceWorker } from './journey';
import { signIn, signOut } from './steps';

/** Only rows with text: empty ones are placeholders. */
const rows = (page: Page) => page.getByRole('listitem').filter({ hasText: /\w/ });
/**
 * Only dialogs that are open count here, since a role locator leaves hidden elements out.
 */
const dialogs = (page: Page) => page.getByRole('dialog');

journey('without a network, the app opens with its cached data', async ({ page, browser, sandbox }) => {
  await sandbox.fail({ isFile: true, path: '/assets/change-password-page', status: 503, times: 3 }); // while files are cached
  await page.goto('/');
  await rows(page).first().waitFor();
  // The text is kept because after the reload it must come back unchanged, not just any row.
  const seen = await rows(page).first().innerText();
  await waitForServiceWorker(page);

  // The wait above has to come first: once the context is offline, the reload can get its HTML
  // only from what the service worker has stored.
  await browser.setOffline(true);
  await page.reload();
  await rows(page).first().waitFor();
  expect(await rows(page).first().innerText()).toBe(seen);
});

journey('web pages of a failing server are neither cached nor shown instead of the app', async ({ page, sandbox }) => {
  const webPage = { isFile: true, status: 200, headers: { 'content-type': 'text/html' } };
  await page.goto('/');
  // Both faults are set after the page has loaded, so the app itself starts normally. Requests
  // made from here until the wait ends meet a web page with status 200, once for each path.
  await sandbox.fail({ ...webPage, path: '/assets/change-password', times: 1 });
  await sandbox.fail({ ...webPage, path: '/index.html', times: 1 });
  await waitForServiceWorker(page);

  // A wrong page may come as a success or as a failure, and neither may replace the app. Faults
  // are cleared at the start of a round so that the one of the round before doesn't stay in force.
  for (const status of [200, 503]) {
    await sandbox.clearFaults();
    await sandbox.fail({ ...webPage, path: '/', status });
    // Coming from "/", this address differs only in its hash, which loads no document. The reload
    // is what requests "/" and meets the fault.
    await page.goto('/#/tessary/settings/change-password');
    await page.reload();
    await page.getByLabel('Old Password').waitFor();
  }
  // A redirect is treated differently from a wrong page: the browser has to follow it and end at
  // its target, so that a user can sign in to the network.
  const redirect = { isFile: true, status: 302, headers: { location: '/site/network-login' } };
  await sandbox.clearFaults();
  await sandbox.fail({ ...redirect, path: '/index.html' });
  await page.reload();
  await page.waitForURL('**/site/network-login**');
});

/** Files that every page needs. */
const firstFiles = /assets\/(app|worker|sqlite)[^/]*\.(js|css|wasm)$/;

/** Fails the first request for each of these files. Resolves to the set of their paths. */
async function failFirstFiles(browser: BrowserContext, fail: (route: Route, path: string) => Promise<void>) {
  const failed = new Set<string>();
  await browser.route(firstFiles, (route) => {
    // The path leaves out the query, so a repeated request counts as the same file even if its
    // query differs.
    const path = new URL(route.request().url()).pathname;
    if (failed.has(path)) return route.continue();
    // Noted before `fail` runs, because that may take a while, and a second request for the file
    // in the meantime should already go through.
    failed.add(path);
    return fail(route, path);
  });
  // The set is still empty at this point and fills as requests arrive, so read it after the page
  // has loaded.
  return failed;
}

/**
 * A stylesheet that is missing or cut short throws nothing in the page, so the font that the body
 * ends up with shows whether the styles apply.
 */
const fontOf = (page: Page) => page.evaluate(() => getComputedStyle(document.body).fontFamily);

describe('for a newcomer', () => {
  // These journeys start signed out, which is why each of them calls signIn before it waits for
  // rows.
  journey.override({ user: null });

  journey('files whose request breaks off are fetched again without a tap', async ({ page, browser }) => {
    const failed = await failFirstFiles(browser, (route) => route.abort());
    await page.goto('/');
    await signIn(page);
    await rows(page).first().waitFor();
    // Six different paths failed once each, which proves that the faults took effect. The number
    // changes if the build gets more or fewer files that match `firstFiles`.
    expect(failed.size).toBe(6);
    expect(await fontOf(page)).toContain('Roboto');
  });

  journey('files that arrive cut short are fetched again', async ({ page, browser, app }) => {
    // By these headers, a browser may reuse the broken half for a year without asking again, so a
    // retry must not settle for a stored copy.
    const headers = { 'cache-control': 'max-age=31536000, immutable' };
    await failFirstFiles(browser, async (route, path) => {
      if (path.endsWith('.css')) return route.continue(); // half a stylesheet causes no error
      const body = await readFile(join(app, path));
      // The types are right, so that the missing half is the one thing wrong with the answer.
      // WebAssembly that is compiled while it streams in would be refused for any type but
      // application/wasm.
      const contentType = path.endsWith('.js') ? 'text/javascript' : 'application/wasm';
      // The request itself succeeds with status 200, and the damage shows when the file is parsed
      // or compiled. A fraction is dropped: of 1001 bytes, 500 are sent.
      await route.fulfill({ body: body.subarray(0, body.length / 2), contentType, headers });
    });
    // The first response for the engine is the half file, so a count of 2 means that it has been
    // fetched again. The listener is added before the page opens, as it would miss that first
    // response otherwise.
    let engineCount = 0;
    browser.on('response', (response) => {
      if (response.url().endsWith('.wasm')) engineCount += 1;
    });
    await page.goto('/');
    await expect.poll(() => engineCount).toBeGreaterThan(1); // a sign-in would be lost with the first data worker, which can't run
    await signIn(page);
    await rows(page).first().waitFor();
  });

  journey('web pages in place of scripts, and half a stylesheet, are fetched again', async ({ page, app, sandbox }) => {
    // With status 200 and a long lifetime, these answers look like files worth keeping. Their type
    // and content are what gives them away.
    const headers = { 'content-type': 'text/html', 'cache-control': 'max-age=31536000, immutable' };
    // "sign-in" and "lobby" are a script and a stylesheet each, which load together.
    for (const name of ['app', 'worker', 'sqlite-wasm', 'sign-in', 'sign-in', 'lobby', 'lobby', 'later-data'])
      await sandbox.fail({ isFile: true, path: `/assets/${name}`, status: 200, headers, times: 1 });
    const cutShort = async (route: Route) => {
      const styles = await readFile(join(app, new URL(route.request().url()).pathname));
      await route.fulfill({ body: styles.subarray(0, styles.length / 2), contentType: 'text/css' });
    };
    // The browser answers this request itself, so it never reaches the server, where it could use
    // up the single fault for "/assets/app" that is meant for the script.
    await page.route(/assets\/app-.*css$/, cutShort, { times: 1 });
    await page.goto('/');
    await signIn(page);
    await rows(page).first().waitFor();
    expect(await fontOf(page)).toContain('Roboto');
    await page.getByRole('link', { name: 'Portfolio' }).click();
    await page.getByText('R. Okkerse').waitFor({ timeout: 5000 }); // later, the service worker's copy would help
  });
});

journey('a request that never ends is repeated, or the page offers a retry', async ({ page, browser }) => {
  // Installed before the page opens, so that the app's timers run on this clock and its time
  // limits can be skipped instead of waited for.
  await page.clock.install();
  // A handler that does nothing leaves the request pending for good. As it applies once per file,
  // a repeated request goes through.
  for (const file of [/assets\/worker-/, /assets\/lobby-/]) await browser.route(file, () => {}, { times: 1 });
  // The wait for the request starts together with the navigation, since it would miss a request
  // made earlier. The clock must not jump before then, or the time limit of that request would not
  // have begun.
  await Promise.all([page.waitForRequest(/assets\/worker-/), page.goto('/')]);
  // This jump ends the wait for the worker script, which is repeated without a tap. The next one
  // ends the wait for the lobby's file, and there the user has to tap.
  await page.clock.fastForward(20_000);
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();
  await page.clock.fastForward(20_000);
  await page.getByRole('button', { name: 'Try again' }).click();
  await rows(page).first().waitFor();
});

journey('the placeholder for the app keeps its styles on a slow connection', async ({ page, sandbox }) => {
  await sandbox.fail({ isFile: true, path: '/assets/app', isHeld: true });
  // The held files keep the load event from coming, so the default wait of goto would not end
  // before the release.
  await page.goto('/', { waitUntil: 'commit' });
  const start = page.locator('.start');
  // No element is a flex container by default, so "flex" shows that the placeholder's own styles
  // are in force.
  const styleOf = () => start.evaluate((element) => getComputedStyle(element).display);
  await start.waitFor();
  await page.waitForTimeout(1500); // failed files are fetched again after a second
  expect(await styleOf()).toBe('flex');
  // Cleared before the release, so that a request made right after it isn't held again.
  await sandbox.clearFaults();
  await sandbox.release();
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();
});

journey('if the main script fails to load, the page shows a message and a retry', async ({ page, sandbox }) => {
  // Without `times`, the fault lasts until it is cleared, so the app's own repeated attempts fail
  // as well.
  await sandbox.fail({ isFile: true, path: '/assets/app', status: 503 });
  await page.goto('/');
  await page.getByText('This takes longer than usual.').waitFor();
  await sandbox.clearFaults();
  // This retry is a link, not a button as in the other journeys: it has to work while the app's
  // script is missing.
  await page.getByRole('link', { name: 'Try again' }).click();
  await rows(page).first().waitFor();
});

journey(
  'the placeholder is visible before the app has loaded, and the second page needs few files',
  async ({ page, sandbox }) => {
    // The delay gives the placeholder time to appear first. A paint at 300 ms, for example, comes
    // before a stylesheet that has arrived at 1100 ms.
    await sandbox.fail({ isFile: true, path: '/assets/app', delayMs: 1000 });
    await page.goto('/');
    await rows(page).first().waitFor();
    // Missing entries must fail the test, not pass it: NaN is less than nothing, and no paint time
    // is below the 0 that stands in for a missing stylesheet.
    const [firstPaint = Number.NaN, styles] = await page.evaluate(() => [
      performance.getEntriesByName('first-contentful-paint')[0]?.startTime,
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).find(({ name }) =>
        name.endsWith('.css'),
      )?.responseEnd,
    ]);
    expect(firstPaint).toBeLessThan(styles ?? 0);
    // Inline styles have a null `href`, which becomes an empty array and so drops out of the list.
    const sheets = await page.evaluate(() => [...document.styleSheets].flatMap(({ href }) => href ?? []));
    // With a single stylesheet, the check of their order would prove nothing.
    expect(sheets.length).toBeGreaterThan(1);
    expect(sheets[0], 'pages change how controls look, so their styles come later').toMatch(/\/app-[^/]*$/);

    // The listener is added after the first page is complete, so the count covers just the scripts
    // that the second page requests.
    const scripts: string[] = [];
    page.on('request', (request) => request.resourceType() === 'script' && scripts.push(request.url()));
    await page.getByRole('link', { name: 'Portfolio' }).click();
    await page.getByRole('heading', { name: 'Portfolio', level: 1 }).waitFor();
    expect(scripts.length).toBeLessThan(30);
  },
);

journey('maintenance takes the place of every page until it has ended', async ({ page, sandbox }) => {
  await sandbox.setRemoteSettings({ maintenance_production: 'true' });
  await page.clock.install();
  // After the first address, the others change only the hash, so the app that is already running
  // has to keep its pages covered too.
  for (const address of ['/', '/#/forgotten', '/#/authentication/forgot-password']) {
    await page.goto(address);
    await page.getByRole('heading', { name: 'Scheduled Maintenance' }).waitFor();
    // count() doesn't wait, so it is reliable only after the heading has appeared.
    expect(await page.getByRole('link').count()).toBe(0);
  }
  await sandbox.setRemoteSettings({});
  // The page finds out by itself that maintenance has ended: a minute passes on its clock, and
  // nothing reloads it.
  await page.clock.fastForward(60_000);
  await page.getByLabel('Email').waitFor();
});

journey('an outdated page shows a message, and loads the new version once that is out', async ({ page, sandbox }) => {
  const contest = page.getByRole('radio', { name: /^Contest/ });
  await page.goto('/#/motorsport/2026/create-game');
  await contest.waitFor();
  await waitForServiceWorker(page);
  await sandbox.fail({ path: '/game/', status: 200, headers: { 'x-api-version': '4.0.0' } });
  await page.reload();
  await dialogs(page).getByText('which isn’t out yet').waitFor();

  // Because of the single quotes, the service worker doesn't recognize this page, and opens the old one.
  const body = "<script src='./assets/app-new.js'></script>The new version";
  const release = { isFile: true, status: 200 };
  await sandbox.fail({ ...release, path: '/index.html', headers: { 'content-type': 'text/html' }, body });
  await page.reload();
  await dialogs(page).getByText('which isn’t out yet').waitFor(); // its script is still on the way to the host
  await sandbox.fail({ ...release, path: '/app-new.js', headers: { 'content-type': 'text/javascript' } });
  await page.getByRole('button', { name: 'Close' }).click();
  // To dismiss the question whether to leave a page means to stay on it. The new version can
  // therefore appear only if the app leaves without asking.
  page.on('dialog', (question) => question.dismiss()); // the unsaved game must not keep the old page open
  await contest.click();
  await page.getByText('The new version').waitFor();
});

journey('if a release has removed the worker script, a retry starts the new release', async ({ page, sandbox }) => {
  await sandbox.fail({ isFile: true, path: '/assets/worker', status: 404 });
  await page.goto('/');
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  const isFile = true;
  const body = "<script src='./assets/app-new.js'></script>The new version";
  await sandbox.fail({ isFile, path: '/index.html', status: 200, headers: { 'content-type': 'text/html' }, body });
  const headers = { 'content-type': 'text/javascript' };
  await sandbox.fail({ isFile, path: '/app-new.js', status: 200, headers });
  // The fault for the worker is still in force, so starting the old release again would fail in
  // the same way. Only the new HTML contains the text awaited below.
  await retry.click();
  await page.getByText('The new version').waitFor();
});

journey('an outdated app from a store shows one message, and links to the store', async ({ page, sandbox }) => {
  await page.addInitScript(() => {
    // userAgent has a getter but no setter, so a plain assignment would change nothing. The "wv"
    // marks an Android WebView, as in an app from the store.
    Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 14; Pixel; wv) Chrome/120' });
    // The address is noted in the page instead of being opened, so the test needs no store and can
    // find it with a selector.
    window.open = (url) => {
      document.body.dataset.opened = String(url);
      return null;
    };
  });
  await sandbox.fail({ path: '/game/', status: 200, headers: { 'x-api-version': '4.0.0' } });
  await page.goto('/');
  await dialogs(page).getByText('Application update required').waitFor();
  await page.waitForTimeout(500); // the other calls have failed too by now
  expect(await dialogs(page).count()).toBe(1);
  await page.getByRole('button', { name: 'Go to Play Store' }).click();
  await page.locator('[data-opened$="details?id=com.example.app"]').waitFor();
  await expect.poll(() => dialogs(page).count()).toBe(0);
});

journey('if the back end has ended the session, the sign-in page opens with a message', async ({ page, sandbox }) => {
  await page.goto('/');
  await rows(page).first().waitFor();
  // The browser keeps its tokens while the server forgets them in both places, so the session
  // looks intact until the reloaded app makes a call.
  sandbox.world.tokens.clear();
  sandbox.world.accountService.tokens.clear();
  await page.reload();
  await page.getByText('You have been logged out. Please log in again.').waitFor();
  expect(page.url()).toContain('/authentication/login');
});

journey('if the database fails to open, the page offers a retry', async ({ page, browser }) => {
  await browser.route('**/*.wasm', (route) => route.abort());
  await page.goto('/');
  await page.getByRole('heading', { name: 'The app could not start' }).waitFor();
  // unroute removes all handlers of this pattern, so it has to come before the new one is added.
  await browser.unroute('**/*.wasm');
  await browser.route('**/*.wasm', async (route) => {
    // Compiling while streaming requires the type application/wasm, so the app has to start the
    // engine in another way here.
    await route.fulfill({ response: await route.fetch(), contentType: 'text/plain' }); // as from a server that doesn't know the type
  });
  await page.getByRole('button', { name: 'Try again' }).click();
  await rows(page).first().waitFor();
});

journey('a data worker that crashes is replaced, but only three times', async ({ page }) => {
  await page.addInitScript(() => {
    // Workers are listed in the order of their first message, and `once` keeps each from being
    // listed twice.
    const answering: Worker[] = [];
    const { Worker } = window;
    window.Worker = class extends Worker {
      constructor(...args: ConstructorParameters<typeof Worker>) {
        super(...args);
        this.addEventListener('message', () => answering.push(this), { once: true });
      }
    };
    /** Crashes the nth worker that has answered. Undefined if there is none yet. */
    const kill = (count: number) => {
      const worker = answering[count - 1];
      worker?.terminate(); // its rows would still report that all is well
      // terminate() fires no error event, so one is sent by hand. The result is true for a worker
      // that was there, while undefined makes waitForFunction try again until the nth worker has
      // answered.
      return worker?.dispatchEvent(new Event('error'));
    };
    Object.assign(window, { kill });
  });
  const kill = (count: number) =>
    page.waitForFunction((nth) => (window as unknown as { kill(nth: number): boolean }).kill(nth), count);
  await page.goto('/');
  await kill(1);
  await page.getByRole('link', { name: 'Portfolio' }).click();
  await page.getByText('R. Okkerse').waitFor();
  // The first crash brought worker 2. Crashes of 2 and 3 bring 3 and 4, which makes three
  // replacements, so the crash of 4 has to end in the error page.
  for (const count of [2, 3, 4]) await kill(count);
  await page.getByRole('heading', { name: 'The app could not start' }).waitFor();
});

journey('if the competitions fail to load, the page offers a retry', async ({ page, sandbox }) => {
  await sandbox.fail({ path: '/sports', status: 500 });
  await page.goto('/');
  await page.getByText('This could not be loaded. Check your connection.').waitFor();
  await sandbox.clearFaults();
  await page.getByRole('button', { name: 'Try again' }).click();
  await rows(page).first().waitFor();
});

journey('a page with an error shows a message, and the rest of the app still works', async ({ page }) => {
  // The module loads without trouble and exports the component, which throws when it renders. This
  // tests an error inside a page, not a failed download.
  const body = 'export const ReportsPage = () => { throw new Error("A fault for the test"); };';
  await page.route(/assets\/stats.*\.js/, (route) => route.fulfill({ contentType: 'text/javascript', body }));
  await page.goto('/#/motorsport/2026/gameplay');
  await page.getByText('Sorry, that’s an error.').waitFor();
  await page.getByRole('navigation').getByRole('link', { name: 'Portfolio' }).click();
  await page.getByRole('heading', { name: 'Portfolio' }).waitFor();
});

journey('a panel that fails to load shows a message, and opens at a later tap', async ({ page }) => {
  await page.addInitScript(() => {
    navigator.serviceWorker.register = () => Promise.reject(new Error('It would have the panel')); // cached before the network failed
  });
  await page.route(/assets\/filter-panel.*\.js/, (route) => route.abort());
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await rows(page).first().waitFor();
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByText('This could not be loaded. Check your connection.').waitFor();
  await expect.poll(() => dialogs(page).count()).toBe(0);

  // The page isn't reloaded, so the second tap itself has to request the file again after the
  // earlier failure.
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Filters' }).click();
  await dialogs(page).getByText('Featured').waitFor();
});

journey('after a sign-out in another tab, no panel covers the sign-in page', async ({ page, browser }) => {
  await page.goto('/#/motorsport/2026/lobby/leagues');
  await rows(page).first().waitFor();
  await page.getByRole('button', { name: 'Filters' }).click();
  await dialogs(page).getByText('Featured').waitFor();

  // A page of the same context shares its storage with the first, so signing out here also
  // concerns that one.
  const other = await browser.newPage();
  await other.goto('/');
  await signOut(other);
  await page.getByLabel('Password', { exact: true }).waitFor();
  await expect.poll(() => dialogs(page).count()).toBe(0);
});
