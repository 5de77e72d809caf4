// Runs the database's test cases in a worker, on the file that the tabs of this browser share.
import { openCache } from '../src/data/open-cache';
import { Database } from '../src/database/database';
import { cases } from '../src/database/database.cases';
import { tables } from '../src/models/entities';

const cache = await openCache(console.error);
// biome-ignore lint/complexity/useLiteralKeys: a private member can only be read so
const connection = cache['connection'];
await cache.open();
const wasPersistent = cache.isPersistent;
cache.setInFront(false);
await cache.open(); // as when a late answer is stored
await new Promise((done) => setTimeout(done));
const isFileReleased = !(await navigator.locks.query()).held?.some(({ mode }) => mode === 'exclusive');
cache.setInFront(true);

const results = [];
for (const { title, run } of cases) {
  await connection.use((engine) => engine.exec('pragma user_version = 0')); // the next case finds empty tables
  results.push({ title, gives: await run(new Database(connection, tables), connection).catch(String) });
}
self.postMessage({ wasPersistent, isFileReleased, isPersistent: cache.isPersistent, results });
