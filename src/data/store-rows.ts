// Writes the rows that readers have made of a reply, of either back end.
import { and, type SQL, sql } from 'drizzle-orm';
import type { Transaction } from '../database/database';
import type { SeasonContext } from '../database/scope';
import { type AnyTable, schemaOf } from '../database/table';
import type { OnMalformedItem, ReadContext, RowWrite, Write } from '../models/reader';
import { now } from '../shared/clock';
import type { SeasonScope } from './remote';
import type { Services } from './services';

/** Between the parts of a key, which are compared as one text. */
const SEPARATOR = '\u001f';

const keyOf = (table: AnyTable, row: object) =>
  schemaOf(table)
    .key.map((field) => (row as Record<string, unknown>)[field])
    .join(SEPARATOR);

/** The condition for all rows but the written ones. */
const isOther = (table: AnyTable, written: readonly string[]): SQL => {
  const parts = schemaOf(table).key.map((field) => sql`${table[field]}`);
  return sql`${sql.join(parts, sql` || ${SEPARATOR} || `)} not in (select value from json_each(${JSON.stringify(written)}))`;
};

/** Writes the rows. Each `Replacement` then deletes those that the reply no longer has. */
export function storeRows(write: Transaction, writes: readonly Write[], context: SeasonContext) {
  const rows = writes.filter((one): one is RowWrite => 'row' in one);
  for (const { table, row, forNew } of rows) write.put(table, row, forNew);
  for (const replacement of writes) {
    if ('row' in replacement) continue;
    const written = rows.filter(({ table }) => table === replacement.table).map(({ table, row }) => keyOf(table, row));
    write.delete(
      replacement.table,
      { ...context, ...replacement },
      and(replacement.where, isOther(replacement.table, written)),
    );
  }
}

/** Everything that readers ask for besides the items of a reply. */
export const readContext = (
  services: Services,
  write: Transaction,
  onMalformedItem: OnMalformedItem,
  { scope, options = {}, parent }: { scope?: SeasonScope; options?: ReadContext['options']; parent: object },
): ReadContext => ({
  competitionUuid: scope?.competitionUuid ?? '',
  seasonUuid: scope?.seasonUuid ?? '',
  userId: services.user().userId,
  now: new Date(now()),
  parent: parent as ReadContext['parent'],
  index: 0,
  options,
  rows: write.rows,
  decrypt: services.decrypt,
  check: ({ table, row, forNew }) => write.check(table, row, forNew),
  onMalformedItem,
});
