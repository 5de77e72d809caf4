import type { ReadRow } from '../../data/reads';

export type ListedPlayer = ReadRow<'playersList'>;

/** A player of any read. Only `playersList` also reads `favourite`. */
export type ShownPlayer = Omit<ListedPlayer, 'favourite'>;
