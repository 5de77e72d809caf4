// The wallet: what came in and went out, and withdrawing with a code that comes by mail. No answer may be lost so that users
// withdraw twice: what they can't know, the transactions tell.
import type { Transaction } from '../../models/transaction';
import { now } from '../../shared/clock';
import { AdapterError, isUnanswered } from '../../shared/errors';
import { signedInUser, updateAccount } from '../account-cache';
import { accountCalls, type Withdrawal } from '../calls/account-calls';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import { thenFetch } from '../save';
import type { Services } from '../services';
import { operation } from './operation';

export interface TransactionList {
  items: Transaction[];
  hasMore: boolean;
  totalItems: number;
}

/** A withdrawal that waits for its code. */
export interface PendingWithdrawal {
  /** When it was asked for, which tells it from others. */
  askedAt: number;
  /** In hundredths. */
  amount: number;
  /** The transactions from before it. */
  seen: string[];
  /** False while nobody knows whether the request has arrived. */
  isAnswered: boolean;
  /** True once a code was sent of which nobody knows whether it was accepted. */
  isUncertain?: boolean;
}

async function newestTransactions({ account }: Services): Promise<Transaction[]> {
  account.forget();
  return (await account.call(accountCalls.transactions(1))).items;
}

const fetchBalance = (services: Services) => load(accountReads.account, null, services, 'neverUseCache');

/** What a transaction took from the balance. */
const paidOut = ({ amount, balance, previousBalance }: Transaction) =>
  balance === null || previousBalance === null ? -amount : previousBalance - balance;

async function isWithdrawn(services: Services, { amount, seen }: PendingWithdrawal): Promise<boolean> {
  const [transactions] = await Promise.all([newestTransactions(services), fetchBalance(services)]);
  return transactions.some((one) => !seen.includes(one.id) && paidOut(one) === amount);
}

export const walletOperations = {
  /** The newest ones, as many pages as a user has scrolled through, as one list. */
  transactions: operation(async ({ pages }: { pages: number }, services): Promise<TransactionList> => {
    const userId = signedInUser(services);
    const ask = (page: number) => services.account.call(accountCalls.transactions(page));
    const first = await ask(1);
    const last = Math.min(pages, first.totalPages);
    const rest = await Promise.all(Array.from({ length: Math.max(0, last - 1) }, (_, index) => ask(index + 2)));
    if (services.session.userId !== userId) throw new AdapterError(401, 'Unauthorized');
    // What has come in between two answers moves the others to the next page.
    const items = new Map([first, ...rest].flatMap((page) => page.items).map((item) => [item.id, item]));
    return { items: [...items.values()], hasMore: last < first.totalPages, totalItems: first.totalItems };
  }),

  /** Has a code sent by mail, without which nothing is withdrawn. */
  withdraw: operation(async (withdrawal: Withdrawal, services): Promise<PendingWithdrawal> => {
    const seen = (await newestTransactions(services)).map(({ id }) => id);
    const pending = { askedAt: now(), amount: withdrawal.amount, seen };
    try {
      await services.account.call(accountCalls.withdraw(withdrawal));
    } catch (error) {
      if (!isUnanswered(error)) throw error;
      return { ...pending, isAnswered: false };
    }
    return { ...pending, isAnswered: true };
  }),
  verifyWithdrawal: operation(async ({ code, ...pending }: PendingWithdrawal & { code: string }, services) => {
    const id = signedInUser(services);
    // Not before a first try: whoever has entered a game for the same amount meanwhile would be told that it is withdrawn.
    if (pending.isUncertain && (await isWithdrawn(services, pending))) return;
    try {
      await services.account.call(accountCalls.verifyWithdrawal(code));
    } catch (error) {
      // Browsers send again by themselves what wasn't answered: then a code is refused because it has been accepted.
      if (!(await isWithdrawn(services, pending))) throw error;
      return;
    }
    await updateAccount(services, id, ({ balance }) => ({ balance: balance - pending.amount }));
    thenFetch(services, fetchBalance(services));
  }),
};
