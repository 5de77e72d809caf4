// Withdrawals that wait for their code are kept beside the tokens, too: whoever lost one with the cache, which starts anew after an update,
// a fault or the end of a private window, could withdraw twice.
import type { Database } from '../database/database';
import { everybody } from '../database/scope';
import { select } from '../models/entities';
import { type WithdrawalRow, withdrawals } from '../models/withdrawal';
import type { SecretStore } from '../platform/secrets';

const SECRET = 'withdrawals';
const all = select('withdrawals', { userId: null, ofUser: everybody });

const warn = (error: unknown) => console.error('An open withdrawal could not be kept', error);

/** With the cache that it was in. */
type Kept = WithdrawalRow & { cache?: string };

/** To be called before anybody reads them. */
export async function keepWithdrawals(database: Database, secrets: SecretStore) {
  let kept: string | undefined;
  try {
    kept = await secrets.read(SECRET);
  } catch (error) {
    return warn(error); // whatever is written makes a store that can't be read look like an empty one
  }
  /** Puts back those of another cache: what this one has no more is over. */
  const restore = async () => {
    if (!kept) return;
    const rows = JSON.parse(kept) as Kept[];
    await database.transaction((write) => {
      if (write.rows(all).length) return;
      for (const { cache, ...row } of rows) if (cache !== database.id) write.put(withdrawals, row);
    });
  };
  let saving = Promise.resolve();
  const save = async () => {
    await restore().catch(warn);
    const open = await database.read(all);
    const text = open.length ? JSON.stringify(open.map((row): Kept => ({ ...row, cache: database.id }))) : undefined;
    if (text === kept) return;
    await secrets.write(SECRET, text);
    kept = text;
  };
  const look = () => {
    saving = saving.then(save).catch(warn);
  };
  await restore().catch(warn);
  database.watch(all, look);
  database.onLoss(look);
}
