// Withdrawing against the sandbox, over HTTP as the app does, with all that can get lost or mixed up on the way.
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openAccountSession } from '../../sandbox/account-answers';
import { type Account, moveMoney, PASSWORD } from '../../sandbox/seed/accounts';
import { startSandbox } from '../../sandbox/server';
import { startApp } from '../../sandbox/test-app';
import { isSignedOut, isUnanswered } from '../shared/errors';
import { forgetUser } from './forget-user';
import { sessionOperations } from './operations/session-operations';
import { walletOperations } from './operations/wallet-operations';
import { accountReads } from './reads/account-reads';
import { load } from './reads/read';
import type { Services } from './services';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let services: Services;
let account: Account;

/** One more phone on which the same user is signed in. */
async function startPhone() {
  const phone = await startApp(sandbox.url);
  await phone.session.update({
    externalHeaderToken: openAccountSession(sandbox.levers.world.accountService, account),
  });
  await load(accountReads.account, null, phone, 'neverUseCache');
  return phone;
}

beforeEach(async () => {
  sandbox = await startSandbox();
  [account] = sandbox.levers.world.accountService.accounts as [Account];
  services = await startPhone();
});
afterEach(() => sandbox.stop());

const pull = async (method: string, lever: string, body?: object) =>
  (await fetch(`${sandbox.url}/sandbox/${lever}`, { method, body: JSON.stringify(body) })).json();
const fail = (path: string, fault: object) => pull('POST', 'faults', { path, ...fault });
const mend = () => pull('DELETE', 'faults');

const lost = { drop: true };
const accepted = { drop: true, isAccepted: true };
const timedOut = { status: 504, isAccepted: true };

const withdraw = (dollars: number, phone = services) =>
  walletOperations.withdraw(
    { amount: dollars * 100, password: PASSWORD, accountName: 'Dana Driver', iban: 'X', bicSwift: 'Y' },
    phone,
  );
const mailedCode = () => sandbox.levers.world.accountService.mails[0]?.text.split(': ')[1] ?? '';
const confirm = (code = mailedCode(), phone = services) => walletOperations.verifyWithdrawal({ code }, phone);
const state = async (phone = services) => (await load(accountReads.withdrawal, null, phone, 'localDataOnly'))[0]?.state;
const withdrawn = () => account.changes.flatMap((one) => (one.balance_type === 'withdrawal' ? [-one.amount] : []));
const shownBalance = async () => (await load(accountReads.account, null, services, 'localDataOnly'))[0]?.balance;

test.each([
  ['lost', accepted],
  ['a time-out on the way', timedOut],
])('an amount leaves the account once, though answers are %s', async (_, fault) => {
  await fail('/manual_withdrawal_requests', fault);
  await withdraw(19.99);
  expect(await state()).toBe('unanswered');
  await mend();
  await expect(confirm('0')).rejects.toMatchObject({
    errors: { verification_code: ['This is not the code that we sent.'] },
  });
  await fail('/verify', lost);
  await expect(confirm()).rejects.toSatisfy(isUnanswered);
  expect([await state(), withdrawn()]).toEqual(['uncertain', []]);
  await mend();
  await fail('/verify', fault);
  await fail('/balance_changes', lost);
  await expect(confirm()).rejects.toSatisfy(isUnanswered);
  await withdraw(50); // from another tab that doesn't know of it yet
  expect(await state()).toBe('uncertain');
  await mend();
  expect(await confirm()).toEqual({ paid: 1999, asked: 1999 });
  expect([await state(), withdrawn(), await shownBalance()]).toEqual([undefined, [19.99], 25151]);
});

test('whoever types the code of another withdrawal hears what it has paid out', async () => {
  await withdraw(20);
  const other = await startPhone();
  await withdraw(100, other);
  expect(await confirm()).toEqual({ paid: 10000, asked: 2000 });
  expect([withdrawn(), await shownBalance()]).toEqual([[100], 17150]);
});

/** What a user hears of their code: the dollars that were paid out, the refusal, or that nobody knows yet. */
const hear = (code?: string, phone?: Services) =>
  confirm(code, phone).then(
    (done) => (done?.paid ?? 0) / 100,
    (error) => (isUnanswered(error) ? '?' : error.errors.verification_code?.[0]),
  );
const beginAgain = 'This code is not valid, please begin the withdrawal process again.';
const sentTwice = { status: 422, isAccepted: true, times: 1 };

