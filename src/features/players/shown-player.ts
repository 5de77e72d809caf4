import type { ReadRow } from '../../data/reads';

/** What screens need of a player. `playersList` reads only that; other reads may have more fields. */
export type ShownPlayer = ReadRow<'playersList'>;
