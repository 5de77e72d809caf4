// Opens the cache of this browser: a file that its tabs share, or memory where a worker can't read and write files.

import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import wasmUrl from '@sqlite.org/sqlite-wasm/sqlite3.wasm?url';
import { openInMemory } from '../database/connection';
import { Database, emptyFile, type Notices, SCHEMA_VERSION } from '../database/database';
import { openSharedFile } from '../database/shared-file';
import { canOpenFiles, markInUse, removeUnused } from '../database/stored-file';
import { tables } from '../models/entities';
import { FILE_TIMEOUT_MS } from '../platform/fresh-files';
import { withRetries } from '../platform/with-retries';
import { importPart } from './import-part';

const NAME = 'fantasy_app_database';
/** Each version has a file of its own: two tabs may run different ones, until the older is closed or reloaded. */
const FILE = `${NAME}.${SCHEMA_VERSION}.sqlite`;
/** The first version had no number in its name. */
const isOlder = (fileName: string) =>
  fileName.startsWith(NAME) && (Number(fileName.split('.')[1]) || 0) < SCHEMA_VERSION;

type WasmInit = (options: {
  instantiateWasm: (imports: WebAssembly.Imports, done: (instance: WebAssembly.Instance) => void) => Promise<void>;
}) => Promise<Sqlite3Static>;

// The engine warns that it can't use a file system that needs special response headers. This app doesn't use that one.
Object.assign(globalThis, { sqlite3ApiConfig: { warn: () => {} } });

/** Compiles the engine while it loads, unless the host sends the wrong content type. */
async function compile(answer: Response): Promise<WebAssembly.Module> {
  const isTyped = answer.headers.get('content-type') === 'application/wasm';
  return isTyped ? WebAssembly.compileStreaming(answer) : WebAssembly.compile(await answer.arrayBuffer());
}

/** Aborts if no answer begins in time. */
function fetchEngine(cache: RequestCache): Promise<Response> {
  const attempt = new AbortController();
  const timer = setTimeout(() => attempt.abort(), FILE_TIMEOUT_MS);
  return fetch(wasmUrl, { cache, signal: attempt.signal }).finally(() => clearTimeout(timer));
}

/** Loads the engine and its script in parallel. */
async function loadSqlite(): Promise<Sqlite3Static> {
  const [engine, { default: init }] = await Promise.all([
    withRetries(async (tries) => compile(await fetchEngine(tries ? 'reload' : 'default'))),
    withRetries(() => importPart(() => import('@sqlite.org/sqlite-wasm'))),
  ]);
  return (init as unknown as WasmInit)({
    instantiateWasm: async (imports, done) => done(await WebAssembly.instantiate(engine, imports)),
  });
}

function noticesBetweenTabs(): Notices {
  const channel = new BroadcastChannel(`${FILE}:written`);
  return {
    send: (written) => channel.postMessage(written),
    onNotice: (listener) => {
      channel.onmessage = ({ data }) => listener(data as string[]);
    },
  };
}

export async function openCache(report: (error: unknown) => void): Promise<Database> {
  const sqlite = loadSqlite();
  if (!(await canOpenFiles(FILE))) return new Database(openInMemory(await sqlite), tables);
  markInUse(FILE);
  const file = openSharedFile(sqlite, FILE, (sqlite3) => emptyFile(sqlite3, tables), report);
  const database = new Database(file, tables, noticesBetweenTabs());
  const opened = database.open(); // starts early; if it fails, so does every use of the database
  opened.then(() => removeUnused(isOlder)).catch(() => undefined);
  return database;
}
