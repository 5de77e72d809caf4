// Parts of queries that several reads use.
import { type SQL, type SQLWrapper, sql } from 'drizzle-orm';
import { toPlainLetters } from '../shared/names';

/** Whether a text contains what the user typed, regardless of accents and capitals. "%" and "_" aren't wildcards. */
export function contains(column: SQLWrapper, searchText: string): SQL {
  const isPlain = sql`length(${column}) = octet_length(${column})`; // most texts are ASCII, for which SQLite's own function is faster
  return sql`instr(iif(${isPlain}, lower(${column}), plain_letters(${column})), ${toPlainLetters(searchText.trim())}) > 0`;
}

/** Sorts names by the rules of the app's language. */
export const byName = (column: SQLWrapper): SQL => sql`${column} collate names`;

/** Whether a column with a list of texts contains `item`. */
export const listIncludes = (column: SQLWrapper, item: string | SQL): SQL =>
  sql`instr('|' || ${column} || '|', '|' || ${item} || '|') > 0`;
