// Every operation by its name. The page takes its types from here.
import { operation } from './operation';

const cacheOperations = {
  /** Whether what is stored outlives the page: if not, nobody can stay signed in. */
  isStoragePersistent: operation(async (_: null, { database }) => database.isPersistent),
};

export const operations = { ...cacheOperations };

export type Operations = typeof operations;
export type OperationName = keyof Operations;
export type OperationArgs<Name extends OperationName> = Parameters<Operations[Name]>[0];
export type OperationResult<Name extends OperationName> = Awaited<ReturnType<Operations[Name]>>;
