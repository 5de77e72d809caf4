// Conditions that several reads ask for.
import { type SQL, type SQLWrapper, sql } from 'drizzle-orm';
import { toPlainLetters } from '../shared/names';

/** Whether a text holds what somebody typed, whatever the accents and capitals; "%" and "_" are letters like any other. */
export function contains(column: SQLWrapper, typed: string): SQL {
  const isPlain = sql`length(${column}) = octet_length(${column})`; // most texts are, and SQLite itself is quicker
  return sql`instr(iif(${isPlain}, lower(${column}), plain_letters(${column})), ${toPlainLetters(typed.trim())}) > 0`;
}

/** To sort by a name as people do who speak the app's language. */
export const byName = (column: SQLWrapper): SQL => sql`${column} collate names`;

/** Whether a column that holds a list of texts has one of them. */
export const listIncludes = (column: SQLWrapper, item: string | SQL): SQL =>
  sql`instr('|' || ${column} || '|', '|' || ${item} || '|') > 0`;
