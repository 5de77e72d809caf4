// The reads that a visit begins with. The others come with what follows it, when one of them is asked for.
import { loadLater } from '../load-later';
import type { ReadName } from '.';
import { competitionReads } from './competition-reads';
import { gameReads } from './game-reads';
import type { StoreRead } from './read';
import { userReads } from './user-reads';

export const firstReads = { ...competitionReads, ...gameReads, ...userReads };

export async function readNamed(name: ReadName): Promise<StoreRead<unknown, unknown>> {
  const known = Object.hasOwn(firstReads, name) ? firstReads : (await loadLater()).reads;
  return (known as Record<string, unknown>)[name] as StoreRead<unknown, unknown>;
}
