// The leaderboards of a game, for a game period or the whole season ("overall", as always in a contest).
import { and, desc, eq, inArray, ne } from 'drizzle-orm';
import { allUsers } from '../../database/scope';
import { select } from '../../models/entities';
import { type LeaderboardOptions, leaderboardId, type leaderboards } from '../../models/leaderboard';
import { isFoundBy, type leaderboardRankings, unlistedIn } from '../../models/leaderboard-ranking';
import { isNotFound } from '../../shared/errors';
import { OVERALL } from '../../shared/rosters';
import { type Entrant, gameCalls } from '../calls/game-calls';
import { ensureBoosters } from '../ensure-cached';
import { fetchAndStore, fetchShared } from '../fetch-and-store';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { fetchGame } from './one-game-reads';
import { read, seasonRead } from './read';

type LeaderboardArgs = SeasonScope & LeaderboardOptions;
type EntrantArgs = SeasonScope & { entrant: Entrant };

/** In seconds. Short, since live points come without ranks. */
const freshness = 60;

const sharedFetchKey = ({ search = '', ...board }: LeaderboardArgs) => `leaderboard:${leaderboardId(board)}:${search}`;

/** After a 404, refetches the game: if its creator has deleted it, it leaves the cache, and its page shows that. */
async function fetchOrCheckGame(
  gameId: string,
  season: SeasonScope,
  services: Services,
  fetch: () => Promise<unknown>,
) {
  try {
    await fetch();
  } catch (error) {
    if (isNotFound(error)) await fetchGame({ ...season, uid: gameId }, services);
    throw error;
  }
}

/** Replaces the cached rankings. Those that only a search has found are only shown in searches. */
async function fetchLeaderboard(args: LeaderboardArgs, services: Services) {
  await ensureBoosters(services, args).catch(services.report); // without them, only marks of played boosters are missing
  await fetchOrCheckGame(args.gameId, args, services, () => fetchShared(services, gameCalls.leaderboard(args)));
}

/** Refetches the cached leaderboards of a game, and the one of the whole season. */
export async function fetchLeaderboards({ gameId, ...season }: SeasonScope & { gameId: string }, services: Services) {
  const where = (board: typeof leaderboards) => eq(board.gameId, gameId);
  const cachedBoards = select('leaderboards', { ...season, ...services.user() }, { fields: ['gamePeriodId'], where });
  const periods = (await services.database.read(cachedBoards)).map(({ gamePeriodId }) => gamePeriodId);
  const boards = [...new Set([OVERALL, ...periods])];
  await Promise.all(boards.map((gamePeriodId) => fetchLeaderboard({ ...season, gameId, gamePeriodId }, services)));
}

const isOfEntrant = (ranking: typeof leaderboardRankings, { gameId, slot }: Entrant) =>
  and(eq(ranking.gameId, gameId), eq(ranking.slot, slot));

/** Only what a row shows, since there may be thousands. */
const rankingFields = [
  'id',
  'gameId',
  'userId',
  'userExternalId',
  'slot',
  'teamName',
  'username',
  'countryId',
  'position',
  'points',
  'megaBoosterId',
  'wildcardBoosterId',
] as const;

export const leaderboardReads = {
  /** The leaderboard itself: the number of its entrants, and the range of their points. */
  leaderboard: seasonRead('leaderboards', {
    sharedFetchKey,
    freshness,
    where: (board, args: LeaderboardArgs) => eq(board.id, leaderboardId(args)),
    fetch: fetchLeaderboard,
  }),
  leaderboardRankings: read({
    sharedFetchKey,
    freshness,
    rows: ({ search, ...args }: LeaderboardArgs, context) =>
      select(
        'leaderboardRankings',
        { ...context, ofUser: allUsers },
        {
          fields: rankingFields,
          where: (ranking) => {
            const id = leaderboardId(args);
            return search
              ? and(inArray(ranking.leaderboardId, [id, unlistedIn(id)]), isFoundBy(ranking, search))
              : eq(ranking.leaderboardId, id);
          },
          orderBy: (ranking) => [desc(ranking.points), ranking.position, ranking.id],
        },
      ),
    fetch: fetchLeaderboard,
  }),
  /** An entrant's rankings in each game period, the latest first. */
  entrantHistory: read({
    freshness, // once a game period begins, users want to see each other's teams
    rows: ({ entrant }: EntrantArgs, context) =>
      select(
        'leaderboardRankings',
        { ...context, ofUser: entrant.userId },
        {
          with: { gamePeriod: {} },
          where: (ranking) => and(isOfEntrant(ranking, entrant), ne(ranking.gamePeriodId, OVERALL)),
          orderBy: (_, { gamePeriod }) => [desc(gamePeriod.order)],
        },
      ),
    fetch: ({ entrant, ...season }, services) =>
      fetchOrCheckGame(entrant.gameId, season, services, () =>
        fetchAndStore(services, gameCalls.leaderboardHistory({ ...season, entrant })),
      ),
  }),
  /** An entrant's ranking over the whole season. If the cache has none, the leaderboard is fetched. */
  entrantSummary: read({
    freshness,
    rows: ({ entrant }: EntrantArgs, context) =>
      select(
        'leaderboardRankings',
        { ...context, ofUser: entrant.userId },
        {
          where: (ranking) => and(isOfEntrant(ranking, entrant), eq(ranking.gamePeriodId, OVERALL)),
        },
      ),
    fetch: async ({ entrant, ...season }, services) => {
      const entrantRankings = select(
        'leaderboardRankings',
        { ...season, ...services.user(), ofUser: entrant.userId },
        {
          fields: ['gamePeriodId', 'countryId', 'username', 'teamName', 'isVerified'],
          where: (ranking) => isOfEntrant(ranking, entrant),
        },
      );
      const rankings = await services.database.read(entrantRankings);
      const overall = rankings.find(({ gamePeriodId }) => gamePeriodId === OVERALL);
      const board = { ...season, gameId: entrant.gameId, gamePeriodId: OVERALL };
      const ranking = overall ?? rankings[0];
      if (!ranking) return fetchLeaderboard(board, services);
      const { gamePeriodId: _, ...person } = ranking;
      await Promise.all([
        fetchAndStore(services, gameCalls.entrantSummary({ ...season, entrant: { ...entrant, ...person } })),
        // The summary lacks the played boosters.
        overall ? undefined : fetchLeaderboard({ ...board, search: person.teamName }, services).catch(services.report),
      ]);
    },
  }),
};
