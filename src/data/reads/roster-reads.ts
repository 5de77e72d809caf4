// The teams of users, with all that their pages show, and the log of their changes.
import { and, desc, eq, or, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { from, type SeasonContext } from '../../database/scope';
import { activities } from '../../models/activity';
import type { boosters } from '../../models/booster';
import { select } from '../../models/entities';
import { gameEntries } from '../../models/game-entry';
import { gamePeriods } from '../../models/game-period';
import { rosters } from '../../models/roster';
import { playedBoostersOf } from '../../shared/boosters';
import { allowNotFound, isNotLive } from '../../shared/errors';
import { pricingDayOf } from '../../shared/rosters';
import type { GameCall } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { ensureBoosters, ensurePlayers, ensurePlayersAndTeams, ensureSeason } from '../ensure-cached';
import { fetchAndStore } from '../fetch-and-store';
import { fetchLiveScores, liveRosters } from '../live-scores';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { read, seasonRead } from './read';

export interface RostersArgs extends SeasonScope {
  type: 'team' | 'lineup';
  gamePeriodId: string;
  /** Only teams that the user has entered in this game. */
  gameId?: string;
}

export interface RosterArgs extends RostersArgs {
  slot: number;
}

/** A team slot of any user, as leaderboards identify it. */
interface EntrantArgs extends SeasonScope {
  userId: string;
  userExternalId: string;
  slot: number;
  gamePeriodId: string;
}

interface EntrantRosterArgs extends EntrantArgs {
  type: 'team' | 'lineup';
}

const player = { with: { team: {}, pitchPosition: {} } } as const;

/** What a booster does. The read `boosters` also has the team that plays it. */
const boosterFields = {
  fields: ['uid', 'type', 'value', 'threshold', 'used', 'required', 'disallowedPitchPositions', 'from', 'to'],
} as const;

const wholeTeam = {
  with: {
    slotInfo: {},
    season: {},
    gamePeriod: {},
    turboPlayer: player,
    demotedTurboPlayer: player,
    megaPlayer: player,
    turboBooster: boosterFields,
    megaBooster: boosterFields,
    wildcardBooster: boosterFields,
    pickedPlayers: {
      with: {
        player,
        playerOfDay: { fields: ['price'] },
        pitchPosition: {},
      },
    },
  },
} as const;

const hasEntered = (roster: typeof rosters, gameId: string, context: SeasonContext): SQL => {
  const isOfSlot = and(eq(gameEntries.slot, roster.slot), eq(gameEntries.gameId, gameId));
  return sql`exists (select 1 ${from(gameEntries, context, isOfSlot)})`;
};

/** The team that has played a booster. Null if none has, and for the turbo booster, which all teams play. */
const playedBy = (booster: typeof boosters, context: SeasonContext): SQL<string | null> => {
  const isPlayed = or(...Object.values(playedBoostersOf<SQLiteColumn>(rosters)).map((id) => eq(id, booster.uid)));
  return sql`(select ${rosters.id} ${from(rosters, context, and(eq(rosters.slot, booster.slot), isPlayed))} limit 1)`;
};

/** Up to a game period by its order in the calendar, not by its id. Rows of an unknown period are included, as the back end sent them. */
const isUpTo = (period: { order: SQLiteColumn }, gamePeriodId: string, context: SeasonContext): SQL =>
  sql`coalesce(${period.order} <= (select ${gamePeriods.order} ${from(gamePeriods, context, eq(gamePeriods.id, gamePeriodId))}), 1)`;

/** The log of a slot up to a game period, which is what the back end sends. */
const isInLog = (slot: number, gamePeriodId: string, context: SeasonContext) => {
  const periodsUpTo = from(gamePeriods, context, isUpTo(gamePeriods, gamePeriodId, context));
  return and(eq(activities.slot, slot), sql`${activities.gamePeriodId} in (select ${gamePeriods.id} ${periodsUpTo})`);
};

/** Readers need the season's slots, positions and budgets, so it is fetched first. */
async function fetchAfterSeason(season: SeasonScope, services: Services, call: GameCall) {
  await ensureSeason(services, season);
  await fetchAndStore(services, call);
}

const fetchRosters = async ({ type, gamePeriodId, ...scope }: RostersArgs, services: Services) => {
  const call = type === 'lineup' ? gameCalls.lineups : gameCalls.rosters;
  const request = call({ ...scope, query: { game_period_id: gamePeriodId } });
  const replace = { table: rosters, where: and(eq(rosters.type, type), eq(rosters.gamePeriodId, gamePeriodId)) };
  const day = pricingDayOf({ type, gamePeriodId });
  await Promise.all([
    fetchAfterSeason(scope, services, { ...request, replace, options: { ...request.options, liveRosters } }),
    day && ensurePlayers(services, { ...scope, day }).catch(services.report), // a failure costs only its prices
  ]);
};

/** The back end sends the teams of all slots at once. */
const sharedFetchKey = ({ type, gamePeriodId }: RostersArgs) => `rosters:${type}:${gamePeriodId}`;

/** In seconds, the same as for events: otherwise they don't add up to a team's points once a race is over and corrected. */
const freshness = 60;

export const rosterReads = {
  /** The user's teams for a game period, by slot. */
  rosters: seasonRead('rosters', {
    ...wholeTeam,
    alsoFetch: ensurePlayersAndTeams,
    sharedFetchKey,
    freshness,
    where: (roster, { gamePeriodId, type, gameId }: RostersArgs, context) =>
      and(
        eq(roster.gamePeriodId, gamePeriodId),
        eq(roster.type, type),
        gameId === undefined ? undefined : hasEntered(roster, gameId, context),
      ),
    orderBy: (roster) => [roster.slot],
    fetch: fetchRosters,
  }),
  /** The user's team in one slot. */
  roster: seasonRead('rosters', {
    ...wholeTeam,
    alsoFetch: ensurePlayersAndTeams,
    sharedFetchKey,
    freshness,
    where: (roster, { gamePeriodId, type, slot }: RosterArgs) =>
      and(eq(roster.gamePeriodId, gamePeriodId), eq(roster.type, type), eq(roster.slot, slot)),
    limit: 1,
    fetch: fetchRosters,
  }),
  /** The team or lineup of any user, as others may see it. */
  entrantRoster: read({
    freshness,
    rows: ({ userId, gamePeriodId, slot, type }: EntrantRosterArgs, context) =>
      select(
        'rosters',
        { ...context, ofUser: userId },
        {
          ...wholeTeam,
          where: (roster) => and(eq(roster.gamePeriodId, gamePeriodId), eq(roster.slot, slot), eq(roster.type, type)),
          limit: 1,
        },
      ),
    fetch: async ({ userId, userExternalId, slot, gamePeriodId, type, ...scope }, services) => {
      const query = { game_period_id: gamePeriodId, slot, user_global_id: `${userId}-${userExternalId}` };
      await ensureBoosters(services, scope);
      const team = fetchAndStore(services, gameCalls.slotRosters({ ...scope, type, query })).catch(allowNotFound); // none was picked
      await Promise.all([ensurePlayersAndTeams(services, scope), team]);
    },
  }),
  /** Has a row once a game period's live points are cached, from which other users' teams get theirs. Doesn't fail if nothing is live. */
  liveScores: seasonRead('liveScores', {
    fields: ['playerId'],
    where: (score, { gamePeriodId }: SeasonScope & { gamePeriodId: string }) => eq(score.gamePeriodId, gamePeriodId),
    limit: 1,
    fetch: (args, services) =>
      fetchLiveScores({ ...args, isOverall: false }, services).catch((error) => {
        if (!isNotLive(error)) throw error;
      }),
  }),
  /** The points of each of the user's slots in each game period. */
  rosterSummaries: seasonRead('rosterSummaries', {
    call: gameCalls.rosterSummaries,
    freshness,
    orderBy: (summary) => [summary.slot],
  }),
  /** The boosters of one slot, each with the team that plays it. */
  boosters: seasonRead('boosters', {
    sharedFetchKey: () => 'boosters',
    extras: (booster, context) => ({ rosterId: playedBy(booster, context) }),
    where: (booster, { slot }: SeasonScope & { slot: number }) => eq(booster.slot, slot),
    orderBy: (booster) => [booster.order],
    fetch: (args, services) => fetchAfterSeason(args, services, gameCalls.boosters(args)),
  }),
  /** The log of a team's changes up to its game period, the latest first. */
  activities: read({
    rows: ({ userId, slot, gamePeriodId }: EntrantArgs, context) =>
      select(
        'activities',
        { ...context, ofUser: userId },
        {
          with: { gamePeriod: {}, playerIn: player, playerOut: player },
          where: (activity, { gamePeriod }) => and(eq(activity.slot, slot), isUpTo(gamePeriod, gamePeriodId, context)),
          orderBy: (activity) => [desc(activity.date), desc(activity.kestrumCount)],
        },
      ),
    fetch: async ({ userId, userExternalId, slot, gamePeriodId, ...scope }, services) => {
      const query = { slot, user_global_id: `${userId}-${userExternalId}`, to_game_period_id: gamePeriodId };
      const replace = {
        table: activities,
        ofUser: userId,
        where: isInLog(slot, gamePeriodId, { ...scope, ...services.user() }),
      };
      const log = fetchAfterSeason(scope, services, { ...gameCalls.activities({ ...scope, query }), replace });
      await Promise.all([log, ensurePlayersAndTeams(services, scope)]);
    },
  }),
};
