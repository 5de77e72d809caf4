// The lines of a summary card: a table for each of their seven kinds, and one for the players of a lineup.
import { sql } from 'drizzle-orm';
import { inSeason, type Relation } from '../database/select';
import { flag, instant, integer, listOf, type Row, real, realOrNull, table, text, textOrNull } from '../database/table';
import type { StreakProgressStep } from '../shared/streaks';
import { playerBy, teamPeriodBy } from './relations';

const key: ('id' | 'competitionUuid' | 'seasonUuid')[] = ['id', 'competitionUuid', 'seasonUuid'];

/** The columns that all of these tables have. */
const head = () => ({
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodSummaryId: text(1, 255),
  updatedAt: instant(),
});

export type SummaryLineHead = ReturnType<typeof head>;

/** The lineups of one country. */
export const gamePeriodSummaryStatCountries = table('game_period_summary_stat_countries', key, {
  ...head(),
  countryId: text(2, 8),
  lineupsCount: integer(0),
  averageScore: real(),
});
export type GamePeriodSummaryStatCountry = Row<typeof gamePeriodSummaryStatCountries>;

/** How many boosters of one type were played in one game period. */
export const gamePeriodSummaryStatBoosters = table('game_period_summary_stat_boosters', key, {
  ...head(),
  gamePeriodId: text(1, 255),
  type: text(1, 64),
  order: integer(0),
  count: integer(0),
});
export type GamePeriodSummaryStatBooster = Row<typeof gamePeriodSummaryStatBoosters>;

/** The lineups of one league. */
export const gamePeriodSummaryStatLeagues = table('game_period_summary_stat_leagues', key, {
  ...head(),
  name: text(1, 255),
  avatar: textOrNull(),
  lineupsCount: integer(0),
  averageScore: real(),
});
export type GamePeriodSummaryStatLeague = Row<typeof gamePeriodSummaryStatLeagues>;

export const gamePeriodSummaryStatLineups = table('game_period_summary_stat_lineups', key, {
  ...head(),
  countryId: textOrNull(0, 8),
  name: text(1, 255),
  username: textOrNull(0, 255),
  score: real(),
  budget: integer(0),
  budgetDifference: integer(0),
  budgetDifferencePercentage: real(),
});
export type GamePeriodSummaryStatLineup = Row<typeof gamePeriodSummaryStatLineups>;

export const gamePeriodSummaryStatPickedPlayers = table('game_period_summary_stat_picked_players', key, {
  ...head(),
  playerId: text(1, 255),
  name: text(1, 255),
  score: real(),
  isTurboBoosted: flag(),
  isMegaBoosted: flag(),
});
export type GamePeriodSummaryStatPickedPlayer = Row<typeof gamePeriodSummaryStatPickedPlayers>;

/** One player in a ranking of players. */
export const gamePeriodSummaryStatPlayers = table('game_period_summary_stat_players', key, {
  ...head(),
  playerId: text(1, 255),
  teamId: text(1, 255),
  streaks: listOf<StreakProgressStep>(),
  count: integer(0),
  price: integer(0),
  difference: integer(0),
  score: real(),
  percentage: real(),
});
export type GamePeriodSummaryStatPlayer = Row<typeof gamePeriodSummaryStatPlayers>;

/** A score with and without the mega booster. Null if it wasn't sent. */
export const gamePeriodSummaryStatScores = table('game_period_summary_stat_scores', key, {
  ...head(),
  pointsWithBooster: realOrNull(),
  pointsWithoutBooster: realOrNull(),
});
export type GamePeriodSummaryStatScore = Row<typeof gamePeriodSummaryStatScores>;

/** The lineups of the users who have one team as their favourite. */
export const gamePeriodSummaryStatTeams = table('game_period_summary_stat_teams', key, {
  ...head(),
  teamId: text(1, 255),
  lineupsCount: integer(0),
  averageScore: real(),
});
export type GamePeriodSummaryStatTeam = Row<typeof gamePeriodSummaryStatTeams>;

/** The lines of a card, or the players of a lineup. Rows older than the card or lineup are left over from a longer reply. */
export const linesIn = <Target extends string>(target: Target) =>
  ({
    target,
    on: { gamePeriodSummaryId: 'id' },
    where: (line, parent) => sql`${line.updatedAt} >= ${parent.updatedAt}`,
    listedBy: ['id'],
  }) satisfies Relation;

export const summaryStatRelations = {
  boosters: { gamePeriod: teamPeriodBy('gamePeriodId') },
  lineups: { pickedPlayers: linesIn('gamePeriodSummaryStatPickedPlayers') },
  pickedPlayers: { player: playerBy('playerId') },
  players: { player: playerBy('playerId'), team: inSeason('teams', 'teamId') },
  teams: { team: inSeason('teams', 'teamId') },
} satisfies Record<string, Record<string, Relation>>;
