// Relations that several entities share, where the id alone doesn't tell which row is wanted.
import { eq, not, sql } from 'drizzle-orm';
import type { Relation } from '../database/select';

/** The game period of the rows that hold for a whole season. */
export const OVERALL = 'overall';

/** A player is cached once for each game period; what names a player means the one row for the whole season. */
export const playerOf = (id = 'playerId') =>
  ({
    target: 'players',
    on: { id, competitionUuid: 'competitionUuid', seasonUuid: 'seasonUuid' },
    also: (player) => eq(player.gamePeriodId, OVERALL),
  }) satisfies Relation;

/** A game period of its own, such as a race weekend, and not a part of one. */
export const longGamePeriodOf = (id = 'gamePeriodId') =>
  ({
    target: 'gamePeriods',
    on: { id, competitionUuid: 'competitionUuid', seasonUuid: 'seasonUuid' },
    also: (period) => not(period.isShortTerm),
  }) satisfies Relation;

/** What the signed-in user has of a kind; nobody has anything when signed out. */
export const ofTheUser: NonNullable<Relation['also']> = (target, _own, { userId }) =>
  userId === null ? sql`0` : eq(target.userId, userId);
