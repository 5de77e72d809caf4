// Enters teams into a game and takes others out: each by a request of its own, then a short transaction.
import { and, eq } from 'drizzle-orm';
import type { Transaction } from '../database/database';
import { type SeasonContext, type SeasonScope, seasonScopeOf } from '../database/scope';
import { select } from '../models/entities';
import { games } from '../models/game';
import { gameEntries, toEntryPayload } from '../models/game-entry';
import { leaderboardRankings } from '../models/leaderboard-ranking';
import { errorToRecord } from '../shared/errors';
import { allowsUserCountry } from '../shared/user-country';
import type { GameCall } from './calls/game-call';
import { gameCalls } from './calls/game-calls';
import { fetchOwnEntries } from './reads/game-reads';
import { fetchLeaderboards } from './reads/leaderboard-reads';
import { fetchGame } from './reads/one-game-reads';
import { fetchInBackground, save } from './save';
import type { Services } from './services';
import { signedInUser } from './signed-in-user';

interface EnteringRoster {
  externalId: string;
  slot: number;
}

interface SaveGameEntriesArgs extends SeasonScope {
  gameId: string;
  /** In the order in which they enter. */
  enter: readonly EnteringRoster[];
  /** The slots whose teams leave the game. */
  leave: readonly number[];
  /** Refetches the entries first, since an earlier attempt may have changed some. */
  isRetry?: boolean;
}

/** The slots that were entered and left, also if the rest has failed. */
interface SavedGameEntries {
  entered: number[];
  left: number[];
  /** No team was entered, but the user still has one in the game, perhaps from another device. */
  isStillIn?: boolean;
  failure?: ReturnType<typeof errorToRecord>;
}

type Game = SeasonScope & { gameId: string };

interface Step {
  slot: number;
  isEntering: boolean;
  call: GameCall;
}

/** The user's cached entries, and how many more the game has room for. */
async function readEntries({ gameId, ...season }: Game, services: Services) {
  const context = { ...season, ...services.user() };
  const read = services.database.read.bind(services.database);
  const [entries, [game], [rules], [user]] = await Promise.all([
    read(select('gameEntries', context, { fields: ['remoteId', 'gameId', 'slot'] })),
    read(
      select('games', context, {
        fields: ['code', 'entriesLimit', 'rostersLimit', 'rostersCount', 'countries'],
        where: ({ id }) => eq(id, gameId),
      }),
    ),
    read(
      select('seasons', context, { fields: ['maxLeagueEntries'], where: ({ uuid }) => eq(uuid, season.seasonUuid) }),
    ),
    read(select('users', context, { fields: ['countryId'], where: ({ id }) => eq(id, context.userId ?? '') })),
  ]);
  const entriesInGame = entries.filter((entry) => entry.gameId === gameId);
  const { code = null, entriesLimit = 1, rostersLimit = null, rostersCount = 0, countries = [] } = game ?? {};
  const roomInGame = (rostersLimit ?? Number.POSITIVE_INFINITY) - rostersCount;
  const roomInSeason = (rules?.maxLeagueEntries || Number.POSITIVE_INFINITY) - entries.length;
  const room = Math.min(entriesLimit - entriesInGame.length, roomInGame, roomInSeason);
  // A user who leaves a game for other countries can't enter it again. So there, no team leaves before another has entered.
  return {
    entriesInGame,
    code,
    room: allowsUserCountry(countries, user?.countryId) ? room : Number.POSITIVE_INFINITY,
  };
}

/** A team leaves before another one enters only if there is no room for both. */
function orderSteps(enterSteps: readonly Step[], leaveSteps: readonly Step[], room: number): Step[] {
  const [nextEnter, ...laterEnters] = enterSteps;
  const [nextLeave, ...laterLeaves] = leaveSteps;
  if (nextEnter && (room > 0 || !nextLeave)) return [nextEnter, ...orderSteps(laterEnters, leaveSteps, room - 1)];
  return nextLeave ? [nextLeave, ...orderSteps(enterSteps, laterLeaves, room + 1)] : [];
}

/** Deletes a cached entry, and shows its place in the game as free. */
function forgetEntry(write: Transaction, context: SeasonContext, gameId: string, slot: number) {
  write.delete(gameEntries, context, and(eq(gameEntries.gameId, gameId), eq(gameEntries.slot, slot)));
  const [game] = write.rows(select('games', context, { fields: ['rostersCount'], where: ({ id }) => eq(id, gameId) }));
  if (game?.rostersCount)
    write.put(games, { ...seasonScopeOf(context), id: gameId, rostersCount: game.rostersCount - 1 });
}

async function runStep({ slot, isEntering, call }: Step, game: Game, services: Services) {
  const { userId } = services.user();
  try {
    await save(services, call, (write, context) => {
      write.delete(leaderboardRankings, context, eq(leaderboardRankings.gameId, game.gameId));
      if (!isEntering) forgetEntry(write, context, game.gameId, slot);
    });
  } catch (error) {
    // The answer may have been lost, or the user may have done the same on another device.
    const latest = await fetchOwnEntries(game, services).then(
      () => readEntries(game, services),
      () => undefined,
    );
    const isDone = latest?.entriesInGame.some((entry) => entry.slot === slot) === isEntering;
    if (!isDone || services.user().userId !== userId) throw error;
  }
}

function refetch({ gameId, ...season }: Game, services: Services) {
  const game = fetchGame({ ...season, uid: gameId }, services);
  fetchInBackground(
    services,
    fetchOwnEntries(season, services),
    game,
    fetchLeaderboards({ ...season, gameId }, services),
  );
}

export async function saveGameEntries(args: SaveGameEntriesArgs, services: Services): Promise<SavedGameEntries> {
  const { enter, leave, isRetry, ...game } = args;
  const { gameId, ...season } = game;
  const saved: SavedGameEntries = { entered: [], left: [] };
  const { userId } = services.user();
  try {
    if (isRetry) await fetchOwnEntries(season, services);
    const { entriesInGame, code, room } = await readEntries(game, services);
    const isIn = (slot: number) => entriesInGame.some((entry) => entry.slot === slot);
    saved.entered = enter.map(({ slot }) => slot).filter(isIn);
    saved.left = leave.filter((slot) => !isIn(slot));
    const enterSteps = enter
      .filter(({ slot }) => !isIn(slot))
      .map((team) => {
        const call = gameCalls.enterGame({ ...season, body: toEntryPayload(gameId, code, team) });
        return { slot: team.slot, isEntering: true, call };
      });
    const leaveSteps = entriesInGame
      .filter(({ slot }) => leave.includes(slot))
      .map(({ slot, remoteId }) => ({
        slot,
        isEntering: false,
        call: gameCalls.leaveGame({ ...season, id: remoteId }),
      }));
    for (const step of orderSteps(enterSteps, leaveSteps, room)) {
      signedInUser(services, userId);
      await runStep(step, game, services);
      saved[step.isEntering ? 'entered' : 'left'].push(step.slot);
    }
    if (!saved.entered.length && (await readEntries(game, services)).entriesInGame.length) saved.isStillIn = true;
    return saved;
  } catch (error) {
    return { ...saved, failure: errorToRecord(error) };
  } finally {
    refetch(game, services);
  }
}
