// The wallet: what came in and went out, and withdrawing with a code that comes by mail. No answer may be lost so that users
// withdraw twice: what they can't know, the transactions tell.
import type { Transaction } from '../../models/transaction';
import { type WithdrawalRow, withdrawals } from '../../models/withdrawal';
import { now } from '../../shared/clock';
import { AdapterError, failureCodes, isUnanswered, RequestException } from '../../shared/errors';
import { updateAccount } from '../account-cache';
import { accountCalls, type Withdrawal } from '../calls/account-calls';
import { CODE_IS_OVER } from '../calls/form-errors';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import { thenFetch } from '../save';
import type { Services } from '../services';
import { signedInUser } from '../signed-in-user';
import { operation } from './operation';

export interface TransactionList {
  items: Transaction[];
  hasMore: boolean;
  totalItems: number;
}

/** What a user has got, and what they had asked for. In hundredths. */
export interface PaidOut {
  paid: number;
  asked: number;
}

async function newestTransactions({ account }: Services): Promise<Transaction[]> {
  account.forget();
  return (await account.call(accountCalls.transactions(1))).items;
}

const timeOf = ({ createdAt }: Transaction) => createdAt?.getTime() ?? 0;

/** What a transaction took from the balance. */
const paidOut = ({ amount, balance, previousBalance }: Transaction) =>
  balance === null || previousBalance === null ? -amount : previousBalance - balance;

/** It is paid from the same balance. */
const isForGame = ({ balanceType }: Transaction) => balanceType.includes('entry');

/** The newest withdrawal that has left the account since this one was asked for. It may be that of another tab or device. */
const findWithdrawal = async (services: Services, { since }: WithdrawalRow) =>
  (await newestTransactions(services)).find((one) => timeOf(one) > since && paidOut(one) > 0 && !isForGame(one));

const awaited = async (services: Services) =>
  (await load(accountReads.withdrawal, null, services, 'localDataOnly')).at(0);

/** Remembers it in place of the last one, or that there is none; also for who was logged out by a refusal, and is expected back. */
const remember = ({ database, session }: Services, userId: string, withdrawal: WithdrawalRow | undefined) =>
  database.transaction((write) => {
    if (session.userId !== userId && !session.state.isEnded) return;
    if (withdrawal) write.put(withdrawals, withdrawal);
    else write.delete(withdrawals, { userId });
  });

async function endWithdrawal(services: Services, { userId, amount }: WithdrawalRow, found?: Transaction) {
  await remember(services, userId, undefined);
  await updateAccount(services, userId, ({ balance }) => ({ balance: found?.balance ?? balance - amount }));
  thenFetch(services, load(accountReads.account, null, services, 'neverUseCache'));
  return { paid: found ? paidOut(found) : amount, asked: amount };
}

/** Where the transactions can't tell what was there before, the phone's clock does, which may be ahead. */
const AHEAD_MS = 3_600_000;

export const walletOperations = {
  /** The newest ones, as many pages as a user has scrolled through, as one list. */
  transactions: operation(async ({ pages }: { pages: number }, services): Promise<TransactionList> => {
    const userId = signedInUser(services);
    const [account] = await load(accountReads.account, null, services, 'localDataOnly');
    const ask = (page: number) => services.account.call(accountCalls.transactions(page, account?.balance));
    const first = await ask(1);
    const last = Math.min(pages, first.totalPages);
    const rest = await Promise.all(Array.from({ length: Math.max(0, last - 1) }, (_, index) => ask(index + 2)));
    if (services.session.userId !== userId) throw new AdapterError(401, 'Unauthorized');
    // What has come in between two answers moves the others to the next page.
    const items = new Map([first, ...rest].flatMap((page) => page.items).map((item) => [item.id, item]));
    return { items: [...items.values()], hasMore: last < first.totalPages, totalItems: first.totalItems };
  }),

  /**
   * Has a code sent by mail, without which nothing is withdrawn. What nobody answers fails only where the user has to send it again:
   * what has become of it, `withdrawal` of the account's reads tells.
   */
  withdraw: operation(async (asked: Withdrawal, services) => {
    const userId = signedInUser(services);
    const { amount } = asked;
    const last = await awaited(services);
    if (last?.state === 'uncertain') return; // another tab has sent its code: first of all it has to be known what that did
    const isChanged = last !== undefined && (last.amount !== amount || last.state === 'changed');
    const since = now() - AHEAD_MS;
    const sent: WithdrawalRow = { userId, amount, since, state: isChanged ? 'changed' : 'unanswered' };
    await remember(services, userId, sent); // a phone may close the app before there is an answer
    const before = newestTransactions(services).catch(() => undefined);
    try {
      await services.account.call(accountCalls.withdraw(asked));
      sent.state = 'requested';
    } catch (error) {
      if (!isUnanswered(error)) {
        await remember(services, userId, last);
        throw error;
      }
    }
    const known = await before;
    await remember(services, userId, { ...sent, since: known ? Math.max(0, ...known.map(timeOf)) : since });
  }),

  /** A code may be that of a withdrawal from another tab or device, so only the transactions tell what it has paid out. */
  verifyWithdrawal: operation(async ({ code }: { code: string }, services): Promise<PaidOut | undefined> => {
    const userId = signedInUser(services);
    const withdrawal = await awaited(services);
    if (!withdrawal) return undefined; // another tab was faster
    const wasUncertain = withdrawal.state === 'uncertain';
    const endIfPaidOut = async () => {
      const found = await findWithdrawal(services, withdrawal).catch(() => {
        throw new AdapterError(failureCodes.noAnswer, 'Nobody knows whether it is withdrawn');
      });
      return found && endWithdrawal(services, withdrawal, found);
    };
    const earlier = wasUncertain && (await endIfPaidOut());
    if (earlier) return earlier;
    await remember(services, userId, { ...withdrawal, state: 'uncertain' });
    try {
      await services.account.call(accountCalls.verifyWithdrawal(code));
    } catch (error) {
      // Browsers send again by themselves what wasn't answered: then a code is refused because it has been accepted.
      const isOver = error instanceof RequestException && error.code === CODE_IS_OVER;
      const done = (wasUncertain || isOver || isUnanswered(error)) && (await endIfPaidOut());
      if (done) return done;
      if (!isUnanswered(error))
        await remember(services, userId, { ...withdrawal, ...(wasUncertain && { state: 'requested' }) });
      throw error;
    }
    return endWithdrawal(services, withdrawal, await findWithdrawal(services, withdrawal).catch(() => undefined));
  }),
};
