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

async function restore(database: Database, kept: string) {
  const rows = JSON.parse(kept) as WithdrawalRow[];
  await database.transaction((write) => {
    if (!write.rows(all).length) for (const row of rows) write.put(withdrawals, row);
  });
}

/** To be called before anybody reads them. */
export async function keepWithdrawals(database: Database, secrets: SecretStore) {
  let kept: string | undefined;
  try {
    kept = await secrets.read(SECRET);
  } catch (error) {
    return warn(error); // whatever is written makes a store that can't be read look like an empty one
  }
  if (kept) await restore(database, kept).catch(warn);
  let isLost = false;
  let saving = Promise.resolve();
  const save = async () => {
    const open = await database.read(all);
    if (isLost && kept) {
      isLost = false;
      return restore(database, kept);
    }
    const text = open.length ? JSON.stringify(open) : undefined;
    if (text === kept) return;
    await secrets.write(SECRET, text);
    kept = text;
  };
  const look = () => {
    saving = saving.then(save).catch(warn);
  };
  database.watch(all, look);
  database.onLoss(() => {
    isLost = true; // that there is none says nothing then
    look();
  });
}
