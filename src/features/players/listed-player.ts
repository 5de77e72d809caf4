// What the page knows of a player.
import type { ReadRow } from '../../data/reads';

export type ListedPlayer = ReadRow<'playersList'>;

/** What a list, a place of a team or a table knows of one. */
export type ShownPlayer = Omit<ListedPlayer, 'favourite'>;
