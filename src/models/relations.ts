// Relations that several entities share, and that need more than an id to find the right row.
import { eq, not } from 'drizzle-orm';
import type { Relation } from '../database/select';
import { OVERALL } from '../shared/rosters';

/** The player's row for the whole season: the cache has others for single game periods. */
export const playerBy = (idColumn: string) =>
  ({
    target: 'players' as const,
    on: { id: idColumn },
    where: (player) => eq(player.gamePeriodId, OVERALL),
  }) satisfies Relation;

/** A game period for which teams are picked, such as a race weekend; not a part of one, such as a day. */
export const teamPeriodBy = (idColumn: string) =>
  ({
    target: 'gamePeriods' as const,
    on: { id: idColumn },
    where: (period) => not(period.isShortTerm),
  }) satisfies Relation;
