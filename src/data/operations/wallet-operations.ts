// The wallet: what came in and went out, and withdrawing with a code that comes by mail. A code pays out once, however often it is
// sent. Where an answer leaves open whether it did, the transactions tell.
import type { Transaction } from '../../models/transaction';
import { AdapterError, failureCodes, isUnanswered } from '../../shared/errors';
import type { OpenWithdrawal } from '../../shared/session-info';
import { updateAccount } from '../account-cache';
import { accountCalls, type WithdrawalRequest } from '../calls/account-calls';
import { isCodeOver } from '../calls/form-errors';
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

const pause = (time: number) => new Promise<undefined>((done) => setTimeout(done, time, undefined));

/** Whoever withdraws waits no longer for a list that doesn't come. */
const PATIENCE_MS = 8000;

/** A page of them. Nothing while they can't be had. */
function newestTransactions({ account }: Services) {
  account.forget();
  const answer = account.call(accountCalls.transactions(1)).then(({ items }) => items);
  return Promise.race([answer.catch(() => undefined), pause(PATIENCE_MS)]);
}

const timeOf = ({ createdAt }: Transaction) => createdAt?.getTime() ?? 0;

/** It is paid from the same balance. */
const isForGame = ({ balanceType }: Transaction) => balanceType.includes('entry');

/** A transaction may show up a little after its code was accepted. */
const LATE_MS = 2000;

/** Whether a withdrawal has left the account; nothing while the transactions can't be had. */
async function isPaidOut(services: Services, { amount, since }: OpenWithdrawal): Promise<boolean | undefined> {
  const look = async () =>
    (await newestTransactions(services))?.some(
      (one) => one.amount === -amount && timeOf(one) > since && !isForGame(one),
    );
  return (await look()) || pause(LATE_MS).then(look);
}

/** Also for who was logged out by a refusal, and is expected back. */
async function remember({ session }: Services, userId: string, withdrawal: OpenWithdrawal | null) {
  if (session.userId === userId || session.state.isEnded) await session.update({ withdrawal });
}

/** Another phone may have withdrawn, too. */
const askForBalance = (services: Services) =>
  thenFetch(services, load(accountReads.account, null, services, 'neverUseCache'));

export const walletOperations = {
  /** The newest ones, as many pages as a user has scrolled through, as one list. */
  transactions: operation(async ({ pages }: { pages: number }, services): Promise<TransactionList> => {
    const userId = signedInUser(services);
    const [account] = await load(accountReads.account, null, services, 'localDataOnly');
    const ask = (page: number) => services.account.call(accountCalls.transactions(page, account?.balance));
    const first = await ask(1);
    const last = Math.min(pages, first.totalPages);
    const rest = await Promise.all(Array.from({ length: Math.max(0, last - 1) }, (_, index) => ask(index + 2)));
    signedInUser(services, userId);
    // What has come in between two answers moves the others to the next page.
    const items = new Map([first, ...rest].flatMap((page) => page.items).map((item) => [item.id, item]));
    return { items: [...items.values()], hasMore: last < first.totalPages, totalItems: first.totalItems };
  }),

  /**
   * Has a code sent by mail, without which nothing is withdrawn. What nobody answers fails only where a code in the mailbox may be for
   * another amount: the user sends it again.
   */
  withdraw: operation(async (asked: WithdrawalRequest, services) => {
    const userId = signedInUser(services);
    const { amount } = asked;
    const before = await newestTransactions(services);
    signedInUser(services, userId);
    const last = services.session.state.withdrawal;
    // Where they can't be had, an earlier one of this amount may be taken for it: better than to be paid twice.
    const since = Math.max(0, ...(before ?? []).map(timeOf));
    const sent: OpenWithdrawal = { userId, amount, since, isRequested: false, isUncertain: false };
    const isOther = last !== null && last.amount !== amount;
    if (!isOther) await remember(services, userId, sent); // a phone may close the app before there is an answer
    const failure = await services.account.call(accountCalls.withdraw(asked)).catch((error: Error) => error);
    if (isUnanswered(failure) && !isOther) return;
    if (!failure) return remember(services, userId, { ...sent, isRequested: true });
    await remember(services, userId, last);
    askForBalance(services);
    throw failure;
  }),

  /** Gives the amount that has left the account. */
  verifyWithdrawal: operation(async ({ code }: { code: string }, services): Promise<number | undefined> => {
    const userId = signedInUser(services);
    const last = services.session.state.withdrawal;
    if (!last) return undefined; // another tab was faster
    await remember(services, userId, { ...last, isUncertain: true });
    const failure = await services.account.call(accountCalls.verifyWithdrawal(code)).catch((error: Error) => error);
    // Browsers send again by themselves what wasn't answered, so that a code may be refused because it was accepted.
    const isOpen = isUnanswered(failure) || isCodeOver(failure) || last.isUncertain;
    const isPaid = !failure || (isOpen && (await isPaidOut(services, last)));
    const isKnown = isPaid !== undefined && (isPaid || !isUnanswered(failure));
    if (isKnown) await remember(services, userId, isPaid ? null : { ...last, isUncertain: false });
    if (!failure) await updateAccount(services, userId, ({ balance }) => ({ balance: balance - last.amount }));
    askForBalance(services);
    if (isPaid) return last.amount;
    throw isKnown ? failure : new AdapterError(failureCodes.noAnswer, 'Nobody knows whether it is withdrawn');
  }),
};
