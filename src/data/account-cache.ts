import { eq } from 'drizzle-orm';
import { type AccountRow, accounts } from '../models/account';
import { select } from '../models/entities';
import { readAccount } from '../models/read-account';
import { storeReply } from './fetch-and-store';
import type { Services } from './services';

/** Stores the account of a reply, with its address, documents and notification settings. */
export const storeAccount = (services: Services, reply: unknown) =>
  storeReply(services, { path: ['accounts'], items: () => [reply], isOne: true, reader: readAccount }, reply);

/** Changes the cached account, if there is one. */
export const updateAccount = (
  { database }: Services,
  id: string,
  change: (account: AccountRow) => Partial<AccountRow>,
) =>
  database.transaction((write) => {
    const [cachedAccount] = write.rows(select('accounts', { userId: id }, { where: (account) => eq(account.id, id) }));
    if (cachedAccount) write.put(accounts, { ...cachedAccount, ...change(cachedAccount) });
  });
