// Entering, leaving and deleting games.
import { and, eq, type SQL } from 'drizzle-orm';
import type { AnyTable } from '../../database/table';
import { games } from '../../models/game';
import { gameEntries, toEntryPayload } from '../../models/game-entry';
import { leaderboards } from '../../models/leaderboard';
import { leaderboardRankings } from '../../models/leaderboard-ranking';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { fetchOwnEntries } from '../reads/one-game-reads';
import { isInSeason } from '../reads/season-condition';
import type { SeasonScope } from '../remote';
import { save, thenFetch } from '../save';
import type { Services } from '../services';
import { operation } from './operation';

interface GameArgs extends SeasonScope {
  gameId: string;
}

/** The rows of a game in a table of what belongs to games. */
const ofGame = (table: AnyTable, game: GameArgs, also?: SQL) =>
  and(eq(table.gameId, game.gameId), isInSeason(table, game), also);

/** The user's entries, and how many others the game has. */
function refetch(services: Services, { gameId, ...season }: GameArgs) {
  const game = fetchList(services, gameCalls.game({ ...season, id: gameId }));
  thenFetch(services, fetchOwnEntries(season, services), game);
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
    const game = { gameId, ...scope };
    const { userId } = services.user();
    try {
      for (const { id, remoteId } of entries)
        await save(services, gameCalls.leaveGame({ ...scope, id: remoteId }), (write) => {
          write.delete(gameEntries, ofGame(gameEntries, game, eq(gameEntries.id, id)));
          const own = eq(leaderboardRankings.userId, userId ?? '');
          write.delete(leaderboardRankings, ofGame(leaderboardRankings, game, own));
        });
    } finally {
      refetch(services, game);
    }
  }),
  /** Its results go with it. */
  deleteGame: operation(async (game: GameArgs, services) => {
    const { gameId: id, ...scope } = game;
    await save(services, gameCalls.deleteGame({ ...scope, id }), (write) => {
      for (const table of [gameEntries, leaderboardRankings, leaderboards]) write.delete(table, ofGame(table, game));
      write.delete(games, and(eq(games.id, id), isInSeason(games, game)));
    });
  }),
};
