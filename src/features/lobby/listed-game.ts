import type { ReadRow } from '../../data/reads';

/** `userEntriesCount` and `userTopRank` are only set in lists of the user's own games. */
export type ListedGame = ReadRow<'lobbyGames'> & Partial<Pick<ReadRow<'ownGames'>, 'userEntriesCount' | 'userTopRank'>>;
