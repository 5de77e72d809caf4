// Signing up, in and out, also with a forgotten password or a refused account.
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Sandbox } from '../sandbox/client';
import { journey } from './journey';
import { fill, press, signIn, signInForm, signOut } from './steps';

// Goes through the forms as a signed-out user, since this override applies to all journeys here.
// Mails are read from the sandbox through `linkFor`, and accounts are changed directly in
// `sandbox.world`, which stands for something that happens on the server while the page knows
// nothing of it. Faults stay until `clearFaults`, so each retry comes after that call.
journey.override({ user: null });

/**
 * Without `exact`, a label matches by any part of it, so "Password" would also find "New
 * Password".
 */
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const follow = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).click();

const lobby = (page: Page) => page.getByRole('heading', { name: 'Lobby' });

/** The link of the newest mail to an address. */
async function linkFor(sandbox: Sandbox, email: string): Promise<string> {
  const mail = (await sandbox.mails()).find(({ to }) => to === email);
  return mail?.link ?? '';
}

journey(
  'a new user signs up after following a link to a game, which opens then, and stays signed in',
  async ({ page, sandbox }) => {
    await page.goto('/#/league/motorsport/2026/1');
    await page.getByText('Your game is waiting.').waitFor();
    await follow(page, 'Create an account');
    await fill(page, { 'First Name': 'Nova', 'Last Name': 'Racer', Email: 'Nova@Example.com' });
    await page.reload(); // a phone that was out of memory
    expect(await field(page, 'Email').inputValue()).toBe('Nova@Example.com');
    await field(page, 'Password').fill('slipstream');
    // The Tab below must land in the date's first part, so that part has to exist by then. The
    // digits run on from part to part: 31, 12, 1999.
    await page.getByRole('spinbutton').first().waitFor();
    await page.keyboard.press('Tab');
    await page.keyboard.type('31121999');
    await field(page, 'Email').fill('rival@example.com');
    await press(page, 'Sign Up');
    await page.getByText('has already been taken').waitFor();
    await field(page, 'Email').fill('Nova@Example.com');
    // The back end carries out the request, but its answer is lost. The next attempt therefore
    // meets an account that exists, and must go on to the verification instead of calling the
    // address taken, as it did for the rival's.
    await sandbox.fail({ path: '/v1/accounts', drop: true, isAccepted: true });
    await press(page, 'Sign Up');
    await page.getByText('Check your connection and try again.').waitFor();
    await sandbox.clearFaults();
    await press(page, 'Sign Up'); // the account is there already
    await page.getByText('We sent a verification email to Nova@Example.com.').waitFor();

    const link = await linkFor(sandbox, 'nova@example.com');
    // This time the request isn't carried out, so the token is still unused and the retry
    // succeeds.
    await sandbox.fail({ path: '/email_verifications', drop: true });
    await page.goto(link);
    await page.getByText('Check your connection and try again.').waitFor();
    await sandbox.clearFaults();
    await press(page, 'Try again');
    await page.getByText('Thank you for verifying your email address.').waitFor();
    await page.getByText('You are logged in as nova@example.com.').waitFor();
    await press(page, 'Close');
    // The game from the link at the very start opens, although a reload, a sign-up and the mail's
    // link came in between.
    await page.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');
    await press(page, 'Back');
    await lobby(page).waitFor();
    await signOut(page);

    await page.goto(link);
    await page.getByText('Verification token already used.').waitFor();
    await signIn(page, 'nova@example.com', 'slipstream');
    await lobby(page).waitFor();
    await page.reload();
    await lobby(page).waitFor();
  },
);

