// Declares a table of the cache once: its statement, its row type, its checks and its converters follow from it.
import { type BuildColumns, getTableColumns, type SQL, sql } from 'drizzle-orm';
import {
  customType,
  type SQLiteColumn,
  type SQLiteColumnBuilderBase,
  type SQLiteTableWithColumns,
  sqliteTable,
} from 'drizzle-orm/sqlite-core';
import { conversions, type Kind } from '../shared/values';

/**
 * These travel with the column: drizzle keeps them in its configuration, where columnSchema reads
 * them back.
 */
interface Options {
  /**
   * Without a kind, a value goes to SQLite unchanged.
   */
  kind?: Kind;
  /** The minimum and maximum length of a text. */
  min?: number;
  max?: number;
}

/**
 * Only writing is converted here. For reading, the kind goes through the table's schema into the
 * shape of a query.
 */
const column = <Value>(sqlType: 'text' | 'integer' | 'real', options: Options = {}) =>
  customType<{ data: Value; driverData: string | number; config: Options; configRequired: true }>({
    dataType: () => sqlType,
    toDriver: (value) => (options.kind ? conversions[options.kind].write(value as never) : value) as string | number,
  })(options);

/**
 * The lengths don't become part of the SQL; they are only kept in the column's schema.
 */
export const text = <Value extends string = string>(min?: number, max?: number) =>
  column<Value>('text', { min, max }).notNull();
/**
 * Without notNull(), the column counts as nullable: its definition says NULL, and defaultsOf gives
 * null for it.
 */
export const textOrNull = (min?: number, max?: number) => column<string>('text', { min, max });
export const integer = (value: number) => column<number>('integer').notNull().default(value);
export const integerOrNull = () => column<number>('integer');
export const real = () => column<number>('real').notNull().default(0);
export const realOrNull = () => column<number>('real');
export const flag = (value = false) => column<boolean>('integer', { kind: 'flag' }).notNull().default(value);
export const instant = () => column<Date>('integer', { kind: 'instant' }).notNull();
export const instantOrNull = () => column<Date>('integer', { kind: 'instant' });
/** An instant that is the time of the insert when none is given. */
export const instantOfInsert = () => instant().default(sql`CAST(strftime('%s', CURRENT_TIMESTAMP) AS INTEGER)`);
export const texts = () => column<readonly string[]>('text', { kind: 'texts' }).notNull();
export const numbers = () => column<readonly number[]>('text', { kind: 'numbers' }).notNull();
export const listOf = <Item>() => column<readonly Item[]>('text', { kind: 'list' }).notNull();
export const mapOf = <Value extends object>() => column<Value>('text', { kind: 'map' }).notNull();
export const mapOrNull = <Value extends object>() => column<Value>('text', { kind: 'map' });
export const colorOrNull = () => column<string>('text', { kind: 'color' });

type Columns = Record<string, SQLiteColumnBuilderBase>;
type Table<Name extends string = string, C extends Columns = Columns> = SQLiteTableWithColumns<{
  name: Name;
  schema: undefined;
  columns: BuildColumns<Name, C, 'sqlite'>;
  dialect: 'sqlite';
}>;
// biome-ignore lint/suspicious/noExplicitAny: any table whatever its columns
export type AnyTable = SQLiteTableWithColumns<any>;
export type Row<T extends AnyTable> = T['$inferSelect'];
/**
 * Columns that are nullable or have a default may be left out here, while Row has them all.
 */
export type NewRow<T extends AnyTable> = T['$inferInsert'];

/**
 * Turns "homeTeamId" into "home_team_id". Queries build their column names with this function too,
 * so a change here affects both the tables and the reads.
 */
export const columnName = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

/** What the writer and the reader need to know of a column. */
export interface ColumnSchema {
  field: string;
  name: string;
  type: string;
  kind?: Kind;
  min?: number;
  max?: number;
  nullable: boolean;
  /**
   * SQL text that goes behind DEFAULT as it stands. Undefined means no default, so that an insert
   * must give a value unless the column is nullable.
   */
  default?: string;
  /** SQL that ends the column's definition. */
  constraint?: string;
}

interface TableSchema {
  name: string;
  columns: ColumnSchema[];
  /** Field names of the primary key, in its order. */
  key: string[];
  /** Field names of the index, in its order. */
  index: string[];
}

/**
 * Keyed by the table object itself. An alias of a table is another object and has no entry, so
 * queries look up the schema with the original table.
 */
const schemas = new WeakMap<object, TableSchema>();

