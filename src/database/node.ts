// The cache in memory, for Node: tests call the same functions as the worker.
import sqlite3InitModule from '@sqlite.org/sqlite-wasm';
import { openInMemory } from './connection';
import { Database } from './database';
import type { AnyTable } from './table';

export const memoryDatabase = async (tables: readonly AnyTable[]) =>
  new Database(openInMemory(await sqlite3InitModule()), tables);
