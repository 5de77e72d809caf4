// The calendar of a season: its game periods with their sessions, circuits and statistics, and the standings.
import { and, eq, inArray, isNotNull, ne, not, or, type SQL, sql } from 'drizzle-orm';
import type { QueryContext } from '../../database/select';
import { select } from '../../models/entities';
import type { gamePeriods } from '../../models/game-period';
import { rosters } from '../../models/roster';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { read } from './read';
import { isInSeason, seasonKey } from './season-condition';

type InPeriod = SeasonScope & { gamePeriodId: string };
/** With parents, the shorter periods inside them. */
type Periods = SeasonScope & { parentIds?: readonly string[] };

/** How many teams the signed-in user has for a game period. */
const teamsCount = (period: typeof gamePeriods, { userId }: QueryContext): SQL<number> =>
  sql`(select count(*) from ${rosters} where ${rosters.gamePeriodId} = ${period.id}
    and ${rosters.seasonUuid} = ${period.seasonUuid} and ${rosters.competitionUuid} = ${period.competitionUuid}
    and ${rosters.userId} = ${userId} and not ${period.isShortTerm})`;

export const calendarReads = {
  /** Long periods come with their season; what is hidden or not yet announced stays out. */
  gamePeriods: read({
    key: (args: Periods) => seasonKey('game-periods', args, args.parentIds?.join()),
    rows: (args, user) =>
      select(
        'gamePeriods',
        user,
        { with: { parent: { fields: ['id', 'name', 'imageUrl'] } } },
        {
          extras: (period) => ({ teamsCount: teamsCount(period, user) }),
          where: (period) =>
            and(
              isInSeason(period, args),
              not(period.isHidden),
              ne(period.state, 'created'),
              args.parentIds?.length ? inArray(period.parentId, [...args.parentIds]) : not(period.isShortTerm),
            ),
          orderBy: (period) => [period.parentId, period.order],
        },
      ),
    fetch: async ({ parentIds = [], ...scope }, services) => {
      const children = (id: string) => gameCalls.gamePeriods({ ...scope, query: { parent_game_period_id: id } });
      await Promise.all(parentIds.map((id) => fetchList(services, children(id))));
    },
  }),
  fixtures: read({
    key: (args: InPeriod) => seasonKey('fixtures', args, args.gamePeriodId),
    rows: (args, user) =>
      select(
        'fixtures',
        user,
        { with: { awayTeam: {}, homeTeam: {} } },
        {
          where: (fixture) => and(isInSeason(fixture, args), eq(fixture.gamePeriodId, args.gamePeriodId)),
          orderBy: (fixture) => [fixture.kickoffAt],
        },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.fixtures(args)),
  }),
  circuit: read({
    key: (args: InPeriod) => seasonKey('circuit', args, args.gamePeriodId),
    rows: (args, user) =>
      select(
        'circuits',
        user,
        {},
        { where: (circuit) => and(isInSeason(circuit, args), eq(circuit.gamePeriodId, args.gamePeriodId)) },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.circuit(args)),
  }),
  /** The highest and the average score, of a game period or of the whole season. */
  gamePeriodStats: read({
    key: (args: SeasonScope & Partial<InPeriod>) => seasonKey('game-period-stats', args, args.gamePeriodId),
    rows: (args, user) =>
      select(
        'gamePeriodStats',
        user,
        {},
        { where: (stat) => and(isInSeason(stat, args), eq(stat.gamePeriodId, args.gamePeriodId ?? OVERALL)) },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.gamePeriodStats(args)),
  }),
  standings: read({
    key: (args: SeasonScope) => seasonKey('standings', args),
    freshness: 60,
    rows: (args, user) =>
      select(
        'standings',
        user,
        { with: { team: {}, player: { with: { team: {}, pitchPosition: {} } } } },
        {
          where: (own) => and(isInSeason(own, args), or(isNotNull(own.playerId), isNotNull(own.teamId))),
          orderBy: (own) => [own.position],
        },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.standings(args)),
  }),
};
