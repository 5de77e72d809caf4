// Builds queries that read rows together with their related rows.
import { and, getTableName, Placeholder, type SQL, sql } from 'drizzle-orm';
import { alias, type SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { Shape } from '../shared/rows';
import { type ContextFor, isWithin, type QueryContext, type SeasonContext, scopeFields } from './scope';
import { type Statement, statementOf } from './statement';
import { type AnyTable, columnName, type Row, schemaOf } from './table';

/**
 * A row in another table, or a list of them, of the same competition, season and user. If this table lacks one of these columns, the
 * value of the context counts.
 */
export interface Relation<Target extends string = string> {
  target: Target;
  /** Columns of the target, each with the column of this row that it must equal. */
  on: Record<string, string>;
  /** A further condition. */
  where?: (target: AnyTable, thisTable: AnyTable) => SQL | undefined;
  /** Makes the relation a list, in the order of these columns of the target. */
  listedBy?: readonly string[];
}

interface Entity {
  table: AnyTable;
  relations?: Record<string, Relation>;
}
export type Entities = Record<string, Entity>;

type RelationsOf<E extends Entities, N extends keyof E> = E[N] extends {
  relations: infer R extends Record<string, Relation>;
}
  ? R
  : Record<never, Relation>;
type Target<E extends Entities, N extends keyof E, K> = K extends keyof RelationsOf<E, N>
  ? RelationsOf<E, N>[K] extends Relation<infer T>
    ? T & keyof E
    : never
  : never;
export type FieldOf<E extends Entities, N extends keyof E> = keyof Row<E[N]['table']> & string;

/** The related rows that a query includes, with all columns unless `fields` has some. */
export type WithRelations<E extends Entities, N extends keyof E> = {
  readonly [K in keyof RelationsOf<E, N>]?: {
    fields?: readonly FieldOf<E, Target<E, N, K>>[];
    with?: WithRelations<E, Target<E, N, K>>;
  };
};

type IsList<E extends Entities, N extends keyof E, K> = K extends keyof RelationsOf<E, N>
  ? RelationsOf<E, N>[K] extends { listedBy: readonly string[] }
    ? true
    : false
  : false;
type RelatedRow<E extends Entities, N extends keyof E, S> = Result<
  E,
  N,
  S extends { fields: readonly (infer F)[] } ? F : FieldOf<E, N>,
  S extends { with: infer W } ? W : unknown
>;
export type Result<E extends Entities, N extends keyof E, F, W> = Pick<Row<E[N]['table']>, F & FieldOf<E, N>> & {
  [K in keyof W]: IsList<E, N, K> extends true
    ? RelatedRow<E, Target<E, N, K>, W[K]>[]
    : RelatedRow<E, Target<E, N, K>, W[K]> | null;
};

export type Extras = Record<string, SQL>;
export type ExtraValues<X> = { [K in keyof X]: X[K] extends SQL<infer Value> ? Value : never };

/** The tables of related rows, for use in conditions. Lists can't be used there. */
type RelatedTables<E extends Entities, N extends keyof E, W> = {
  [K in keyof W as IsList<E, N, K> extends true ? never : K]: E[Target<E, N, K>]['table'];
};

interface Query<E extends Entities, N extends keyof E, F extends FieldOf<E, N>, W extends WithRelations<E, N>, X> {
  /** By default, all columns. */
  fields?: readonly F[];
  with?: W;
  /** Computed columns. */
  extras?: (table: E[N]['table'], related: RelatedTables<E, N, W>) => X;
  where?: (table: E[N]['table'], related: RelatedTables<E, N, W>) => SQL | undefined;
  orderBy?: (table: E[N]['table'], related: RelatedTables<E, N, W>) => (SQL | SQLiteColumn)[];
  limit?: number;
}

/** A query that is ready to run. */
export interface Select<R> {
  sql: string;
  params: unknown[];
  shape: Shape;
  tables: ReadonlySet<string>;
  /** Never set: only for the type of the rows. */
  row?: R;
}

/** The time at which the query runs, in whole seconds. */
export const nowSeconds = sql.placeholder('now');

const space = sql.raw(' ');
const commaSeparated = (parts: unknown[]) => sql.join(parts as SQL[], sql.raw(', '));

export function createSelect<E extends Entities>(entities: E) {
  const heads = new Map<string, Head>();
  /** Selects rows of the context's competition, season and user, as far as the table has these columns. */
  return function select<
    N extends keyof E & string,
    F extends FieldOf<E, N> = FieldOf<E, N>,
    const W extends WithRelations<E, N> = Record<never, never>,
    X extends Extras = Record<never, never>,
  >(
    name: N,
    context: ContextFor<E[N]['table']>,
    { fields, with: relations, ...query }: Query<E, N, F, W, X> = {},
  ): Select<Result<E, N, F, W> & ExtraValues<X>> {
    const { table } = entities[name] as Entity;
    const key = JSON.stringify([name, fields, relations]);
    const head = heads.get(key) ?? headOf(entities, name, { fields, with: relations as RowOptions['with'] });
    heads.set(key, head);
    const relatedTables = head.related as RelatedTables<E, N, W>;
    const extras = query.extras?.(table, relatedTables) ?? {};
    const order = query.orderBy?.(table, relatedTables);
    const values = [...head.columns, ...Object.values(extras), ...head.relatedRows];
    const parts = [
      sql`select json_array(${commaSeparated(values)}) from ${table} ${head.joins}`,
      sql`where ${and(isWithin(table, context), query.where?.(table, relatedTables)) ?? sql.raw('true')}`,
    ];
    if (order?.length) parts.push(sql`order by ${commaSeparated(order)}`);
    if (query.limit !== undefined) parts.push(sql.raw(`limit ${query.limit}`));
    const { text, params, tables: tableNames } = statementOf(sql.join(parts, space));
    return {
      sql: text,
      params: params.map((param) => valueIn(context, param)),
      shape: { ...head.shape, names: [...head.shape.names, ...Object.keys(extras)] },
      tables: tableNames,
    };
  };
}

/** Replaces a placeholder of the cached head by the value of the context. */
function valueIn(context: QueryContext, param: unknown) {
  const field = param instanceof Placeholder && scopeFields.find((name) => name === param.name);
  return field ? (context as SeasonContext)[field] : param;
}

/** The columns and joins of a query. They don't depend on its conditions or its context, so they are cached. */
interface Head {
  columns: SQL[];
  relatedRows: Statement[];
  joins: Statement;
  shape: Shape;
  /** The tables that are joined to the first row, by the names of their relations. */
  related: Record<string, AnyTable>;
}

function headOf(entities: Entities, name: string, options: RowOptions): Head {
  const joins: SQL[] = [];
  const related: Record<string, AnyTable> = {};
  const { table } = entities[name] as Entity;
  const { columns, relatedRows, shape } = rowOf(name, table, options, { entities, joins, related, path: '' });
  return {
    columns,
    relatedRows: relatedRows.map(statementOf),
    joins: statementOf(sql.join(joins, space)),
    shape,
    related,
  };
}

interface RowOptions {
  fields?: readonly string[];
  with?: Record<string, RowOptions>;
}
interface QueryState {
  entities: Entities;
  joins: SQL[];
  related: Record<string, AnyTable>;
  /** The names of the relations that lead to the row, joined by "_". Empty for the first row. */
  path: string;
}

interface RowParts {
  columns: SQL[];
  /** For each relation, the SQL of its row as a JSON array, or of a list of such rows. */
  relatedRows: SQL[];
  shape: Shape;
}
interface Related {
  row: SQL;
  shape: Shape;
}

/** The values of a row, and its related rows. */
function rowOf(name: string, rowTable: AnyTable, options: RowOptions, state: QueryState): RowParts {
  const { table, relations } = state.entities[name] as Entity;
  const columns = schemaOf(table).columns.filter(({ field }) => options.fields?.includes(field) ?? true);
  const related = Object.entries(options.with ?? {}).map(([key, inner]) => {
    const relation = relations?.[key];
    if (!relation) throw new Error(`${name} has no relation ${key}`);
    return { key, ...relatedOf(key, relation, rowTable, inner, state) };
  });
  const shape: Shape = {
    names: columns.map(({ field }) => field),
    kinds: columns.map(({ kind }) => kind ?? null),
    related: related.map(({ key, shape }) => [key, shape]),
  };
  return {
    columns: columns.map(({ field }) => sql.raw(qualified(rowTable, field))),
    relatedRows: related.map(({ row }) => row),
    shape,
  };
}

function relatedOf(
  key: string,
  relation: Relation,
  rowTable: AnyTable,
  options: RowOptions,
  state: QueryState,
): Related {
  const { table } = state.entities[relation.target] as Entity;
  const path = state.path ? `${state.path}_${key}` : key;
  const target = alias(table, path) as AnyTable;
  const source = sql`${table} ${sql.raw(`"${path}"`)}`;
  const on = joinCondition(relation, target, rowTable);
  if (relation.listedBy) {
    const joins: SQL[] = [];
    const { columns, relatedRows, shape } = rowOf(relation.target, target, options, { ...state, joins, path });
    const order = sql.raw(relation.listedBy.map((field) => qualified(target, field)).join(', '));
    const list = sql`json_group_array(json_array(${commaSeparated([...columns, ...relatedRows])}) order by ${order})`;
    const row = sql`json((select ${list} from ${source} ${sql.join(joins, space)} where ${on}))`;
    return { row, shape: { ...shape, isList: true } };
  }
  if (!state.path) state.related[key] = target;
  state.joins.push(sql`left join ${source} on ${on}`);
  const { columns, relatedRows, shape } = rowOf(relation.target, target, options, { ...state, path });
  const isMissing = sql.raw(`${qualified(target, schemaOf(table).key[0] as string)} is null`);
  const row = sql`case when ${isMissing} then null else json_array(${commaSeparated([...columns, ...relatedRows])}) end`;
  return { row, shape };
}

function joinCondition({ on, where }: Relation, target: AnyTable, rowTable: AnyTable): SQL | undefined {
  const scopeConditions = scopeFields
    .filter((field) => field in target)
    .map((field) => sql`${target[field]} = ${field in rowTable ? rowTable[field] : sql.placeholder(field)}`);
  const columnConditions = Object.entries(on).map(
    ([targetField, ownField]) => sql`${target[targetField]} = ${rowTable[ownField]}`,
  );
  return and(...columnConditions, ...scopeConditions, where?.(target, rowTable));
}

const qualified = (table: AnyTable, field: string) => `"${getTableName(table)}"."${columnName(field)}"`;

/** A relation to the row of the same season whose id is in a column of this row: `inSeason('teams', 'homeTeamId')`. */
export const inSeason = <Target extends string>(target: Target, idColumn: string) => ({
  target,
  on: { id: idColumn },
});
