// What a read of the store is: which rows a screen sees, and how they are refreshed from the back end.
import type { SQL } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { QueryContext, SeasonContext, SeasonScope } from '../../database/scope';
import type { Extras, ExtraValues, FieldOf, Result, Select, WithRelations } from '../../database/select';
import { entities, select } from '../../models/entities';
import type { GameCall } from '../calls/game-call';
import { fetchAndStore } from '../fetch-and-store';
import type { Services } from '../services';

export interface StoreRead<Args, Row> {
  /** The context has the signed-in user, and the season if the arguments have it. */
  rows: (args: Args, context: Args extends SeasonScope ? SeasonContext : QueryContext) => Select<Row>;
  /** Without it, the rows are only read from the cache. */
  fetch?: (args: Args, services: Services) => Promise<unknown>;
  /** Reads with the same key share a fetch. By default, each read has one for each set of arguments. */
  sharedFetchKey?: (args: Args) => string;
  /** Also fetched while no user is signed in. */
  allowsAnonymous?: boolean;
  /** In seconds: after this time, the rows are refetched. 300 by default. */
  freshness?: number;
}

export const read = <Args, Row>(declared: StoreRead<Args, Row>) => declared;

type Entities = typeof entities;
type TableOf<N extends keyof Entities> = Entities[N]['table'];

interface SeasonRead<
  N extends keyof Entities,
  Args,
  F extends FieldOf<Entities, N>,
  W extends WithRelations<Entities, N>,
  X,
> extends Pick<StoreRead<Args, unknown>, 'fetch' | 'sharedFetchKey' | 'freshness' | 'allowsAnonymous'> {
  /** The request for the rows, if `fetch` has nothing else to do. Reads that only filter or sort differently share it. */
  call?: (args: Args) => GameCall;
  /** Fetched in parallel: `ensurePlayersAndTeams` if the rows refer to players and teams. */
  alsoFetch?: (services: Services, season: SeasonScope) => Promise<unknown>;
  fields?: readonly F[];
  with?: W;
  extras?: (table: TableOf<N>, context: SeasonContext) => X;
  where?: (table: TableOf<N>, args: Args, context: SeasonContext) => SQL | undefined;
  orderBy?: (table: TableOf<N>, args: Args) => (SQL | SQLiteColumn)[];
  limit?: number;
}

/** A read of one season's rows. If they belong to users, only those of the signed-in user, and without one, nothing is fetched. */
export function seasonRead<
  N extends keyof Entities,
  Args extends SeasonScope = SeasonScope,
  F extends FieldOf<Entities, N> = FieldOf<Entities, N>,
  const W extends WithRelations<Entities, N> = Record<never, never>,
  X extends Extras = Record<never, never>,
>(name: N, declared: SeasonRead<N, Args, F, W, X>): StoreRead<Args, Result<Entities, N, F, W> & ExtraValues<X>> {
  const { call, fetch, alsoFetch, sharedFetchKey: keyOf, freshness, allowsAnonymous, ...rest } = declared;
  const { extras, where, orderBy, ...query } = rest;
  const isPerUser = 'userId' in entities[name].table;
  const requestKeyOf = (args: Args) => {
    const { path, query: params } = call?.(args) ?? {};
    return JSON.stringify([path, params, alsoFetch !== undefined]);
  };
  const refresh = call ? (args: Args, services: Services) => fetchAndStore(services, call(args)) : fetch;
  return {
    rows: (args, context) =>
      select(name, context, {
        ...query,
        extras: extras && ((table) => extras(table, context)),
        where: where && ((table) => where(table, args, context)),
        orderBy: orderBy && ((table) => orderBy(table, args)),
      }),
    fetch:
      refresh &&
      (async (args, services) => {
        if (isPerUser && services.user().userId === null) return;
        await Promise.all([refresh(args, services), alsoFetch?.(services, args)]);
      }),
    sharedFetchKey: keyOf ?? (call && requestKeyOf),
    freshness,
    allowsAnonymous,
  };
}

/** The query of a read, for the signed-in user. */
export function rowsOf<Args, Row>(declared: StoreRead<Args, Row>, args: Args, services: Services): Select<Row> {
  const { competitionUuid, seasonUuid } = (args ?? {}) as Partial<SeasonScope>;
  return declared.rows(args, { ...services.user(), competitionUuid, seasonUuid } as SeasonContext);
}

/** Reads with the same key share a fetch. The order of the values in a filter makes no difference. */
export function fetchKey<Args>(name: string, read: StoreRead<Args, unknown>, args: Args, services: Services): string {
  const { competitionUuid, seasonUuid } = (args ?? {}) as Partial<SeasonScope>;
  const sorted = (_: string, value: unknown) => (Array.isArray(value) ? [...value].sort() : value);
  const key = read.sharedFetchKey?.(args) ?? name + JSON.stringify(args, sorted);
  return [services.user().userId, competitionUuid, seasonUuid, key].join(':');
}

/** Reads once, for an operation. With "neverUseCache", refetches first. */
export async function load<Args, Row>(
  declared: StoreRead<Args, Row>,
  args: Args,
  services: Services,
  strategy: 'localDataOnly' | 'neverUseCache',
): Promise<Row[]> {
  if (strategy === 'neverUseCache') await declared.fetch?.(args, services);
  return services.database.read(rowsOf(declared, args, services));
}

/** The first row of a read, fetched only if the cache has none. */
export async function loadCacheFirst<Args, Row>(declared: StoreRead<Args, Row>, args: Args, services: Services) {
  const loadWith = (strategy: 'localDataOnly' | 'neverUseCache') => load(declared, args, services, strategy);
  return (await loadWith('localDataOnly'))[0] ?? (await loadWith('neverUseCache'))[0];
}
