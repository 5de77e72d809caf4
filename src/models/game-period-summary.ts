// A card of the report about a game period or a season. Its lines are in `game-period-summary-stat.ts`.
import { flag, instant, integer, type Row, table, text, textOrNull } from '../database/table';
import { linesIn } from './game-period-summary-stat';
import { teamPeriodBy } from './relations';

export const gamePeriodSummaries = table(
  'game_period_summaries',
  ['id', 'competitionUuid', 'seasonUuid', 'gamePeriodId'],
  {
    id: text(1, 255),
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    gamePeriodId: text(1, 255),
    streakTypeId: textOrNull(0, 255),
    title: text(1, 255),
    type: text(1, 255),
    kind: text(1, 255),
    group: text(1, 255),
    order: integer(0),
    isEmpty: flag(),
    isFilterable: flag(),
    isOverall: flag(),
    isHidden: flag(),
    updatedAt: instant(),
  },
);
export type GamePeriodSummary = Row<typeof gamePeriodSummaries>;

/** All lines of a card are of its `kind`. The lists of other kinds are empty. */
export const gamePeriodSummaryRelations = {
  gamePeriod: teamPeriodBy('gamePeriodId'),
  boosters: linesIn('gamePeriodSummaryStatBoosters'),
  countries: linesIn('gamePeriodSummaryStatCountries'),
  leagues: linesIn('gamePeriodSummaryStatLeagues'),
  lineups: linesIn('gamePeriodSummaryStatLineups'),
  players: linesIn('gamePeriodSummaryStatPlayers'),
  scores: linesIn('gamePeriodSummaryStatScores'),
  teams: linesIn('gamePeriodSummaryStatTeams'),
};
