// Enters teams into a game and takes others out: each by a request of its own, then a short transaction.
import { eq } from 'drizzle-orm';
import type { Transaction } from '../database/database';
import type { SeasonContext } from '../database/scope';
import { select } from '../models/entities';
import { games } from '../models/game';
import { type GameEntry, gameEntries, toEntryPayload } from '../models/game-entry';
import { leaderboardRankings } from '../models/leaderboard-ranking';
import { errorToRecord } from '../shared/errors';
import { gameCalls } from './calls/game-calls';
import { fetchLeaderboards } from './reads/leaderboard-reads';
import { fetchGame, fetchOwnEntries } from './reads/one-game-reads';
import type { SeasonScope } from './remote';
import { save, thenFetch } from './save';
import type { Services } from './services';

interface Team {
  externalId: string;
  slot: number;
}

export interface SaveGameEntriesArgs extends SeasonScope {
  gameId: string;
  /** In the order in which they enter. */
  enter: readonly Team[];
  /** The slots whose teams go. */
  leave: readonly number[];
  /** Nobody knows all that an earlier try has achieved, so the back end is asked first. */
  isRetry?: boolean;
}

/** What has come true of it, by slot, also where the rest has not. */
export interface SavedGameEntries {
  entered: number[];
  left: number[];
  failure?: ReturnType<typeof errorToRecord>;
}

type Entry = Pick<GameEntry, 'id' | 'remoteId' | 'gameId' | 'slot'>;
type Step = { team: Team; entry?: undefined } | { entry: Entry; team?: undefined };
type Game = SeasonScope & { gameId: string };

/** What the cache knows before the first request: the user's entries, and how many more there is room for. */
async function lookAt({ gameId, ...season }: Game, services: Services) {
  const context = { ...season, ...services.user() };
  const read = services.database.read.bind(services.database);
  const [entries, [game], [rules]] = await Promise.all([
    read(select('gameEntries', context, { fields: ['id', 'remoteId', 'gameId', 'slot'] })),
    read(
      select('games', context, {
        fields: ['code', 'entriesLimit', 'rostersLimit', 'rostersCount'],
        where: ({ id }) => eq(id, gameId),
      }),
    ),
    read(
      select('seasons', context, { fields: ['maxLeagueEntries'], where: ({ uuid }) => eq(uuid, season.seasonUuid) }),
    ),
  ]);
  const own = entries.filter((entry) => entry.gameId === gameId);
  const { code = null, entriesLimit = 1, rostersLimit = null, rostersCount = 0 } = game ?? {};
  const places = (rostersLimit ?? Number.POSITIVE_INFINITY) - rostersCount;
  const ofSeason = (rules?.maxLeagueEntries || Number.POSITIVE_INFINITY) - entries.length;
  return { own, code, room: Math.min(entriesLimit - own.length, places, ofSeason) };
}

/** A team goes before another one comes only where there is no room for both. */
function inOrder(teams: readonly Team[], entries: readonly Entry[], room: number): Step[] {
  const [team, ...otherTeams] = teams;
  const [entry, ...otherEntries] = entries;
  if (team && (room > 0 || !entry)) return [{ team }, ...inOrder(otherTeams, entries, room - 1)];
  return entry ? [{ entry }, ...inOrder(teams, otherEntries, room + 1)] : [];
}

const enterTeam = ({ gameId, ...season }: Game, code: string | null, team: Team) =>
  gameCalls.enterGame({ ...season, body: toEntryPayload(gameId, code, team) });

/** Its place in the game is free at once. */
function forgetEntry(write: Transaction, own: SeasonContext, { id, gameId }: Entry) {
  write.delete(gameEntries, own, eq(gameEntries.id, id));
  const [game] = write.rows(select('games', own, { fields: ['rostersCount'], where: (game) => eq(game.id, gameId) }));
  const { competitionUuid, seasonUuid } = own;
  if (game?.rostersCount)
    write.put(games, { id: gameId, competitionUuid, seasonUuid, rostersCount: game.rostersCount - 1 });
}

async function take({ team, entry }: Step, game: Game, code: string | null, services: Services) {
  const { gameId, ...season } = game;
  const { userId } = services.user();
  const call = team ? enterTeam(game, code, team) : gameCalls.leaveGame({ ...season, id: entry.remoteId });
  try {
    await save(services, { ...call, isRepeatable: true }, (write, own) => {
      write.delete(leaderboardRankings, own, eq(leaderboardRankings.gameId, gameId));
      if (entry) forgetEntry(write, own, entry);
    });
  } catch (error) {
    // The answer may have been lost on its way, or the user did the same in another place.
    const isIn = async ({ slot }: { slot: number }) => {
      await fetchOwnEntries(season, services);
      return (await lookAt(game, services)).own.some((one) => one.slot === slot);
    };
    const isTrue = await (team ? isIn(team) : isIn(entry).then((is) => !is)).catch(() => false);
    if (!isTrue || services.user().userId !== userId) throw error;
  }
}

export async function saveGameEntries(args: SaveGameEntriesArgs, services: Services): Promise<SavedGameEntries> {
  const { enter, leave, isRetry, ...game } = args;
  const { gameId, ...season } = game;
  const saved: SavedGameEntries = { entered: [], left: [] };
  try {
    if (isRetry) await fetchOwnEntries(season, services);
    const { own, code, room } = await lookAt(game, services);
    const isIn = (slot: number) => own.some((entry) => entry.slot === slot);
    saved.entered = enter.flatMap(({ slot }) => (isIn(slot) ? slot : []));
    saved.left = leave.filter((slot) => !isIn(slot));
    const teams = enter.filter(({ slot }) => !isIn(slot));
    const leaving = own.filter(({ slot }) => leave.includes(slot));
    for (const step of inOrder(teams, leaving, room)) {
      await take(step, game, code, services);
      if (step.team) saved.entered.push(step.team.slot);
      else saved.left.push(step.entry.slot);
    }
    return saved;
  } catch (error) {
    return { ...saved, failure: errorToRecord(error) };
  } finally {
    const leaderboards = fetchLeaderboards({ ...season, gameId }, services);
    thenFetch(
      services,
      fetchOwnEntries(season, services),
      fetchGame({ ...season, uid: gameId }, services),
      leaderboards,
    );
  }
}
