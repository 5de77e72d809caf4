// Push messages: what a tap on one opens, and which user gets them.
import type { BrowserContext, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { journey, waitForServiceWorker } from './journey';
import { button, signIn } from './steps';

journey.override({ showsMessages: true });

interface WorkerScope {
  registration: ServiceWorkerRegistration;
  NotificationEvent: new (type: string, init: { notification?: Notification }) => Event;
}

/** Taps a message that the browser has shown. */
const tap = (browser: BrowserContext, title: string) =>
  browser.serviceWorkers()[0]?.evaluate(async (title) => {
    // This function runs in the service worker, so the title has to be passed in as an argument.
    // The event is made by hand with the real message in it, and only a message that is still
    // shown can be found.
    const { registration, NotificationEvent } = self as unknown as WorkerScope;
    const notification = (await registration.getNotifications()).find((one) => one.title === title);
    self.dispatchEvent(new NotificationEvent('notificationclick', { notification }));
  }, title);

const shownMessages = (browser: BrowserContext) =>
  browser.serviceWorkers()[0]?.evaluate(async () => {
    const { registration } = self as unknown as WorkerScope;
    return (await registration.getNotifications()).map(({ title }) => title);
  });

/**
 * Resolves to a list to which the titles of all later messages are added, from the browser's own log. Polling the service worker instead
 * would make the browser forget a message that it is about to show.
 */
async function followMessages(page: Page): Promise<string[]> {
  const titles: string[] = [];
  const cdpSession = await page.context().newCDPSession(page);
  // The listener is added before the recording starts, so no message falls between. It goes on
  // adding to the array that the caller already holds, which is why the tests can poll that array.
  cdpSession.on('BackgroundService.backgroundServiceEventReceived', ({ backgroundServiceEvent: event }) => {
    const title = event.eventMetadata.find(({ key }) => key === 'Title');
    if (event.eventName === 'Notification displayed' && title) titles.push(title.value);
  });
  await cdpSession.send('BackgroundService.startObserving', { service: 'notifications' });
  await cdpSession.send('BackgroundService.setRecording', { service: 'notifications', shouldRecord: true });
  return titles;
}

/** Delivers a message as the real service does: through the browser, which wakes the worker. */
async function deliver(page: Page, message: object) {
  const cdpSession = await page.context().newCDPSession(page);
  // Must listen before `ServiceWorker.enable`, which makes the browser report its registrations.
  // Only the first id counts, as later calls of `resolve` have no effect.
  const registered = new Promise<string>((resolve) =>
    cdpSession.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId);
    }),
  );
  await cdpSession.send('ServiceWorker.enable');
  const { origin } = new URL(page.url());
  const registrationId = await registered;
  await cdpSession.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data: JSON.stringify(message) });
}

/**
 * One method per request, in the order of the requests, so the last entry tells whether the device
 * was last registered or removed.
 */
const deviceRequests = async (sandbox: Sandbox) =>
  (await sandbox.requests()).flatMap(({ method, path }) => (path.includes('/devices') ? method : []));

/** Opens the app with permission for messages. Resolves to the titles of those that arrive. */
async function open(page: Page, sandbox: Sandbox) {
  // Permission and log come before the page, so that the app can register at its first load and no
  // message is missed. The wait for exactly one POST makes sure that the back end knows the device
  // before a test pushes anything.
  await page.context().grantPermissions(['notifications']);
  const messages = await followMessages(page);
  await page.goto('/');
  await waitForServiceWorker(page);
  await expect.poll(() => deviceRequests(sandbox)).toEqual(['POST']);
  return messages;
}

journey('a tap on a message about a league opens the league in the open tab', async ({ page, browser, sandbox }) => {
  const messages = await open(page, sandbox);
  await sandbox.push({ title: 'Rain', item_type: 'weather', item_id: '1' });
  await expect.poll(() => messages).toEqual(['Rain']);
  await tap(browser, 'Rain'); // has no page to open: its kind is unknown
  // Both links lead elsewhere, yet the page that opens has to follow from `data`: league 1 of
  // motorsport.
  await deliver(page, {
    notification: { title: 'League', tag: 'league', renotify: true, click_action: 'https://elsewhere.example' },
    fcmOptions: { link: 'https://elsewhere.example' },
    data: { item_type: 'league', item_id: '1', competition_uuid: 'motorsport' },
  });
  await expect.poll(() => messages).toEqual(['Rain', 'League']);
  await tap(browser, 'League');
  await page.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');
  await button(page, 'Back').click();
  await button(page, 'Enter with Code').waitFor();
});

journey('a message tapped while signed out opens after the sign-in', async ({ page, browser, sandbox }) => {
  const messages = await open(page, sandbox);
  await sandbox.push({ title: 'Line-up', item_type: 'lineup', item_id: '2' });
  await expect.poll(() => messages).toEqual(['Line-up']);
  // The 401 is what ends the session. The fault must be cleared before the sign-in, or the players
  // would be refused again.
  await sandbox.fail({ path: '/players', status: 401 });
  await page.getByRole('link', { name: 'Portfolio' }).click();
  await page.getByText('You have been logged out').waitFor();
  await sandbox.clearFaults();
  await tap(browser, 'Line-up');
  // The tapped message has to outlast this reload, as the lineup opens only after the sign-in.
  await page.reload();
  await button(page, 'Log In').waitFor();
  expect(await page.getByText('Your game is waiting.').count()).toBe(0); // the message is about a lineup
  await signIn(page);
  await page.waitForURL('**/#/motorsport/2026/lineups/lineup/2/edit');
});

journey(
  'after a sign-out, no messages arrive, and the next user finds none of the old ones',
  async ({ page, browser, sandbox }) => {
    const messages = await open(page, sandbox);
    await sandbox.push({ title: 'Line-up', item_type: 'lineup', item_id: '2' });
    await expect.poll(() => messages).toEqual(['Line-up']);
    await sandbox.fail({ path: '/devices', method: 'DELETE', drop: true }); // this request doesn't reach the account service
    await button(page, 'Menu').click();
    // The request to `/devices` gets no answer, so this waits for a different DELETE. The wait
    // starts before the click, as a response that came earlier would be missed.
    const tokenDeletion = page.waitForResponse((answer) => answer.request().method() === 'DELETE');
    await button(page, 'Logout').click();
    await expect.poll(() => deviceRequests(sandbox)).toContain('DELETE');
    await tokenDeletion;
    // Sent only after the token is gone. It must be missing from the full list compared below,
    // where "Welcome", sent later, does arrive.
    await sandbox.push({ title: 'Private' });
    await signIn(page);

    await expect.poll(async () => (await deviceRequests(sandbox)).at(-1)).toBe('POST');
    await sandbox.push({ title: 'Welcome' });
    await expect.poll(() => messages).toEqual(['Line-up', 'Welcome']);
    // `messages` keeps each title that was displayed, whereas this asks what is still shown:
    // "Line-up" must have been removed.
    expect(await shownMessages(browser)).toEqual(['Welcome']);
  },
);
