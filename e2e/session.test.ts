// Users stay signed in, in every tab, until they sign out. No file of the browser has their tokens as plain text.
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { expect, inject } from 'vitest';
import type { SessionInfo } from '../src/shared/session-info';
import { contextOptions, journey } from './journey';

/** A journey whose browser stores its files in the folder `profile`. */
const onDisk = journey
  .override({ user: null })
  // biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
  .extend('profile', async ({}, { onCleanup }) => {
    const folder = await mkdtemp(join(tmpdir(), 'journey-'));
    onCleanup(() => rm(folder, { recursive: true, force: true }));
    return folder;
  })
  .extend('browser', async ({ sandbox, profile }, { onCleanup }) => {
    const options = { ...contextOptions, baseURL: sandbox.url, executablePath: inject('browser') };
    const browser = await chromium.launchPersistentContext(profile, options);
    onCleanup(() => browser.close());
    return browser;
  });

/** Runs in the page before the app: keeps the first message to the data worker for `callNewWorker`. */
function keepSettings() {
  const { postMessage } = Worker.prototype;
  Worker.prototype.postMessage = function (message) {
    if (message.type === 'settings') Object.assign(window, { settings: message });
    postMessage.call(this, message);
  };
}

/** Starts another data worker, as a second tab would. Resolves to its session, after the `call` if there is one. */
async function callNewWorker(page: Page, call?: { name: string; args: unknown }): Promise<SessionInfo> {
  await expect.poll(() => page.workers().length).toBeGreaterThan(0);
  const url = page.workers()[0]?.url() ?? '';
  return page.evaluate(
    ([script, request]) =>
      new Promise<SessionInfo>((resolve, reject) => {
        const worker = new Worker(script, { type: 'module' });
        let session: SessionInfo;
        const end = () => {
          worker.terminate();
          resolve(session);
        };
        worker.onmessage = ({ data }) => {
          if (data.type === 'session') session = data.session;
          if (data.type === 'session' && !request) end();
          if (data.type === 'done') end();
          if (data.type === 'failed') reject(new Error(JSON.stringify(data.error)));
        };
        worker.postMessage((window as unknown as { settings: object }).settings);
        if (request) worker.postMessage({ type: 'call', id: 1, ...request });
      }),
    [url, call] as const,
  );
}

/** The texts that are in any file under the folder. */
async function textsIn(folder: string, texts: string[]): Promise<string[]> {
  const files = await readdir(folder, { recursive: true, withFileTypes: true });
  const contents = await Promise.all(
    files.filter((file) => file.isFile()).map((file) => readFile(join(file.parentPath, file.name)).catch(() => '')),
  );
  return texts.filter((text) => contents.some((content) => content.includes(text)));
}

onDisk(
  'a user stays signed in after a reload, and signs out though the server fails',
  async ({ page, sandbox, profile }) => {
    const email = 'driver@example.com';
    await page.addInitScript(keepSettings);
    await page.goto('/');
    expect(await callNewWorker(page)).toMatchObject({ userId: null });
    await callNewWorker(page, { name: 'signIn', args: { email, password: 'pole-position' } });

    await page.reload();
    expect(await callNewWorker(page)).toMatchObject({ userId: 'u1' });
    const { tokens, accountService } = sandbox.world;
    const secrets = [...tokens.keys(), ...accountService.tokens.keys()].filter((token) => /^(game|jwt)-/.test(token));
    expect(secrets).toHaveLength(2);
    expect(await textsIn(profile, [email, ...secrets])).toEqual([email]);

    await sandbox.fail({ path: '/sessions/current', status: 500 });
    await callNewWorker(page, { name: 'signOut', args: {} });
    await expect.poll(() => textsIn(profile, [email])).toEqual([]);
    await page.reload();
    expect(await callNewWorker(page)).toMatchObject({ userId: null });
  },
);
