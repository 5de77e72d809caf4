// The wallet and the account's settings: no amount is paid out twice, and suspending the account signs out everywhere.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { desktop, journey } from './journey';
import { fill, press } from './steps';

/**
 * Matches any part of an element's text, so a fragment of a message is enough. Hidden matches are
 * skipped, and the first visible one ends the wait. If none appears, the wait rejects and the
 * journey fails.
 */
const waitForText = (page: Page, text: string) => page.getByText(text).filter({ visible: true }).first().waitFor();

/**
 * Looked up anew at each use. Combined through `and` with another locator, it matches only once
 * that element has the focus, so waiting for the pair waits for the focus to move.
 */
const focused = (page: Page) => page.locator(':focus');

/**
 * Compares only the end of the path, so callers can leave out what stands before it. The order of
 * the requests is kept, which the check of the loaded pages relies on.
 */
const requestsTo = async (sandbox: Sandbox, path: string) =>
  (await sandbox.requests()).filter((request) => request.path.endsWith(path));

/**
 * New mails are put in front, so the first is the latest. The code is what follows the first colon
 * and space: "Code: 1234" gives "1234". Without a mail the result is an empty string, and the form
 * is then filled with that.
 */
const mailedCode = async (sandbox: Sandbox) => (await sandbox.mails())[0]?.text.split(': ')[1] ?? '';

journey('transactions load page by page, and "forward" restores the scroll position', async ({ page, sandbox }) => {
  const [driver] = sandbox.world.accountService.accounts;
  // Changes the sandbox's data before the page loads it. If there were no such change, the values
  // would go into a throwaway object and the wait for AU$12.50 would fail.
  Object.assign(driver?.changes[0] ?? {}, { currency_short_name: 'aud', amount: 12.5, balance_type: 'bonus_credit' });
  await page.goto('/');
  await press(page, 'Menu');
  await page.getByRole('button', { name: /^Balance \$271\.50/ }).click();
  await page.getByRole('menuitem', { name: 'Transactions' }).click();
  await waitForText(page, 'AU$12.50');
  await waitForText(page, 'Bonus credit');
  expect(await accessibilityFaults(page)).toEqual([]);
  const cards = page.getByRole('listitem').filter({ hasText: /contest/ });
  const scrollDown = () => page.evaluate(() => scrollTo(0, document.body.scrollHeight));
  // Scrolls and then counts, so each poll also triggers the loading of the next page. Polling the
  // count alone would stop at the first page.
  const scrollOn = async () => {
    await scrollDown();
    return cards.count();
  };
  await expect.poll(scrollOn).toBe(45);
  await scrollDown();
  // Exactly three requests in this order: no page is loaded twice, and reaching the end once more
  // does not ask for a fourth.
  expect((await requestsTo(sandbox, '/balance_changes')).map(({ query }) => query.page)).toEqual(['1', '2', '3']);
  const scrollTop = await page.evaluate(() => scrollY);
  await press(page, 'Back');
  await page.getByRole('heading', { name: 'Lobby' }).waitFor();
  await page.goForward();
  // Polled because the list has to be drawn again before the page is tall enough to scroll this
  // far.
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(scrollTop);
  await page.setViewportSize(desktop);
  await waitForText(page, '45 Transactions in total');
});

/**
 * The keys are the labels of the fields, as `fill` looks them up.
 */
const bank = { IBAN: 'GB33BUKB20201555555555', 'BIC / SWIFT': 'BUKBGB22' };

/** Fills in the form by keyboard: the first field of each step has the focus. */
async function beginWithdrawal(page: Page, amount: string, password: string, name: string) {
  await page.goto('/#/tessary/withdraw');
  await fill(page, { 'Enter Amount to Withdraw (min. $10)': amount, 'Your Tessary Password': password });
  await page.keyboard.press('Enter');
  // Enter must both open the second step and move the focus to its first choice. Space and the
  // typed name below go to whatever has the focus, so each waits for the right element first.
  await focused(page)
    .and(page.getByRole('radio', { name: 'Bank Account' }))
    .waitFor();
  expect(await page.getByRole('radio', { name: 'Skrill' }).isDisabled()).toBe(true);
  await page.keyboard.press('Space');
  await focused(page).and(page.getByLabel('Account Name')).waitFor();
  await page.keyboard.type(name);
  await fill(page, bank);
  await page.keyboard.press('Enter');
}

