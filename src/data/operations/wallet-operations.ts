// The wallet: what came in and went out, and withdrawing with a code that comes by mail. No answer may be lost so that users
// withdraw twice: what they can't know, the transactions tell.

import { select } from '../../models/entities';
import type { Transaction } from '../../models/transaction';
import { type WithdrawalRow, withdrawals } from '../../models/withdrawal';
import { now } from '../../shared/clock';
import { AdapterError, failureCodes, isUnanswered, RequestException } from '../../shared/errors';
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

/** What a user has got, and what they had asked for. In hundredths. */
export interface PaidOut {
  paid: number;
  asked: number;
}

async function fetchTransactions(services: Services, since: number, page = 1) {
  if (page === 1) services.account.forget();
  const { items, totalPages } = await services.account.call(accountCalls.transactions(page));
  const isEnough = page >= totalPages || items.some((one) => timeOf(one) <= since);
  const older: Transaction[] = isEnough ? [] : await fetchTransactions(services, since, page + 1);
  return [...items, ...older];
}

const pause = (time: number) => new Promise<undefined>((done) => setTimeout(done, time, undefined));

/** Whoever withdraws waits no longer for a list that doesn't come. */
const PATIENCE_MS = 8000;

/** The newest ones, as far back as the given time; without one, a page of them. Nothing while they can't be had. */
const newestTransactions = (services: Services, since = Number.POSITIVE_INFINITY) =>
  Promise.race([fetchTransactions(services, since).catch(() => undefined), pause(PATIENCE_MS)]);

const timeOf = ({ createdAt }: Transaction) => createdAt?.getTime() ?? 0;
const lastTime = (transactions: Transaction[]) => Math.max(0, ...transactions.map(timeOf));

/** What a transaction took from the balance. */
const paidOut = ({ amount, balance, previousBalance }: Transaction) =>
  balance === null || previousBalance === null ? -amount : previousBalance - balance;

/** It is paid from the same balance. */
const isForGame = ({ balanceType }: Transaction) => balanceType.includes('entry');

/** What a withdrawal has come to, and the balance of now: others may have left the account since. */
interface Found {
  paid: number;
  balance: number | null;
}

/**
 * The transaction that a withdrawal has become: one of its amount since it was asked for, or else any since its code was sent. Other
 * tabs and devices withdraw at the same time, and may have typed this one's code. Null when there is none, and nothing while the list
 * can't be had.
 */
function findWithdrawal(
  list: Transaction[] | undefined,
  { amount, since }: WithdrawalRow,
  codeSince = Infinity,
): Found | null | undefined {
  if (!list) return undefined;
  const withdrawn = list.filter((one) => paidOut(one) > 0 && !isForGame(one));
  const isAsked = (one: Transaction) => paidOut(one) === amount;
  const byCode = withdrawn.filter((one) => timeOf(one) > codeSince);
  const earlier = since < 0 ? [] : withdrawn.filter((one) => timeOf(one) > since);
  const found = byCode.find(isAsked) ?? earlier.find(isAsked) ?? byCode[0];
  return found ? { paid: paidOut(found), balance: list[0]?.balance ?? null } : null;
}

const awaited = async (services: Services) =>
  (await load(accountReads.withdrawal, null, services, 'localDataOnly')).at(0);

/**
 * Remembers it in place of the last one, or that there is none; also for who was logged out by a refusal, and is expected back. False
 * when another tab has gone on meanwhile, so that the last one isn't in the given state any more.
 */
const remember = (
  { database, session }: Services,
  userId: string,
  withdrawal: WithdrawalRow | undefined,
  lastState?: WithdrawalRow['state'],
) =>
  database.transaction((write) => {
    if (session.userId !== userId && !session.state.isEnded) return false;
    const [last] = write.rows(select('withdrawals', { userId }));
    if (lastState && last?.state !== lastState) return false;
    if (withdrawal) write.put(withdrawals, withdrawal);
    else write.delete(withdrawals, { userId });
    return true;
  });

/** Another phone may have withdrawn, too. */
const askForBalance = (services: Services) =>
  thenFetch(services, load(accountReads.account, null, services, 'neverUseCache'));

