// Entering, leaving and deleting games.
import { eq } from 'drizzle-orm';
import { gameEntries, toEntryPayload } from '../../models/game-entry';
import { leaderboardRankings } from '../../models/leaderboard-ranking';
import { gameCalls } from '../calls/game-calls';
import { fetchLeaderboards } from '../reads/leaderboard-reads';
import { deleteGame, fetchGame, fetchOwnEntries } from '../reads/one-game-reads';
import type { SeasonScope } from '../remote';
import { save, thenFetch } from '../save';
import type { Services } from '../services';
import { operation } from './operation';

interface GameArgs extends SeasonScope {
  gameId: string;
}

/** The user's entries, how many others the game has, and who stands where in it. */
function refetch(services: Services, { gameId, ...season }: GameArgs) {
  const game = fetchGame({ ...season, uid: gameId }, services);
  thenFetch(services, fetchOwnEntries(season, services), game, fetchLeaderboards({ ...season, gameId }, services));
}

export interface EnterGameArgs extends GameArgs {
  /** A private game lets in who knows it. */
  code: string | null;
  rosters: readonly { externalId: string; slot: number }[];
}

export interface LeaveGameArgs extends GameArgs {
  entries: readonly { id: string; remoteId: string }[];
}

export const gameOperations = {
  /** One entry after the other. Those before a refused one stay. */
  enterGame: operation(async ({ gameId, code, rosters, ...scope }: EnterGameArgs, services) => {
    try {
      for (const roster of rosters)
        await save(services, gameCalls.enterGame({ ...scope, body: toEntryPayload(gameId, code, roster) }));
    } finally {
      refetch(services, { gameId, ...scope });
    }
  }),
  leaveGame: operation(async ({ gameId, entries, ...scope }: LeaveGameArgs, services) => {
    try {
      for (const { id, remoteId } of entries)
        await save(services, gameCalls.leaveGame({ ...scope, id: remoteId }), (write, own) => {
          write.delete(gameEntries, own, eq(gameEntries.id, id));
          write.delete(leaderboardRankings, own, eq(leaderboardRankings.gameId, gameId));
        });
    } finally {
      refetch(services, { gameId, ...scope });
    }
  }),
  /** Its results go with it. */
  deleteGame: operation(async ({ gameId: id, ...scope }: GameArgs, services) => {
    await save(services, gameCalls.deleteGame({ ...scope, id }), (write, context) => deleteGame(write, context, id));
  }),
};
