// The competition, season and user of rows. Reads, subqueries and deletes compare them, so that no season or user gets another's rows.
import { and, eq, type SQL, sql } from 'drizzle-orm';
import type { AnyTable } from './table';

export interface SeasonScope {
  competitionUuid: string;
  seasonUuid: string;
}

/** Picks the season out of larger arguments. */
export const seasonScopeOf = ({ competitionUuid, seasonUuid }: SeasonScope): SeasonScope => ({
  competitionUuid,
  seasonUuid,
});

/** The value of `ofUser` for the rows of all users. */
export const allUsers = { isEverybody: true } as const;

export interface QueryContext {
  /** The signed-in user. */
  userId: string | null;
  /** The user whose rows are meant, by default the signed-in one. */
  ofUser?: string | typeof allUsers;
}
export interface SeasonContext extends QueryContext, SeasonScope {}

/** The context that a query of a table needs. */
export type ContextFor<T extends AnyTable> = T extends { competitionUuid: unknown } ? SeasonContext : QueryContext;

/** Most tables have some of these columns. */
export const scopeFields = ['competitionUuid', 'seasonUuid', 'userId'] as const;

/** Whether a row belongs to the context's competition, season and user, as far as the table has these columns. */
export function isWithin<T extends AnyTable>(table: T, context: ContextFor<T>): SQL | undefined {
  const { ofUser = context.userId, competitionUuid, seasonUuid } = context as SeasonContext;
  const scope = { competitionUuid, seasonUuid, userId: ofUser };
  const comparedFields = scopeFields.filter((field) => field in table && scope[field] !== allUsers);
  return and(...comparedFields.map((field) => eq(table[field], scope[field])));
}

/**
 * The rows of a table for a subquery, as in sql`exists (select 1 ${from(rosters, context, eq(rosters.slot, 1))})`. In place of the
 * context, a table of the outer query may be given: the rows then belong to the same competition, season and user as its row.
 */
export const from = <T extends AnyTable>(table: T, context: ContextFor<T> | AnyTable, where?: SQL): SQL =>
  sql`from ${table} where ${and(isWithin(table, context as ContextFor<T>), where) ?? sql.raw('true')}`;