async function endWithdrawal(services: Services, { userId, amount }: WithdrawalRow, found?: Found | null) {
  await remember(services, userId, undefined, 'uncertain');
  await updateAccount(services, userId, ({ balance }) => ({ balance: found?.balance ?? balance - amount }));
  askForBalance(services);
  return { paid: found?.paid ?? amount, asked: amount };
}

/** Where the transactions can't tell what was there before, the phone's clock does, which may be ahead. */
const AHEAD_MS = 3_600_000;

/** A transaction may show up a little after its code was accepted. */
const LATE_MS = 2000;

/**
 * Looks for it once its code was sent. Whoever hears a refusal of what was accepted before would withdraw twice, so then it looks twice,
 * and as far back as the phone's clock says.
 */
async function findPaidOut(
  services: Services,
  asked: WithdrawalRow,
  codeSince: number | undefined,
  mayBeAccepted: boolean,
) {
  const since = mayBeAccepted ? Math.abs(asked.since) : asked.since;
  const find = async () =>
    findWithdrawal(await newestTransactions(services, Math.abs(since)), { ...asked, since }, codeSince);
  const found = await find();
  if (!mayBeAccepted || found !== null) return found;
  await pause(LATE_MS);
  return find();
}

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
   * Has a code sent by mail, without which nothing is withdrawn. What nobody answers fails only where the user has to send it again:
   * what has become of it, `withdrawal` of the account's reads tells.
   */
  withdraw: operation(async (asked: WithdrawalRequest, services) => {
    const userId = signedInUser(services);
    const { amount } = asked;
    const before = await newestTransactions(services);
    const last = await awaited(services);
    if (last?.state === 'uncertain') return; // another tab has sent its code: first of all it has to be known what that did
    const isChanged = last !== undefined && (last.amount !== amount || last.state === 'changed');
    const since = before ? lastTime(before) : AHEAD_MS - now();
    const sent: WithdrawalRow = { userId, amount, since, state: isChanged ? 'changed' : 'unanswered' };
    // A phone may close the app before there is an answer. Nothing is sent when another tab was faster, or once the user has left.
    if (!(await remember(services, userId, sent, last?.state))) return;
    const failure = await services.account.call(accountCalls.withdraw(asked)).catch((error: Error) => error);
    if (isUnanswered(failure)) return;
    await remember(services, userId, failure ? last : { ...sent, state: 'requested' }, sent.state);
    if (!failure) return;
    askForBalance(services);
    throw failure;
  }),

  /**
   * Nothing is said before the transactions were looked at: a code may be that of a withdrawal from another tab or device, and browsers
   * send again by themselves what wasn't answered, so that a code may be refused because it was accepted.
   */
  verifyWithdrawal: operation(async ({ code }: { code: string }, services): Promise<PaidOut | undefined> => {
    const userId = signedInUser(services);
    const last = await awaited(services);
    if (!last) return undefined; // another tab was faster
    const before = await newestTransactions(services, Math.abs(last.since));
    const wasUncertain = last.state === 'uncertain';
    const earlier = wasUncertain && findWithdrawal(before, last);
    if (earlier) return endWithdrawal(services, last, earlier);

    const codeSince = before && lastTime(before);
    const since = last.since < 0 && !wasUncertain ? (codeSince ?? last.since) : last.since;
    const sent: WithdrawalRow = { ...last, since, state: 'uncertain' };
    if (!(await remember(services, userId, sent, last.state))) return undefined;
    const failure = await services.account.call(accountCalls.verifyWithdrawal(code)).catch((error: Error) => error);

    const isOver = isCodeOver(failure);
    const isRefused = failure instanceof RequestException;
    const found = await findPaidOut(services, sent, codeSince, isOver || (wasUncertain && isRefused));
    if (found || !failure) return endWithdrawal(services, sent, found);
    const isUnknown = found === undefined;
    if (isOver && isUnknown) throw new AdapterError(failureCodes.noAnswer, 'Nobody knows whether it is withdrawn');
    if (wasUncertain ? isRefused && !isUnknown : !isUnanswered(failure))
      await remember(services, userId, wasUncertain ? { ...last, state: 'requested' } : last, 'uncertain');
    askForBalance(services);
    throw failure;
  }),
};
