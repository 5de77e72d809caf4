// Reads a leaderboard and its lines.

import { and, eq, lt, ne, or } from 'drizzle-orm';
import { everybody } from '../database/scope';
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
  jsonToIntOrZero,
  jsonToScaledInt,
  jsonToString,
  jsonToText,
  objectOf,
} from './json';
import { type LeaderboardOptions, leaderboardId, leaderboards } from './leaderboard';
import { type LeaderboardRanking, leaderboardRankings } from './leaderboard-ranking';
import { cachedRows, onceForReply, type ReadContext, type Reader, readAll, readWhole, row, seasonOf } from './reader';
import { readUserGlobalId } from './user-global-id';

type Ranking = Partial<LeaderboardRanking>;
/** Their kinds are known from those of the signed-in user. */
const knownBoosters = onceForReply((context) =>
  cachedRows(context, boosters, (own) => eq(own.userId, context.userId ?? '')),
);

/** The boosters that an entrant has played, by their types. Over a whole season, one that has ended counts no more. */
function boostersOf(item: JsonObject, isOverall: boolean, context: ReadContext) {
  const used = isOverall ? item.overall_used_booster_ids : item.this_game_period_used_booster_ids;
  if (!Array.isArray(used)) return {};
  const inForce = knownBoosters(context).filter(({ to }) => !isOverall || !to || to >= context.now);
  const idOf = (type: OptionalBoosterKind) =>
    used.map(String).findLast((id) => inForce.some((booster) => booster.uid === id && booster.type === type)) ?? null;
  return { megaBoosterId: idOf('mega'), wildcardBoosterId: idOf('wildcard') } satisfies PlayedBoosters;
}

/**
 * A line belongs to the leaderboard that was asked for, though it may name the game period in which its team was picked. Only in an
 * entrant's history, which has many game periods, each line says its own.
 */
function rankingOf(item: JsonObject, context: ReadContext): Ranking {
  const gameId = jsonToText(context.options.gameId ?? item.game_id ?? item.league_id);
  const gamePeriodId = jsonToText(context.options.gamePeriodId ?? item.game_period_id);
  const leaderboardId = `${gameId}:${gamePeriodId}`;
  const user = readUserGlobalId(item);
  const slot = jsonToInt(item.slot, 0) ?? 0;
  return {
    ...seasonOf(context),
    ...user,
    ...boostersOf(item, gamePeriodId === OVERALL, context),
    id: `${leaderboardId}:${user.userId}:${slot}`,
    leaderboardId,
    gameId,
    gamePeriodId,
    slot,
    countryId: jsonToString(item.user_country),
    username: jsonToString(item.username),
    teamName: jsonToText(item.team_name) || undefined,
    isVerified: jsonToBoolean(item.is_verified_entrant),
    position: jsonToInt(item.rank, 0),
    points: jsonToDoubleOrZero(item.score),
    budget: jsonToScaledInt(item.total_budget, -1),
  };
}

/** A game's page and its tile show the place that stands with an entry. Before the start nobody has one, though all are told to be first. */
function entriesOf({ gameId = '', gamePeriodId, userId, slot = 0, position }: Ranking, context: ReadContext) {
  if (gamePeriodId !== OVERALL || userId !== context.userId) return [];
  const [game] = cachedRows(context, games, (own) => eq(own.id, gameId));
  if (game && !hasStarted(game)) return [];
  const entries = cachedRows(context, gameEntries, (own) => and(eq(own.gameId, gameId), eq(own.slot, slot)));
  return entries
    .filter(({ rank }) => rank !== position)
    .map(({ id }) => row(gameEntries, { ...seasonOf(context), id, rank: position }));
}

const newRanking = { budget: -1 };

/** A team that has lost its name still has its place. */
export const readRanking: Reader = (item, context) => {
  const ranking = rankingOf(item, context);
  const forNew = { ...newRanking, teamName: ranking.username || '-' };
  return [row(leaderboardRankings, ranking, forNew), ...entriesOf(ranking, context)];
};

/** Where an entrant stands over the whole season. The reply has the numbers only; who it is, the options know. */
export const readEntrantSummary: Reader = (item, context) => {
  const ranking = rankingOf({ ...item, game_period_id: OVERALL }, context);
  const entrant = context.options.entrant as Ranking;
  return [row(leaderboardRankings, { ...ranking, ...entrant }, newRanking), ...entriesOf(ranking, context)];
};

/** A search is answered with the rankings alone. */
export function leaderboardsOf(reply: unknown): JsonObject[] {
  const found = isObject(reply) ? (reply.leaderboard ?? reply) : reply;
  return [isObject(found) ? found : { leaderboard_entrants: found }].filter((board) => Object.keys(board).length);
}

/** A leaderboard with its rankings. The user's own come beside the others, since they may stand further down. */
export const readLeaderboard: Reader = (item, context) => {
  const { search, ...asked } = context.options as unknown as LeaderboardOptions;
  const own = Object.values(objectOf(item.my_positions)).filter(isPresent);
  const rankings = ifSent(item.leaderboard_entrants, (entrants) => [...itemsIn(entrants), ...own]);
  if (search) return readAll(readRanking, rankings, context, item);
  const id = leaderboardId(asked);
  const leaderboard = {
    ...seasonOf(context),
    ...asked,
    id,
    count: jsonToIntOrZero(item.entrants_count),
    maxPoints: jsonToDoubleOrZero(item.max_points),
    minPoints: jsonToDoubleOrZero(item.min_points),
  };
  const where = and(eq(leaderboardRankings.leaderboardId, id), isTold(item, context));
  const board = { table: leaderboardRankings, where, ofUser: everybody };
  return [row(leaderboards, leaderboard), ...readWhole(readRanking, rankings, context, item, board)];
};

/**
 * Those of whom a reply would tell. Who stands further down than it goes was found by a search, and stays; so does who shares
 * the last place with others, since a reply may end among them.
 */
function isTold({ leaderboard_entrants: entrants, entrants_count: count }: JsonObject, { userId }: ReadContext) {
  const told = itemsIn(entrants).filter(isObject);
  if (told.length >= (jsonToIntOrZero(count) ?? 0)) return undefined;
  const places = told.map(({ rank, score }) => [jsonToIntOrZero(rank) ?? 0, jsonToDoubleOrZero(score) ?? 0] as const);
  const [last, points] = places.reduce((lowest, place) => (place[0] > lowest[0] ? place : lowest), [0, 0]);
  const { position, points: ownPoints, userId: ofUser } = leaderboardRankings;
  return or(lt(position, last), and(eq(position, last), ne(ownPoints, points)), eq(ofUser, userId ?? ''));
}
