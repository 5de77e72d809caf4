// A user's team in a game period, or lineup for a part of one.
import { and, eq, type SQL, sql } from 'drizzle-orm';
import { from } from '../database/scope';
import type { Relation } from '../database/select';
import { type AnyTable, integer, type Row, real, table, text, textOrNull } from '../database/table';
import { boosters, inForce } from './booster';
import type { ReadContext } from './reader';
import { playerBy, teamPeriodBy } from './relations';

/**
 * `teamValue`, `budget` and `remainingBudget` are in hundredths: a `teamValue` of 1850 stands for
 * 18.5 in a reply.
 */
export const rosters = table('rosters', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  externalId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  userId: text(1, 255),
  userExternalId: text(1, 255),
  name: textOrNull(0, 255),
  type: text(1, 16),
  megaBoosterId: textOrNull(0, 255),
  wildcardBoosterId: textOrNull(0, 255),
  turboPlayerId: textOrNull(0, 255),
  demotedTurboPlayerId: textOrNull(0, 255),
  megaPlayerId: textOrNull(0, 255),
  slot: integer(0),
  substitutionsCount: integer(0),
  weeklySubstitutionsRemaining: integer(0),
  weeklySubstitutionsTotal: integer(0),
  teamValue: integer(0),
  budget: integer(0),
  initialBudget: integer(0),
  remainingBudget: integer(0),
  demotedTurboFromPrice: integer(0),
  demotedTurboToPrice: integer(0),
  deductedScore: real(),
  /** `score` less `deductedScore`, the cost of substitutions. */
  gameweekScore: real(),
  score: real(),
});
export type Roster = Row<typeof rosters>;

/**
 * The roster's booster columns hold a booster's `uid`, not the `id` of its row, so the slot is
 * needed as well to find the row that belongs to this team.
 */
const boosterBy = (idColumn: string) =>
  ({ target: 'boosters', on: { slot: 'slot', uid: idColumn } }) as const satisfies Relation;

/** A slot's turbo booster: the one in force, if the season has several. */
function isTurboOf(booster: AnyTable, roster: AnyTable): SQL {
  const isTurbo = and(eq(boosters.slot, roster.slot), eq(boosters.type, 'turbo'));
  // Boosters in force come first, and a null from `inForce` counts as 0, like one that isn't. The
  // id settles ties: of a (0), b (1) and c (1), b is chosen each time.
  const order = sql`coalesce(${inForce(boosters)}, 0) desc, ${boosters.id}`;
  // The subquery yields a single id, so the relation finds one row even if the slot has several
  // turbo boosters.
  return eq(booster.id, sql`(select ${boosters.id} ${from(boosters, roster, isTurbo)} order by ${order} limit 1)`);
}

/**
 * A roster has id columns for its mega and wildcard boosters but none for the turbo booster, which
 * is why that one is found by slot and `isTurboOf`.
 */
export const rosterRelations = {
  gamePeriod: teamPeriodBy('gamePeriodId'),
  season: { target: 'seasons', on: { uuid: 'seasonUuid' } },
  slotInfo: { target: 'rosterSlots', on: { slot: 'slot', type: 'type' } },
  turboPlayer: playerBy('turboPlayerId'),
  demotedTurboPlayer: playerBy('demotedTurboPlayerId'),
  megaPlayer: playerBy('megaPlayerId'),
  megaBooster: boosterBy('megaBoosterId'),
  wildcardBooster: boosterBy('wildcardBoosterId'),
  turboBooster: { target: 'boosters', on: { slot: 'slot' }, where: isTurboOf },
  pickedPlayers: { target: 'pickedPlayers', on: { rosterId: 'id' }, listedBy: ['index'] },
} as const satisfies Record<string, Relation>;

/**
 * Server id 9 in season "2026" of "zud" becomes "zud:2026:9". The prefix keeps equal server ids of
 * different seasons apart.
 */
export const rosterId = ({ competitionUuid, seasonUuid }: ReadContext, serverId: string) =>
  [competitionUuid, seasonUuid, serverId].join(':');
