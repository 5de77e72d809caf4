// To whom rows belong. Reads, subqueries and deletes all compare it, so that no season or user gets the rows of another.
import { and, eq, type SQL, sql } from 'drizzle-orm';
import type { AnyTable } from './table';

export interface SeasonScope {
  competitionUuid: string;
  seasonUuid: string;
}

/** Stands for a user where the rows of all users are meant. */
export const everybody = { isEverybody: true } as const;

export interface QueryContext {
  /** Who is signed in. */
  userId: string | null;
  /** Whose rows are meant, when not those of who is signed in. */
  ofUser?: string | typeof everybody;
}
export interface SeasonContext extends QueryContext, SeasonScope {}

/** What must be known to find rows of a table. */
export type ContextFor<T extends AnyTable> = T extends { competitionUuid: unknown } ? SeasonContext : QueryContext;

/** The columns that say to whom a row belongs; most tables have some of them. */
export const scopeFields = ['competitionUuid', 'seasonUuid', 'userId'] as const;

/** Whether a row belongs to what the context says. */
export function isWithin<T extends AnyTable>(table: T, context: ContextFor<T>): SQL | undefined {
  const { ofUser = context.userId, competitionUuid, seasonUuid } = context as SeasonContext;
  const scope = { competitionUuid, seasonUuid, userId: ofUser };
  const compared = scopeFields.filter((field) => field in table && scope[field] !== everybody);
  return and(...compared.map((field) => eq(table[field], scope[field])));
}

/**
 * The rows of a table for a subquery, as in sql`exists (select 1 ${from(rosters, context, eq(rosters.slot, 1))})`. They may
 * also belong to whom another row belongs.
 */
export const from = <T extends AnyTable>(table: T, context: ContextFor<T> | AnyTable, where?: SQL): SQL =>
  sql`from ${table} where ${and(isWithin(table, context as ContextFor<T>), where) ?? sql.raw('true')}`;
