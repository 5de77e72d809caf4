import { eq } from 'drizzle-orm';
import { inSeason, type Relation } from '../database/select';
import { flag, integer, type Row, real, table, text, textOrNull } from '../database/table';
import { OVERALL } from '../shared/rosters';
import { type Booster, boosters } from './booster';
import { type JsonObject, jsonToBoolean, jsonToDoubleOrZero, jsonToInt, jsonToScaledInt, jsonToString } from './json';
import { cachedRows, type ReadContext, type Reader, type RowWrite, row, seasonOf } from './reader';
import { teamPeriodBy } from './relations';
import { readUserGlobalId } from './user-global-id';

/** One row of a leaderboard. */
export const leaderboardRankings = table('leaderboard_rankings', ['id', 'seasonUuid', 'competitionUuid'], {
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
});
export type LeaderboardRanking = Row<typeof leaderboardRankings>;

export const leaderboardRankingRelations = {
  game: inSeason('games', 'gameId'),
  gamePeriod: teamPeriodBy('gamePeriodId'),
  /** Says among how many this ranking stands. */
  leaderboard: inSeason('leaderboards', 'leaderboardId'),
} satisfies Record<string, Relation>;

/** The boosters that an entrant has played, by their types. Over a whole season, one that has ended counts no more. */
function boostersOf(item: JsonObject, isOverall: boolean, known: readonly Booster[], now: Date) {
  const used = isOverall ? item.overall_used_booster_ids : item.this_game_period_used_booster_ids;
  if (!Array.isArray(used)) return {};
  const inForce = known.filter(({ to }) => !isOverall || !to || to >= now);
  const idOf = (type: string) =>
    used.map(String).findLast((id) => inForce.some((booster) => booster.uid === id && booster.type === type)) ?? null;
  return { megaBoosterId: idOf('mega'), wildcardBoosterId: idOf('wildcard') };
}

/** What every ranking of a reply has in common is in the options, unless an item says otherwise. */
export function readRankings(items: readonly JsonObject[], context: ReadContext): RowWrite[] {
  if (!items.length) return [];
  const season = seasonOf(context);
  const known = cachedRows(context, boosters, (own) => eq(own.userId, context.userId ?? ''));
  return items.map((item) => {
    const gameId = jsonToString(item.game_id ?? context.options.gameId ?? item.league_id) ?? undefined;
    const gamePeriodId = jsonToString(item.game_period_id ?? context.options.gamePeriodId) ?? undefined;
    const leaderboardId = `${gameId}:${gamePeriodId}`;
    const user = readUserGlobalId(item);
    const slot = jsonToInt(item.slot, 0) ?? 0;
    return row(leaderboardRankings, {
      ...season,
      ...user,
      ...boostersOf(item, gamePeriodId === OVERALL, known, context.now),
      id: `${leaderboardId}:${user.userId}:${slot}`,
      leaderboardId,
      gameId,
      gamePeriodId,
      slot,
      countryId: jsonToString(item.user_country),
      username: jsonToString(item.username),
      teamName: jsonToString(item.team_name) ?? undefined,
      isVerified: jsonToBoolean(item.is_verified_entrant),
      position: jsonToInt(item.rank, 0),
      points: jsonToDoubleOrZero(item.score),
      budget: jsonToScaledInt(item.total_budget ?? null, -1),
    });
  });
}

export const readRanking: Reader = (item, context) => readRankings([item], context);

/** Where an entrant stands over the whole season. The reply has the numbers only; who it is, the options know. */
export const readEntrantSummary: Reader = (item, context) =>
  readRankings([{ ...item, game_period_id: OVERALL }], context).map(({ table, row }) => ({
    table,
    row: { ...row, ...(context.options.entrant as Partial<LeaderboardRanking>) },
  }));
