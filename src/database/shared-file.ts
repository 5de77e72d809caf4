// One SQLite file for all tabs of a browser, without special response headers. The tab whose worker holds the lock has the
// file open; another tab asks for it over a channel and gets it between two transactions, in about 30 ms. The lock of a
// closed or crashed tab frees itself. A file that fails is replaced, and where the new one does too, a tab goes on in memory.
import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { patientLock } from '../platform/patient-lock';
import { type Connection, memoryEngine } from './connection';
import { type Engine, isFileFault } from './engine';
import { removeFile, storedFile } from './stored-file';

const EMPTY_LOG_WHEN_IDLE_MS = 150;

/** `report` hears of each fault that the user doesn't notice. A new file begins with what `makeContent` gives. */
export function openSharedFile(
  loading: Promise<Sqlite3Static>,
  fileName: string,
  makeContent: (sqlite3: Sqlite3Static) => Uint8Array,
  report: (error: unknown) => void,
): Connection {
  const file = storedFile(fileName, makeContent);
  let sqlite3: Sqlite3Static;
  let engine: Engine | undefined;
  let opening: Promise<void> | undefined;
  let release: (() => void) | undefined;
  let isReplaced = false;
  let isInMemory = false;
  let wanted = false;
  let inFront = true;
  let emptying: ReturnType<typeof setTimeout> | undefined;
  let leaving: ReturnType<typeof setTimeout> | undefined;

  const lock = patientLock(fileName, () => {
    wanted = true;
    if (engine) settle();
  });

  async function open() {
    sqlite3 = await loading; // first, since others wait for who has the lock
    wanted = false;
    try {
      release = await lock.take();
      engine = await file.open(sqlite3);
    } catch (error) {
      if (isFileFault(error)) startAnew(error);
      else goOnInMemory(error);
    }
  }

  /** Where the file fails, the work is done again: on a new one, or in memory. */
  function run<Result>(work: (engine: Engine) => Result): Result {
    for (;;) {
      try {
        return work(engine as Engine);
      } catch (error) {
        if (isInMemory || !isFileFault(error)) throw error;
        startAnew(error);
      }
    }
  }

  function startAnew(reason: unknown) {
    if (isReplaced) return goOnInMemory(reason);
    isReplaced = true;
    report(new Error(`The cache failed and starts anew: ${reason}`));
    try {
      engine?.close();
      engine = file.replace(sqlite3);
    } catch (error) {
      goOnInMemory(error);
    }
  }

  function goOnInMemory(reason: unknown) {
    report(new Error(`The cache goes on in memory: ${reason}`));
    try {
      handOver();
    } catch (error) {
      report(error);
    }
    engine = memoryEngine(sqlite3);
    isInMemory = true;
  }

  function settle() {
    clearTimeout(emptying);
    if (isInMemory) return;
    // A tab in the background may be frozen at any time, and could then not answer one that wants the file.
    if (wanted || !inFront) {
      // All that waited for the file has its turn first: a screen asks many things at once, and each way back costs time.
      leaving ??= setTimeout(handOver);
      return;
    }
    emptying = setTimeout(() => run(emptyLog), EMPTY_LOG_WHEN_IDLE_MS);
  }

  function handOver() {
    clearTimeout(emptying);
    clearTimeout(leaving);
    leaving = undefined;
    try {
      engine?.close();
      file.close();
    } finally {
      engine = undefined;
      release?.();
      release = undefined;
    }
  }

  async function use<Result>(work: (engine: Engine) => Result) {
    while (!engine) {
      opening ??= open().finally(() => {
        opening = undefined;
      });
      await opening;
    }
    try {
      return run(work);
    } finally {
      settle();
    }
  }

  return {
    get persistent() {
      return !isInMemory;
    },
    use,
    setInFront(value) {
      inFront = value;
      // Safari freezes a page that is left with all that it holds, before any timer.
      if (engine && !value && !isInMemory) handOver();
      else if (engine) settle();
    },
    // What the file still holds can't be overwritten without room, so it goes as a whole.
    clean: () => (isInMemory ? removeFile(fileName, fileName).catch(report) : use(emptyLog)),
  };
}

const emptyLog = (engine: Engine) => engine.exec('pragma wal_checkpoint(truncate)');
