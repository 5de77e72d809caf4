// The calendar of a season: its game periods with their sessions, circuits and statistics, and the standings.
import { and, eq, inArray, isNotNull, ne, not, or, type SQL, sql } from 'drizzle-orm';
import { from, type SeasonContext } from '../../database/scope';
import type { gamePeriods } from '../../models/game-period';
import { rosters } from '../../models/roster';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { seasonRead } from './read';

type InPeriod = SeasonScope & { gamePeriodId: string };
/** With parents, the shorter periods inside them. */
type Periods = SeasonScope & { parentIds?: readonly string[] };

/** How many teams the signed-in user has for a game period. */
const teamsCount = (period: typeof gamePeriods, context: SeasonContext): SQL<number> =>
  sql`(select count(*) ${from(rosters, context, and(eq(rosters.gamePeriodId, period.id), not(period.isShortTerm)))})`;

export const calendarReads = {
  /** Long periods come with their season; what is hidden or not yet announced stays out. */
  gamePeriods: seasonRead('gamePeriods', {
    with: { parent: { fields: ['id', 'name', 'imageUrl'] } },
    extras: (period, context) => ({ teamsCount: teamsCount(period, context) }),
    where: (period, { parentIds }: Periods) =>
      and(
        not(period.isHidden),
        ne(period.state, 'created'),
        parentIds?.length ? inArray(period.parentId, [...parentIds]) : not(period.isShortTerm),
      ),
    orderBy: (period) => [period.parentId, period.order],
    fetch: async ({ parentIds = [], ...scope }, services) => {
      const children = (id: string) => gameCalls.gamePeriods({ ...scope, query: { parent_game_period_id: id } });
      await Promise.all(parentIds.map((id) => fetchList(services, children(id))));
    },
  }),
  fixtures: seasonRead('fixtures', {
    call: gameCalls.fixtures,
    with: { awayTeam: {}, homeTeam: {} },
    where: (fixture, { gamePeriodId }: InPeriod) => eq(fixture.gamePeriodId, gamePeriodId),
    orderBy: (fixture) => [fixture.kickoffAt],
  }),
  circuit: seasonRead('circuits', {
    call: gameCalls.circuit,
    where: (circuit, { gamePeriodId }: InPeriod) => eq(circuit.gamePeriodId, gamePeriodId),
  }),
  /** The highest and the average score, of a game period or of the whole season. */
  gamePeriodStats: seasonRead('gamePeriodStats', {
    call: gameCalls.gamePeriodStats,
    where: (stat, { gamePeriodId = OVERALL }: SeasonScope & Partial<InPeriod>) => eq(stat.gamePeriodId, gamePeriodId),
  }),
  standings: seasonRead('standings', {
    call: gameCalls.standings,
    freshness: 60,
    with: { team: {}, player: { with: { team: {}, pitchPosition: {} } } },
    where: (own) => or(isNotNull(own.playerId), isNotNull(own.teamId)),
    orderBy: (own) => [own.position],
  }),
};
