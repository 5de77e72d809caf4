// Relations that several entities share, where the id alone doesn't tell which row is wanted.
import { eq, not } from 'drizzle-orm';
import type { Relation } from '../database/select';
import { OVERALL } from '../shared/rosters';

/** A player is cached once for each game period; what names a player means the one row for the whole season. */
export const playerBy = (id: string) =>
  ({
    target: 'players' as const,
    on: { id },
    where: (player) => eq(player.gamePeriodId, OVERALL),
  }) satisfies Relation;

/** A game period of its own, such as a race weekend, for which teams are picked; not a part of one. */
export const teamPeriodBy = (id: string) =>
  ({
    target: 'gamePeriods' as const,
    on: { id },
    where: (period) => not(period.isShortTerm),
  }) satisfies Relation;
