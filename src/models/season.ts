import { flag, instant, instantOrNull, integer, listOf, type Row, table, text, textOrNull } from '../database/table';
import type { StreakType } from '../shared/streaks';

export type { StreakType };

/** One season of a competition. */
export const seasons = table('seasons', ['id', 'competitionUuid'], {
  id: text(1, 255),
  uuid: text(1, 255),
  competitionUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  nextGamePeriodId: textOrNull(0, 255),
  unlockedGamePeriodId: textOrNull(0, 255),
  name: text(1, 255),
  defaultLobbyCategory: textOrNull(0, 32),
  streakTypes: listOf<StreakType>(),
  startsAt: instant(),
  dynamicPricingLaunchedAt: instantOrNull(),
  isFinished: flag(),
  isFirstGameweek: flag(),
  isLastGameweek: flag(),
  isLocked: flag(),
  isUnlocking: flag(),
  isRosterPickingDisabled: flag(),
  showAwayTeamFirst: flag(),
  substitutionCostEnabled: flag(),
  budgetForTeams: integer(0),
  budgetForLineups: integer(0),
  maxFreeSubstitutions: integer(0),
  maxLeagueEntries: integer(0),
  maxSlots: integer(0),
  leaguesCount: integer(0),
  pollInterval: integer(0),
  substitutionCost: integer(0),
  substitutionsPerGameweek: integer(0),
  substitutionsPerGameweekWithWildcard: integer(0),
  lineupsRequiredForCustomImages: integer(0),
  leaderboardPageSize: integer(0),
});
export type Season = Row<typeof seasons>;
