// How the cache compares names: SQLite itself only handles English letters.
import type { Sqlite3Static, Database as SqliteDatabase } from '@sqlite.org/sqlite-wasm';
import { toPlainLetters } from '../shared/names';

/** Sorts "Team 2" before "Team 10". */
const createCollator = (language?: string) => new Intl.Collator(language, { numeric: true });

let collator = createCollator(); // the device's language, until the app sets another one

export function setSortLanguage(language: string) {
  collator = createCollator(language);
}

/** Adds "collate names" and "plain_letters(…)" to SQL. `textAt` reads a text from SQLite's memory, by its address and length. */
export function addNameFunctions(
  sqlite3: Sqlite3Static,
  db: SqliteDatabase,
  textAt: (at: number, length: number) => string,
) {
  const { capi } = sqlite3;
  const compare = (_: number, length: number, at: number, otherLength: number, otherAt: number) =>
    collator.compare(textAt(at, length), textAt(otherAt, otherLength));
  capi.sqlite3_create_collation_v2(db, 'names', capi.SQLITE_UTF8, 0, compare, 0);
  db.createFunction({
    name: 'plain_letters',
    arity: 1,
    deterministic: true,
    xFunc: (_, text) => (typeof text === 'string' ? toPlainLetters(text) : null),
  });
}
