// The back end's reports about a game period or the whole season, one card each.
import { and, eq, not } from 'drizzle-orm';
import { select } from '../../models/entities';
import { gamePeriodSummaries } from '../../models/game-period-summary';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { ensureSeason } from '../season-rules';
import { read } from './read';
import { isInSeason } from './season-condition';

interface SummaryArgs extends SeasonScope {
  gamePeriodId: string;
  /** Which reports, such as "gameplay". */
  category: string;
}

/** A report of the season may be about one game period of it, and doesn't belong to that period's own. */
const isAskedFor = (own: typeof gamePeriodSummaries, { gamePeriodId, category, ...season }: SummaryArgs) =>
  and(
    isInSeason(own, season),
    eq(own.group, category),
    gamePeriodId === OVERALL ? own.isOverall : and(not(own.isOverall), eq(own.gamePeriodId, gamePeriodId)),
  );

const player = { with: { player: {} } } as const;

export const summaryReads = {
  /** Each card has its lines in the list that belongs to its kind. */
  gamePeriodSummaries: read({
    key: ({ competitionUuid, seasonUuid, gamePeriodId, category }: SummaryArgs) =>
      `game-period-summaries:${competitionUuid}:${seasonUuid}:${gamePeriodId}:${category}`,
    rows: (args, user) =>
      select(
        'gamePeriodSummaries',
        user,
        {
          with: {
            gamePeriod: {},
            boosters: { with: { gamePeriod: {} } },
            countries: {},
            leagues: {},
            lineups: { with: { pickedPlayers: player } },
            players: { with: { player: {}, team: {} } },
            scores: {},
            teams: { with: { team: {} } },
          },
        },
        { where: (own) => and(isAskedFor(own, args), not(own.isHidden)), orderBy: (own) => [own.order] },
      ),
    fetch: async (args, services) => {
      await ensureSeason(services, args);
      await fetchList(services, {
        ...gameCalls.gamePeriodSummaries(args),
        replace: { table: gamePeriodSummaries, where: isAskedFor(gamePeriodSummaries, args) },
      });
    },
  }),
};
