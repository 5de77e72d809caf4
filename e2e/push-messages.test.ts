// From a message on the phone to what it is about, whoever is signed in by then.
import type { BrowserContext, Page } from 'playwright-core';
import { expect } from 'vitest';
import { PASSWORD } from '../sandbox/seed/accounts';
import { journey, type Sandbox } from './journey';

interface WorkerScope {
  registration: ServiceWorkerRegistration;
  NotificationEvent: new (type: string, init: { notification?: Notification }) => Event;
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Taps the message with this title as soon as it is there. */
async function tap(browser: BrowserContext, title: string) {
  const tapIfShown = (wanted: string) =>
    browser.serviceWorkers()[0]?.evaluate(async (name) => {
      const { registration, NotificationEvent } = self as unknown as WorkerScope;
      const notification = (await registration.getNotifications()).find((one) => one.title === name);
      if (notification) self.dispatchEvent(new NotificationEvent('notificationclick', { notification }));
      return Boolean(notification);
    }, wanted);
  await expect.poll(() => tapIfShown(title)).toBe(true);
}

const shown = (browser: BrowserContext) =>
  browser
    .serviceWorkers()[0]
    ?.evaluate(async () =>
      (await (self as unknown as WorkerScope).registration.getNotifications()).map(({ title }) => title),
    );

/** Brings a message as the real service does: through the browser, which wakes the worker. */
async function deliver(page: Page, message: object) {
  const browser = await page.context().newCDPSession(page);
  const registered = new Promise<string>((resolve) =>
    browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId);
    }),
  );
  await browser.send('ServiceWorker.enable');
  const { origin } = new URL(page.url());
  const registrationId = await registered;
  await browser.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data: JSON.stringify(message) });
}

const devicesTold = async (sandbox: Sandbox) =>
  (await sandbox.requests()).flatMap(({ method, path }) => (path.includes('/devices') ? method : []));

/** Opens the app where its messages are allowed. */
async function open(page: Page, sandbox: Sandbox) {
  await page.context().grantPermissions(['notifications']);
  await page.goto('/');
  await expect.poll(() => devicesTold(sandbox)).toEqual(['POST']);
}

journey('a tap on a message opens what it is about, in the page that is open', async ({ page, browser, sandbox }) => {
  await open(page, sandbox);
  await sandbox.push({ title: 'Rain', item_type: 'weather', item_id: '1' });
  await tap(browser, 'Rain'); // nothing that the app knows
  const message = {
    notification: { title: 'League', tag: 'league', renotify: true, click_action: 'https://elsewhere.example' },
    fcmOptions: { link: 'https://elsewhere.example' },
    data: { item_type: 'league', item_id: '1', competition_uuid: 'motorsport' },
  };
  const deliverIt = async () => {
    await deliver(page, message); // a browser that is very busy may lose it, as it may on the way from the real service
    return shown(browser);
  };
  await expect.poll(deliverIt, { interval: 2000 }).toContain('League');
  await tap(browser, 'League');
  await page.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');
  await button(page, 'Back').click();
  await button(page, 'Enter with Code').waitFor();
});

journey('who has logged out gets no more messages, and logs in to see the last', async ({ page, browser, sandbox }) => {
  await open(page, sandbox);
  await sandbox.push({ title: 'Line-up', item_type: 'lineup', item_id: '2' });
  await expect.poll(() => shown(browser)).toEqual(['Line-up']);
  await sandbox.fail({ path: '/devices', method: 'DELETE', drop: true }); // nobody can tell the service
  await button(page, 'Menu').click();
  const isTokenDropped = page.waitForResponse((answer) => answer.request().method() === 'DELETE');
  await button(page, 'Logout').click();
  await expect.poll(() => devicesTold(sandbox)).toContain('DELETE');
  await isTokenDropped;
  await sandbox.push({ title: 'Private' });
  await tap(browser, 'Line-up');
  await page.getByLabel('Email', { exact: true }).fill('driver@example.com');
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await button(page, 'Log In').click();
  await page.waitForURL('**/#/motorsport/2026/lineups/lineup/2/edit');

  await expect.poll(async () => (await devicesTold(sandbox)).at(-1)).toBe('POST');
  await sandbox.push({ title: 'Welcome' });
  await expect.poll(() => shown(browser)).toEqual(['Welcome']);
});
