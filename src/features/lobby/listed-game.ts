// What a list shows of a game.
import type { ReadRow } from '../../data/reads';

/** In my games it comes with what the user has entered. */
export type ListedGame = ReadRow<'lobbyGames'> & Partial<Pick<ReadRow<'ownGames'>, 'userEntriesCount' | 'userTopRank'>>;
