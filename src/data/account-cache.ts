// What the cache holds of the account service: one account with all that belongs to it.
import { eq } from 'drizzle-orm';
import { type AccountRow, accounts } from '../models/account';
import { addresses } from '../models/address';
import { documents } from '../models/document';
import { select } from '../models/entities';
import { notificationActivations } from '../models/notification';
import type { RowWrite } from '../models/reader';
import { AdapterError } from '../shared/errors';
import type { Services } from './services';

const ofAccount = [accounts, addresses, documents, notificationActivations];

/** The new rows take the place of the older ones: a document that was withdrawn is gone. */
export const storeAccount = ({ database }: Services, rows: readonly RowWrite[]) =>
  database.transaction((write) => {
    for (const table of ofAccount) write.clear(table);
    for (const { table, row } of rows) write.put(table, row);
  });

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
