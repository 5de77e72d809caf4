// Writes rows of any declared table: a row is checked, converted, and updates only the columns that it was given.
import { conversions, type StoredValue } from '../shared/values';
import type { Engine } from './engine';
import { type AnyTable, type ColumnSchema, schemaOf } from './table';

export type Values = Record<string, unknown>;
type Faults = Record<string, string>;

/** An invalid row, with messages for its invalid fields. The text has the row's key, but none of its other values. */
export class InvalidRowError extends Error {
  override name = 'InvalidRowError';
  readonly faults: Faults;
  constructor(table: AnyTable, row: Values, faults: Faults) {
    const { name, key } = schemaOf(table);
    const keyText = key.map((field) => `${field}: ${row[field]}`).join(', ');
    const lines = Object.entries(faults).map(([field, message]) => `• ${field}: ${message}\n`);
    super(`Sorry, ${name}(${keyText}) cannot be used for that because: \n${lines.join('')}`);
    this.faults = faults;
  }
}

function faultOf(column: ColumnSchema, value: unknown): string | undefined {
  if (value === null) {
    return column.nullable
      ? undefined
      : "This column is not nullable and doesn't have a default value. Null fields thus can't be inserted.";
  }
  if (typeof value === 'number') return Number.isFinite(value) ? undefined : 'Must be a number.';
  if (typeof value !== 'string') return undefined;
  if (column.min !== undefined && value.length < column.min) return `Must at least be ${column.min} characters long.`;
  if (column.max !== undefined && value.length > column.max) return `Must at most be ${column.max} characters long.`;
  return undefined;
}

const isRequired = (column: ColumnSchema) => !column.nullable && column.default === undefined;
const isListOrMap = (column: ColumnSchema) => column.type === 'TEXT' && column.kind !== undefined;

/**
 * The faults of a row by field, in the order of the columns. Lists and maps are checked only if all else is valid. `forNew` has the
 * values that only a new row gets, and is undefined for a row that the cache has already.
 */
function checkRow(table: AnyTable, row: Values, forNew: Values | undefined): Faults {
  const { columns } = schemaOf(table);
  const isNew = forNew !== undefined;
  const faultsIn = (checkedColumns: ColumnSchema[]): Faults =>
    Object.fromEntries(
      checkedColumns.flatMap((column) => {
        const value = row[column.field] === undefined ? forNew?.[column.field] : row[column.field];
        const isMissing = value === undefined && isNew && isRequired(column);
        const fault = isMissing ? "This value was required, but isn't present" : faultOf(column, value);
        return fault ? [[column.field, fault]] : [];
      }),
    );
  const faults = faultsIn(columns.filter((column) => !isListOrMap(column)));
  return Object.keys(faults).length ? faults : faultsIn(columns.filter(isListOrMap));
}

const storedOf = ({ kind }: ColumnSchema, value: unknown) =>
  value === null || !kind ? (value as StoredValue) : conversions[kind].write(value as never);

const noValues: Values = {};

const columnList = (columns: ColumnSchema[]) => columns.map(({ name }) => `"${name}"`).join(', ');

interface WriteStatement {
  sql: string;
  /** Whether the row has all that a new one needs. */
  isComplete: boolean;
  /** For a row whose indexed values have changed. `sql` doesn't update these columns, since that takes time even if they are equal. */
  reindexSql?: string;
}

/** A row that is ready to be written. */
interface PreparedRow extends WriteStatement {
  values: StoredValue[];
}

/** Writes the rows of one table. Each set of columns that rows have gets a statement, which is kept. */
class TableWriter {
  private readonly statements = new Map<number | string, WriteStatement>();
  /** Rows that `check` has prepared for `write`. */
  private readonly preparedRows = new WeakMap<Values, PreparedRow>();
  private readonly table: AnyTable;
  /** The condition that finds a row by its key. */
  private readonly keyCondition: string;
  constructor(table: AnyTable) {
    this.table = table;
    const { columns, key } = schemaOf(table);
    const nameOf = (field: string) => columns.find((column) => column.field === field)?.name;
    this.keyCondition = key.map((field) => `"${nameOf(field)}" = ?`).join(' and ');
  }

  write(engine: Engine, row: Values, forNew: Values = noValues) {
    const { sql, isComplete, reindexSql, values } = this.preparedRows.get(row) ?? this.prepare(engine, row, forNew);
    this.preparedRows.delete(row);
    if (engine.prepare(sql).run(isComplete ? values : [...values, ...this.keyOf(row)])) return;
    if (reindexSql) engine.prepare(reindexSql).run(values);
    else if (!isComplete) this.throwInvalid(engine, row, forNew);
  }

