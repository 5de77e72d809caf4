// A line of a leaderboard.
import { and, eq } from 'drizzle-orm';
import { inSeason, type Relation } from '../database/select';
import { flag, integer, type Row, real, table, text, textOrNull } from '../database/table';
import type { OptionalBoosterKind, PlayedBoosters } from '../shared/boosters';
import { hasStarted } from '../shared/games';
import { OVERALL } from '../shared/rosters';
import { boosters } from './booster';
import { games } from './game';
import { gameEntries } from './game-entry';
import {
  type JsonObject,
  jsonToBoolean,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToScaledInt,
  jsonToString,
  jsonToText,
} from './json';
import { cachedRows, onceForReply, type ReadContext, type Reader, row, seasonOf } from './reader';
import { teamPeriodBy } from './relations';
import { readUserGlobalId } from './user-global-id';

export const leaderboardRankings = table(
  'leaderboard_rankings',
  ['id', 'seasonUuid', 'competitionUuid'],
  {
    id: text(1, 255),
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    leaderboardId: text(1, 255),
    gamePeriodId: text(1, 255),
    gameId: text(1, 255),
    countryId: textOrNull(0, 8),
    userId: text(1, 255),
    userExternalId: text(1, 255),
    megaBoosterId: textOrNull(0, 255),
    wildcardBoosterId: textOrNull(0, 255),
    username: textOrNull(0, 255),
    teamName: text(1, 255),
    isVerified: flag(),
    slot: integer(0),
    position: integer(0),
    budget: integer(0),
    points: real(),
  },
  ['leaderboardId'],
);
export type LeaderboardRanking = Row<typeof leaderboardRankings>;
type Ranking = Partial<LeaderboardRanking>;

export const leaderboardRankingRelations = {
  game: inSeason('games', 'gameId'),
  gamePeriod: teamPeriodBy('gamePeriodId'),
  /** Says among how many this ranking stands. */
  leaderboard: inSeason('leaderboards', 'leaderboardId'),
} satisfies Record<string, Relation>;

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

/** What every ranking of a reply has in common is in the options, unless an item says otherwise. */
function rankingOf(item: JsonObject, context: ReadContext): Ranking {
  const gameId = jsonToText(item.game_id ?? context.options.gameId ?? item.league_id);
  const gamePeriodId = jsonToText(item.game_period_id ?? context.options.gamePeriodId);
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
