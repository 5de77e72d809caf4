import { and, eq, inArray, ne, type SQL } from 'drizzle-orm';
import { allUsers, seasonScopeOf } from '../database/scope';
import type { OptionalBoosterKind, PlayedBoosters } from '../shared/boosters';
import { hasStarted } from '../shared/games';
import { OVERALL } from '../shared/rosters';
import { boosters } from './booster';
import { games } from './game';
import { gameEntries } from './game-entry';
import {
  ifSent,
  isObject,
  isPresent,
  itemsIn,
  type JsonObject,
  jsonToBoolean,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToNonNullString,
  jsonToScaledInt,
  jsonToString,
  objectOf,
} from './json';
import { type LeaderboardOptions, leaderboardId, leaderboards } from './leaderboard';
import { isFoundBy, type LeaderboardRanking, leaderboardRankings, unlistedIn } from './leaderboard-ranking';
import {
  cachedRows,
  memoizePerParent,
  type ReadContext,
  type Reader,
  type Replacement,
  readAndReplace,
  row,
  type Write,
} from './reader';
import { readUserGlobalId } from './user-global-id';

type Ranking = Partial<LeaderboardRanking>;
/** The signed-in user's boosters: a leaderboard has only ids of boosters, which are the same for all users. */
const cachedBoosters = memoizePerParent((context) =>
  cachedRows(context, boosters, (booster) => eq(booster.userId, context.userId ?? '')),
);

/** The ids of the boosters that an entrant has played. For the whole season, those that have ended are left out. */
function boostersOf(item: JsonObject, isOverall: boolean, context: ReadContext) {
  const usedIds = isOverall ? item.overall_used_booster_ids : item.this_game_period_used_booster_ids;
  if (!Array.isArray(usedIds)) return {};
  const inForce = cachedBoosters(context).filter(({ to }) => !isOverall || !to || to >= context.now);
  const idOf = (type: OptionalBoosterKind) =>
    usedIds.map(String).findLast((id) => inForce.some((booster) => booster.uid === id && booster.type === type)) ??
    null;
  return { megaBoosterId: idOf('mega'), wildcardBoosterId: idOf('wildcard') } satisfies PlayedBoosters;
}

const leaderboardIdOf = ({ gameId = '', gamePeriodId = '' }: Ranking) => leaderboardId({ gameId, gamePeriodId });

/**
 * A line is stored for the requested game period, since the one in the line may be that in which the team was picked. Only the request
 * for an entrant's history is about several game periods, and uses the one in each line.
 */
function rankingOf(item: JsonObject, context: ReadContext): Ranking {
  const gameId = jsonToNonNullString(context.options.gameId ?? item.game_id ?? item.league_id);
  const gamePeriodId = jsonToNonNullString(context.options.gamePeriodId ?? item.game_period_id);
  const user = readUserGlobalId(item);
  const slot = jsonToInt(item.slot, 0) ?? 0;
  return {
    ...seasonScopeOf(context),
    ...user,
    ...boostersOf(item, gamePeriodId === OVERALL, context),
    id: `${leaderboardIdOf({ gameId, gamePeriodId })}:${user.userId}:${slot}`,
    gameId,
    gamePeriodId,
    slot,
    countryId: jsonToString(item.user_country),
    username: jsonToString(item.username),
    teamName: jsonToNonNullString(item.team_name) || undefined,
    isVerified: jsonToBoolean(item.is_verified_entrant),
    position: jsonToInt(item.rank, 0),
    points: jsonToDoubleOrZero(item.score),
    budget: jsonToScaledInt(item.total_budget, -1),
  };
}

/** Updates the rank in the user's entry, which a game's page and tile show. Until a game starts, the back end sends 1 for all entries. */
function entriesOf({ gameId = '', gamePeriodId, userId, slot = 0, position }: Ranking, context: ReadContext) {
  if (gamePeriodId !== OVERALL || userId !== context.userId) return [];
  const [game] = cachedRows(context, games, (game) => eq(game.id, gameId));
  if (game && !hasStarted(game)) return [];
  const entries = cachedRows(context, gameEntries, (entry) => and(eq(entry.gameId, gameId), eq(entry.slot, slot)));
  return entries
    .filter(({ rank }) => rank !== position)
    .map(({ id }) => row(gameEntries, { ...seasonScopeOf(context), id, rank: position }));
}

