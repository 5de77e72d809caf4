import type { ReadRow } from '../../data/reads';

/** A player of any read. */
export type ShownPlayer = ReadRow<'playersList'>;
