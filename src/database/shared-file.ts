// One SQLite file for all tabs of a browser, without special response headers. The tab whose worker holds the lock has the
// file open; another tab requests it over a channel and gets it between two transactions, in about 30 ms. The lock of a
// closed or crashed tab frees itself. A file that fails is replaced. If the new one fails, too, the tab goes on in memory.
import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { createTabLock } from '../platform/tab-lock';
import { type Connection, memoryEngine } from './connection';
import { type Engine, isFileFault } from './engine';
import { removeFile, storedFile } from './stored-file';

/** After this time without work, the write-ahead log is written into the file and emptied. */
const TRUNCATE_DELAY_MS = 150;

/** `report` gets the errors that the user doesn't notice, `makeContent` returns the bytes of a new file. */
export function openSharedFile(
  sqliteLoading: Promise<Sqlite3Static>,
  fileName: string,
  makeContent: (sqlite3: Sqlite3Static) => Uint8Array,
  report: (error: unknown) => void,
): Connection {
  const file = storedFile(fileName, makeContent);
  let sqlite3: Sqlite3Static;
  let engine: Engine | undefined;
  let opening: Promise<void> | undefined;
  let releaseLock: (() => void) | undefined;
  let isReplaced = false;
  let isInMemory = false;
  let isFileRequested = false;
  let inFront = true;
  let truncateTimer: ReturnType<typeof setTimeout> | undefined;
  let releaseTimer: ReturnType<typeof setTimeout> | undefined;

  const lock = createTabLock(fileName, () => {
    isFileRequested = true;
    if (engine) releaseOrKeepFile();
  });

  async function open() {
    sqlite3 = await sqliteLoading; // before taking the lock, for which other tabs may wait
    isFileRequested = false;
    try {
      releaseLock = await lock.take();
      engine = await file.open(sqlite3);
    } catch (error) {
      if (isFileFault(error)) replaceFile(error);
      else switchToMemory(error);
    }
  }

  /** If the file fails, runs `work` again, on a new file or in memory. */
  function run<Result>(work: (engine: Engine) => Result): Result {
    for (;;) {
      try {
        return work(engine as Engine);
      } catch (error) {
        if (isInMemory || !isFileFault(error)) throw error;
        replaceFile(error);
      }
    }
  }

  function replaceFile(reason: unknown) {
    if (isReplaced) return switchToMemory(reason);
    isReplaced = true;
    report(new Error(`The cache failed and starts anew: ${reason}`));
    try {
      engine?.close();
      engine = file.replace(sqlite3);
    } catch (error) {
      switchToMemory(error);
    }
  }

  function switchToMemory(reason: unknown) {
    report(new Error(`The cache goes on in memory: ${reason}`));
    try {
      releaseFile();
    } catch (error) {
      report(error);
    }
    engine = memoryEngine(sqlite3);
    isInMemory = true;
  }

  function releaseOrKeepFile() {
    clearTimeout(truncateTimer);
    if (isInMemory) return;
    // A hidden tab may be frozen at any time, and then can't answer another one that requests the file.
    if (isFileRequested || !inFront) {
      // The timer fires after all work that is waiting: a screen starts many reads at once, and getting the file back takes time.
      releaseTimer ??= setTimeout(releaseFile);
      return;
    }
    truncateTimer = setTimeout(() => run(truncateLog), TRUNCATE_DELAY_MS);
  }

  function releaseFile() {
    clearTimeout(truncateTimer);
    clearTimeout(releaseTimer);
    releaseTimer = undefined;
    try {
      engine?.close();
      file.close();
    } finally {
      engine = undefined;
      releaseLock?.();
      releaseLock = undefined;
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
      releaseOrKeepFile();
    }
  }

  return {
    get persistent() {
      return !isInMemory;
    },
    use,
    setInFront(value) {
      inFront = value;
      // The file is released at once: Safari may freeze a hidden page before a timer fires, and the page would keep its lock.
      if (engine && !value && !isInMemory) releaseFile();
      else if (engine) releaseOrKeepFile();
    },
    // After a switch to memory, the old file is deleted as a whole: with a full disk, its rows can't be overwritten.
    clean: () => (isInMemory ? removeFile(fileName, fileName).catch(report) : use(truncateLog)),
  };
}

const truncateLog = (engine: Engine) => engine.exec('pragma wal_checkpoint(truncate)');
