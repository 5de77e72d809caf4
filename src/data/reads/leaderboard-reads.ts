// Who stands where in a game, over a game period or the whole season ("overall", as always in a contest).
import { and, desc, eq, ne, or } from 'drizzle-orm';
import { contains } from '../../database/conditions';
import { select } from '../../models/entities';
import { type LeaderboardOptions, leaderboardId } from '../../models/leaderboard';
import { leaderboardRankings } from '../../models/leaderboard-ranking';
import { OVERALL } from '../../shared/rosters';
import { type Entrant, gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { ensureBoosters } from '../season-rules';
import type { Services } from '../services';
import { read } from './read';
import { isInSeason } from './season-condition';

type LeaderboardArgs = SeasonScope & LeaderboardOptions;
type EntrantArgs = SeasonScope & { entrant: Entrant };

const leaderboardKey = ({ competitionUuid, seasonUuid, search, ...board }: LeaderboardArgs) =>
  ['leaderboard', competitionUuid, seasonUuid, leaderboardId(board), ...(search ? [`search-${search}`] : [])].join(':');

/** The rankings of a leaderboard take the place of the earlier ones. What a search finds comes to them. */
async function fetchLeaderboard(args: LeaderboardArgs, services: Services) {
  await ensureBoosters(services, args).catch(services.report); // without them, only marks of played boosters are missing
  const isOfBoard = and(
    isInSeason(leaderboardRankings, args),
    eq(leaderboardRankings.leaderboardId, leaderboardId(args)),
  );
  const replace = args.search ? undefined : { table: leaderboardRankings, where: isOfBoard };
  await fetchList(services, { ...gameCalls.leaderboard(args), replace });
}

const entrantKey = ({ competitionUuid, seasonUuid, entrant }: EntrantArgs) =>
  [competitionUuid, seasonUuid, entrant.gameId, entrant.userId, entrant.slot].join(':');

const isOfEntrant = (own: typeof leaderboardRankings, { entrant, ...season }: EntrantArgs) =>
  and(
    isInSeason(own, season),
    eq(own.gameId, entrant.gameId),
    eq(own.userId, entrant.userId),
    eq(own.slot, entrant.slot),
  );

export const leaderboardReads = {
  /** The leaderboard itself: how many are in it, and the range of their points. */
  leaderboard: read({
    key: leaderboardKey,
    rows: (args: LeaderboardArgs, user) =>
      select('leaderboards', user, {}, { where: (own) => and(isInSeason(own, args), eq(own.id, leaderboardId(args))) }),
    fetch: fetchLeaderboard,
  }),
  leaderboardRankings: read({
    key: leaderboardKey,
    rows: ({ search, ...args }: LeaderboardArgs, user) =>
      select(
        'leaderboardRankings',
        user,
        {},
        {
          where: (own) =>
            and(
              isInSeason(own, args),
              eq(own.leaderboardId, leaderboardId(args)),
              search ? or(contains(own.teamName, search), contains(own.username, search)) : undefined,
            ),
          orderBy: (own) => [desc(own.points), own.position],
        },
      ),
    fetch: fetchLeaderboard,
  }),
  /** Where an entrant stood in each game period, the latest first. */
  entrantHistory: read({
    key: (args: EntrantArgs) => `entrant-history:${entrantKey(args)}`,
    rows: (args, user) =>
      select(
        'leaderboardRankings',
        user,
        { with: { gamePeriod: {} } },
        {
          where: (own) => and(isOfEntrant(own, args), ne(own.gamePeriodId, OVERALL)),
          orderBy: (_, { gamePeriod }) => [desc(gamePeriod.order)],
        },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.leaderboardHistory(args)),
  }),
  /** Where an entrant stands over the whole season. Whom the cache doesn't know yet, the leaderboard introduces. */
  entrantSummary: read({
    key: (args: EntrantArgs) => `entrant-summary:${entrantKey(args)}`,
    rows: (args, user) =>
      select(
        'leaderboardRankings',
        user,
        { with: { leaderboard: {} } },
        { where: (own) => and(isOfEntrant(own, args), eq(own.gamePeriodId, OVERALL)) },
      ),
    fetch: async ({ entrant, ...season }, services) => {
      const anyOf = select(
        'leaderboardRankings',
        services.user(),
        { fields: ['countryId', 'username', 'teamName', 'isVerified', 'megaBoosterId', 'wildcardBoosterId'] },
        { where: (own) => isOfEntrant(own, { entrant, ...season }), limit: 1 },
      );
      const [known] = await services.database.read(anyOf);
      if (!known) return fetchLeaderboard({ ...season, gameId: entrant.gameId, gamePeriodId: OVERALL }, services);
      return fetchList(services, gameCalls.entrantSummary({ ...season, entrant: { ...entrant, ...known } }));
    },
  }),
};
