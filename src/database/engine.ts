// SQLite's C functions called without the checked wrappers of its JavaScript API: about five times as fast for writes.
import type { Sqlite3Static, Database as SqliteDatabase } from '@sqlite.org/sqlite-wasm';
import type { StoredValue } from '../shared/values';
import { addNameFunctions } from './names';

interface Statement {
  /** Returns the number of rows that were changed. */
  run(values: readonly StoredValue[]): number;
  /** The first column of every row, as text. */
  texts(values: readonly StoredValue[]): string[];
}

export interface Engine {
  /** A statement is prepared once and kept as long as the engine. */
  prepare(sql: string): Statement;
  exec(sql: string): void;
  isInTransaction(): boolean;
  /** The bytes of a file with the whole database. */
  content(): Uint8Array;
  close(): void;
}

/** Whether an error comes from the file itself, not from the statement. */
export const isFileFault = (error: unknown) =>
  fileFaults.includes(((error as { resultCode?: number }).resultCode ?? 0) & 0xff);

/** SQLite's "read only", "input or output failed", "corrupt", "full", "can't open" and "not a database". */
const fileFaults = [8, 10, 11, 13, 14, 26];

/**
 * After a crash, every call of the engine fails. So the error is also thrown outside of any promise: this ends the worker, and the page
 * starts another one.
 */
function endWorkerOnCrash<Result>(work: () => Result): Result {
  try {
    return work();
  } catch (error) {
    if (error instanceof WebAssembly.RuntimeError)
      setTimeout(() => {
        throw error;
      });
    throw error;
  }
}

const ROW = 100;
const DONE = 101;
const encoder = new TextEncoder();
const decoder = new TextDecoder();

type Exports = Record<string, (...values: number[]) => number>;

export function createEngine(sqlite3: Sqlite3Static, db: SqliteDatabase): Engine {
  const wasm = sqlite3.wasm as unknown as {
    exports: Exports;
    heap8u(): Uint8Array;
    alloc(size: number): number;
    realloc(address: number, size: number): number;
    dealloc(address: number): void;
  };
  const c = wasm.exports as Record<
    | 'sqlite3_bind_int'
    | 'sqlite3_bind_double'
    | 'sqlite3_bind_null'
    | 'sqlite3_bind_text'
    | 'sqlite3_step'
    | 'sqlite3_reset'
    | 'sqlite3_changes'
    | 'sqlite3_get_autocommit'
    | 'sqlite3_column_text'
    | 'sqlite3_column_bytes',
    (...values: number[]) => number
  >;
  const dbPointer = Number(db.pointer);
  const statements = new Map<string, Statement & { finalize(): void }>();

  // The heap's array is emptied when the memory grows.
  let heap = wasm.heap8u();
  const bytes = () => {
    if (!heap.length) heap = wasm.heap8u();
    return heap;
  };

  const textAt = (at: number, length: number) => decoder.decode(bytes().subarray(at, at + length));
  addNameFunctions(sqlite3, db, textAt);

  // The texts of one row lie side by side in this buffer until the next bind.
  let bufferSize = 1 << 16;
  let buffer = wasm.alloc(bufferSize);
  const reserve = (length: number) => {
    const size = 2 ** Math.ceil(Math.log2(length));
    buffer = wasm.realloc(buffer, size); // frees the old one: statements are done with their texts before the next bind
    bufferSize = size;
  };

  function bind(statement: number, values: readonly StoredValue[]) {
    let neededSize = 0;
    for (const value of values) if (typeof value === 'string') neededSize += value.length * 3;
    if (neededSize > bufferSize) reserve(neededSize);
    let at = buffer;
    for (let i = 0; i < values.length; i++) {
      const value = values[i] as StoredValue;
      if (value === null) c.sqlite3_bind_null(statement, i + 1);
      else if (typeof value === 'number') {
        if ((value | 0) === value) c.sqlite3_bind_int(statement, i + 1, value);
        else c.sqlite3_bind_double(statement, i + 1, value);
      } else {
        const length = writeText(value, at);
        c.sqlite3_bind_text(statement, i + 1, at, length, 0);
        at += length;
      }
    }
  }

  /** Short plain texts are copied by hand, which is quicker than the encoder. */
  function writeText(text: string, at: number) {
    const target = bytes();
    let length = 0;
    if (text.length < 40) {
      for (let code = 0; length < text.length; length++) {
        code = text.charCodeAt(length);
        if (code > 127) break;
        target[at + length] = code;
      }
      if (length === text.length) return length;
    }
    return encoder.encodeInto(text, target.subarray(at, buffer + bufferSize)).written;
  }

  function prepare(sql: string) {
    const prepared = db.prepare(sql);
    const pointer = Number(prepared.pointer);
    const finish = (result: number) => {
      const message = result === DONE || result === ROW ? '' : sqlite3.capi.sqlite3_errmsg(db);
      c.sqlite3_reset(pointer);
      if (message) throw Object.assign(new Error(message), { resultCode: result });
    };
    return {
      run: (values: readonly StoredValue[]) =>
        endWorkerOnCrash(() => {
          bind(pointer, values);
          finish(c.sqlite3_step(pointer));
          return c.sqlite3_changes(dbPointer);
        }),
      texts: (values: readonly StoredValue[]) =>
        endWorkerOnCrash(() => {
          bind(pointer, values);
          const texts: string[] = [];
          let result = c.sqlite3_step(pointer);
          for (; result === ROW; result = c.sqlite3_step(pointer)) {
            const at = c.sqlite3_column_text(pointer, 0);
            texts.push(textAt(at, c.sqlite3_column_bytes(pointer, 0)));
          }
          finish(result);
          return texts;
        }),
      finalize: () => void prepared.finalize(),
    };
  }

  return {
    prepare(sql) {
      let statement = statements.get(sql);
      if (!statement) {
        statement = prepare(sql);
        statements.set(sql, statement);
      }
      return statement;
    },
    exec: (sql) => void db.exec(sql),
    isInTransaction: () => !c.sqlite3_get_autocommit(dbPointer),
    content: () => sqlite3.capi.sqlite3_js_db_export(db),
    close() {
      if (!db.isOpen()) return; // its memory may belong to another engine by now
      for (const statement of statements.values()) statement.finalize();
      statements.clear();
      db.close();
      wasm.dealloc(buffer); // hidden tabs open the file anew for each piece of work, so a leak would add up
    },
  };
}
