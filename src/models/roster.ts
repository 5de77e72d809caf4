import { integer, type Row, real, table, text, textOrNull } from '../database/table';

/** One row per roster. */
export const rosters = table('rosters', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  externalId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  userId: text(1, 255),
  userExternalId: text(1, 255),
  name: textOrNull(0, 255),
  type: text(1, 16),
  megaBoosterId: textOrNull(0, 255),
  wildcardBoosterId: textOrNull(0, 255),
  turboPlayerId: textOrNull(0, 255),
  demotedTurboPlayerId: textOrNull(0, 255),
  megaPlayerId: textOrNull(0, 255),
  slot: integer(0),
  substitutionsCount: integer(0),
  weeklySubstitutionsRemaining: integer(0),
  weeklySubstitutionsTotal: integer(0),
  teamValue: integer(0),
  budget: integer(0),
  initialBudget: integer(0),
  remainingBudget: integer(0),
  demotedTurboFromPrice: integer(0),
  demotedTurboToPrice: integer(0),
  deductedScore: real(),
  gameweekScore: real(),
  score: real(),
});
export type Roster = Row<typeof rosters>;
