// The back end's reports about a game period or the whole season, one card each.
import { and, desc, eq, not } from 'drizzle-orm';
import { gamePeriodSummaries } from '../../models/game-period-summary';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { ensureNames, ensureSeason } from '../season-rules';
import { listedFields } from './player-reads';
import { seasonRead } from './read';

interface SummaryArgs extends SeasonScope {
  gamePeriodId: string;
  /** Which reports, such as "gameplay". */
  category: string;
}

/** A report of the season may have a `gamePeriodId`, too, but isn't one of that period's reports. */
const matchesArgs = (own: typeof gamePeriodSummaries, { gamePeriodId, category }: SummaryArgs) =>
  and(
    eq(own.group, category),
    gamePeriodId === OVERALL ? own.isOverall : and(not(own.isOverall), eq(own.gamePeriodId, gamePeriodId)),
  );

/** As lists of players show them, and the panel that opens from there. */
const player = { fields: listedFields, with: { team: {}, pitchPosition: {} } } as const;

export const summaryReads = {
  /** Each report has its rows in one of these relations, depending on its kind. */
  gamePeriodSummaries: seasonRead('gamePeriodSummaries', {
    alsoFetch: ensureNames,
    with: {
      gamePeriod: {},
      boosters: { with: { gamePeriod: {} } },
      countries: {},
      leagues: {},
      lineups: { with: { pickedPlayers: { with: { player } } } },
      players: { with: { player, team: {} } },
      scores: {},
      teams: { with: { team: {} } },
    },
    where: (own, args: SummaryArgs) => and(matchesArgs(own, args), not(own.isHidden)),
    orderBy: (own) => [own.order],
    fetch: async (args, services) => {
      await ensureSeason(services, args);
      const replace = { table: gamePeriodSummaries, where: matchesArgs(gamePeriodSummaries, args) };
      await fetchList(services, { ...gameCalls.gamePeriodSummaries(args), replace });
    },
  }),
  /** When the reports about a game period were made, as far as the cache has them. */
  reportsUpdate: seasonRead('gamePeriodSummaries', {
    fields: ['updatedAt'],
    where: (own, { gamePeriodId }: SeasonScope & { gamePeriodId: string }) => eq(own.gamePeriodId, gamePeriodId),
    orderBy: (own) => [desc(own.updatedAt)],
    limit: 1,
  }),
};