journey(
  'a refused withdrawal shows why at the step that can correct it, is sent once, and then needs a code',
  async ({ browser, page, sandbox }) => {
    const [account] = sandbox.world.accountService.accounts;
    // The two spaces and the straight apostrophe matter: the name typed later differs in case,
    // spacing and apostrophe, and must still match.
    Object.assign(account ?? {}, { first_name: 'Dana  Maria', last_name: "D'Angelo" });
    // Three things are wrong here: the amount, the password and the missing middle name. Only the
    // name is reported at the bank step; the amount and password get past the first step and are
    // refused after "Withdraw".
    await beginWithdrawal(page, '1234.5', 'pole', "Dana D'Angelo");
    await waitForText(page, 'Account name does not match with your full name');
    // Leaving a half-filled form asks first. "Stay" must keep the form open, since the next line
    // corrects the same field.
    await page.getByRole('link', { name: 'Transactions' }).click();
    await press(page, 'Stay');
    await page.getByLabel('Account Name').fill('dana maria D’Angelo '); // as phones write it
    Object.assign(account ?? {}, { balance: 121.5 }); // another phone has withdrawn
    await press(page, 'Withdraw');
    await waitForText(page, 'This is more than your balance.');
    await waitForText(page, '$121.50');
    await waitForText(page, 'The password is incorrect.');
    expect(await accessibilityFaults(page)).toEqual([]);

    // Only the first step is filled in again, so the form has to have kept the bank details for
    // the "Withdraw" that follows.
    await fill(page, { 'Enter Amount to Withdraw (min. $10)': '19.99', 'Your Tessary Password': 'pole-position' });
    await press(page, 'Continue');
    // Two quick clicks must count as one request; a second one would send a second mail and break
    // the count below.
    await page.getByRole('button', { name: 'Withdraw' }).dblclick();
    await focused(page).getByText('A verification code was sent to your email.').waitFor();
    expect(await sandbox.mails()).toHaveLength(1);
    // What is sent is the account's own spelling of the name, not what was typed.
    expect((await requestsTo(sandbox, '/manual_withdrawal_requests'))[0]?.body).toMatchObject({
      manual_withdrawal_request: { account_name: "Dana  Maria D'Angelo" },
    });
    // Going back and submitting again is a deliberate new request, so this time a second mail is
    // right.
    await press(page, 'Back');
    await press(page, 'Withdraw');
    await waitForText(page, 'A verification code was sent to your email.');
    expect(await sandbox.mails()).toHaveLength(2);
    await page.close(); // by the phone, to free memory for the mail
    const reopened = await browser.newPage();
    // A new page opens directly at the code step, so the pending withdrawal outlasts the page that
    // began it.
    await reopened.goto('/#/tessary/withdraw');
    await fill(reopened, { 'Enter your verification code': '1' });
    await reopened.keyboard.press('Enter');
    await waitForText(reopened, 'This is not the code that we sent.');
    await focused(reopened).and(reopened.getByLabel('verification code')).waitFor(); // so the message is read aloud
    await expect.poll(() => reopened.getByRole('alert').count()).toBe(0);
    await press(reopened, 'Begin a new withdrawal');
    const amount = reopened.getByLabel('Enter Amount');
    await amount.fill('1500');
    // Tests the caret while separators are regrouped: 1,500 without its first digit is 500, and
    // typing 27 in front gives 27,500. If the caret jumped to the end after the deletion, the
    // digits would land behind the 500.
    await amount.press('Home');
    await amount.press('Delete');
    await reopened.keyboard.type('27');
    expect(await amount.inputValue()).toBe('27,500');
  },
);

/** Deletes the cache, as an update or a fault does. */
async function loseCache(page: Page) {
  // Leaves the app but stays on its origin, because the browser keeps this storage per origin.
  await page.goto('/sandbox/clock');
  const remove = () =>
    page.evaluate(async () => {
      const root = await navigator.storage.getDirectory();
      // Removing an entry fails while a file in it is locked. The failure becomes `false`, and the
      // next poll goes on with whatever is left.
      for await (const name of root.keys()) await root.removeEntry(name, { recursive: true });
      return true;
    });
  await expect.poll(() => remove().catch(() => false)).toBe(true); // the last page's worker may still have it open
}

