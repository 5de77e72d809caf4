// Withdrawing against the sandbox, over HTTP as the app does, with all that can get lost or mixed up on the way.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openAccountSession } from '../../sandbox/account-answers';
import { Sandbox } from '../../sandbox/client';
import type { Fault } from '../../sandbox/controls';
import { type Account, moveMoney, PASSWORD } from '../../sandbox/seed/accounts';
import { startApp } from '../../sandbox/test-app';
import { isSignedOut, isUnanswered } from '../shared/errors';
import { sessionOperations } from './operations/session-operations';
import { walletOperations } from './operations/wallet-operations';
import { accountReads } from './reads/account-reads';
import { load } from './reads/read';
import type { Services } from './services';

/** Skips the pause before the transactions are refetched. */
const wait = setTimeout;
// Only a delay of exactly 2000 ms is skipped, other timers run as usual. If that pause gets
// another length, this number must follow, or the tests really wait. The original function is kept
// in `wait`, since calling `setTimeout` in here would call the stub again.
vi.stubGlobal('setTimeout', (work: () => void, time: number) => wait(work, time === 2000 ? 0 : time));

let sandbox: Sandbox;
let services: Services;
let account: Account;

/** Signs the same user in on a new phone. */
async function startPhone() {
  // Each phone has services and a session of its own, but all share the sandbox and its account.
  // So a second phone can change the account without the first one knowing.
  const phone = await startApp(sandbox.url);
  await phone.session.update({
    externalHeaderToken: openAccountSession(sandbox.world.accountService, account),
  });
  await load(accountReads.account, null, phone, 'neverUseCache');
  return phone;
}

beforeEach(async () => {
  sandbox = await Sandbox.start();
  [account] = sandbox.world.accountService.accounts as [Account];
  services = await startPhone();
});
afterEach(() => sandbox.stop());

const fail = (path: string, fault: Omit<Fault, 'path'>) => sandbox.fail({ path, ...fault });

/**
 * Three ways to fail: the request isn't carried out, it is carried out but the connection drops,
 * or it is carried out but a 504 comes back. The app can't tell the first two apart. Without
 * `times`, a fault stays until `clearFaults`.
 */
const lostRequest = { drop: true };
const lostAnswer = { drop: true, isAccepted: true };
const timedOutAnswer = { status: 504, isAccepted: true };

/**
 * Takes dollars and sends whole cents. The rounding matters: 19.99 * 100 is 1998.9999999999998 in
 * floating point, and becomes 1999.
 */
const withdraw = (dollars: number, phone = services) =>
  walletOperations.withdraw(
    { amount: Math.round(dollars * 100), password: PASSWORD, accountName: 'Dana Driver', iban: 'X', bicSwift: 'Y' },
    phone,
  );
/**
 * The newest mail comes first, and its code follows the first ": ". As the default of `confirm`,
 * this is evaluated at each call, so a later withdrawal changes which code is sent.
 */
const mailedCode = () => sandbox.world.accountService.mails[0]?.text.split(': ')[1] ?? '';
const confirm = (code = mailedCode(), phone = services) => walletOperations.verifyWithdrawal({ code }, phone);
const openWithdrawal = () => services.session.state.withdrawal;
/**
 * What the service has really paid, in dollars, taken from the sandbox and not from the app's
 * cache. Withdrawals are negative changes, so the sign is turned.
 */
const paidAmounts = () => account.changes.flatMap((one) => (one.balance_type === 'withdrawal' ? [-one.amount] : []));
const shownBalance = async () => (await load(accountReads.account, null, services, 'localDataOnly'))[0]?.balance;

