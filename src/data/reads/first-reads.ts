// The reads for the first screens. The others are loaded later.
import { loadLaterData } from '../load-later-data';
import type { ReadName } from '.';
import { competitionReads } from './competition-reads';
import { gameReads } from './game-reads';
import type { StoreRead } from './read';
import { userReads } from './user-reads';

export const firstReads = { ...competitionReads, ...gameReads, ...userReads };

/**
 * Loads the later data only for a name that isn't among the first reads, so the first screens
 * needn't wait for it. `Object.hasOwn` ignores inherited names such as "toString".
 */
export async function readNamed(name: ReadName): Promise<StoreRead<unknown, unknown>> {
  const reads = Object.hasOwn(firstReads, name) ? firstReads : (await loadLaterData()).reads;
  return (reads as Record<string, unknown>)[name] as StoreRead<unknown, unknown>;
}
