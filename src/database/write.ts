// Writes rows of any declared table: a row is checked, converted, and updates only the columns that it was given.
import type { StoredValue } from '../shared/values';
import { conversions } from '../shared/values';
import type { Engine, Statement } from './engine';
import { type AnyTable, type ColumnFacts, factsOf } from './table';

type Values = Record<string, unknown>;

export type WriteFaults = Record<string, string>;

/** A row that may not be written, with a message for each field at fault. It never holds the row's values. */
export class InvalidRowError extends Error {
  override name = 'InvalidRowError';
  readonly faults: WriteFaults;
  constructor(tableName: string, faults: WriteFaults) {
    const lines = Object.entries(faults).map(([field, message]) => `• ${field}: ${message}\n`);
    super(`Sorry, a row of ${tableName} cannot be used for that because: \n${lines.join('')}`);
    this.faults = faults;
  }
}

export function faultOf(column: ColumnFacts, value: unknown): string | undefined {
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

const isConverted = (column: ColumnFacts) => column.type === 'TEXT' && column.kind !== undefined;
const isRequired = (column: ColumnFacts) => !column.nullable && column.default === undefined;

/** All that is wrong with a row, by field, in the order of the columns. */
export function checkRow(table: AnyTable, row: Values, inserting: boolean): WriteFaults {
  const faults: WriteFaults = {};
  for (const column of factsOf(table).columns) {
    if (isConverted(column)) continue;
    const value = row[column.field];
    const fault =
      value !== undefined
        ? faultOf(column, value)
        : inserting && isRequired(column) && "This value was required, but isn't present";
    if (fault) faults[column.field] = fault;
  }
  return faults;
}

/** The statements of one table, one for each set of columns that its rows bring. */
class TableWriter {
  private readonly statements = new Map<number, { sql: string; complete: boolean }>();
  private readonly table: AnyTable;
  constructor(table: AnyTable) {
    this.table = table;
  }

  write(engine: Engine, row: Values) {
    const { columns, key, name } = factsOf(this.table);
    const values: StoredValue[] = [];
    let given = 0;
    for (let i = 0, bit = 1; i < columns.length; i++, bit *= 2) {
      const column = columns[i] as ColumnFacts;
      const value = row[column.field];
      if (value === undefined) continue;
      if (!isConverted(column) && faultOf(column, value))
        throw new InvalidRowError(name, checkRow(this.table, row, true));
      given += bit;
      values.push(
        value === null || !column.kind ? (value as StoredValue) : conversions[column.kind].write(value as never),
      );
    }
    const { sql, complete } = this.statementFor(given, row);
    const statement = engine.prepare(sql);
    if (complete) return void statement.run(values);
    for (const field of key) values.push(row[field] as StoredValue);
    if (!statement.run(values)) this.refuse(row);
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
      const keyTests = key.map((field) => `"${columns.find((column) => column.field === field)?.name}" = ?`);
      return {
        complete,
        sql: `update "${name}" set ${names.map((n) => `${n} = ?`).join(', ')} where ${keyTests.join(' and ')}`,
      };
    }
    const changed = names.filter((n) => !keyNames.includes(n)).map((n) => `${n} = excluded.${n}`);
    const update = changed.length ? `do update set ${changed.join(', ')}` : 'do nothing';
    const places = names.map(() => '?').join(', ');
    return {
      complete,
      sql: `insert into "${name}" (${names.join(', ')}) values (${places}) on conflict (${keyNames.join(', ')}) ${update}`,
    };
  }

  /** A partial row can update a stored one, but there is none. */
  private refuse(row: Values): never {
    const { name, columns } = factsOf(this.table);
    const missing = columns.filter((column) => isRequired(column) && row[column.field] === undefined);
    const faults = missing.map((column) => [column.field, "This value was required, but isn't present"]);
    throw new InvalidRowError(name, Object.fromEntries(faults));
  }
}

const writers = new WeakMap<AnyTable, TableWriter>();

export function writeRow(engine: Engine, table: AnyTable, row: Values) {
  let writer = writers.get(table);
  if (!writer) {
    writer = new TableWriter(table);
    writers.set(table, writer);
  }
  writer.write(engine, row);
}

export type { Statement };
