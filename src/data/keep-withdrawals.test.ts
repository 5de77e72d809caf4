/*
 * Checks that withdrawals in the cache are copied to the secret store, return from it in another
 * cache, and leave it once deleted. Saving runs in the background after a transaction, so the
 * tests poll the secrets before they go on.
 */
import sqlite3InitModule from '@sqlite.org/sqlite-wasm';
import { expect, test } from 'vitest';
import { type Connection, openInMemory } from '../database/connection';
import { Database } from '../database/database';
import { memoryDatabase } from '../database/node';
import { select, tables } from '../models/entities';
import { withdrawals } from '../models/withdrawal';
import { memorySecrets } from '../platform/secrets';
import { keepWithdrawals } from './keep-withdrawals';

const asked = { userId: 'ann', amount: 2000, state: 'uncertain', since: 5 } as const;

test('an open withdrawal outlives the cache, and is forgotten once it is over', async () => {
  const secrets = memorySecrets();
  const open = async () => {
    const database = await memoryDatabase(tables);
    await keepWithdrawals(database, secrets);
    return database;
  };
  await (await open()).transaction((write) => write.put(withdrawals, asked));
  // The next database must wait for this: `keepWithdrawals` reads the secret once, when it starts.
  await expect.poll(() => secrets.read('withdrawals')).toContain('ann');

  const next = await open();
  expect(await next.read(select('withdrawals', { userId: 'ann' }))).toEqual([asked]);
  await next.transaction((write) => write.delete(withdrawals, { userId: 'ann' }));
  await expect.poll(() => secrets.read('withdrawals')).toBeUndefined();
});

test('it is there again in a cache that takes the place of its own, and once it is over, in none', async () => {
  const sqlite3 = await sqlite3InitModule();
  const files = [openInMemory(sqlite3), openInMemory(sqlite3)] as const;
  let file: Connection = files[0];
  // Looks up `file` at each use, so assigning to it swaps the cache under a database that stays
  // open.
  const open = () => new Database({ persistent: true, use: (work) => file.use(work) }, tables);
  const database = open();
  const secrets = memorySecrets();
  await keepWithdrawals(database, secrets);
  const read = () => database.read(select('withdrawals', { userId: 'ann' }));
  await database.transaction((write) => write.put(withdrawals, asked));
  await expect.poll(() => secrets.read('withdrawals')).toContain('ann');
  const first = await secrets.read('withdrawals');
  file = files[1];
  await expect.poll(read).toEqual([asked]);
  // Kept rows carry the id of their cache, so saving them from the second file changes the text.
  await expect.poll(() => secrets.read('withdrawals')).not.toBe(first);

  const last = await secrets.read('withdrawals');
  await database.transaction((write) => write.delete(withdrawals, { userId: 'ann' }));
  await expect.poll(() => secrets.read('withdrawals')).toBeUndefined();
  expect(await read()).toEqual([]);

  await secrets.write('withdrawals', last); // the app was closed before it could be taken away
  // This database uses the second file, whose id is in the old text, so the missing row counts as
  // over and isn't put back.
  await keepWithdrawals(open(), secrets);
  expect(await read()).toEqual([]);
  await expect.poll(() => secrets.read('withdrawals')).toBeUndefined();
});

test('a store that could not be read is not taken for an empty one', async () => {
  const secrets = memorySecrets(new Error('Out of reach'));
  const database = await memoryDatabase(tables);
  await keepWithdrawals(database, secrets);
  await database.transaction((write) => write.put(withdrawals, asked));
  // `keepWithdrawals` gives up before it watches the rows, so there is no event to wait for: a
  // mistaken write gets 20 ms to happen.
  await new Promise((done) => setTimeout(done, 20));
  await expect(secrets.read('session')).rejects.toThrow('Out of reach');
});
