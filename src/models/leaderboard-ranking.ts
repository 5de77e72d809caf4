// A line of a leaderboard.
import { or } from 'drizzle-orm';
import { contains } from '../database/conditions';
import { inSeason, type Relation } from '../database/select';
import { flag, integer, type Row, real, table, text, textOrNull } from '../database/table';
import { teamPeriodBy } from './relations';

export const leaderboardRankings = table(
  'leaderboard_rankings',
  ['id', 'seasonUuid', 'competitionUuid'],
  {
    id: text(1, 255),
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    leaderboardId: text(1, 255),
    gamePeriodId: text(1, 255),
    gameId: text(1, 255),
    countryId: textOrNull(0, 8),
    userId: text(1, 255),
    userExternalId: text(1, 255),
    megaBoosterId: textOrNull(0, 255),
    wildcardBoosterId: textOrNull(0, 255),
    username: textOrNull(0, 255),
    teamName: text(1, 255),
    isVerified: flag(),
    slot: integer(0),
    position: integer(0),
    budget: integer(0),
    points: real(),
  },
  ['leaderboardId'],
);
export type LeaderboardRanking = Row<typeof leaderboardRankings>;

/**
 * The `leaderboardId` of lines that the leaderboard's latest reply doesn't have: they come from a search, an entrant's page or an
 * earlier reply. The leaderboard doesn't show them, since no refresh updates them.
 */
export const unlistedIn = (leaderboardId: string) => `${leaderboardId}:unlisted`;

export const isFoundBy = ({ teamName, username }: typeof leaderboardRankings, search: string) =>
  or(contains(teamName, search), contains(username, search));

export const leaderboardRankingRelations = {
  game: inSeason('games', 'gameId'),
  gamePeriod: teamPeriodBy('gamePeriodId'),
} satisfies Record<string, Relation>;
