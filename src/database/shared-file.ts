// One SQLite file for all tabs of a browser, without special response headers. The tab whose worker holds the lock has the
// file open; another tab asks for it over a channel and gets it between two transactions, in about 30 ms. The lock of a
// closed or crashed tab frees itself.
import type { Sqlite3Static, Database as SqliteDatabase } from '@sqlite.org/sqlite-wasm';
import type { Connection } from './connection';
import { createEngine, type Engine } from './engine';

interface FilePool {
  OpfsSAHPoolDb: new (path: string) => SqliteDatabase;
  pauseVfs(): void;
  unpauseVfs(): Promise<void>;
  unlink(path: string): boolean;
}
type PoolInstaller = { installOpfsSAHPoolVfs(options: object): Promise<FilePool> };

interface SyncFile extends FileSystemFileHandle {
  createSyncAccessHandle(): Promise<{ close(): void }>;
}

const ASK_EVERY_MS = 100;
const HAND_OVER_WHEN_IDLE_MS = 250;
const EMPTY_LOG_WHEN_IDLE_MS = 150;
const pragmas = ['locking_mode=exclusive', 'journal_mode=wal', 'synchronous=normal', 'cache_size=-8000'];

const folderOf = (fileName: string) => `.${fileName}`;

/** True where this browser lets a worker read and write files while it waits for nothing. */
export async function canOpenFiles(fileName: string): Promise<boolean> {
  try {
    const root = await navigator.storage.getDirectory();
    const isOpenedBefore = root.getDirectoryHandle(folderOf(fileName)).then(
      () => true,
      () => false,
    );
    return (await isOpenedBefore) || (await canOpenNewFile(root));
  } catch {
    return false;
  }
}

async function canOpenNewFile(root: FileSystemDirectoryHandle) {
  const name = `probe-${crypto.randomUUID()}`;
  try {
    const file = (await root.getFileHandle(name, { create: true })) as SyncFile;
    (await file.createSyncAccessHandle()).close();
    return true;
  } finally {
    root.removeEntry(name).catch(() => undefined); // nobody needs to wait for it
  }
}

export function openSharedFile(loading: Promise<Sqlite3Static>, fileName: string): Connection {
  const folder = folderOf(fileName);
  const path = `/${fileName}`;
  const channel = new BroadcastChannel(`${fileName}:wanted`);
  let pool: FilePool | undefined;
  let engine: Engine | undefined;
  let opening: Promise<void> | undefined;
  let release = () => {};
  let wanted = false;
  let inFront = true;
  let timers: ReturnType<typeof setTimeout>[] = [];
  let leaving: ReturnType<typeof setTimeout> | undefined;

  channel.onmessage = () => {
    wanted = true;
    if (engine) settle();
  };

  async function open() {
    wanted = false;
    await takeLock();
    try {
      const [sqlite3] = await Promise.all([loading, handlesAreFree(folder)]);
      if (pool) await pool.unpauseVfs();
      else {
        const options = { name: fileName, directory: folder, initialCapacity: 4 };
        pool = await (sqlite3 as unknown as PoolInstaller).installOpfsSAHPoolVfs(options);
      }
      engine = openEngine(sqlite3, pool);
    } catch (error) {
      handOver();
      throw error;
    }
  }

  function openEngine(sqlite3: Sqlite3Static, { OpfsSAHPoolDb, unlink }: FilePool) {
    const attempt = () => {
      const opened = createEngine(sqlite3, new OpfsSAHPoolDb(path));
      try {
        for (const pragma of pragmas) opened.exec(`pragma ${pragma}`);
        return opened;
      } catch (error) {
        opened.close();
        throw error;
      }
    };
    try {
      return attempt();
    } catch {
      unlink(path); // the file is damaged; it is only a cache, so a new one takes its place
      return attempt();
    }
  }

  function takeLock() {
    const asking = setInterval(() => channel.postMessage('wanted'), ASK_EVERY_MS);
    channel.postMessage('wanted');
    return new Promise<void>((granted, failed) => {
      const hold = () =>
        new Promise<void>((done) => {
          release = done;
          granted();
        });
      navigator.locks.request(fileName, hold).catch(failed);
    }).finally(() => clearInterval(asking));
  }

  function settle() {
    timers.forEach(clearTimeout);
    timers = [];
    if (wanted) {
      // All that waited for the file has its turn first: a screen asks many things at once, and each way back costs time.
      leaving ??= setTimeout(handOver);
      return;
    }
    timers.push(setTimeout(() => engine?.exec('pragma wal_checkpoint(truncate)'), EMPTY_LOG_WHEN_IDLE_MS));
    // A tab in the background may be frozen at any time, and could then not answer one that wants the file.
    if (!inFront) timers.push(setTimeout(handOver, HAND_OVER_WHEN_IDLE_MS));
  }

  function handOver() {
    timers.forEach(clearTimeout);
    clearTimeout(leaving);
    leaving = undefined;
    try {
      engine?.close();
      pool?.pauseVfs();
    } finally {
      engine = undefined;
      release();
    }
  }

  return {
    persistent: true,
    setInFront(value) {
      inFront = value;
      if (engine) settle();
    },
    async use(work) {
      while (!engine) {
        opening ??= open().finally(() => {
          opening = undefined;
        });
        await opening;
      }
      try {
        return work(engine);
      } finally {
        settle();
      }
    },
  };
}

/** A crashed tab frees its lock a moment before its files, and a pool that fails to start deletes them all: so wait first. */
async function handlesAreFree(folder: string) {
  const root = await navigator.storage.getDirectory();
  const files = await root
    .getDirectoryHandle(folder)
    .then((found) => found.getDirectoryHandle('.opaque'))
    .catch(() => undefined);
  const checks: Promise<void>[] = [];
  if (files) for await (const file of files.values()) checks.push(isFree(file as SyncFile));
  await Promise.all(checks);
}

async function isFree(file: SyncFile, tries = 100): Promise<void> {
  try {
    (await file.createSyncAccessHandle()).close();
  } catch (error) {
    if (!tries) throw error;
    await new Promise((done) => setTimeout(done, 20));
    await isFree(file, tries - 1);
  }
}
