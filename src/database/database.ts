// The cache: reads, watched reads and transactions over the declared tables.
import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { fillPlaceholders, is, Placeholder, type SQL, sql } from 'drizzle-orm';
import { now } from '../shared/clock';
import { type RowArray, readRow, type Shape } from '../shared/rows';
import type { StoredValue } from '../shared/values';
import { type Connection, memoryEngine } from './connection';
import type { Engine } from './engine';
import { type ContextFor, from } from './scope';
import type { Select } from './select';
import { statementOf } from './statement';
import { type AnyTable, createStatement, indexStatement, type NewRow, schemaOf } from './table';
import { type Values, writerOf } from './write';

/** A new version empties the cache of all users, even of those who are offline. */
export const SCHEMA_VERSION = 107;

/** Transactions are synchronous, so that no request can hold up other reads and writes. */
export interface Transaction {
  /** Inserts a row, or updates the columns that it has. Only a new row gets those of `forNew`, too. */
  put<T extends AnyTable>(table: T, row: Partial<NewRow<T>>, forNew?: Partial<NewRow<T>>): void;
  /** Throws for a row that `put` would refuse. */
  check(table: AnyTable, row: object, forNew?: object): void;
  /** Deletes rows of the context's competition, season and user. */
  delete<T extends AnyTable>(table: T, context: ContextFor<T>, where?: SQL): void;
  /** Deletes rows of every season and user: all of them, or those that meet the condition. */
  clear(table: AnyTable, where?: SQL): void;
  rows<R>(select: Select<R>): R[];
}

/** Messages between the tabs of a browser, with the names of the tables that one of them has written. */
export interface Notices {
  send(tables: string[]): void;
  onNotice(listener: (tables: string[]) => void): void;
}

/** Gets the JSON text of a `ListChange`. */
export type ListListener = (change: string, shape: Shape) => void;

interface Watch {
  select: Select<unknown>;
  listener: ListListener;
  /** The rows that the listener got last, as JSON. Undefined before the first list. */
  lastRows?: readonly string[];
}

const run = (engine: Engine, { sql, params }: { sql: string; params: unknown[] }) => {
  const values = fillPlaceholders(params, { now: Math.trunc(now() / 1000) }) as StoredValue[];
  return engine.prepare(sql).texts(values.map((value) => (typeof value === 'boolean' ? Number(value) : value)));
};

export class Database {
  private readonly watches = new Set<Watch>();
  private readonly connection: Connection;
  private readonly tables: readonly AnyTable[];
  private readonly notices: Notices | undefined;
  /** Another engine means that the cache was opened anew: another tab may have changed or replaced it. */
  private lastEngine: Engine | undefined;
  private lastFileId: string | undefined;
  private readonly lossListeners = new Set<() => void>();

  constructor(connection: Connection, tables: readonly AnyTable[], notices?: Notices) {
    this.connection = connection;
    this.tables = tables;
    this.notices = notices;
    notices?.onNotice((tableNames) => {
      const writtenTables = new Set(tableNames);
      // Opening the file takes it from another tab. A file that was replaced is noticed at its next use, before anything is read from it.
      if (!this.watchesOf(writtenTables).length) return;
      void this.use((engine) => this.updateWatches(engine, writtenTables));
    });
  }

  /** False if the cache ends with the page. */
  get isPersistent() {
    return this.connection.persistent;
  }

  /** Opens the cache before its first use, and rejects if that fails. Reads and writes open it by themselves. */
  open(): Promise<void> {
    return this.use(() => undefined);
  }

  read<R>(select: Select<R>): Promise<R[]> {
    return this.use((engine) => rowsOf(engine, select));
  }

  /** If `work` throws, nothing is written. Watched lists are updated before the commit, since that takes longer than reading them. */
  transaction<Result>(work: (transaction: Transaction) => Result): Promise<Result> {
    return this.use((engine) => {
      const writtenTables = new Set<string>();
      try {
        const result = allOrNothing(engine, () => {
          const workResult = work(transactionOn(engine, writtenTables));
          this.updateWatches(engine, writtenTables);
          return workResult;
        });
        if (writtenTables.size) this.notices?.send([...writtenTables]);
        return result;
      } catch (error) {
        this.updateWatches(engine, writtenTables); // gives the watched lists their old rows back
        throw error;
      }
    });
  }

  /** Calls the listener with the list now, and after every write that changes it. Returns a function that stops this. */
  watch(select: Select<unknown>, listener: ListListener): () => void {
    const watch: Watch = { select, listener };
    this.watches.add(watch);
    void this.use((engine) => this.update(engine, watch));
    return () => void this.watches.delete(watch);
  }

  /** Updates the watched lists whose rows depend on the time, or whose order depends on the language. */
  async refresh(): Promise<void> {
    const isCurrentTime = (param: unknown) => is(param, Placeholder);
    const affected = [...this.watches].filter(
      ({ select }) => select.params.some(isCurrentTime) || select.sql.includes('collate names'),
    );
    if (!affected.length) return;
    await this.use((engine) => {
      for (const watch of affected) this.update(engine, watch);
    });
  }

