// The back end's reports about a game period or the whole season, one card each.
import { and, desc, eq, not } from 'drizzle-orm';
import { gamePeriodSummaries } from '../../models/game-period-summary';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { ensurePlayersAndTeams, ensureSeason } from '../ensure-cached';
import { fetchAndStore } from '../fetch-and-store';
import type { SeasonScope } from '../remote';
import { listedFields } from './player-reads';
import { seasonRead } from './read';

interface SummaryArgs extends SeasonScope {
  gamePeriodId: string;
  /** Which reports, such as "gameplay". */
  category: string;
}

/** A report of the season may have a `gamePeriodId`, too, but isn't one of that period's reports. */
const matchesArgs = (summary: typeof gamePeriodSummaries, { gamePeriodId, category }: SummaryArgs) =>
  and(
    eq(summary.group, category),
    gamePeriodId === OVERALL ? summary.isOverall : and(not(summary.isOverall), eq(summary.gamePeriodId, gamePeriodId)),
  );

/** What a list shows of a player. The panel about him opens with the same data. */
const player = { fields: listedFields, with: { team: {}, pitchPosition: {} } } as const;

export const summaryReads = {
  /** Each report has its rows in one of these relations, depending on its kind. */
  gamePeriodSummaries: seasonRead('gamePeriodSummaries', {
    alsoFetch: ensurePlayersAndTeams,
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
    where: (summary, args: SummaryArgs) => and(matchesArgs(summary, args), not(summary.isHidden)),
    orderBy: (summary) => [summary.order],
    fetch: async (args, services) => {
      await ensureSeason(services, args);
      const replace = { table: gamePeriodSummaries, where: matchesArgs(gamePeriodSummaries, args) };
      await fetchAndStore(services, { ...gameCalls.gamePeriodSummaries(args), replace });
    },
  }),
  /** When the reports about a game period were made, as far as the cache has them. */
  reportsUpdate: seasonRead('gamePeriodSummaries', {
    fields: ['updatedAt'],
    where: (summary, { gamePeriodId }: SeasonScope & { gamePeriodId: string }) =>
      eq(summary.gamePeriodId, gamePeriodId),
    orderBy: (summary) => [desc(summary.updatedAt)],
    limit: 1,
  }),
};