test.each([
  ['lost', lostAnswer],
  ['cut off by a timeout', timedOutAnswer],
])('an amount is withdrawn once, even if answers are %s', async (_, fault) => {
  await fail('/manual_withdrawal_requests', fault);
  await withdraw(19.99);
  // The request went through but its answer didn't, so the withdrawal is kept as not confirmed to
  // be requested. The user can still go on to enter the mailed code.
  expect(openWithdrawal()).toMatchObject({ amount: 1999, isRequested: false, isUncertain: false });
  await sandbox.clearFaults();
  expect(await submit('0')).toBe('This is not the code that we sent.');
  await fail('/verify', lostRequest);
  // This request never took effect, so nothing is paid, but the app can't know that and marks the
  // withdrawal as uncertain.
  expect([await submit(), openWithdrawal()?.isUncertain, paidAmounts()]).toEqual(['?', true, []]);
  await sandbox.clearFaults();
  await fail('/verify', fault);
  // Now the money does move, but both the answer and the list of transactions that could show it
  // are out of reach. The result has to stay unknown.
  await fail('/balance_changes', lostRequest);
  expect(await submit()).toBe('?');
  await sandbox.clearFaults();
  // With the list back, the same code yields the payment made earlier: 19.99 is reported, the open
  // withdrawal is cleared, and the account shows a single payment.
  expect([await submit(), openWithdrawal(), paidAmounts()]).toEqual([19.99, null, [19.99]]);
  // Polled, because the new balance may reach the cache after the confirmation has resolved.
  await expect.poll(shownBalance).toBe(25151);
});

/** Sends a code. Resolves to the withdrawn dollars, the refusal, or "?" while the result is unknown. */
const submit = (code?: string, phone?: Services) =>
  confirm(code, phone).then(
    (paid = 0) => paid / 100,
    (error) => (isUnanswered(error) ? '?' : error.errors.verification_code?.[0]),
  );
const beginAgain = 'This code is not valid, please begin the withdrawal process again.';
/**
 * The service pays but answers with a refusal, as it does to the second of two equal requests. The
 * refusal alone must not be believed.
 */
const sentTwice = { status: 422, isAccepted: true, times: 1 };

test.each([
  {
    title: 'a code is refused because the browser has sent it twice',
    async run() {
      await withdraw(20);
      await fail('/verify', sentTwice);
      return [await submit()];
    },
    expected: [[20], [20]],
  },
  {
    title: 'the answer is lost, and the transaction shows up late',
    async run() {
      await withdraw(20);
      // The list as it was before the payment. It is served once, so the first look misses the
      // withdrawal and the app has to fetch again after its pause to find it.
      const data = account.changes.slice(0, 20);
      const meta = { page: 1, total_pages: 1 };
      await fail('/balance_changes', { status: 200, body: { data, meta }, times: 1 });
      await fail('/verify', lostAnswer);
      return [await submit()];
    },
    expected: [[20], [20]],
  },
  {
    title: 'the code is mistyped after an answer that was lost',
    async run() {
      await withdraw(20);
      await fail('/balance_changes', lostRequest);
      await fail('/verify', lostAnswer);
      const first = await submit();
      await sandbox.clearFaults();
      // Even a wrong code gives 20 here: the earlier one was accepted, and the list now shows the
      // payment. Calling the code wrong would make the user withdraw again.
      return [first, await submit('1')];
    },
    expected: [['?', 20], [20]],
  },
  {
    title: 'the same amount was withdrawn before, and the code gets lost on its way',
    async run() {
      await withdraw(20);
      const first = await submit();
      await withdraw(20);
      await fail('/verify', { ...lostRequest, times: 1 });
      // The list holds a withdrawal of 20, but it is the earlier one, so the lost request gives
      // "?" and not 20. The refusal of "1" then settles that nothing was paid, which ends the
      // uncertainty, and the right code pays the second 20.
      return [first, await submit(), await submit('1'), openWithdrawal()?.isUncertain, await submit()];
    },
    expected: [
      [20, '?', 'This is not the code that we sent.', false, 20],
      [20, 20],
    ],
  },
  {
    title: 'another phone has withdrawn more before the code is sent',
    async run(otherPhone: Services) {
      await withdraw(20);
      // Read before the other phone's request, whose mail takes the first place.
      const code = mailedCode();
      await withdraw(100, otherPhone);
      // The newer request has made the first code invalid. The 100 that the first phone now finds
      // in the list isn't its own 20, so it must report the refusal and no payment.
      return [await submit(undefined, otherPhone), await submit(code)];
    },
    expected: [[100, beginAgain], [100]],
  },
])('an amount is paid once, and no other withdrawal is taken for it: $title', async ({ run, expected }) => {
  // The second phone starts before the case runs, so it has loaded the account as it was before
  // any withdrawal.
  const results = await run(await startPhone());
  expect([results, paidAmounts()]).toEqual(expected);
});

