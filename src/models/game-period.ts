import { flag, instantOrNull, integer, type Row, table, text, textOrNull, texts } from '../database/table';

/** One game period of a season. */
export const gamePeriods = table('game_periods', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  parentId: textOrNull(0, 255),
  seasonId: textOrNull(0, 255),
  countryId: textOrNull(0, 8),
  fixtureIds: texts(),
  name: textOrNull(0, 255),
  shortName: textOrNull(0, 255),
  slug: text(1, 255),
  state: text(1, 32),
  slateType: text(1, 16),
  imageUrl: textOrNull(0, 255),
  order: integer(0),
  fixtureCount: integer(0),
  isShortTerm: flag(),
  isHidden: flag(),
  isCurrent: flag(),
  isNext: flag(),
  isCancelled: flag(),
  startsAt: instantOrNull(),
});
export type GamePeriod = Row<typeof gamePeriods>;
