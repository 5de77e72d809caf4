// What the cache holds of the account service: one account with all that belongs to it.
import { eq } from 'drizzle-orm';
import { type AccountRow, accounts, readAccount } from '../models/account';
import { select } from '../models/entities';
import { AdapterError } from '../shared/errors';
import { storeReply } from './fetch-list';
import type { Services } from './services';

/** Keeps the account that a reply holds, with all that belongs to it. */
export const storeAccount = (services: Services, reply: unknown) =>
  storeReply(services, { path: ['accounts'], items: () => [reply], isOne: true, reader: readAccount }, reply);

/** Changes what is cached of the account, if anything is. */
export const updateAccount = ({ database }: Services, id: string, change: (known: AccountRow) => Partial<AccountRow>) =>
  database.transaction((write) => {
    const [known] = write.rows(select('accounts', { userId: id }, { where: (own) => eq(own.id, id) }));
    if (known) write.put(accounts, { ...known, ...change(known) });
  });

/** The id of who is signed in, for what only a user can do. */
export function signedInUser({ session }: Services): string {
  if (session.userId === null) throw new AdapterError(401, 'Unauthorized');
  return session.userId;
}
