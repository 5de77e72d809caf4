// The wallet: transactions, and withdrawals with a code from a mail. A code pays out once, however often it is sent. If the answer leaves
// open whether it did, the transactions show it.
import type { Transaction } from '../../models/transaction';
import { AdapterError, failureCodes, isUnanswered } from '../../shared/errors';
import type { OpenWithdrawal } from '../../shared/session-info';
import { updateAccount } from '../account-cache';
import { accountCalls, type WithdrawalRequest } from '../calls/account-calls';
import { isCodeExpired } from '../calls/form-errors';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import { fetchInBackground } from '../save';
import type { Services } from '../services';
import { signedInUser } from '../signed-in-user';
import { operation } from './operation';

export interface TransactionList {
  items: Transaction[];
  hasMore: boolean;
  totalItems: number;
}

const pause = (time: number) => new Promise<undefined>((done) => setTimeout(done, time, undefined));

/** How long to wait for one answer with the transactions. */
const TRANSACTIONS_TIMEOUT_MS = 8000;

/** The first page; undefined if it can't be fetched. */
function newestTransactions({ account }: Services) {
  account.forget();
  const answer = account.call(accountCalls.transactions(1)).then(({ items }) => items);
  return Promise.race([answer.catch(() => undefined), pause(TRANSACTIONS_TIMEOUT_MS)]);
}

const timeOf = ({ createdAt }: Transaction) => createdAt?.getTime() ?? 0;

/** Entries to games are paid from the same balance. */
const isForGame = ({ balanceType }: Transaction) => balanceType.includes('entry');

/** A transaction may show up a little after its code was accepted. */
const RECHECK_MS = 2000;

/** Whether a withdrawal was paid; undefined if the transactions can't be fetched. */
async function isPaidOut(services: Services, { amount, since }: OpenWithdrawal): Promise<boolean | undefined> {
  const isListed = async () =>
    (await newestTransactions(services))?.some(
      (one) => one.amount === -amount && timeOf(one) > since && !isForGame(one),
    );
  return (await isListed()) || pause(RECHECK_MS).then(isListed);
}

/** Stores the withdrawal even after a back end has ended the session: its user may sign in again. */
async function storeWithdrawal({ session }: Services, userId: string, withdrawal: OpenWithdrawal | null) {
  if (session.userId === userId || session.state.isEnded) await session.update({ withdrawal });
}

/** Another phone may have withdrawn, too. */
const refetchBalance = (services: Services) =>
  fetchInBackground(services, load(accountReads.account, null, services, 'neverUseCache'));

export const walletOperations = {
  /** The newest transactions in one list, which has all pages that the user has scrolled through. */
  transactions: operation(async ({ pages }: { pages: number }, services): Promise<TransactionList> => {
    const userId = signedInUser(services);
    const [account] = await load(accountReads.account, null, services, 'localDataOnly');
    const fetchPage = (page: number) => services.account.call(accountCalls.transactions(page, account?.balance));
    const first = await fetchPage(1);
    const last = Math.min(pages, first.totalPages);
    const rest = await Promise.all(Array.from({ length: Math.max(0, last - 1) }, (_, index) => fetchPage(index + 2)));
    signedInUser(services, userId);
    // A transaction that arrives between two answers moves others to the next page, which repeats them.
    const items = new Map([first, ...rest].flatMap((page) => page.items).map((item) => [item.id, item]));
    return { items: [...items.values()], hasMore: last < first.totalPages, totalItems: first.totalItems };
  }),

  /**
   * Requests the code, without which nothing is withdrawn. Without an answer, this fails only if the last code in the mailbox may be for
   * another amount, so that the user retries it.
   */
  withdraw: operation(async (request: WithdrawalRequest, services) => {
    const userId = signedInUser(services);
    const { amount } = request;
    const before = await newestTransactions(services);
    signedInUser(services, userId);
    const earlierWithdrawal = services.session.state.withdrawal;
    // If the transactions can't be fetched, an earlier withdrawal of this amount may be taken for this one: better than paying twice.
    const since = Math.max(0, ...(before ?? []).map(timeOf));
    const withdrawal: OpenWithdrawal = { userId, amount, since, isRequested: false, isUncertain: false };
    const isOtherAmountPending = earlierWithdrawal !== null && earlierWithdrawal.amount !== amount;
    if (!isOtherAmountPending) await storeWithdrawal(services, userId, withdrawal); // a phone may close the app before there is an answer
    const failure = await services.account.call(accountCalls.withdraw(request)).catch((error: Error) => error);
    if (isUnanswered(failure) && !isOtherAmountPending) return;
    if (!failure) return storeWithdrawal(services, userId, { ...withdrawal, isRequested: true });
    await storeWithdrawal(services, userId, earlierWithdrawal);
    refetchBalance(services);
    throw failure;
  }),

  /** Resolves to the withdrawn amount; undefined if another tab was faster. */
  verifyWithdrawal: operation(async ({ code }: { code: string }, services): Promise<number | undefined> => {
    const userId = signedInUser(services);
    const withdrawal = services.session.state.withdrawal;
    if (!withdrawal) return undefined;
    await storeWithdrawal(services, userId, { ...withdrawal, isUncertain: true });
    const failure = await services.account.call(accountCalls.verifyWithdrawal(code)).catch((error: Error) => error);
    // Browsers repeat unanswered requests by themselves, so that a code may be refused because it was accepted.
    const mayBePaid = isUnanswered(failure) || isCodeExpired(failure) || withdrawal.isUncertain;
    const isPaid = !failure || (mayBePaid && (await isPaidOut(services, withdrawal)));
    const isOutcomeKnown = isPaid !== undefined && (isPaid || !isUnanswered(failure));
    if (isOutcomeKnown) await storeWithdrawal(services, userId, isPaid ? null : { ...withdrawal, isUncertain: false });
    if (!failure) await updateAccount(services, userId, ({ balance }) => ({ balance: balance - withdrawal.amount }));
    refetchBalance(services);
    if (isPaid) return withdrawal.amount;
    throw isOutcomeKnown
      ? failure
      : new AdapterError(failureCodes.noAnswer, 'It is unknown whether the money was withdrawn');
  }),
};