  /** For personal data: what `work` deletes is also removed from the bytes of the file. */
  async forget(work: (transaction: Transaction) => void): Promise<void> {
    await this.transaction(work);
    await this.connection.clean?.();
  }

  /** Calls the listener when all rows are lost: the file was replaced, or the cache went on in memory. */
  onLoss(listener: () => void) {
    this.lossListeners.add(listener);
  }

  setInFront(inFront: boolean) {
    this.connection.setInFront?.(inFront);
  }

  private use<Result>(work: (engine: Engine) => Result): Promise<Result> {
    return this.connection.use((engine) => {
      if (engine !== this.lastEngine) this.prepareFile(engine);
      return work(engine);
    });
  }

  private prepareFile(engine: Engine) {
    const isNew = createTables(engine, this.tables);
    const [id] = engine.prepare('pragma application_id').texts([]);
    const isLost = this.lastFileId !== undefined && this.lastFileId !== id;
    if (isNew || isLost) this.notices?.send(this.tables.map((table) => schemaOf(table).name));
    this.lastEngine = engine;
    this.lastFileId = id;
    if (isLost) for (const listener of this.lossListeners) queueMicrotask(listener); // once this work is done
  }

  private watchesOf(tableNames: ReadonlySet<string>) {
    return [...this.watches].filter(({ select }) => [...tableNames].some((name) => select.tables.has(name)));
  }

  private updateWatches(engine: Engine, writtenTables: ReadonlySet<string>) {
    for (const watch of this.watchesOf(writtenTables)) this.update(engine, watch);
  }

  private update(engine: Engine, watch: Watch) {
    if (!this.watches.has(watch)) return;
    const rows = run(engine, watch.select);
    const change = changeSince(watch.lastRows, rows);
    if (!change) return;
    watch.lastRows = rows;
    watch.listener(`[${change.join()}]`, watch.select.shape);
  }
}

/** The new list, with the earlier index in place of each row that was there before. Undefined if nothing has changed. */
function changeSince(
  lastRows: readonly string[] | undefined,
  rows: readonly string[],
): (string | number)[] | undefined {
  if (!lastRows) return [...rows];
  const earlierIndexes = new Map<string, number>();
  for (let index = 0; index < lastRows.length; index++) {
    const row = lastRows[index] as string;
    if (row !== rows[index]) earlierIndexes.set(row, index);
  }
  if (!earlierIndexes.size && lastRows.length === rows.length) return undefined;
  return rows.map((row, index) => (row === lastRows[index] ? index : (earlierIndexes.get(row) ?? row)));
}

function rowsOf<R>(engine: Engine, select: Select<R>): R[] {
  return run(engine, select).map((row) => readRow(select.shape, JSON.parse(row) as RowArray) as R);
}

function transactionOn(engine: Engine, writtenTables: Set<string>): Transaction {
  return {
    put(table, row, forNew) {
      writtenTables.add(schemaOf(table).name);
      writerOf(table).write(engine, row as Values, forNew as Values);
    },
    check: (table, row, forNew) => writerOf(table).check(engine, row as Values, forNew as Values),
    delete(table, context, where) {
      writtenTables.add(schemaOf(table).name);
      const { text, params } = statementOf(sql`delete ${from(table, context, where)}`);
      engine.prepare(text).run(params as StoredValue[]);
    },
    clear(table, where) {
      writtenTables.add(schemaOf(table).name);
      const { text, params } = statementOf(sql`delete from ${table}${where && sql` where ${where}`}`);
      engine.prepare(text).run(params as StoredValue[]);
    },
    rows: (select) => rowsOf(engine, select),
  };
}

/** The bytes of a file with empty tables. Writing them is much faster than creating the tables in the file. */
export function emptyFile(sqlite3: Sqlite3Static, tables: readonly AnyTable[]): Uint8Array {
  const engine = memoryEngine(sqlite3);
  createTables(engine, tables);
  const content = engine.content();
  engine.close();
  return content;
}

/**
 * Creates the tables, unless the file has those of this version. A file of another version loses its rows, since the back end has them
 * all. A random `application_id` distinguishes the new file from any other.
 */
function createTables(engine: Engine, tables: readonly AnyTable[]): boolean {
  const [version] = engine.prepare('pragma user_version').texts([]);
  if (Number(version) === SCHEMA_VERSION) return false;
  allOrNothing(engine, () => {
    for (const table of tables) {
      engine.exec(`DROP TABLE IF EXISTS "${schemaOf(table).name}";`);
      engine.exec(createStatement(table) + indexStatement(table));
    }
    engine.exec(`PRAGMA application_id = ${Math.trunc(Math.random() * 2 ** 31)};`);
    engine.exec(`PRAGMA user_version = ${SCHEMA_VERSION};`);
  });
  return true;
}

function allOrNothing<Result>(engine: Engine, work: () => Result): Result {
  engine.prepare('begin immediate').run([]);
  try {
    const result = work();
    engine.prepare('commit').run([]);
    return result;
  } catch (error) {
    if (engine.isInTransaction()) engine.prepare('rollback').run([]); // SQLite itself ends it when the disk is full
    throw error;
  }
}
