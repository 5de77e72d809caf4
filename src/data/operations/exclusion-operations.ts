// Closing and suspending the account. Whoever does so is out at once, whatever page is open by then.
import { now } from '../../shared/clock';
import { isSignedOut } from '../../shared/errors';
import type { AccountCall } from '../account-client';
import { accountCalls } from '../calls/account-calls';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import type { Services } from '../services';
import type { SessionState } from '../session';
import { signedInUser } from '../signed-in-user';
import { operation } from './operation';
import { sessionOperations } from './session-operations';

/** What the account says of itself. Its sessions end with it, so that it may say nothing any more. */
async function isExcluded(services: Services): Promise<boolean> {
  try {
    const [account] = await load(accountReads.account, null, services, 'neverUseCache');
    return account !== undefined && (account.isClosed || (account.suspendedUntil?.getTime() ?? 0) > now());
  } catch (error) {
    return isSignedOut(error);
  }
}

/** The session remembers why nobody can sign in any more. */
async function exclude(services: Services, call: AccountCall, reason: Partial<SessionState>) {
  const { account, session } = services;
  const id = signedInUser(services);
  await session.update({ leavingAt: new Date(now()) });
  try {
    await account.call(call);
  } catch (error) {
    const wasSignedOut = isSignedOut(error);
    if (wasSignedOut || !(await isExcluded(services))) {
      if (session.userId === id) await session.update({ leavingAt: null });
      if (wasSignedOut) await isExcluded(services); // whoever asks now finds the session ended, and says so
      throw error;
    } // else only the answer was lost
  }
  if (session.userId !== null && session.userId !== id) return; // somebody else has signed in meanwhile
  await session.update(reason);
  await sessionOperations.signOut({ unregistersDevice: true }, services);
}

export const exclusionOperations = {
  closeAccount: operation((_: null, services) => exclude(services, accountCalls.closeAccount(), { isClosed: true })),
  suspendAccount: operation(({ until }: { until: Date }, services) =>
    exclude(services, accountCalls.suspendAccount(until), {
      isSuspended: true,
      suspendedAt: new Date(now()),
      suspendedUntil: until,
    }),
  ),
};
