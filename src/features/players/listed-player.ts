import type { ReadRow } from '../../data/reads';

export type ListedPlayer = ReadRow<'playersList'>;

/** Also players of teams and tables, who come without `favourite`. */
export type ShownPlayer = Omit<ListedPlayer, 'favourite'>;
