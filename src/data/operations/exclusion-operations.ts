// Closing and suspending the account, which sign the user out at once.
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

/** Whether the account is closed or suspended. That ends its sessions, so a 401 means that it is. */
async function isExcluded(services: Services): Promise<boolean> {
  try {
    const [account] = await load(accountReads.account, null, services, 'neverUseCache');
    return account !== undefined && (account.isClosed || (account.suspendedUntil?.getTime() ?? 0) > now());
  } catch (error) {
    return isSignedOut(error);
  }
}

/** Closes or suspends the account. The session keeps the reason why the user can't sign in any more. */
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
      // This sends another request. Now that `leavingAt` is null, a 401 to it ends the session with the account service.
      if (wasSignedOut) await isExcluded(services);
      throw error;
    } // otherwise, only the answer was lost
  }
  if (session.userId !== null && session.userId !== id) return; // another user has signed in meanwhile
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
