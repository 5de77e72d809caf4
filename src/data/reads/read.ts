// What a read of the store is: which rows a screen sees, and how they are refreshed from the back end.
import type { QueryContext, Select } from '../../database/select';
import type { Services } from '../services';

export interface StoreRead<Args, Row> {
  /** Names everything that the rows and the fetch depend on, besides the user. */
  key: (args: Args) => string;
  rows: (args: Args, user: QueryContext) => Select<Row>;
  /** Without it, the cache is all there is. */
  fetch?: (args: Args, services: Services) => Promise<unknown>;
  /** For how many seconds a fetch serves; 300 when not given. */
  freshness?: number;
}

export const read = <Args, Row>(declared: StoreRead<Args, Row>) => declared;

/** One look at a read, for an operation. With "neverUseCache" the back end answers first. */
export async function load<Args, Row>(
  { fetch, rows }: StoreRead<Args, Row>,
  args: Args,
  services: Services,
  strategy: 'localDataOnly' | 'neverUseCache',
): Promise<Row[]> {
  if (strategy === 'neverUseCache') await fetch?.(args, services);
  return services.database.read(rows(args, services.user()));
}
