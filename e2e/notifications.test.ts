// The settings of push messages: each change is saved, however soon the user leaves, and a refused one is undone.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { type Subscription, seedSubscriptions } from '../sandbox/seed/accounts';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey, waitForServiceWorker } from './journey';
import { games, section } from './lobby-view';
import { signOut } from './steps';

journey.override({ showsMessages: true });

const address = '/#/settings/push-notifications';

/**
 * Reads the sandbox's request log anew on each call, so callers poll it until a save has arrived.
 * The list grows during a journey: the lengths and indexes expected further down count on from the
 * earlier steps.
 */
async function updates(sandbox: Sandbox) {
  const saves = (await sandbox.requests()).filter(({ method, path }) => method === 'PUT' && /subscriptions/.test(path));
  return saves.map(
    ({ body }) => (body as { notification_subscription: Partial<Subscription> }).notification_subscription,
  );
}

/** Changes the user's first subscription at the back end. */
function storeSubscription(sandbox: Sandbox, change: Partial<Subscription>) {
  // Writes straight into the sandbox's data without a request, so `updates` doesn't count it. It
  // has to run before the page loads the settings. The assignment is shallow: a
  // `subscription_data` in the change replaces the seeded one as a whole.
  const subscriptions = seedSubscriptions(Date.now(), 1);
  Object.assign(subscriptions[0] as Subscription, change);
  sandbox.world.accountService.accounts[0]?.subscriptions.set('motorsport', subscriptions);
}

const slider = (page: Page, name: string) => page.getByRole('slider', { name });
const valueText = (page: Page, name: string) => slider(page, name).getAttribute('aria-valuetext');

/** Moves the first sliders at once, by the events that a screen reader causes. */
const moveSliders = (page: Page, positions: number[]) =>
  page.getByRole('slider').evaluateAll((inputs, values) => {
    // The prototype's setter bypasses a setter that a UI library may have put on the element
    // itself. After a plain assignment, such a library could consider the value known and ignore
    // the event.
    const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value') ?? {};
    // All events are sent in one synchronous loop, so no timer of the page can run between them.
    // Positions go to the sliders in document order, and sliders without a position stay as they
    // are.
    for (const [index, value] of values.entries()) {
      set?.call(inputs[index], String(value));
      inputs[index]?.dispatchEvent(new Event('input', { bubbles: true }));
    }
  }, positions);

/**
 * The button's name matches as a part of its label, so it is also found when it reads "Daily
 * Limit: 3". The menu item needs the exact name, as "3" could be a part of other labels.
 */
async function chooseLimit(page: Page, limit: string) {
  await page.getByRole('group', { name: 'Plovane' }).getByRole('button', { name: 'Daily Limit' }).click();
  await page.getByRole('menuitemradio', { name: limit, exact: true }).click();
}

journey('thresholds and limits are saved together, and at once if the user leaves', async ({ page, sandbox }) => {
  storeSubscription(sandbox, { active: true, subscription_data: { threshold_1: 70, threshold_2: 30, tone: 'soft' } });
  await sandbox.fail({ path: '/notification_permissions', status: 500 });
  await page.goto(address);
  const tryAgain = page.getByRole('button', { name: 'Try again' }); // the number of thresholds isn't known yet
  await tryAgain.waitFor();
  // This has to come before the click, or the second try would fail like the first.
  await sandbox.clearFaults();
  await tryAgain.click();
  await slider(page, 'Threshold 1').waitFor();
  expect(await accessibilityFaults(page)).toEqual([]);
  // The stored 30 is shown as 50%, and the third threshold, which isn't stored at all, as "Off".
  expect(await valueText(page, 'Threshold 2')).toBe('50%');
  expect(await valueText(page, 'Threshold 3')).toBe('Off');

  await moveSliders(page, [22, 0]);
  expect(await valueText(page, 'Threshold 2')).toBe('Off');
  // One request for two moved sliders proves that the changes were collected before they were
  // sent.
  await expect.poll(() => updates(sandbox)).toHaveLength(1);
  // Position 22 is saved as 71, which is 49 + 22, and position 0 as 0. The exact comparison also
  // demands that `tone` survives and that the untouched third threshold isn't sent.
  const thresholds = { threshold_1: 71, threshold_2: 0, tone: 'soft' };
  expect((await updates(sandbox))[0]).toEqual({ active: true, limit_per_day: null, subscription_data: thresholds });

  await chooseLimit(page, '3');
  // Follows the choice directly, so the save is still to come or under way when the settings
  // disappear.
  await page.getByRole('link', { name: 'Lobby' }).click();
  await expect.poll(async () => (await updates(sandbox))[1]).toMatchObject({ limit_per_day: 3 });

  await page.goBack();
  await page.getByRole('button', { name: 'Daily Limit: 3' }).waitFor();
  await chooseLimit(page, 'Unlimited');
  await slider(page, 'Threshold 3').press('End');
  // Unlike the link, a reload ends the document with all its timers, so a change that still waits
  // there would be lost. Reading the last request leaves open whether the limit and the threshold
  // travel together or one after the other.
  await page.reload();
  const last = { limit_per_day: null, subscription_data: { ...thresholds, threshold_3: 99 } };
  await expect.poll(async () => (await updates(sandbox)).at(-1)).toMatchObject(last);
  await page.getByRole('button', { name: 'Daily Limit: Unlimited' }).first().waitFor();

  await chooseLimit(page, '5');
  // The change has to reach the back end although the session ends right after it.
  await signOut(page);
  await expect.poll(async () => (await updates(sandbox)).at(-1)).toMatchObject({ limit_per_day: 5 });
});

