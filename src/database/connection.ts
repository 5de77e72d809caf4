// Where the cache lives: one file that the tabs of a browser share, or memory where there is no file.
import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { createEngine, type Engine } from './engine';

export interface Connection {
  /** False where nothing outlives the page. */
  readonly persistent: boolean;
  /** Runs `work` with the database open in this tab. It can't wait for anything, so nothing else runs meanwhile. */
  use<Result>(work: (engine: Engine) => Result): Promise<Result>;
  /** Says whether the user sees this tab: only then it keeps the file while it does nothing. */
  setInFront?(inFront: boolean): void;
  /** Leaves nothing to read on the phone of what was deleted. */
  clean?(): Promise<void>;
}

export function openInMemory(sqlite3: Sqlite3Static): Connection {
  const engine = memoryEngine(sqlite3);
  return { persistent: false, use: async (work) => work(engine) };
}

export const memoryEngine = (sqlite3: Sqlite3Static): Engine => createEngine(sqlite3, new sqlite3.oo1.DB(':memory:'));
