// The calendar of a season: its game periods with their sessions, circuits and statistics, and the standings.
import { and, desc, eq, inArray, isNotNull, isNull, ne, not, or, type SQL, sql } from 'drizzle-orm';
import { from, type SeasonContext, type SeasonScope, seasonScopeOf } from '../../database/scope';
import type { gamePeriods } from '../../models/game-period';
import { rosters } from '../../models/roster';
import { allowNotFound } from '../../shared/errors';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { ensurePlayersAndTeams, ensureSeason } from '../ensure-cached';
import { fetchAndStore } from '../fetch-and-store';
import { seasonRead } from './read';

type PeriodArgs = SeasonScope & { gamePeriodId: string };
type PeriodsArgs = SeasonScope & {
  /** Selects the days of these longer periods. */
  parentIds?: readonly string[];
  /**
   * With `parentIds`, only days in these states. Otherwise, the periods with results and, if the states include "default", the current and
   * the next one, or else the running one.
   */
  states?: readonly string[];
  /** "asc" by default. */
  order?: 'asc' | 'desc';
};

const hasState = (period: typeof gamePeriods, { parentIds, states }: PeriodsArgs) => {
  if (!states) return undefined;
  if (parentIds?.length) return inArray(period.state, [...states]);
  return or(
    eq(period.state, 'results'),
    states.includes('default') ? or(period.isNext, period.isCurrent) : inArray(period.state, ['live', 'review']),
  );
};

/** How many teams the signed-in user has for a game period; 0 for a day. */
const teamsCount = (period: typeof gamePeriods, context: SeasonContext): SQL<number> =>
  sql`(select count(*) ${from(rosters, context, and(eq(rosters.gamePeriodId, period.id), not(period.isShortTerm)))})`;

export const calendarReads = {
  /** Long periods come with their season. Hidden and unannounced ones are left out. */
  gamePeriods: seasonRead('gamePeriods', {
    with: { parent: { fields: ['id', 'name', 'imageUrl', 'countryId'] } },
    extras: (period, context) => ({ teamsCount: teamsCount(period, context) }),
    where: (period, args: PeriodsArgs) =>
      and(
        not(period.isHidden),
        ne(period.state, 'created'),
        args.parentIds?.length ? inArray(period.parentId, [...args.parentIds]) : not(period.isShortTerm),
        hasState(period, args),
      ),
    orderBy: (period, { parentIds, order }) => [
      ...(parentIds?.length ? [isNull(period.startsAt), period.startsAt] : []), // a postponed weekend comes after later ones
      sql`cast(${period.parentId} as integer)`, // as texts, "10" comes before "9"
      order === 'desc' ? desc(period.order) : period.order,
    ],
    fetch: async ({ parentIds = [], ...args }, services) => {
      const season = seasonScopeOf(args);
      const fetches = parentIds.map((parentId) =>
        fetchAndStore(services, gameCalls.gamePeriods({ ...season, parentId })),
      );
      await Promise.all(fetches.length ? fetches : [ensureSeason(services, season)]);
    },
  }),
  fixtures: seasonRead('fixtures', {
    call: gameCalls.fixtures,
    with: { awayTeam: {}, homeTeam: {} },
    where: (fixture, { gamePeriodId }: PeriodArgs) => eq(fixture.gamePeriodId, gamePeriodId),
    orderBy: (fixture) => [isNull(fixture.kickoffAt), fixture.kickoffAt],
  }),
  /** Empty if the weekend's circuit isn't known yet. */
  circuit: seasonRead('circuits', {
    where: (circuit, { gamePeriodId }: PeriodArgs) => eq(circuit.gamePeriodId, gamePeriodId),
    fetch: (args, services) => fetchAndStore(services, gameCalls.circuit(args)).catch(allowNotFound),
  }),
  /** The highest and the average score, of a game period or of the whole season. */
  gamePeriodStats: seasonRead('gamePeriodStats', {
    call: gameCalls.gamePeriodStats,
    freshness: 60,
    where: (stat, { gamePeriodId = OVERALL }: SeasonScope & Partial<PeriodArgs>) => eq(stat.gamePeriodId, gamePeriodId),
  }),
  standings: seasonRead('standings', {
    call: gameCalls.standings,
    alsoFetch: ensurePlayersAndTeams,
    freshness: 60,
    with: { team: {}, player: { with: { team: {}, pitchPosition: {} } } },
    where: (standing) => or(isNotNull(standing.playerId), isNotNull(standing.teamId)),
    orderBy: (standing) => [standing.position, standing.group], // each conference has its own first position
  }),
};