journey('a switch stays as the last tap left it, unless the back end refuses that', async ({ page, sandbox }) => {
  const isOn = () => page.getByRole('switch', { name: 'Upcoming streaks' }).isChecked();
  const tap = () => page.getByText('Upcoming streaks').click();
  await page.setViewportSize(desktop);
  await page.goto(address);
  // Holds only the first save. The taps mean on, off and on again: the first is sent, and the
  // others have to wait for its answer.
  await sandbox.fail({ path: '/notification_subscriptions/', isHeld: true, times: 1 });
  await tap();
  await tap();
  await tap();
  await expect.poll(() => updates(sandbox)).toHaveLength(1);
  await sandbox.release();
  // After the release, only the final state follows. The "off" in between is never sent, so the
  // list is on, on and not on, off, on.
  await expect.poll(async () => (await updates(sandbox)).map(({ active }) => active)).toEqual([true, true]);
  expect(await isOn()).toBe(true);

  await sandbox.fail({ path: '/notification_subscriptions/', status: 422, isHeld: true, times: 1 });
  await tap();
  // `isChecked` doesn't wait, so this shows that the switch moves before the back end has
  // answered. The refusal is still held and is released only afterwards.
  expect(await isOn()).toBe(false);
  await expect.poll(() => updates(sandbox)).toHaveLength(3);
  await sandbox.release();
  await page.getByText('Upcoming streaks: This could not be saved.').waitFor();
  expect(await isOn()).toBe(true);

  await page.getByRole('switch', { name: 'Plovane' }).press('Space');
  await sandbox.fail({ path: '/notification_subscriptions/', drop: true });
  // The key moves the slider to its end, but the connection drops the save. The value from before
  // the key press, 70%, has to return.
  await slider(page, 'Threshold 1').press('End');
  await page.getByText('Plovane®: This could not be saved.').waitFor();
  await expect.poll(() => valueText(page, 'Threshold 1')).toBe('70%');
});

journey(
  'switching messages on registers this device, as soon as the browser allows messages',
  async ({ browser, page, sandbox }) => {
    const devices = async () =>
      (await sandbox.requests()).filter(({ method, path }) => method === 'POST' && path.endsWith('/devices')).length;
    const refusal = page.getByRole('alert').getByText('This device doesn’t allow our push notifications.');
    await page.goto(address);
    await page.getByText('Upcoming streaks').click();
    await refusal.waitFor();
    // The subscription is saved although the browser refuses messages. Only the registration of
    // the device has to wait for the permission.
    await expect.poll(() => updates(sandbox)).toMatchObject([{ active: true }]);
    expect(await devices()).toBe(0);

    await browser.grantPermissions(['notifications']);
    await refusal.waitFor({ state: 'detached' });
    // A browser's push subscription belongs to a service worker, so the device can't be registered
    // before there is one.
    await waitForServiceWorker(page);
    await expect.poll(devices).toBe(1);
  },
);

