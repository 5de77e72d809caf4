// A SQLite file in the browser's own file system, which a worker can read and write without waiting. Only the tab that has
// the file's lock may open or replace it: the pool of files serves one tab at a time, and deletes itself when it fails.
import type { Sqlite3Static, Database as SqliteDatabase } from '@sqlite.org/sqlite-wasm';
import { createEngine, type Engine } from './engine';

interface StoredFile {
  open(sqlite3: Sqlite3Static): Promise<Engine>;
  /** Replaces a file that isn't open by an empty one: it is only a cache. */
  replace(sqlite3: Sqlite3Static): Engine;
  /** Lets another tab open the file. */
  close(): void;
}

interface FilePool {
  OpfsSAHPoolDb: new (path: string) => SqliteDatabase;
  pauseVfs(): void;
  unpauseVfs(): Promise<void>;
  getFileNames(): string[];
  importDb(path: string, content: Uint8Array): number;
  unlink(path: string): boolean;
}
type PoolInstaller = { installOpfsSAHPoolVfs(options: object): Promise<FilePool> };

interface SyncFile extends FileSystemFileHandle {
  createSyncAccessHandle(): Promise<{ close(): void }>;
}

/** `secure_delete` overwrites deleted rows, so that they can't be read from the device's storage. */
const pragmas = [
  'locking_mode=exclusive',
  'journal_mode=wal',
  'synchronous=normal',
  'cache_size=-8000',
  'secure_delete=on',
];

const folderOf = (fileName: string) => `.${fileName}`;

/** `makeContent` returns the bytes of a new file. */
export function storedFile(fileName: string, makeContent: (sqlite3: Sqlite3Static) => Uint8Array): StoredFile {
  const folder = folderOf(fileName);
  const path = `/${fileName}`;
  let pool: FilePool | undefined;

  const start = (sqlite3: Sqlite3Static, filePool: FilePool) => {
    if (!filePool.getFileNames().includes(path)) filePool.importDb(path, makeContent(sqlite3));
    const engine = createEngine(sqlite3, new filePool.OpfsSAHPoolDb(path));
    try {
      for (const pragma of pragmas) engine.exec(`pragma ${pragma}`);
      return engine;
    } catch (error) {
      engine.close();
      throw error;
    }
  };

  return {
    async open(sqlite3) {
      await waitForFreeHandles(folder);
      if (pool) await pool.unpauseVfs();
      else {
        const options = { name: fileName, directory: folder, initialCapacity: 4 };
        pool = await (sqlite3 as unknown as PoolInstaller).installOpfsSAHPoolVfs(options);
      }
      return start(sqlite3, pool);
    },
    replace(sqlite3) {
      if (!pool) throw new Error('There is no file to replace');
      for (const file of [path, `${path}-wal`]) pool.unlink(file);
      return start(sqlite3, pool);
    },
    close: () => pool?.pauseVfs(),
  };
}

/** Keeps other versions of the app from deleting the file as long as this tab is open. */
export const markInUse = (fileName: string) =>
  void navigator.locks.request(usageLock(fileName), { mode: 'shared' }, () => new Promise(() => {}));

const usageLock = (fileName: string) => `${fileName}:kept`;

/** Removes the old files that no tab uses any more. */
export async function removeUnused(isOld: (fileName: string) => boolean) {
  const root = await navigator.storage.getDirectory();
  for await (const folder of root.keys()) {
    const fileName = folder.slice(1);
    if (isOld(fileName)) await removeFile(fileName, usageLock(fileName));
  }
}

/** Does nothing while a tab holds the lock. */
export const removeFile = (fileName: string, lockName: string): Promise<void> =>
  navigator.locks.request(lockName, { ifAvailable: true }, async (lock) => {
    const root = await navigator.storage.getDirectory();
    if (lock) await root.removeEntry(folderOf(fileName), { recursive: true });
  });

/** A browser whose storage is broken may never answer. */
const STORAGE_TIMEOUT_MS = 4000;

/** Whether this browser lets a worker read and write files synchronously. */
export const canOpenFiles = (fileName: string): Promise<boolean> =>
  Promise.race([tryFiles(fileName), new Promise<false>((done) => setTimeout(done, STORAGE_TIMEOUT_MS, false))]);

async function tryFiles(fileName: string): Promise<boolean> {
  if (!('locks' in navigator)) return false; // without locks, two tabs could open one file at once
  try {
    const root = await navigator.storage.getDirectory();
    const folderExists = root.getDirectoryHandle(folderOf(fileName)).then(
      () => true,
      () => false,
    );
    return (await folderExists) || (await canOpenNewFile(root));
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
    root.removeEntry(name).catch(() => undefined);
  }
}

/** A crashed tab frees its lock a moment before its files, and a pool that fails to start deletes them all: so wait first. */
async function waitForFreeHandles(folder: string) {
  const root = await navigator.storage.getDirectory();
  const files = await root
    .getDirectoryHandle(folder)
    .then((handle) => handle.getDirectoryHandle('.opaque')) // where the pool keeps its files
    .catch(() => undefined);
  const checks: Promise<void>[] = [];
  if (files) for await (const file of files.values()) checks.push(waitUntilFree(file as SyncFile));
  await Promise.all(checks);
}

async function waitUntilFree(file: SyncFile, triesLeft = 100): Promise<void> {
  try {
    (await file.createSyncAccessHandle()).close();
  } catch (error) {
    if (!triesLeft) throw error;
    await new Promise((done) => setTimeout(done, 20));
    await waitUntilFree(file, triesLeft - 1);
  }
}