journey('the link in a mail changes a forgotten password, but only once', async ({ page, sandbox }) => {
  await page.goto('/');
  await field(page, 'Email').fill('driver@example.com');
  await follow(page, 'Forgot password?');
  await press(page, 'Reset Password'); // the address is still there
  // The text must be inside the focused element, so the focus has moved to the message.
  await page.locator(':focus').getByText('If that is a valid email address').waitFor();

  const link = await linkFor(sandbox, 'driver@example.com');
  // Opens the same link anew on each call, so all attempts share one token. Neither the mismatch
  // nor the 503 uses it up; the first success does.
  const setPassword = async (password: string, again = password) => {
    await page.goto(link);
    await fill(page, { 'New Password': password, 'Re-enter New Password': again });
    await press(page, 'Change Password');
  };
  await setPassword('chequered-flag', 'chequered flag');
  await page.getByText('The password confirmation does not match.').waitFor();
  await sandbox.fail({ path: '/reset_password', status: 503 });
  await setPassword('chequered-flag');
  await page.getByText('Something went wrong').waitFor();
  await sandbox.clearFaults();
  // Pressed without filling in the fields again: they keep their contents after a failure.
  await press(page, 'Change Password');
  await page.getByText('Password reset successfully.').waitFor();
  await setPassword('another-flag');
  const refusal = page.getByText('The reset token has expired or is invalid. Try again please.');
  await refusal.waitFor();
  // The old message has to be gone, or the wait for the late answer below would be met by it.
  await refusal.waitFor({ state: 'hidden' });
  await sandbox.fail({ path: '/reset_password', isHeld: true });
  await setPassword('another-flag');
  await follow(page, 'Return to Login'); // before the answer arrives
  // The first new password works, so the refused attempts haven't replaced it.
  await signIn(page, 'driver@example.com', 'chequered-flag');
  await lobby(page).waitFor();
  await follow(page, 'My Games');
  await sandbox.release();
  await refusal.waitFor();
  // Leaves time for the late answer to take the user to another page, which it must not do: its
  // message appears, but "My Games" stays open.
  await page.waitForTimeout(300);
  await page.getByRole('heading', { name: 'My Games' }).waitFor({ timeout: 1000 });
});

journey('a refused sign-in shows why, and can be corrected by keyboard', async ({ page, sandbox }) => {
  await page.goto('/');
  await field(page, 'Email').focus();
  await page.keyboard.type('Driver@Example.com');
  await page.keyboard.press('Enter'); // moves on to the empty password
  // Seven characters, one too few. The page refuses them itself, so no sign-in request may have
  // been sent; the "8" typed next makes the password long enough.
  await page.keyboard.type('1234567');
  await page.keyboard.press('Enter');
  await page.getByText('The password must be at least 8 characters.').waitFor();
  expect(await sandbox.requests()).not.toContainEqual(expect.objectContaining({ path: '/account/api/v1/sessions' }));

  await page.keyboard.type('8');
  await page.keyboard.press('Enter');
  await page.getByText('Invalid email or password').waitFor();
  expect(await field(page, 'Email').evaluate((input) => input === document.activeElement)).toBe(true);
  const signInRequest = (await sandbox.requests()).findLast(({ path }) => path === '/account/api/v1/sessions');
  expect(signInRequest?.body).toMatchObject({ user: { email: 'driver@example.com' } });
  // Accepts a version and a number in brackets, such as "1.4.0 (37)", and refuses "0.0.0 (37)".
  expect(signInRequest?.build).toMatch(/^(?!0\.0\.0)[\d.]+ \(\d+\)$/);

  const answer = page.getByText('Invalid email or password');
  // The focus is in the email field, so this selects the old address and typing replaces it. The
  // server's answer stays visible meanwhile; the address is judged when Tab leaves the field.
  await page.keyboard.press('Control+A');
  await page.keyboard.type('driver');
  expect(await answer.isVisible()).toBe(true);
  await page.keyboard.press('Tab');
  await page.getByText('The email field must be a valid email address.').waitFor();
  await field(page, 'Email').focus();
  await page.keyboard.press('End');
  await page.keyboard.type('@example.com');
  await answer.waitFor();
  expect(await page.getByRole('alert').count(), 'screen readers read it only once').toBe(0);

  await sandbox.fail({ path: '/account/', drop: true });
  await field(page, 'Password').fill('pole-position');
  await page.keyboard.press('Enter');
  await page.getByText('Check your connection and try again.').waitFor();
  await sandbox.clearFaults();
  await page.keyboard.press('Enter'); // the focus is still there
  // Both conditions apply to one element: the lobby's title is there and has the focus.
  await lobby(page).and(page.locator(':focus')).waitFor();
});

