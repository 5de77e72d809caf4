import { expect, test } from 'vitest';
import { memoryDatabase } from '../database/node';
import { select, tables } from '../models/entities';
import { withdrawals } from '../models/withdrawal';
import { memorySecrets } from '../platform/secrets';
import { keepWithdrawals } from './keep-withdrawals';

test('an open withdrawal outlives a cache that ends with the page, and is forgotten once it is over', async () => {
  const secrets = memorySecrets();
  const open = async () => {
    const database = await memoryDatabase(tables);
    await keepWithdrawals(database, secrets);
    return database;
  };
  const asked = { userId: 'ann', amount: 2000, state: 'uncertain', since: 5 } as const;
  await (await open()).transaction((write) => write.put(withdrawals, asked));
  await expect.poll(() => secrets.read('withdrawals')).toContain('ann');

  const next = await open();
  expect(await next.read(select('withdrawals', { userId: 'ann' }))).toEqual([asked]);
  await next.transaction((write) => write.delete(withdrawals, { userId: 'ann' }));
  await expect.poll(() => secrets.read('withdrawals')).toBeUndefined();
});

test('a store that could not be read is not taken for an empty one', async () => {
  const secrets = memorySecrets(new Error('Out of reach'));
  const database = await memoryDatabase(tables);
  await keepWithdrawals(database, secrets);
  await database.read(select('withdrawals', { userId: 'ann' }));
  await new Promise((done) => setTimeout(done, 20));
  await expect(secrets.read('session')).rejects.toThrow('Out of reach');
});