journey('an amount is withdrawn only once, even if answers are lost', async ({ page, sandbox }) => {
  // The request is carried out but its answer is lost, so the page can't tell whether it arrived.
  await sandbox.fail({ path: '/manual_withdrawal_requests', drop: true, isAccepted: true });
  await beginWithdrawal(page, '19.99', 'pole-position', 'Dana Driver');
  await waitForText(page, 'Your request may not have reached us.');
  await sandbox.clearFaults();
  await loseCache(page);
  await page.goto('/#/tessary/withdraw');

  // "Withdraw" was not pressed again, so this code can only come from the request whose answer was
  // lost.
  await fill(page, { 'Enter your verification code': await mailedCode(sandbox) });
  // First the code is lost on its way and nothing is paid out; the second time it is accepted and
  // only the answer is lost. The page has to cope with both, though they look the same to it.
  await sandbox.fail({ path: '/verify', drop: true });
  await press(page, 'Withdraw');
  await waitForText(page, 'nothing is withdrawn twice');
  await sandbox.clearFaults();
  await sandbox.fail({ path: '/verify', drop: true, isAccepted: true });
  await press(page, 'Withdraw');
  await waitForText(page, 'Your withdrawal request for $19.99 has been successfully submitted.');
  await press(page, 'Close');
  // 271.50 less 19.99 is 251.51. A second payout would leave 231.52.
  await waitForText(page, '$251.51');
  expect(await focused(page).and(page.getByLabel('Enter Amount')).inputValue()).toBe('');
  expect(sandbox.world.accountService.accounts[0]?.balance).toBe(251.51);
});

journey('a switch goes back with a message if the back end refuses it', async ({ page, sandbox }) => {
  await page.goto('/#/tessary/settings/push-notifications');
  const cricket = page.getByRole('switch', { name: 'Cricket' });
  // Holding the answer back makes the moment before the refusal visible: the switch is already on
  // although nothing is saved. `times: 1` lets the second click succeed.
  await sandbox.fail({ path: '/notification_activations', status: 422, isHeld: true, times: 1 });
  await page.getByText('Cricket').click();
  expect(await cricket.isChecked()).toBe(true);
  await expect.poll(async () => (await requestsTo(sandbox, '/notification_activations')).length).toBe(1);
  await sandbox.release();
  await waitForText(page, 'This could not be saved.');
  expect(await cricket.isChecked()).toBe(false);
  await page.getByText('Cricket').click();
  // Waits until the request has arrived, since reloading earlier could cancel it. After the reload
  // the switch shows what was kept, not just what was clicked.
  await expect.poll(async () => (await requestsTo(sandbox, '/notification_activations')).length).toBe(2);
  await page.reload();
  await expect.poll(() => cricket.isChecked()).toBe(true);
});

journey(
  'suspending the account signs out every tab, and shows when the user can return',
  async ({ browser, page, sandbox }) => {
    // Chosen for the end of the month: six months later would be 31 February 2027, which overflows
    // by three days to 3 March, the date expected below.
    await sandbox.setClock(new Date('2026-08-31T12:00:00Z'));
    const other = await browser.newPage();
    await page.goto('/#/tessary/settings'); // for "back" to lead to
    await page.goto('/#/tessary/settings/suspend-account');
    await other.goto('/#/tessary/transactions');
    // The other tab must be signed in and showing data before the suspension; otherwise its
    // message would not prove that an open tab is signed out.
    await waitForText(other, 'Contest prize');
    const suspend = page.getByRole('button', { name: 'Suspend Account' });
    // The page's button and the one in the dialog have the same name, so the second click is
    // limited to the dialog.
    const confirm = async () => {
      await suspend.click();
      await page.getByRole('dialog').getByRole('button', { name: 'Suspend Account' }).click();
    };
    expect(await suspend.isDisabled()).toBe(true);
    await page.getByLabel('Exclusion period').selectOption('6 Months');
    await sandbox.fail({ path: '/accounts/suspend', status: 503, times: 1 });
    await confirm();
    await waitForText(page, 'your account may still be open');
    expect(await accessibilityFaults(page)).toEqual([]);

    // Now the account is suspended but the answer is lost. Both tabs must still arrive at the date
    // of return.
    await sandbox.fail({ path: '/accounts/suspend', drop: true, isAccepted: true });
    await confirm();
    await waitForText(page, 'You can log in again from Mar 3, 2027.');
    await waitForText(other, 'You can log in again from Mar 3, 2027.');
    await page.goBack();
    await page.getByRole('button', { name: 'Log In' }).waitFor();
  },
);

journey('closing the account first shows what is left in it, and then signs out', async ({ page, sandbox }) => {
  await sandbox.fail({ path: '/accounts/u1', delayMs: 1000 });
  await page.goto('/#/tessary/settings/close-account');
  await press(page, 'Close Account');
  // The text is read once, without polling, so the balance must already be there when the dialog
  // appears, even with answers for the account a second late.
  expect(await page.getByRole('dialog').innerText()).toContain('You still have $271.50 in your account.');
  await page.getByRole('dialog').getByRole('button', { name: 'Close Account' }).click();
  await page.getByRole('heading', { name: 'Your account is closed' }).waitFor();
});
