// A user proves who they are, with the phone's camera and on a bad connection.
import type { Page } from 'playwright-core';
import { describe, expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { accessibilityFaults } from './accessibility-faults';
import { journey } from './journey';
import { button, fill, press, signIn } from './steps';

// The tests start signed out, except where a group below sets another user.
journey.override({ user: null });

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/**
 * Returns the back end's own object. Tests read from it what has been stored, and change it to act
 * as staff or another device. A missing account stops the test here, with a clear message.
 */
const accountIn = (sandbox: Sandbox, user: string) => {
  const account = sandbox.world.accountService.accounts.find(({ email }) => email === user);
  if (!account) throw new Error('The sandbox has no such account');
  return account;
};

/**
 * Expects the camera to be open already. Its button has the same name as the one that opens it, so
 * the search is limited to the dialog.
 */
async function photograph(page: Page) {
  const camera = page.getByRole('dialog');
  await camera.getByRole('button', { name: 'Take a picture' }).click();
  await heading(page, 'Check Quality').waitFor();
}

/**
 * The content is no real image. The name and the type are what the app is given to judge by.
 */
const picture = { name: 'bill.png', mimeType: 'image/png', buffer: Buffer.from('a picture') };
const choose = (page: Page, file: typeof picture | string) => page.locator('input[type=file]').setInputFiles(file);

/** Signs up, and opens the link in the mail. */
async function signUp(page: Page, sandbox: Sandbox, values: Record<'First Name' | 'Last Name' | 'Email', string>) {
  await page.goto('/#/authentication/signup');
  await fill(page, { ...values, Password: 'slipstream' });
  await page.getByRole('spinbutton').first().focus();
  // The date has separate fields for day, month and year. Typing goes on from one to the next, so
  // 31, 12 and 1999 need no focus of their own.
  await page.keyboard.type('31121999');
  await press(page, 'Sign Up');
  await page.getByText('We sent a verification email').waitFor();
  // The first mail in the list is the newest. The code for the withdrawal is found in the same way
  // later, when this mail is an older one.
  await page.goto((await sandbox.mails())[0]?.link ?? '');
  await press(page, 'Close'); // a dialog names the account
  await heading(page, 'Lobby').waitFor();
}

journey('a new user gets verified with pictures from the camera, and is paid out', async ({ page, sandbox }) => {
  await signUp(page, sandbox, { 'First Name': 'Nova', 'Last Name': 'Racer', Email: 'nova@example.com' });
  const account = accountIn(sandbox, 'nova@example.com');
  await page.goto('/#/tessary/withdraw'); // withdrawals are for verified users
  await press(page, 'Verify Account');
  expect(await page.getByLabel('First Name').inputValue()).toBe('Nova');
  await press(page, 'Continue');
  await fill(page, { 'Address (Line 1)': 'Pit Lane 1', 'Address (Line 2)': 'Garage 2', City: 'Hollow Oak' });
  // The game and the account service have separate sessions, so both have to be ended.
  for (const { tokens } of [sandbox.world, sandbox.world.accountService]) tokens.clear();
  await page.reload(); // both sessions have ended
  await signIn(page, 'nova@example.com', 'slipstream');
  // Only the fields that were still empty are filled. The form can go on only if the reload and
  // the new sign-in kept the first part of the address.
  await fill(page, { Region: 'Midlands', 'Post Code': 'HO1 2AK' });
  await press(page, 'Continue');

  await press(page, 'Take a picture');
  await photograph(page);
  await page.goBack(); // to take a better one
  await press(page, 'Take a picture');
  await photograph(page);
  await press(page, 'Continue');

  await page.getByLabel('Type of Document').selectOption({ label: 'Driving Licence' });
  await press(page, 'Take a picture');
  // A driving licence has two sides, so the camera names the one it wants. After the first, it
  // asks for the back.
  await heading(page, 'Front Side').waitFor();
  await photograph(page);
  await press(page, 'Continue');
  await heading(page, 'Back Side').waitFor();
  await press(page, 'Close'); // the card has to be turned first
  await press(page, 'Continue');
  await photograph(page);
  await press(page, 'Continue');

  await page.getByLabel('Type of Document').selectOption({ label: 'Utility Bill' });
  await press(page, 'Upload');
  await choose(page, picture);
  // Installed before the page with the progress opens, so that the timer which asks for the result
  // is already under control.
  await page.clock.install();
  await press(page, 'Continue');
  await heading(page, 'Verification in progress').waitFor();
  // In the order of the steps. The selfie is listed once although it was taken twice, so the
  // rejected picture was not sent.
  expect(account.documents.map(({ kind, side, doc_type }) => `${kind} ${side} ${doc_type}`)).toEqual([
    'selfie front selfie',
    'identity front driving_licence',
    'identity back driving_licence',
    'address front utility_bill',
  ]);

  await page.goBack(); // skips all steps
  await heading(page, 'Lobby').waitFor();
  await page.goForward();

  account.verification = 'verified';
  // The first question about the result fails. The page must keep asking, or it would never learn
  // of the change.
  await sandbox.fail({ path: '/verifications/current', status: 500, times: 1 });
  const isVerified = async () => {
    // Lets a minute pass for the page in an instant. Each try of the poll adds another one, until
    // the page has asked again and got its answer.
    await page.clock.runFor(60_000);
    return heading(page, 'Congratulations!').isVisible();
  };
  await expect.poll(isVerified, { timeout: 10_000 }).toBe(true);
  await press(page, 'Withdraw'); // the user had come to withdraw
  await fill(page, { 'Enter Amount to Withdraw (min. $10)': '19.99', 'Your Tessary Password': 'slipstream' });
  await press(page, 'Continue');
  await page.getByText('Bank Account').click();
  await page.getByLabel('Account Name').fill('Nova Racer');
  await fill(page, { IBAN: 'GB33BUKB20201555555555', 'BIC / SWIFT': 'BUKBGB22' });
  await press(page, 'Withdraw');
  await page.getByText('A verification code was sent to your email.').waitFor();
  // The code is what follows the first colon and space in the text of the mail.
  await page.getByLabel('verification code').fill((await sandbox.mails())[0]?.text.split(': ')[1] ?? '');
  await press(page, 'Withdraw');
  await page.getByText('Your withdrawal request for $19.99').waitFor();
  // What is left of 50 after 19.99. The amount has been taken off once, and exactly to the cent.
  expect(account.balance).toBe(30.01);
});

describe('for a user who has an account', () => {
  // Replaces the setting of the file within this group, so these tests start signed in.
  journey.override({ user: 'rival@example.com' });

  journey('a form takes over what another device has changed since the last visit', async ({ page, sandbox }) => {
    const name = () => page.getByLabel('First Name').inputValue();
    await page.goto('/#/tessary/get-verified/identity');
    expect(await name()).toBe('Riva');
    // While the accounts do not answer, the reloaded form can only show the cached name. The new
    // one must replace it once the answer is there.
    await sandbox.fail({ path: '/accounts/', isHeld: true });
    accountIn(sandbox, 'rival@example.com').first_name = 'Ria';
    await page.reload();
    expect(await name()).toBe('Riva');
    await sandbox.clearFaults();
    await sandbox.release();
    await expect.poll(name).toBe('Ria');
  });

  journey('a picture is kept when its upload fails, and leaving it asks first', async ({ page, sandbox }) => {
    const account = accountIn(sandbox, 'rival@example.com');
    account.verification = 'rejected';
    await page.addInitScript(() => {
      // Acts like a browser in which the user has denied the camera. It is put in place before the
      // app's own scripts run.
      navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'));
    });
    await page.goto('/#/tessary/get-verified');
    await page.getByText('Your account could not be verified.').waitFor();
    await page.goto('/#/tessary/get-verified/document/selfie');
    await press(page, 'Take a picture');
    await page.getByText('Camera permission denied.').waitFor();
    await page.getByRole('dialog').getByRole('button', { name: 'Upload' }).click();
    // The type still says PNG, and only the name ends in ".pdf", so the name alone is enough for a
    // refusal.
    await choose(page, { ...picture, name: 'scan.pdf' });
    await page.getByText('Your file scan.pdf has a not supported type.').waitFor();
    await press(page, 'Close');

    // The connection breaks without the picture being stored, unlike a lost answer to a finished
    // upload.
    await sandbox.fail({ path: '/account/', drop: true });
    await choose(page, picture);
    await page.getByText('your picture is still here').waitFor();
    expect(await accessibilityFaults(page)).toEqual([]);
    await press(page, 'Back');
    await press(page, 'Stay');
    await sandbox.clearFaults();
    await press(page, 'Continue');
    await heading(page, 'Submit a document which proves your name and date of birth').waitFor();
    // Only the second try has reached the account, so the failed one left no document behind.
    expect(account.documents).toHaveLength(1);

    await press(page, 'Back');
    await heading(page, 'Check Quality').waitFor(); // the sent picture is still there
    // Giving up the sent picture leads back to the choice of how to provide one.
    await press(page, 'Try Again');
    await button(page, 'Upload').waitFor();
  });
});
