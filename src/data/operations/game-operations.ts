// Entering, leaving and deleting games, and finding one by its code.
import { objectsOf } from '../../models/json';
import { isNotFound } from '../../shared/errors';
import { allowsUserCountry } from '../../shared/user-country';
import { itemsOf } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { fetchAndStore } from '../fetch-and-store';
import type { ReadRow } from '../reads';
import { forgetGame, oneGameReads } from '../reads/one-game-reads';
import { load } from '../reads/read';
import { loadGameUser } from '../reads/user-reads';
import type { SeasonScope } from '../remote';
import { save } from '../save';
import { saveGameEntries } from '../save-game-entries';
import type { Services } from '../services';
import { operation } from './operation';

interface GameArgs extends SeasonScope {
  gameId: string;
}

type FoundGame = ReadRow<'game'>;

/** Why a code leads to no game. */
type CodeRefusal = 'invalid' | 'finished' | 'restricted';

/** The reply may also have games with other codes. */
async function gameWithCode(season: SeasonScope, code: string, services: Services): Promise<FoundGame | undefined> {
  const call = gameCalls.games({ ...season, query: { code } });
  const reply = await fetchAndStore(services, call);
  for (const { id } of objectsOf(itemsOf(call, reply))) {
    const [game] = await load(oneGameReads.game, { ...season, uid: String(id) }, services, 'localDataOnly');
    if (game?.code?.toLowerCase() === code.toLowerCase()) return game;
  }
  return undefined;
}

/** Retries the code in capitals and without blanks: users of a phone rarely type capitals, and its keyboard adds blanks after words. */
async function gameWithTypedCode(season: SeasonScope, code: string, services: Services) {
  const normalized = code.replace(/\s/g, '').toUpperCase();
  const game = await gameWithCode(season, code, services);
  return game || code === normalized ? game : gameWithCode(season, normalized, services);
}

export const gameOperations = {
  /** Always asks the back end: a game that the cache still has may be gone. */
  findGameByCode: operation(
    async ({ code, ...season }: SeasonScope & { code: string }, services): Promise<FoundGame | CodeRefusal> => {
      const game = await gameWithTypedCode(season, code, services);
      if (!game || game.isGlobal) return 'invalid';
      if (game.status === 'finished') return 'finished';
      const user = game.countries.length ? await loadGameUser(season, services) : undefined;
      return allowsUserCountry(game.countries, user?.countryId) ? game : 'restricted';
    },
  ),
  /** Resolves to what has changed, also if the rest has failed. */
  saveGameEntries: operation(saveGameEntries),
  /** Also deletes the game's results. If the back end no longer has it, an earlier attempt may have been accepted. */
  deleteGame: operation(async ({ gameId: id, ...scope }: GameArgs, services) => {
    await save(services, gameCalls.deleteGame({ ...scope, id })).catch((error) => {
      if (!isNotFound(error)) throw error;
    });
    await forgetGame({ ...scope, uid: id }, services).catch(services.report);
  }),
};