  /** Throws for a row that `write` would refuse. */
  check(engine: Engine, row: Values, forNew: Values = noValues) {
    const prepared = this.prepare(engine, row, forNew);
    if (!prepared.isComplete && !this.isStored(engine, row)) this.throwInvalid(engine, row, forNew);
    this.preparedRows.set(row, prepared);
  }

  private prepare(engine: Engine, row: Values, forNew: Values): PreparedRow {
    const { columns } = schemaOf(this.table);
    const values: StoredValue[] = [];
    const newRowValues: StoredValue[] = [];
    let [rowBits, newRowBits] = [0, 0];
    for (let i = 0, bit = 1; i < columns.length; i++, bit *= 2) {
      const column = columns[i] as ColumnSchema;
      const value = row[column.field];
      if (value !== undefined) {
        if (faultOf(column, value)) this.throwInvalid(engine, row, forNew);
        rowBits += bit;
        values.push(storedOf(column, value));
      } else if (forNew[column.field] !== undefined) {
        newRowBits += bit;
        newRowValues.push(storedOf(column, forNew[column.field]));
      }
    }
    if (!rowBits) this.throwInvalid(engine, row, forNew);
    const statement = this.statementFor(newRowBits ? `${rowBits} ${newRowBits}` : rowBits, row, forNew);
    return {
      ...statement,
      values: statement.isComplete && newRowValues.length ? [...values, ...newRowValues] : values,
    };
  }

  private statementFor(columnSet: number | string, row: Values, forNew: Values) {
    let statement = this.statements.get(columnSet);
    if (!statement) {
      statement = this.build(row, forNew);
      this.statements.set(columnSet, statement);
    }
    return statement;
  }

  private build(row: Values, forNew: Values): WriteStatement {
    const { name, columns } = schemaOf(this.table);
    const rowColumns = columns.filter((column) => row[column.field] !== undefined);
    const newRowColumns = columns.filter(
      (column) => !rowColumns.includes(column) && forNew[column.field] !== undefined,
    );
    const isComplete = columns.every(
      (column) => !isRequired(column) || rowColumns.includes(column) || newRowColumns.includes(column),
    );
    if (!isComplete) {
      const sets = rowColumns.map((column) => `"${column.name}" = ?`).join(', ');
      return { isComplete, sql: `update "${name}" set ${sets} where ${this.keyCondition}` };
    }
    return { isComplete, ...this.upsertOf(rowColumns, newRowColumns) };
  }

  private upsertOf(
    rowColumns: ColumnSchema[],
    newRowColumns: ColumnSchema[],
  ): Pick<WriteStatement, 'sql' | 'reindexSql'> {
    const { name, columns, key, index } = schemaOf(this.table);
    const keyColumns = columns.filter(({ field }) => key.includes(field));
    const insert = `insert into "${name}" (${columnList([...rowColumns, ...newRowColumns])}) values (${[...rowColumns, ...newRowColumns].map(() => '?')})`;
    const upsert = (updatedColumns: ColumnSchema[], condition = '') => {
      const sets = updatedColumns.map((column) => `"${column.name}" = excluded."${column.name}"`).join(', ');
      return `${insert} on conflict (${columnList(keyColumns)}) ${sets ? `do update set ${sets}${condition}` : 'do nothing'}`;
    };
    const changedColumns = rowColumns.filter((column) => !keyColumns.includes(column));
    const indexedColumns = changedColumns.filter(({ field }) => index.includes(field));
    if (!indexedColumns.length) return { sql: upsert(changedColumns) };
    const isIndexUnchanged = indexedColumns
      .map((column) => `"${column.name}" is excluded."${column.name}"`)
      .join(' and ');
    const unindexedColumns = changedColumns.filter((column) => !indexedColumns.includes(column));
    return { sql: upsert(unindexedColumns, ` where ${isIndexUnchanged}`), reindexSql: upsert(changedColumns) };
  }

  /** Null for a missing part, so that no row is found. */
  private keyOf = (row: Values) => schemaOf(this.table).key.map((field) => (row[field] ?? null) as StoredValue);

  private isStored(engine: Engine, row: Values) {
    const { name } = schemaOf(this.table);
    return engine.prepare(`select 1 from "${name}" where ${this.keyCondition}`).texts(this.keyOf(row)).length > 0;
  }

  /** Missing columns are no fault if the cache has the row already. */
  private throwInvalid(engine: Engine, row: Values, forNew: Values): never {
    const isNew = !this.isStored(engine, row);
    throw new InvalidRowError(this.table, row, checkRow(this.table, row, isNew ? forNew : undefined));
  }
}

const writers = new WeakMap<AnyTable, TableWriter>();

export function writerOf(table: AnyTable): TableWriter {
  let writer = writers.get(table);
  if (!writer) {
    writer = new TableWriter(table);
    writers.set(table, writer);
  }
  return writer;
}
