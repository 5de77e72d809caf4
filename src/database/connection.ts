// Where the cache lives: one file that the tabs of a browser share, or memory where there is no file.
import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { createEngine, type Engine } from './engine';

export interface Connection {
  /** False if the cache is in memory, and ends with the page. */
  readonly persistent: boolean;
  /** Runs `work` with the database open in this tab. `work` is synchronous, so nothing else runs meanwhile. */
  use<Result>(work: (engine: Engine) => Result): Promise<Result>;
  /** Whether the tab is visible: only then does it keep the file open while it has nothing to do. */
  setInFront?(inFront: boolean): void;
  /** Removes what is left of deleted rows from the device's storage. */
  clean?(): Promise<void>;
}

export function openInMemory(sqlite3: Sqlite3Static): Connection {
  const engine = memoryEngine(sqlite3);
  return { persistent: false, use: async (work) => work(engine) };
}

export const memoryEngine = (sqlite3: Sqlite3Static): Engine => createEngine(sqlite3, new sqlite3.oo1.DB(':memory:'));
