import { and, eq, inArray, or } from 'drizzle-orm';
import { inSeason } from '../database/select';
import { integer, listOf, type Row, real, table, text } from '../database/table';
import { boostedScore } from '../shared/boosters';
import { OVERALL } from '../shared/rosters';
import { type Booster, boosters, inForce } from './booster';
import { type JsonObject, jsonToDoubleOrZero, jsonToInt, jsonToScaledInt, jsonToString } from './json';
import { pitchPositions } from './pitch-position';
import { type Player, players, type StreakProgressStep } from './player';
import { cachedRows, type ReadContext, type RowWrite, row, seasonOf } from './reader';
import { playerBy, teamPeriodBy } from './relations';
import { readStreaks } from './streak';

/** One row per place of a roster's lineup and the player picked into it. */
export const pickedPlayers = table(
  'picked_players',
  ['rosterId', 'slot', 'pitchPositionId', 'competitionUuid', 'seasonUuid'],
  {
    id: text(1, 255),
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    pitchPositionId: text(1, 255),
    playerId: text(1, 255),
    gamePeriodId: text(1, 255),
    teamId: text(1, 255),
    rosterId: text(1, 255),
    streaks: listOf<StreakProgressStep>(),
    score: real(),
    price: integer(0),
    index: integer(0),
    slot: integer(0),
  },
);
export type PickedPlayer = Row<typeof pickedPlayers>;

export const pickedPlayerRelations = {
  roster: inSeason('rosters', 'rosterId'),
  gamePeriod: teamPeriodBy('gamePeriodId'),
  pitchPosition: inSeason('pitchPositions', 'pitchPositionId'),
  player: playerBy('playerId'),
};

interface PickedRoster {
  id: string;
  turboPlayerId?: string | null;
  megaPlayerId?: string | null;
  megaBoosterId?: string | null;
}

/** Where the scores of a roster's picks come from: the reply, the cache that live scoring keeps, or the players' live points. */
export type ScoreSource = 'reply' | 'cache' | 'players';

/** The picks of one roster. An empty place has no row. */
export function readPicks(
  picks: readonly JsonObject[],
  roster: PickedRoster,
  source: ScoreSource,
  context: ReadContext,
): RowWrite[] {
  const picked = picks.filter((pick) => jsonToString(pick.player_id));
  const positions = cachedRows(context, pitchPositions).sort((a, b) => a.order - b.order);
  const live = source === 'players' ? liveScores(picked, roster, context) : undefined;
  return picked.map((pick) => {
    const slot = jsonToInt(pick.slot, 1) ?? 1;
    const positionId = String(pick.position_id);
    const place = positions.findIndex(({ id }) => id === positionId);
    const before = positions.slice(0, place < 0 ? undefined : place).reduce((sum, { quantity }) => sum + quantity, 0);
    return row(pickedPlayers, {
      ...seasonOf(context),
      id: String(pick.global_id ?? pick.id),
      rosterId: roster.id,
      playerId: String(pick.player_id),
      teamId: jsonToString(pick.team_id) ?? undefined,
      pitchPositionId: positionId,
      gamePeriodId: jsonToString(pick.purchase_game_period_id) ?? undefined,
      streaks: readStreaks(pick.streaks_info, String(pick.position_abbreviation).toLowerCase(), context),
      price: jsonToScaledInt(pick.purchase_price),
      score: source === 'cache' ? undefined : (live?.get(String(pick.player_id)) ?? jsonToDoubleOrZero(pick.score)),
      index: before + slot - 1,
      slot,
    });
  });
}

/** The players' live points with the roster's boosters, by player. */
function liveScores(picks: readonly JsonObject[], roster: PickedRoster, context: ReadContext): Map<string, number> {
  const ids = picks.map((pick) => String(pick.player_id));
  const found: Player[] = cachedRows(context, players, (own) =>
    and(eq(own.gamePeriodId, OVERALL), inArray(own.id, ids)),
  );
  const boosts = multipliers(roster.megaBoosterId, context);
  return new Map(found.map(({ id, liveScore }) => [id, boostedScore(liveScore, id, roster, boosts)]));
}

/** One turbo and one mega booster. They are worth the same in every slot, so those of the signed-in user tell it. */
export function multipliers(megaBoosterId: string | null | undefined, context: ReadContext): (Booster | undefined)[] {
  const found = cachedRows(context, boosters, (own) =>
    or(and(eq(own.type, 'turbo'), inForce(own)), and(eq(own.type, 'mega'), eq(own.uid, megaBoosterId ?? ''))),
  );
  return ['turbo', 'mega'].map((type) => found.find((booster) => booster.type === type));
}
