// What the cache holds of the account service: one account with all that belongs to it.
import { eq } from 'drizzle-orm';
import { type AccountRow, accounts } from '../models/account';
import { select } from '../models/entities';
import { readAccount } from '../models/read-account';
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
