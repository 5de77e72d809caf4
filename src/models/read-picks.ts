// Reads the players of a team, and finds the boosters that multiply their points.
import { eq } from 'drizzle-orm';
import { seasonScopeOf } from '../database/scope';
import { type ByMultiplier, multiplierKinds } from '../shared/boosters';
import { type Booster, boosters, inForce } from './booster';
import { gamePeriods } from './game-period';
import {
  isObject,
  isPresent,
  itemsIn,
  type JsonObject,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToNonNullString,
  jsonToScaledInt,
  requiredText,
} from './json';
import { pickedPlayers } from './picked-player';
import { pitchPositions } from './pitch-position';
import type { PlayerPoints } from './read-live-score';
import {
  cachedRows,
  memoizePerParent,
  omitUndefined,
  type ReadContext,
  type Reader,
  readAndReplace,
  row,
  rowWithDefaults,
  type Write,
} from './reader';
import { readStreaks } from './streak';

/** The source of the players' scores: the reply, the cache, which live scoring updates, or these points. */
export type ScoreSource = 'reply' | 'cache' | PlayerPoints;

const positionsOf = memoizePerParent((context) =>
  cachedRows(context, pitchPositions).sort((a, b) => a.order - b.order),
);

/** Whether a place has a player. Malformed picks are kept, so that they are reported. */
const isTaken = (pick: unknown) => !isObject(pick) || isPresent(pick.player_id);

/** The players of one roster. An empty place has no row. Null counts as not sent, and changes nothing. */
export function readPicks(items: unknown, rosterId: string, source: ScoreSource, context: ReadContext): Write[] {
  if (!isPresent(items)) return [];
  const picks = itemsIn(items).filter(isTaken);
  const isOfRoster = eq(pickedPlayers.rosterId, rosterId);
  const cachedPicks = cachedRows(context, pickedPlayers, () => isOfRoster);
  const readPick: Reader = (pick, pickContext) => {
    const slot = jsonToInt(requiredText(pick, 'slot')) as number;
    const pitchPositionId = requiredText(pick, 'position_id');
    const playerId = requiredText(pick, 'player_id');
    const values = {
      ...seasonScopeOf(context),
      id: jsonToNonNullString(pick.global_id ?? pick.id),
      rosterId,
      playerId,
      teamId: jsonToNonNullString(pick.team_id),
      pitchPositionId,
      gamePeriodId: jsonToNonNullString(pick.purchase_game_period_id),
      streaks: readStreaks(pick, pickContext),
      price: jsonToScaledInt(pick.purchase_price),
      score: scoreIn(source, playerId, pick),
      index: placesBefore(pitchPositionId, context) + slot - 1,
      slot,
    };
    const isUnchanged = cachedPicks.some(
      (cachedPick) =>
        cachedPick.playerId === playerId && cachedPick.slot === slot && cachedPick.pitchPositionId === pitchPositionId,
    );
    const newPick = { streaks: [], teamId: '', ...omitUndefined(values) };
    return [isUnchanged ? row(pickedPlayers, values) : rowWithDefaults(pickedPlayers, newPick)];
  };
  return readAndReplace(readPick, picks, context, context.parent, { table: pickedPlayers, where: isOfRoster });
}

/** The number of places that come before those of a position. */
function placesBefore(positionId: string, context: ReadContext) {
  const positions = positionsOf(context);
  const positionIndex = positions.findIndex(({ id }) => id === positionId);
  return positions
    .slice(0, positionIndex < 0 ? undefined : positionIndex)
    .reduce((sum, { quantity }) => sum + quantity, 0);
}

const scoreIn = (source: ScoreSource, playerId: string, pick: JsonObject) => {
  if (source === 'cache') return undefined;
  return source === 'reply' ? jsonToDoubleOrZero(pick.score) : source.get(playerId);
};

/**
 * A team's multipliers, as they were in force when the teams of the game period were locked: one that ends with the race still counts
 * while the points are reviewed. A booster has the same value in every team, so the signed-in user's serve for all.
 */
export function multipliers(
  { gamePeriodId = '', megaBoosterId }: { gamePeriodId?: string; megaBoosterId?: string | null },
  context: ReadContext,
): (Booster | undefined)[] {
  const [period] = cachedRows(context, gamePeriods, ({ id }) => eq(id, gamePeriodId));
  const boostersInForce: Booster[] = cachedRows(context, boosters, (booster) =>
    inForce(booster, period?.startsAt ?? undefined),
  );
  const isPlayed: ByMultiplier<(booster: Booster) => boolean> = {
    turbo: () => true,
    mega: ({ uid }) => uid === megaBoosterId,
  };
  return multiplierKinds.map((kind) =>
    boostersInForce.find((booster) => booster.type === kind && isPlayed[kind](booster)),
  );
}
