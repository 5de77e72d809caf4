// Every read of the store by its name. The page takes its types from here.
import { accountReads } from './account-reads';
import { competitionReads } from './competition-reads';
import { gameReads } from './game-reads';
import type { StoreRead } from './read';

export const reads = { ...accountReads, ...competitionReads, ...gameReads };

export type Reads = typeof reads;
export type ReadName = keyof Reads;
export type ReadArgs<Name extends ReadName> = Reads[Name] extends StoreRead<infer Args, unknown> ? Args : never;
export type ReadRow<Name extends ReadName> = Reads[Name] extends StoreRead<never, infer Row> ? Row : never;