const newRanking = (ranking: Ranking) => ({ budget: -1, leaderboardId: unlistedIn(leaderboardIdOf(ranking)) });

/** A team that has lost its name is listed under the user's name. */
const writesOf = (ranking: Ranking, context: ReadContext) => {
  const forNew = { ...newRanking(ranking), teamName: ranking.username || '-' };
  return [row(leaderboardRankings, ranking, forNew), ...entriesOf(ranking, context)];
};

export const readRanking: Reader = (item, context) => writesOf(rankingOf(item, context), context);

const readListedRanking: Reader = (item, context) => {
  const ranking = rankingOf(item, context);
  ranking.leaderboardId = leaderboardIdOf(ranking);
  return writesOf(ranking, context);
};

/** An entrant's rank over the whole season. The reply has only numbers: the option "entrant" says whose they are. */
export const readEntrantSummary: Reader = (item, context) => {
  const entrant = context.options.entrant as Ranking;
  const user_global_id = `${entrant.userId}-${entrant.userExternalId}`;
  const ranking = rankingOf({ ...item, user_global_id, slot: entrant.slot, game_period_id: OVERALL }, context);
  return [row(leaderboardRankings, { ...ranking, ...entrant }, newRanking(ranking)), ...entriesOf(ranking, context)];
};

/** The reply to a search is only a list of rankings. */
export function leaderboardsOf(reply: unknown): JsonObject[] {
  const content = isObject(reply) ? (reply.leaderboard ?? reply) : reply;
  return [isObject(content) ? content : { leaderboard_entrants: content }].filter((board) => Object.keys(board).length);
}

/** A leaderboard with its rankings. The user's own are sent separately, since they may be further down. */
export const readLeaderboard: Reader = (item, context) => {
  const { search, ...requested } = context.options as unknown as LeaderboardOptions;
  const ownPositions = Object.values(objectOf(item.my_positions)).filter(isPresent);
  const rankings = ifSent(item.leaderboard_entrants, (entrants) => [...itemsIn(entrants), ...ownPositions]);
  const id = leaderboardId(requested);
  const { leaderboardId: board, userId } = leaderboardRankings;
  const replacement = (where?: SQL): Replacement => ({ table: leaderboardRankings, where, ofUser: allUsers });
  if (search) {
    const earlierResults = and(eq(board, unlistedIn(id)), isFoundBy(leaderboardRankings, search));
    return readAndReplace(readRanking, rankings, context, item, replacement(earlierResults));
  }
  const listedCount = itemsIn(item.leaderboard_entrants).filter(isPresent).length;
  const count = jsonToInt(item.entrants_count) ?? 0; // if it is 0, the game's own number is shown
  const leaderboard = {
    ...seasonScopeOf(context),
    ...requested,
    id,
    count,
    maxPoints: jsonToDoubleOrZero(item.max_points),
    minPoints: jsonToDoubleOrZero(item.min_points),
  };
  const isComplete = listedCount >= count;
  const replacedRankings = isComplete
    ? inArray(board, [id, unlistedIn(id)])
    : and(eq(board, id), eq(userId, context.userId ?? ''));
  const rankingWrites = readAndReplace(readListedRanking, rankings, context, item, replacement(replacedRankings));
  return [
    row(leaderboards, leaderboard),
    ...rankingWrites,
    ...(rankingWrites.length && !isComplete ? unlistedRankings(id, rankingWrites, context) : []),
  ];
};

/** Keeps teams that are no longer in the reply for searches only: they may have left the game, or just be further down. */
function unlistedRankings(id: string, rankingWrites: readonly Write[], context: ReadContext): Write[] {
  const ids = new Set(rankingWrites.map((write) => 'row' in write && (write.row as Ranking).id));
  const where = (ranking: typeof leaderboardRankings) =>
    and(eq(ranking.leaderboardId, id), ne(ranking.userId, context.userId ?? ''));
  return cachedRows({ ...context, ofUser: allUsers }, leaderboardRankings, where)
    .filter((ranking) => !ids.has(ranking.id))
    .map((ranking) =>
      row(leaderboardRankings, { ...seasonScopeOf(context), id: ranking.id, leaderboardId: unlistedIn(id) }),
    );
}
