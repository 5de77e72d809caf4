// Writes rows of any declared table: a row is checked, converted, and updates only the columns that it was given.
import { conversions, type StoredValue } from '../shared/values';
import type { Engine } from './engine';
import { type AnyTable, type ColumnFacts, factsOf } from './table';

type Values = Record<string, unknown>;
type Faults = Record<string, string>;

/** A row that may not be written, with a message for each field at fault. It tells which row it is, and no other value. */
export class InvalidRowError extends Error {
  override name = 'InvalidRowError';
  readonly faults: Faults;
  constructor(table: AnyTable, row: Values, faults: Faults) {
    const { name, key } = factsOf(table);
    const which = key.map((field) => `${field}: ${row[field]}`).join(', ');
    const lines = Object.entries(faults).map(([field, message]) => `• ${field}: ${message}\n`);
    super(`Sorry, ${name}(${which}) cannot be used for that because: \n${lines.join('')}`);
    this.faults = faults;
  }
}

function faultOf(column: ColumnFacts, value: unknown): string | undefined {
  if (value === null) {
    return column.nullable
      ? undefined
      : "This column is not nullable and doesn't have a default value. Null fields thus can't be inserted.";
  }
  if (typeof value !== 'string') return undefined;
  if (column.min !== undefined && value.length < column.min) return `Must at least be ${column.min} characters long.`;
  if (column.max !== undefined && value.length > column.max) return `Must at most be ${column.max} characters long.`;
  return undefined;
}

const isRequired = (column: ColumnFacts) => !column.nullable && column.default === undefined;
const isConverted = (column: ColumnFacts) => column.type === 'TEXT' && column.kind !== undefined;

/** All that is wrong with a row, by field, in the order of the columns. Lists and maps are looked at when all else is right. */
function checkRow(table: AnyTable, row: Values, isNew: boolean): Faults {
  const { columns } = factsOf(table);
  const among = (some: ColumnFacts[]): Faults =>
    Object.fromEntries(
      some.flatMap((column) => {
        const value = row[column.field];
        const isMissing = value === undefined && isNew && isRequired(column);
        const fault = isMissing ? "This value was required, but isn't present" : faultOf(column, value);
        return fault ? [[column.field, fault]] : [];
      }),
    );
  const faults = among(columns.filter((column) => !isConverted(column)));
  return Object.keys(faults).length ? faults : among(columns.filter(isConverted));
}

/** The statements of one table, one for each set of columns that its rows bring. */
class TableWriter {
  private readonly statements = new Map<number, { sql: string; complete: boolean }>();
  private readonly table: AnyTable;
  /** The condition that finds a row by its key. */
  private readonly isRow: string;
  constructor(table: AnyTable) {
    this.table = table;
    const { columns, key } = factsOf(table);
    const nameOf = (field: string) => columns.find((column) => column.field === field)?.name;
    this.isRow = key.map((field) => `"${nameOf(field)}" = ?`).join(' and ');
  }

  write(engine: Engine, row: Values) {
    const { columns, key } = factsOf(this.table);
    const values: StoredValue[] = [];
    let given = 0;
    for (let i = 0, bit = 1; i < columns.length; i++, bit *= 2) {
      const column = columns[i] as ColumnFacts;
      const value = row[column.field];
      if (value === undefined) continue;
      if (faultOf(column, value)) this.refuse(engine, row);
      given += bit;
      values.push(
        value === null || !column.kind ? (value as StoredValue) : conversions[column.kind].write(value as never),
      );
    }
    if (!given) this.refuse(engine, row);
    const { sql, complete } = this.statementFor(given, row);
    const statement = engine.prepare(sql);
    if (complete) return void statement.run(values);
    if (!statement.run([...values, ...keyOf(key, row)])) this.refuse(engine, row);
  }

  private statementFor(given: number, row: Values) {
    let found = this.statements.get(given);
    if (!found) {
      found = this.build(row);
      this.statements.set(given, found);
    }
    return found;
  }

  private build(row: Values) {
    const { name, columns, key } = factsOf(this.table);
    const given = columns.filter((column) => row[column.field] !== undefined);
    const names = given.map((column) => `"${column.name}"`);
    const keyNames = columns.filter((column) => key.includes(column.field)).map((column) => `"${column.name}"`);
    const complete = columns.every((column) => !isRequired(column) || given.includes(column));
    if (!complete) {
      const sets = names.map((n) => `${n} = ?`).join(', ');
      return { complete, sql: `update "${name}" set ${sets} where ${this.isRow}` };
    }
    const changed = names.filter((n) => !keyNames.includes(n)).map((n) => `${n} = excluded.${n}`);
    const update = changed.length ? `do update set ${changed.join(', ')}` : 'do nothing';
    const places = names.map(() => '?').join(', ');
    return {
      complete,
      sql: `insert into "${name}" (${names.join(', ')}) values (${places}) on conflict (${keyNames.join(', ')}) ${update}`,
    };
  }

  /** What a partial row leaves out is no fault when the cache has it. */
  private refuse(engine: Engine, row: Values): never {
    const { name, key } = factsOf(this.table);
    const stored = engine.prepare(`select 1 from "${name}" where ${this.isRow}`).texts(keyOf(key, row));
    throw new InvalidRowError(this.table, row, checkRow(this.table, row, !stored.length));
  }
}

/** A key that lacks a part finds no row. */
const keyOf = (key: readonly string[], row: Values) => key.map((field) => (row[field] ?? null) as StoredValue);

const writers = new WeakMap<AnyTable, TableWriter>();

export function writeRow(engine: Engine, table: AnyTable, row: Values) {
  let writer = writers.get(table);
  if (!writer) {
    writer = new TableWriter(table);
    writers.set(table, writer);
  }
  writer.write(engine, row);
}
