// The teams that users pick, with all that their pages show, and what has been done with them.
import { and, desc, eq, or, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { QueryContext } from '../../database/select';
import type { AnyTable } from '../../database/table';
import type { boosters } from '../../models/booster';
import { select } from '../../models/entities';
import { gameEntries } from '../../models/game-entry';
import { gamePeriods } from '../../models/game-period';
import { rosters } from '../../models/roster';
import type { GameCall } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { liveRosters } from '../live-scores';
import type { SeasonScope } from '../remote';
import { ensureBoosters, ensureSeason } from '../season-rules';
import type { Services } from '../services';
import { read } from './read';
import { isInSeason, seasonKey } from './season-condition';

/** Whose something is. Nothing is anybody's when nobody is signed in. */
const isOwn = (own: AnyTable, { userId }: QueryContext) => eq(own.userId, userId ?? '');

export interface RostersArgs extends SeasonScope {
  type: 'team' | 'lineup';
  gamePeriodId: string;
  /** Only teams that the user has entered in this game. */
  gameId?: string;
}

export interface RosterArgs extends RostersArgs {
  slot: number;
}

/** Someone's team slot, as leaderboards name it. */
export interface EntrantArgs extends SeasonScope {
  userId: string;
  userExternalId: string;
  slot: number;
  gamePeriodId: string;
}

const player = { with: { team: {}, pitchPosition: {} } } as const;

/** What a booster does. Which team plays it, the "boosters" read tells. */
const booster = {
  fields: ['uid', 'type', 'value', 'threshold', 'used', 'required', 'disallowedPitchPositions', 'from', 'to'],
} as const;

/** A team with its players, boosters, slot and season. */
const wholeTeam = {
  with: {
    slotInfo: {},
    season: {},
    gamePeriod: {},
    turboPlayer: player,
    demotedTurboPlayer: player,
    megaPlayer: player,
    turboBooster: booster,
    megaBooster: booster,
    wildcardBooster: booster,
    pickedPlayers: { with: { player, pitchPosition: {}, gamePeriod: { fields: ['id', 'name', 'order'] } } },
  },
} as const;

const isOfPeriod = (own: AnyTable, args: Pick<RostersArgs, 'gamePeriodId'> & SeasonScope) =>
  and(isInSeason(own, args), eq(own.gamePeriodId, args.gamePeriodId));

const hasEntered = (own: typeof rosters, gameId: string): SQL =>
  sql`exists (select 1 from ${gameEntries} where ${and(
    eq(gameEntries.competitionUuid, own.competitionUuid),
    eq(gameEntries.seasonUuid, own.seasonUuid),
    eq(gameEntries.userId, own.userId),
    eq(gameEntries.slot, own.slot),
    eq(gameEntries.gameId, gameId),
  )})`;

/** The team that plays a mega booster or a wildcard. A turbo booster plays in all of them. */
const playedBy = (own: typeof boosters): SQL<string | null> =>
  sql`(select ${rosters.id} from ${rosters} where ${and(
    eq(rosters.competitionUuid, own.competitionUuid),
    eq(rosters.seasonUuid, own.seasonUuid),
    eq(rosters.userId, own.userId),
    eq(rosters.slot, own.slot),
    or(eq(rosters.megaBoosterId, own.uid), eq(rosters.wildcardBoosterId, own.uid)),
  )} limit 1)`;

/** Up to a game period by the calendar, not by its id. What the calendar doesn't know is left to the back end. */
const isUpTo = (own: { order: SQLiteColumn }, args: SeasonScope & { gamePeriodId: string }): SQL =>
  sql`coalesce(${own.order} <= (select ${gamePeriods.order} from ${gamePeriods} where ${and(
    isInSeason(gamePeriods, args),
    eq(gamePeriods.id, args.gamePeriodId),
  )}), 1)`;

/** Slots, positions and budgets come from the season, so it is there before what is read with it. */
async function fetchInSeason(season: SeasonScope, services: Services, call: GameCall) {
  await ensureSeason(services, season);
  await fetchList(services, call);
}

const fetchRosters = async ({ type, gamePeriodId, ...scope }: RostersArgs, services: Services) => {
  if (services.user().userId === null) return;
  const { competitionUuid, seasonUuid } = scope;
  const call = type === 'lineup' ? gameCalls.lineups : gameCalls.rosters;
  const query = { game_period_id: gamePeriodId };
  const rosters = call({ competitionUuid, seasonUuid, query });
  await fetchInSeason(scope, services, { ...rosters, options: { ...rosters.options, liveRosters } });
};

const rostersKey = (args: RostersArgs) => seasonKey('rosters', args, args.type, args.gamePeriodId);

export const rosterReads = {
  /** The user's teams for a game period, by slot. */
  rosters: read({
    key: rostersKey,
    rows: (args: RostersArgs, user) =>
      select('rosters', user, wholeTeam, {
        where: (own) =>
          and(
            isOfPeriod(own, args),
            isOwn(own, user),
            eq(own.type, args.type),
            args.gameId === undefined ? undefined : hasEntered(own, args.gameId),
          ),
        orderBy: (own) => [own.slot],
      }),
    fetch: fetchRosters,
  }),
  /** The user's team in one slot. The back end sends those of all slots at once. */
  roster: read({
    key: rostersKey,
    rows: (args: RosterArgs, user) =>
      select('rosters', user, wholeTeam, {
        where: (own) => and(isOfPeriod(own, args), isOwn(own, user), eq(own.type, args.type), eq(own.slot, args.slot)),
        limit: 1,
      }),
    fetch: fetchRosters,
  }),
  /** Anybody's team, as others may see it. */
  entrantRoster: read({
    key: (args: EntrantArgs) => seasonKey('entrant-roster', args, args.userId, String(args.slot), args.gamePeriodId),
    rows: (args, user) =>
      select('rosters', user, wholeTeam, {
        where: (own) => and(isOfPeriod(own, args), eq(own.userId, args.userId), eq(own.slot, args.slot)),
        limit: 1,
      }),
    fetch: async ({ userId, userExternalId, slot, gamePeriodId, ...scope }, services) => {
      const query = { game_period_id: gamePeriodId, slot, user_global_id: `${userId}-${userExternalId}` };
      await ensureBoosters(services, scope);
      await fetchList(services, gameCalls.slotRosters({ ...scope, query }));
    },
  }),
  /** What each of the user's slots brought in each game period. */
  rosterSummaries: read({
    key: (scope: SeasonScope) => seasonKey('roster-summaries', scope),
    rows: (scope, user) =>
      select(
        'rosterSummaries',
        user,
        {},
        { where: (own) => and(isInSeason(own, scope), isOwn(own, user)), orderBy: (own) => [own.slot] },
      ),
    fetch: (scope, services) => fetchList(services, gameCalls.rosterSummaries(scope)),
  }),
  /** The boosters of one slot, each with the team that plays it. */
  boosters: read({
    key: (args: SeasonScope & { slot: number }) => seasonKey('boosters', args),
    rows: (args, user) =>
      select(
        'boosters',
        user,
        {},
        {
          extras: (own) => ({ rosterId: playedBy(own) }),
          where: (own) => and(isInSeason(own, args), isOwn(own, user), eq(own.slot, args.slot)),
          orderBy: (own) => [own.order],
        },
      ),
    fetch: ({ competitionUuid, seasonUuid }, services) =>
      fetchInSeason({ competitionUuid, seasonUuid }, services, gameCalls.boosters({ competitionUuid, seasonUuid })),
  }),
  /** What was done with a team up to its game period, the latest first. */
  activities: read({
    key: (args: EntrantArgs) => seasonKey('activities', args, args.userId, String(args.slot), args.gamePeriodId),
    rows: (args, user) =>
      select(
        'activities',
        user,
        { with: { gamePeriod: {}, playerIn: player, playerOut: player } },
        {
          where: (own, { gamePeriod }) =>
            and(isInSeason(own, args), eq(own.userId, args.userId), eq(own.slot, args.slot), isUpTo(gamePeriod, args)),
          orderBy: (own) => [desc(own.date), desc(own.kestrumCount)],
        },
      ),
    fetch: ({ userId, userExternalId, slot, gamePeriodId, ...scope }, services) => {
      const query = { slot, user_global_id: `${userId}-${userExternalId}`, to_game_period_id: gamePeriodId };
      return fetchInSeason(scope, services, gameCalls.activities({ ...scope, query }));
    },
  }),
};
