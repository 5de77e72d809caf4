// Where the cache ends with the page, as in a private window, withdrawals that wait for their code are kept beside the tokens: whoever
// lost one by a reload could withdraw twice.
import type { Database } from '../database/database';
import { everybody } from '../database/scope';
import { select } from '../models/entities';
import { type WithdrawalRow, withdrawals } from '../models/withdrawal';
import type { SecretStore } from '../platform/secrets';

const SECRET = 'withdrawals';
const all = select('withdrawals', { userId: null, ofUser: everybody });

/** To be called before anybody reads them. */
export async function keepWithdrawals(database: Database, secrets: SecretStore) {
  if (database.isPersistent) return;
  const warn = (error: unknown) => console.error('An open withdrawal could not be kept', error);
  let kept: string | undefined;
  const restore = async () => {
    kept = await secrets.read(SECRET);
    const rows = JSON.parse(kept ?? '[]') as WithdrawalRow[];
    await database.transaction((write) => {
      for (const row of rows) write.put(withdrawals, row);
    });
  };
  await restore().catch(warn);
  let saving = Promise.resolve();
  const save = async () => {
    const open = await database.read(all);
    const text = open.length ? JSON.stringify(open) : undefined;
    if (text === kept) return; // whatever is written makes a store that can't be read look like an empty one
    await secrets.write(SECRET, text);
    kept = text;
  };
  database.watch(all, () => {
    saving = saving.then(save).catch(warn);
  });
}
