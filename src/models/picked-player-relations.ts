import { and, eq, sql } from 'drizzle-orm';
import { inSeason, type Relation } from '../database/select';
import type { AnyTable } from '../database/table';
import { playerBy } from './relations';
import { rosters } from './roster';

/** The day of the lineup that a player is picked for; null for a player of a team. */
const dayOf = (pick: AnyTable) => {
  const isLineup = and(
    eq(rosters.id, pick.rosterId),
    eq(rosters.competitionUuid, pick.competitionUuid),
    eq(rosters.seasonUuid, pick.seasonUuid),
    eq(rosters.type, 'lineup'),
  );
  return sql`(select ${rosters.gamePeriodId} from ${rosters} where ${isLineup})`;
};

export const pickedPlayerRelations = {
  roster: inSeason('rosters', 'rosterId'),
  pitchPosition: inSeason('pitchPositions', 'pitchPositionId'),
  player: playerBy('playerId'),
  /** The player's row for the day of a lineup, which may have another price. */
  playerOfDay: {
    target: 'players',
    on: { id: 'playerId' },
    where: (player, pick) => eq(player.gamePeriodId, dayOf(pick)),
  },
} as const satisfies Record<string, Relation>;
