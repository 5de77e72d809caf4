// Conditions that several reads ask for.
import { type SQL, type SQLWrapper, sql } from 'drizzle-orm';

/** Whether a text holds what somebody typed, in capitals or not; "%" and "_" are letters like any other. */
export const contains = (column: SQLWrapper, typed: string): SQL =>
  sql`instr(lower(${column}), lower(${typed.trim()})) > 0`;

/** Whether a column that holds a list of texts has one of them. */
export const lists = (column: SQLWrapper, item: string | SQL): SQL =>
  sql`instr('|' || ${column} || '|', '|' || ${item} || '|') > 0`;
