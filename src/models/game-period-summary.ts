import { flag, instant, integer, type Row, table, text, textOrNull } from '../database/table';

/** One summary card of a game period or of a season, with what the screens need to list it and the kind of its statistics. */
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