test.each([
  {
    title: 'a code that the browser has sent again is refused for having been accepted',
    async hears() {
      await withdraw(20);
      await fail('/verify', sentTwice);
      return [await hear()];
    },
    gives: [[20], [20]],
  },
  {
    title: 'the transaction shows up late',
    async hears() {
      await withdraw(20);
      const data = account.changes.slice(0, 20);
      const meta = { page: 1, total_pages: 1 };
      await fail('/balance_changes', { status: 200, body: { data, meta }, times: 2 });
      await fail('/verify', sentTwice);
      return [await hear()];
    },
    gives: [[20], [20]],
  },
  {
    title: 'another phone withdraws more before the next try',
    async hears(other: Services) {
      await withdraw(20);
      const code = mailedCode();
      await fail('/balance_changes', lost);
      await fail('/verify', accepted);
      const first = await hear(code);
      await mend();
      await withdraw(100, other);
      const there = await hear(undefined, other);
      await fail('/accounts', lost); // so that only the transactions tell the balance
      return [first, there, await hear(code), await shownBalance()];
    },
    gives: [
      ['?', 100, 20, 15150],
      [100, 20],
    ],
  },
  {
    title: 'another phone asks for a code before the next try, and the transactions came with neither request nor code',
    async hears(other: Services) {
      await fail('/balance_changes', lost);
      await withdraw(20);
      const code = mailedCode();
      await fail('/verify', accepted);
      const first = await hear(code);
      await mend();
      await withdraw(100, other);
      await fail('/verify', { status: 429, times: 1 });
      return [first, await hear(code), await state(), await hear(code)];
    },
    gives: [['?', undefined, 'uncertain', 20], [20]],
  },
  {
    title: 'its code was typed on another phone, which withdraws once more as it is typed here',
    async hears(other: Services) {
      await withdraw(20, other);
      await withdraw(100);
      const code = mailedCode();
      const first = await hear(code, other);
      await withdraw(20, other);
      await fail('/verify', { isHeld: true, times: 1 });
      const here = hear(code);
      const isSent = async () => JSON.stringify(await pull('GET', 'requests')).split('/verify').length > 2;
      await expect.poll(isSent).toBe(true);
      const second = await hear(undefined, other);
      await pull('POST', 'release');
      return [first, second, await here];
    },
    gives: [
      [100, 20, 100],
      [20, 100],
    ],
  },
  {
    title: 'another phone has withdrawn more before the code is sent',
    async hears(other: Services) {
      await withdraw(20);
      const code = mailedCode();
      await withdraw(100, other);
      return [await hear(undefined, other), await hear(code)];
    },
    gives: [[100, beginAgain], [100]],
  },
  {
    title: 'the page is closed as a second withdrawal is asked for, and its code gets lost',
    async hears() {
      await withdraw(20);
      const first = await hear();
      await fail('/manual_withdrawal_requests', { isHeld: true, times: 1 });
      const asking = withdraw(20);
      await expect.poll(() => state()).toBe('unanswered');
      await fail('/verify', { ...lost, times: 1 });
      const second = await hear('1');
      await pull('POST', 'release');
      await asking;
      return [first, second, await state(), await hear()];
    },
    gives: [
      [20, '?', 'uncertain', 20],
      [20, 20],
    ],
  },
])('nobody withdraws twice, or hears of another withdrawal: $title', async ({ hears, gives }) => {
  const heard = await hears(await startPhone());
  expect([heard, withdrawn()]).toEqual(gives);
});

test('a changed amount has to be answered before its code counts', async () => {
  await withdraw(20);
  await fail('/manual_withdrawal_requests', { ...lost, times: 2 });
  for (const _ of [1, 2]) {
    await withdraw(100);
    expect(await state()).toBe('changed');
  }
  await withdraw(100);
  expect(await state()).toBe('requested');
  await expect(withdraw(1000)).rejects.toMatchObject({ errors: { amount: ['This is more than your balance.'] } });
  expect(await confirm()).toEqual({ paid: 10000, asked: 10000 }); // the last one that was accepted
});

test('while the list of transactions fails, only what nobody knows yet is left unsaid', async () => {
  await withdraw(20);
  expect(await hear()).toBe(20);
  await fail('/balance_changes', { status: 500 });
  await withdraw(20);
  expect([await hear('0'), await hear()]).toEqual(['This is not the code that we sent.', 20]);
  expect(await shownBalance()).toBe(23150);
  await withdraw(20);
  await fail('/verify', { ...lost, times: 1 });
  expect(await hear()).toBe('?');
  await fail('/verify', sentTwice);
  expect([await hear(), await state()]).toEqual(['?', 'uncertain']);
  await mend();
  expect([await hear(), withdrawn()]).toEqual([20, [20, 20, 20]]);
});

test('too many requests are no refusal of the code, which counts afterwards', async () => {
  await withdraw(20);
  await fail('/verify', { status: 429, body: { message: 'Slow down' }, times: 1 });
  await expect(confirm()).rejects.toMatchObject({
    code: 429,
    errors: expect.toSatisfy((said) => !said.verification_code),
  });
  expect([await state(), await confirm()]).toMatchObject(['requested', { paid: 2000 }]);
});

test('what was paid for a game meanwhile is no withdrawal', async () => {
  await withdraw(10);
  moveMoney(account, { id: 2001, amount: -10, balance_type: 'contest_entry', description: '', time: Date.now() });
  await fail('/verify', { ...lost, times: 1 });
  await expect(confirm()).rejects.toSatisfy(isUnanswered);
  expect(await confirm()).toEqual({ paid: 1000, asked: 1000 });
  expect(withdrawn()).toEqual([10]);
});

test('a code is awaited until its user leaves, and by nobody else', async () => {
  await withdraw(20);
  const { session } = services;
  const known = { ...session.state };
  sandbox.levers.world.accountService.tokens.clear();
  await session.update({ expireAt: new Date(0) }); // the game doesn't go on without the account
  await expect(confirm()).rejects.toSatisfy(isSignedOut);
  expect(session.userId).toBeNull();
  await forgetUser(services, known);
  await session.replace(known);
  expect(await state()).toBe('requested');

  await session.reset({ isEnded: true });
  await sessionOperations.signIn({ email: 'rival@example.com', password: PASSWORD }, services);
  await session.replace(known);
  expect(await state()).toBeUndefined();
});
