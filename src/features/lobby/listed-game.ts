// The data of a game in a list.
import type { ReadRow } from '../../data/reads';

/** The last two fields are only set in "my games". */
export type ListedGame = ReadRow<'lobbyGames'> & Partial<Pick<ReadRow<'ownGames'>, 'userEntriesCount' | 'userTopRank'>>;
