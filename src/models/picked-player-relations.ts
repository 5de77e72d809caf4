// What belongs to a player of a team. It knows of teams, which themselves bring the players who are picked.
import { and, eq, sql } from 'drizzle-orm';
import { inSeason, type Relation } from '../database/select';
import type { AnyTable } from '../database/table';
import { playerBy, teamPeriodBy } from './relations';
import { rosters } from './roster';

/** The day of the lineup that somebody is picked for; nothing for a team. */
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
  gamePeriod: teamPeriodBy('gamePeriodId'),
  pitchPosition: inSeason('pitchPositions', 'pitchPositionId'),
  player: playerBy('playerId'),
  /** The same player in the list of a lineup's day, who may cost something else there. */
  playerOfDay: {
    target: 'players',
    on: { id: 'playerId' },
    where: (player, pick) => eq(player.gamePeriodId, dayOf(pick)),
  },
} as const satisfies Record<string, Relation>;