journey(
  'the teams page offers to allow messages if they are on, but blocked by the browser',
  async ({ browser, page, sandbox }) => {
    const offer = page.getByText('Push notifications are off on this device.');
    const close = page.getByRole('button', { name: 'Close' });
    await page.goto('/#/motorsport/2026/teams');
    await offer.waitFor();
    expect(await accessibilityFaults(page)).toEqual([]);
    await browser.grantPermissions(['notifications']);
    await offer.waitFor({ state: 'detached' });
    await waitForServiceWorker(page);
    await expect.poll(() => sandbox.world.accountService.accounts[0]?.devices.length).toBe(1);

    await browser.clearPermissions();
    // The click waits for the button, which returns once the permission is gone. The reload then
    // has to respect that the user closed the offer.
    await close.click();
    await page.reload();
    await page.getByRole('link', { name: 'Edit Team' }).first().waitFor();
    await page.waitForTimeout(1000); // the offer comes after the teams
    expect(await offer.count()).toBe(0);
  },
);

journey(
  'the settings show what blocks all messages: the browser, the game or the device',
  async ({ browser, page, sandbox }) => {
    const account = () => sandbox.world.accountService.accounts[0];
    const allow = page.getByRole('button', { name: 'Allow' });
    await browser.grantPermissions(['notifications']);
    await page.goto(address);
    await waitForServiceWorker(page);
    // The device has to be registered first, because the steps below switch off `devices[0]`.
    await expect.poll(() => account()?.devices.length).toBe(1);
    await browser.clearPermissions();
    await page.getByText('Push notifications are off on this device.').waitFor();
    await browser.grantPermissions(['notifications']);
    await allow.waitFor({ state: 'detached' });

    await page.goto('/#/tessary/settings/devices');
    await page.getByText(/^Chrome/).click();
    await expect.poll(() => account()?.devices[0]?.allow_notifications).toBe(false);
    await page.goto('/#/tessary/settings/push-notifications');
    await page.getByText('Motorsport', { exact: true }).click();
    await expect.poll(() => account()?.activations[0]?.isActive).toBe(false);
    await page.goto(address);
    // Now the game and the device both block messages. The page names the game first, and each
    // "Allow" lifts one block, so the device's message appears only after the first click.
    await page.getByText('You have switched off all push notifications of this game in your account.').waitFor();
    await allow.click();
    await page.getByText('You have switched off push notifications for this device in your account.').waitFor();
    await allow.click();
    await allow.waitFor({ state: 'detached' });
    // The arrays have to match in length: one device and two activations. The empty object accepts
    // the second activation whatever it contains.
    expect(account()).toMatchObject({
      devices: [{ allow_notifications: true }],
      activations: [{ isActive: true }, {}],
    });
  },
);

journey('messages that need a subscription link to the page that sells it', async ({ browser, page, sandbox }) => {
  Object.assign(sandbox.world.accountService.accounts[0] ?? {}, { permissions: [] });
  await page.goto(address);
  // Starts to listen before the click and is awaited after it. Otherwise the new tab could open
  // unnoticed.
  const opened = browser.waitForEvent('page');
  await page.getByRole('button', { name: 'Go Premium' }).click();
  expect((await opened).url()).toMatch(/\/subscriptions\?iab$/);
  expect(await page.getByRole('switch', { name: 'Plovane' }).count()).toBe(0);
});

journey("the portfolio's message settings are saved even if they are closed at once", async ({ page, sandbox }) => {
  const panel = page.getByRole('dialog', { name: 'Portfolio Notification Settings' });
  await page.goto('/#/motorsport/2026/portfolio');
  await page.getByRole('button', { name: 'Portfolio Notification Settings' }).click();
  await panel.getByRole('button', { name: 'Daily Limit' }).last().click();
  await page.getByRole('menuitemradio', { name: '2', exact: true }).click();
  expect(await panel.getByRole('switch').count()).toBe(2);
  // Going back has to close just the dialog. The last expectation checks that the portfolio is
  // still open beneath it.
  await page.goBack();
  await expect.poll(() => updates(sandbox)).toMatchObject([{ limit_per_day: 2 }]);
  expect(page.url()).toContain('/portfolio');
});

journey('after a reload, the page is still about the messages of the same competition', async ({ page }) => {
  const introduction = page.getByText('Choose what Two-Wheel Masters notifies you about');
  await page.goto('/#/zud/2026/lobby');
  await games(section(page, 'Featured Leagues')).first().waitFor();
  // The address names no competition, so the page has to know it from the lobby visited before. A
  // change of the hash keeps the document and its memory, but the reload below doesn't, so the
  // competition must have been stored.
  await page.goto(address);
  await introduction.waitFor();
  await page.reload();
  await introduction.waitFor();
});