journey('unconfirmed, suspended and closed accounts can not sign in, and see the reason', async ({ page, sandbox }) => {
  const [driver, rival] = sandbox.world.accountService.accounts;
  Object.assign(driver ?? {}, { isConfirmed: false });
  // Has to come before the page loads, so that the page's timers run on the clock that is moved
  // forward below.
  await page.clock.install();
  await page.goto('/');
  await signIn(page);
  await page.getByText('We sent a verification email to driver@example.com.').waitFor();
  const resend = page.getByRole('button', { name: 'Resend' });
  await resend.click();
  await page.getByText('Email resent to your inbox').waitFor();
  const link = await linkFor(sandbox, 'driver@example.com');

  await press(page, 'Return to Login');
  await signIn(page);
  // Signing in again doesn't shorten the wait. After 20 seconds the button is still missing, and
  // after 10 more, 30 in all, it is back.
  await page.getByText('Email resent to your inbox').waitFor(); // resending has to wait longer
  await page.clock.fastForward(20_000);
  expect(await resend.count()).toBe(0);
  await page.clock.fastForward(10_000);
  await resend.waitFor();

  await page.goBack();
  // The end lies far ahead, so the suspension is still running whenever the test runs. Noon in UTC
  // is the same day from twelve hours behind it to eleven ahead, which keeps "Jul 5" stable.
  const [suspended_at, suspended_until] = ['2026-01-05T12:00:00Z', '2099-07-05T12:00:00Z'];
  Object.assign(rival ?? {}, { suspended_at, suspended_until });
  await signIn(page, 'rival@example.com');
  await page.getByText('You can log in again from Jul 5, 2099.').waitFor();
  await follow(page, 'Return to Login');
  // The suspension is still set, so a closed account takes precedence over a suspended one.
  Object.assign(rival ?? {}, { status: 'closed' });
  await signIn(page, 'rival@example.com');
  await page.getByRole('heading', { name: 'Your account is closed' }).waitFor();

  await page.goto(link); // the page names the link's account, which may be a friend's
  await page.getByText('You are logged in as driver@example.com.').waitFor();
  await press(page, 'Log out');
  await signInForm(page).waitFor();
});

journey('a user who gets verified after signing in can withdraw at once', async ({ page, sandbox }) => {
  const withdraw = async () => {
    await press(page, 'Menu');
    await page.getByRole('button', { name: /^Balance/ }).click();
    await page.getByRole('menuitem', { name: 'Withdraw' }).click();
  };
  await page.goto('/');
  await signIn(page, 'rival@example.com');
  await withdraw();
  await page.getByRole('heading', { name: 'Get Verified' }).waitFor();

  const rival = sandbox.world.accountService.accounts.find(({ first_name }) => first_name === 'Riva');
  // The page isn't reloaded after this change, so the second withdrawal must not go by the state
  // from the sign-in.
  Object.assign(rival ?? {}, { verification: 'verified' });
  await follow(page, 'Return to Motorsport Halvix™');
  await withdraw();
  await page.getByLabel('Enter Amount to Withdraw').waitFor();
});

const link = '/#/league/motorsport/2026/1';

// Each row has the words for the title, then the address opened before the sign-in and the one
// opened after it. The link is in either place, and opening "/" afterwards must not make the app
// forget it.
journey.for([
  ['before the sign-in', link, '/'],
  ['after the sign-in', '/', link],
] as const)(
  'a link that is followed %s opens its game once the user is verified',
  async (row, { page, browser, sandbox }) => {
    const [, first, second] = row;
    const getVerified = page.getByRole('heading', { name: 'Get Verified' });
    await page.goto(first);
    await signIn(page, 'rookie@example.com');
    await getVerified.waitFor();
    await page.goto(second);
    await getVerified.waitFor();
    await page.close();

    const rookie = sandbox.world.accountService.accounts.find(({ email }) => email === 'rookie@example.com');
    Object.assign(rookie ?? {}, { verification: 'verified' });
    // A new page in the same browser shares its storage but not the closed page's memory, so the
    // link must have been stored. It opens the game although this page starts at "/".
    const reopened = await browser.newPage();
    await reopened.goto('/');
    await press(reopened, 'Play Now');
    await reopened.waitForURL('**/#/motorsport/2026/lobby/leagues/league/1');
  },
);