/** `index` is for columns by which reads select few rows out of many. */
export function table<Name extends string, C extends Columns>(
  name: Name,
  key: (keyof C & string)[],
  columns: C,
  index: (keyof C & string)[] = [],
): Table<Name, C> {
  // This must come before sqliteTable, which names a column after its field if it has no name yet:
  // the table would then have "homeTeamId" where queries ask for "home_team_id".
  for (const [field, builder] of Object.entries(columns))
    (builder as unknown as NamedBuilder).setName(columnName(field));
  const drizzleTable = sqliteTable(name, columns);
  schemas.set(drizzleTable, {
    name,
    key,
    index,
    columns: Object.entries(getTableColumns(drizzleTable)).map(([field, column]) =>
      columnSchema(field, column as SQLiteColumn),
    ),
  });
  return drizzleTable as unknown as Table<Name, C>;
}

interface NamedBuilder {
  setName(name: string): void;
}

function columnSchema(field: string, column: SQLiteColumn): ColumnSchema {
  // Drizzle's public types don't show this property, hence the cast. It holds the object that was
  // passed to column().
  const options = (column as unknown as { config: { fieldConfig: Options } }).config.fieldConfig;
  return {
    field,
    name: column.name,
    type: column.getSQLType().toUpperCase(),
    ...options,
    nullable: !column.notNull,
    default: column.default === undefined ? undefined : literal(column.default, options.kind),
    constraint: constraintOf(column, options),
  };
}

function constraintOf({ name, isUnique }: SQLiteColumn, { kind }: Options) {
  if (kind === 'flag') return `CHECK ("${name}" IN (0, 1))`;
  // SQLite deletes the older row even if its primary key differs from that of the new one.
  return isUnique ? 'UNIQUE ON CONFLICT REPLACE' : undefined; // the newer row replaces the older one
}

/**
 * An expression is put in parentheses, which SQLite requires for a default that isn't a plain
 * literal. Only its fixed text is taken, so it must not contain inserted values. Other values are
 * written without quotes, which suits numbers: integer(3) gives "3".
 */
const literal = (value: unknown, kind?: Kind) => {
  if (typeof value === 'object')
    return `(${(value as SQL).queryChunks.map((chunk) => (chunk as { value?: string[] }).value?.join('') ?? '').join('')})`;
  return String(kind ? conversions[kind].write(value as never) : value);
};

export function schemaOf(table: AnyTable): TableSchema {
  const schema = schemas.get(table);
  if (!schema) throw new Error('Only a table made with table() has a schema');
  return schema;
}

const defaults = new WeakMap<AnyTable, object>();

/** What SQLite puts into the columns that a new row leaves out. */
export function defaultsOf(table: AnyTable): object {
  // Holds values as the app uses them, not as they are stored: false for flag(), null for a
  // nullable column without a default. The default of instantOfInsert stays an SQL expression.
  // Columns that an insert must give are absent.
  const values =
    defaults.get(table) ??
    Object.fromEntries(
      Object.entries(getTableColumns(table) as Record<string, SQLiteColumn>)
        .filter(([, column]) => column.hasDefault || !column.notNull)
        .map(([field, column]) => [field, column.default ?? null]),
    );
  // Later calls return this same object, so callers must not change it.
  defaults.set(table, values);
  return values;
}

export function createStatement(table: AnyTable): string {
  const { name, columns, key } = schemaOf(table);
  const definitions = columns.map((column) => {
    const defaultValue = column.default === undefined ? '' : ` DEFAULT ${column.default}`;
    const constraint = column.constraint ? ` ${column.constraint}` : '';
    // For example, a field "slot" made by integer(3) becomes "slot" INTEGER NOT NULL DEFAULT 3.
    return `"${column.name}" ${column.type} ${column.nullable ? 'NULL' : 'NOT NULL'}${defaultValue}${constraint}`;
  });
  // A table that already exists in the file stays as it is, even if its columns here have changed.
  return `CREATE TABLE IF NOT EXISTS "${name}" (${definitions.join(', ')}, PRIMARY KEY (${columnList(key)}));`;
}

const columnList = (fields: string[]) => fields.map((field) => `"${columnName(field)}"`).join(', ');

/** Empty for a table without an index. */
export function indexStatement(table: AnyTable): string {
  const { name, index } = schemaOf(table);
  // The name depends on the table alone, so a table has one index at most, and an existing one
  // isn't rebuilt when its columns change.
  return index.length ? `CREATE INDEX IF NOT EXISTS "${name}_index" ON "${name}" (${columnList(index)});` : '';
}
