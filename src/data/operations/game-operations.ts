// Entering, leaving and deleting games, and finding one by its code.
import { eq } from 'drizzle-orm';
import { gameEntries, toEntryPayload } from '../../models/game-entry';
import { objectsOf } from '../../models/json';
import { leaderboardRankings } from '../../models/leaderboard-ranking';
import { allowsUserCountry } from '../../shared/user-country';
import { itemsOf } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { ReadRow } from '../reads';
import { fetchLeaderboards } from '../reads/leaderboard-reads';
import { deleteGame, fetchGame, fetchOwnEntries, oneGameReads } from '../reads/one-game-reads';
import { load } from '../reads/read';
import { loadGameUser } from '../reads/user-reads';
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

type FoundGame = ReadRow<'game'>;

/** Why a code leads to no game. */
export type CodeRefusal = 'invalid' | 'finished' | 'restricted';

/** The game that a reply has for the code, which people may write as they like. */
async function gameWithCode(season: SeasonScope, code: string, services: Services): Promise<FoundGame | undefined> {
  const call = gameCalls.games({ ...season, query: { code } });
  const reply = await fetchList(services, call);
  for (const { id } of objectsOf(itemsOf(call, reply))) {
    const [game] = await load(oneGameReads.game, { ...season, uid: String(id) }, services, 'localDataOnly');
    if (game?.code?.toLowerCase() === code.toLowerCase()) return game;
  }
  return undefined;
}

export const gameOperations = {
  /** Always asks the back end: a game that the cache still has may be gone. */
  findGameByCode: operation(
    async ({ code, ...season }: SeasonScope & { code: string }, services): Promise<FoundGame | CodeRefusal> => {
      const game = await gameWithCode(season, code, services);
      if (!game || game.isGlobal) return 'invalid';
      if (game.status === 'finished') return 'finished';
      const user = game.countries.length ? await loadGameUser(season, services) : undefined;
      return allowsUserCountry(game.countries, user?.countryId) ? game : 'restricted';
    },
  ),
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
