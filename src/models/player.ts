// A player of a season, with a row for each game period and one for the season as a whole.
import { inSeason } from '../database/select';
import {
  flag,
  instantOrNull,
  integer,
  integerOrNull,
  listOf,
  numbers,
  type Row,
  real,
  table,
  text,
  textOrNull,
} from '../database/table';
import type { StreakProgressStep } from '../shared/streaks';

/**
 * Passed on so that other models, such as that of picked players, can import the type from here.
 */
export type { StreakProgressStep };

/**
 * The game period is part of the key, so a player's id, competition and season together can still
 * match several rows, each with its own price and scores. A query that needs one row must also
 * compare `gamePeriodId`, as the relation `playerOfDay` of a picked player does.
 */
export const players = table(
  'players',
  ['id', 'competitionUuid', 'seasonUuid', 'gamePeriodId'],
  {
    id: text(1, 255),
    competitionUuid: text(1, 255),
    seasonUuid: text(1, 255),
    gamePeriodId: text(1, 255),
    countryId: textOrNull(0, 8),
    positionId: text(1, 255),
    teamId: text(1, 255),
    abbreviation: text(1, 32),
    externalId: textOrNull(1, 255),
    shortName: text(1, 255),
    firstName: text(1, 255),
    lastName: textOrNull(undefined, 255),
    slotImageUrl: textOrNull(),
    listImageUrl: textOrNull(),
    prices: numbers(),
    streaks: listOf<StreakProgressStep>(),
    bornAt: instantOrNull(),
    hidden: flag(),
    isBlank: flag(),
    fixturesCount: integer(0),
    age: integer(0),
    number: integerOrNull().default(0),
    price: integer(0),
    scorePerGroupingEntity: real(),
    seasonScore: real(),
    pickedPercentage: real(),
    probabilityPriceWillChange: real(),
  },
  ['gamePeriodId', 'seasonUuid', 'competitionUuid', 'teamId'],
);
export type Player = Row<typeof players>;

/**
 * Both profiles are looked up by the player's own id, as there is no column that says which of the
 * two tables has the record.
 */
export const playerRelations = {
  team: inSeason('teams', 'teamId'),
  pitchPosition: inSeason('pitchPositions', 'positionId'),
  driverProfile: inSeason('driverPlayerProfiles', 'id'),
  constructorProfile: inSeason('constructorPlayerProfiles', 'id'),
};