test('a withdrawal of another amount fails until it is answered', async () => {
  await withdraw(20);
  await fail('/manual_withdrawal_requests', { ...lostRequest, times: 2 });
  // Each attempt uses up one of the two faults, so the later request for 100 gets through without
  // `clearFaults`. Until then the accepted 20 stays open.
  for (const _ of [1, 2]) await expect(withdraw(100)).rejects.toSatisfy(isUnanswered);
  expect(openWithdrawal()?.amount).toBe(2000);
  await withdraw(100);
  // A refused amount must not replace the open withdrawal either: the code afterwards still pays
  // 100.
  await expect(withdraw(1000)).rejects.toMatchObject({ errors: { amount: ['This is more than your balance.'] } });
  expect([await submit(), paidAmounts()]).toEqual([100, [100]]); // the last one that was accepted
});

test('without the list of transactions, only an uncertain withdrawal has no result', async () => {
  await fail('/balance_changes', { status: 500 });
  await withdraw(20);
  // A clear answer is enough: the wrong code is refused and the right one paid although the list
  // can't be loaded.
  expect([await submit('0'), await submit()]).toEqual(['This is not the code that we sent.', 20]);
  await withdraw(20);
  await fail('/verify', sentTwice);
  // A refusal that may be a repeat can only be checked against the list. Without it the result is
  // unknown, and once the list is back, the payment is found.
  expect([await submit(), openWithdrawal()?.isUncertain]).toEqual(['?', true]);
  await sandbox.clearFaults();
  expect([await submit(), paidAmounts()]).toEqual([20, [20, 20]]);
});

test('after too many requests, a code is not refused, and can be sent again', async () => {
  await withdraw(20);
  await fail('/verify', { status: 429, body: { message: 'Slow down' }, times: 1 });
  // The error must not sit at the code's field, since the code itself was not judged.
  await expect(confirm()).rejects.toMatchObject({
    code: 429,
    errors: expect.toSatisfy((errors) => !errors.verification_code),
  });
  // The service turned the request away without handling it, so nothing is uncertain and the same
  // code still works.
  expect([openWithdrawal()?.isUncertain, await submit()]).toEqual([false, 20]);
});

test('a payment for a game is not taken for the withdrawal', async () => {
  await withdraw(10);
  // The same amount as the open withdrawal, and later than it, but with another `balance_type`. If
  // only amounts were compared, the lost request below would pass for paid.
  moveMoney(account, { id: 2001, amount: -10, balance_type: 'contest_entry', description: '', time: Date.now() });
  await fail('/verify', { ...lostRequest, times: 1 });
  expect([await submit(), await submit(), paidAmounts()]).toEqual(['?', 10, [10]]);
});

test('an open withdrawal is kept when a session ends, but not for another user', async () => {
  await withdraw(20);
  const { session } = services;
  // A copy from before the session ends, used twice below to sign the same user in again.
  const signedInState = { ...session.state };
  // The service no longer knows the account's token, so the confirmation ends in being signed out.
  sandbox.world.accountService.tokens.clear();
  await session.update({ expireAt: new Date(0) }); // the game doesn't go on without the account
  await expect(confirm()).rejects.toSatisfy(isSignedOut);
  // While nobody is signed in, the withdrawal is not shown, but it comes back with its user.
  expect([session.userId, session.info.withdrawal]).toEqual([null, null]);
  await session.replace(signedInState);
  expect(session.info.withdrawal).toMatchObject({ amount: 2000, isRequested: true, isUncertain: false });

  await session.reset({ isEnded: true });
  await sessionOperations.signIn({ email: 'rival@example.com', password: PASSWORD }, services);
  await session.replace(signedInState);
  // The same state is put back as before, yet this time the withdrawal is gone: another user has
  // signed in meanwhile.
  expect(openWithdrawal()).toBeNull();
});
