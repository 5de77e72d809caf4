// Reads a row together with its related rows: names of relations become left joins and nested results.
import { type Column, getTableColumns, type SQL, sql } from 'drizzle-orm';
import { alias, type SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { Shape } from '../shared/rows';
import { statementOf } from './statement';
import { type AnyTable, factsOf, type Row } from './table';

/** What belongs to a row in another table, found by an equality of columns and by what else must hold: one row, or a list. */
export interface Relation<Target extends string = string> {
  target: Target;
  /** Columns of the target with the columns of this row that they must equal. */
  on: Record<string, string>;
  /** What else tells which row is wanted. */
  also?: (target: AnyTable, own: AnyTable, context: QueryContext) => SQL | undefined;
  /** Makes it a list, in the order of these columns of the target. */
  listedBy?: readonly string[];
}

/** What a condition may depend on besides its arguments. */
export interface QueryContext {
  userId: string | null;
  /** The season that the read is about, for rows that hold for all seasons. */
  seasonUuid?: string;
}

export interface Entity {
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

/** Which columns and which related rows a read wants; all columns when it names none. */
export interface Spec<E extends Entities, N extends keyof E> {
  fields?: readonly (keyof Row<E[N]['table']> & string)[];
  with?: { readonly [K in keyof RelationsOf<E, N>]?: Spec<E, Target<E, N, K>> };
}

type Fields<R, S> = S extends { fields: readonly (infer F)[] } ? Pick<R, F & keyof R> : R;
type IsList<E extends Entities, N extends keyof E, K> = K extends keyof RelationsOf<E, N>
  ? RelationsOf<E, N>[K] extends { listedBy: readonly string[] }
    ? true
    : false
  : false;
type Related<E extends Entities, N extends keyof E, S> = S extends { with: infer W }
  ? {
      [K in keyof W]: IsList<E, N, K> extends true
        ? Result<E, Target<E, N, K>, W[K]>[]
        : Result<E, Target<E, N, K>, W[K]> | null;
    }
  : unknown;
export type Result<E extends Entities, N extends keyof E, S> = Fields<Row<E[N]['table']>, S> & Related<E, N, S>;

type Extras = Record<string, SQL>;
type ExtraValues<X> = { [K in keyof X]: X[K] extends SQL<infer Value> ? Value : never };

interface Terms<E extends Entities, N extends keyof E, S> {
  where?: (own: E[N]['table'], related: RelatedTables<E, N, S>) => SQL | undefined;
  orderBy?: (own: E[N]['table'], related: RelatedTables<E, N, S>) => (SQL | SQLiteColumn)[];
  limit?: number;
}
type RelatedTables<E extends Entities, N extends keyof E, S> = S extends { with: infer W }
  ? { [K in keyof W as IsList<E, N, K> extends true ? never : K]: E[Target<E, N, K>]['table'] }
  : Record<never, AnyTable>;

/** A read that is ready to run: its text, its arguments, what its rows look like and which tables it depends on. */
export interface Select<R> {
  sql: string;
  params: unknown[];
  shape: Shape;
  tables: Set<string>;
  /** Only a type: the row that it gives. */
  row?: R;
}

/** The time at which the read runs, in whole seconds; a watched read takes it anew each time. */
export const nowSeconds = sql.placeholder('now');

const listed = (values: readonly (SQL | SQLiteColumn)[]) => sql.join([...values], sql`, `);

export function createSelect<E extends Entities>(entities: E) {
  return function select<N extends keyof E & string, const S extends Spec<E, N>, X extends Extras = Record<never, SQL>>(
    name: N,
    context: QueryContext,
    spec: S,
    terms: Terms<E, N, S> & { extras?: (own: E[N]['table']) => X } = {},
  ): Select<Result<E, N, S> & ExtraValues<X>> {
    const own = (entities[name] as Entity).table;
    const joins: SQL[] = [];
    const extras = terms.extras?.(own) ?? {};
    const related: Record<string, AnyTable> = {};
    const { value, shape } = walk(entities, name, own, spec as Wanted, { context, joins, related, path: '' }, extras);
    const tables = related as RelatedTables<E, N, S>;
    const where = terms.where?.(own, tables);
    const order = terms.orderBy?.(own, tables);
    const query = sql`select ${value} from ${own}`;
    for (const join of joins) query.append(join);
    if (where) query.append(sql` where ${where}`);
    if (order?.length) query.append(sql` order by ${listed(order)}`);
    if (terms.limit !== undefined) query.append(sql` limit ${terms.limit}`);
    const { sql: text, params } = statementOf(query);
    return { sql: text, params, shape, tables: tablesIn(text) };
  };
}

interface Wanted {
  fields?: readonly string[];
  with?: Record<string, Wanted>;
}
interface Walk {
  context: QueryContext;
  joins: SQL[];
  related: Record<string, AnyTable>;
  path: string;
}

function walk(entities: Entities, name: string, own: AnyTable, wanted: Wanted, state: Walk, extras: Extras = {}) {
  const entity = entities[name] as Entity;
  const columns = getTableColumns(own) as Record<string, Column>;
  const facts = factsOf(entity.table).columns.filter((column) => wanted.fields?.includes(column.field) ?? true);
  const shape: Shape = {
    names: [...facts.map((column) => column.field), ...Object.keys(extras)],
    kinds: facts.map((column) => column.kind ?? null),
    related: [],
  };
  const values: SQL[] = [...facts.map((column) => sql`${columns[column.field]}`), ...Object.values(extras)];
  for (const [key, inner] of Object.entries(wanted.with ?? {})) {
    const relation = entity.relations?.[key];
    if (!relation) throw new Error(`${name} has no relation ${key}`);
    const path = state.path ? `${state.path}_${key}` : key;
    const target = (entities[relation.target] as Entity).table;
    const table = alias(target, path) as AnyTable;
    const equal = Object.entries(relation.on).map(([theirs, ours]) => sql`${table[theirs]} = ${own[ours]}`);
    const also = relation.also?.(table, own, state.context);
    const on = sql.join(also ? [...equal, also] : equal, sql` and `);
    if (relation.listedBy) {
      const joins: SQL[] = [];
      const found = walk(entities, relation.target, table, inner, { ...state, path, joins });
      const order = listed(relation.listedBy.map((field) => table[field]));
      const list = sql`json_group_array(${found.value} order by ${order})`;
      values.push(sql`json((select ${list} from ${target} ${table}${sql.join(joins)} where ${on}))`);
      shape.related.push([key, { ...found.shape, isList: true }]);
      continue;
    }
    if (!state.path) state.related[key] = table;
    state.joins.push(sql` left join ${target} ${table} on ${on}`);
    const found = walk(entities, relation.target, table, inner, { ...state, path });
    const present = table[factsOf(target).key[0] as string];
    values.push(sql`json(case when ${present} is null then null else ${found.value} end)`);
    shape.related.push([key, found.shape]);
  }
  return { value: sql<string>`json_array(${listed(values)})`, shape };
}

const tablesIn = (text: string) =>
  new Set([...text.matchAll(/\b(?:from|join) "(\w+)"/g)].map((match) => match[1] as string));

/** A relation within the same competition and season, found by the target's id. */
export const inSeason = <Target extends string>(target: Target, id: string): Relation<Target> => ({
  target,
  on: { id, competitionUuid: 'competitionUuid', seasonUuid: 'seasonUuid' },
});
