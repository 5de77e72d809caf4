/*
 * Runs the shared cases in Node, then tests notices from other tabs, the generated SQL, and
 * crashes and memory use of the engine. Each case gets its own SQLite instance and memory
 * database, so no rows pass from one to the next. The last test ties the table declarations to
 * SCHEMA_VERSION.
 */
import { createHash } from 'node:crypto';
import sqlite3InitModule from '@sqlite.org/sqlite-wasm';
import { expect, test, vi } from 'vitest';
import { addresses } from '../models/address';
import { select, tables } from '../models/entities';
import { images } from '../models/image';
import { memoryEngine, openInMemory } from './connection';
import { Database, SCHEMA_VERSION } from './database';
import { cases } from './database.cases';
import { createStatement, indexStatement } from './table';

for (const { title, run, gives } of cases) {
  test(title, async () => {
    const connection = openInMemory(await sqlite3InitModule());
    expect(await run(new Database(connection, tables), connection)).toEqual(gives);
  });
}

test('after a write of another tab, a tab opens the file only if one of its lists reads a written table', async () => {
  const connection = openInMemory(await sqlite3InitModule());
  const open = vi.spyOn(connection, 'use');
  let notify = (_: string[]) => {};
  const onNotice = (listener: typeof notify) => {
    notify = listener;
  };
  const database = new Database(connection, tables, { send: () => {}, onNotice });
  const stop = database.watch(select('images', { competitionUuid: 'zud', seasonUuid: '2026', userId: null }), () => {});
  // The listener calls `use` synchronously or not at all, so the calls can be counted right away.
  // Clearing first drops those of watch() and of earlier notices.
  const opensAfter = (writtenTables: string[]) => {
    open.mockClear();
    notify(writtenTables);
    return open.mock.calls.length > 0;
  };
  expect([opensAfter(['games']), opensAfter(['games', 'images'])]).toEqual([false, true]);
  stop();
  expect(opensAfter(['images'])).toBe(false);
});

test('the declaration of a table gives the statement that creates it', () => {
  expect(createStatement(addresses)).toBe(
    'CREATE TABLE IF NOT EXISTS "addresses" ("id" TEXT NOT NULL, "account_id" TEXT NOT NULL, "country_id" TEXT NOT NULL, "line1" TEXT NOT NULL, "line2" TEXT NULL, "city" TEXT NOT NULL, "region" TEXT NOT NULL, "postcode" TEXT NOT NULL, PRIMARY KEY ("id"));',
  );
});

test('a crash of the engine is also thrown outside of promises, where it ends the worker', async () => {
  const sqlite3 = await sqlite3InitModule();
  const crash = new WebAssembly.RuntimeError('Out of bounds memory access');
  const exports = {
    ...sqlite3.wasm.exports,
    // The engine takes its functions from the object that it is given, so a changed copy is
    // enough. The first step, which reads the version of the file, then crashes.
    sqlite3_step: () => {
      throw crash;
    },
  };
  // The engine throws the crash again from a timer. A fake one holds it until runAllTimers, where
  // the test can catch it.
  vi.useFakeTimers();
  const database = new Database(openInMemory({ ...sqlite3, wasm: { ...sqlite3.wasm, exports } }), tables);
  await expect(database.open()).rejects.toThrow(crash);
  expect(() => vi.runAllTimers()).toThrow(crash);
  vi.useRealTimers();
});

test('closing an engine twice does not free the memory of the next one', async () => {
  const sqlite3 = await sqlite3InitModule();
  const closed = memoryEngine(sqlite3);
  closed.close();
  const database = new Database(openInMemory(sqlite3), tables);
  // By now the new engine may have its buffer at the address that the first one freed, so freeing
  // it again would spoil the write below.
  closed.close();
  const image = { competitionUuid: 'zud', seasonUuid: '2026', id: '7', type: 'avatar', name: 'Helmet' };
  await database.transaction((write) => write.put(images, image));
  expect(await database.read(select('images', { ...image, userId: null }))).toMatchObject([image]);
});

test('an engine that got longer and longer texts leaves no memory behind', async () => {
  const sqlite3 = await sqlite3InitModule();
  const memoryAfter = (engines: number) => {
    for (let i = 0; i < engines; i++) {
      const engine = memoryEngine(sqlite3);
      // Three bytes are reserved per character, rounded up to a power of two: 4,194,304 and then
      // 8,388,608 bytes. WebAssembly memory never shrinks, so a leak would show in its size.
      for (const length of [1e6, 2e6]) engine.prepare('select length(?)').texts(['x'.repeat(length)]);
      engine.close();
    }
    return sqlite3.wasm.heap8u().length;
  };
  const memoryAtFirst = memoryAfter(1);
  expect(memoryAfter(20)).toBe(memoryAtFirst);
});

test('a change to the tables needs a new SCHEMA_VERSION once users have files with the old ones', () => {
  // A changed column or index, or another order of the tables, changes the hash. Files that have
  // the current version keep their old tables, so the number has to go up as well.
  const fingerprint = createHash('sha1')
    .update(tables.flatMap((table) => [createStatement(table), indexStatement(table)]).join('\n'))
    .digest('hex');
  expect({ version: SCHEMA_VERSION, fingerprint }).toEqual({
    version: 107,
    fingerprint: 'd8821a4d4bd2bd91256a5c65c7de2addd48a6e8f',
  });
});
