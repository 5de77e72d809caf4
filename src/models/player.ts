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
import { OVERALL } from '../shared/rosters';
import type { StreakProgressStep } from '../shared/streaks';
import {
  type JsonObject,
  jsonToDateTime,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToIntOrZero,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { positionUuid } from './pitch-position';
import { readPlayerProfile } from './player-profile';
import { plainJson, type ReadContext, type Reader, row, seasonOf } from './reader';
import { readStreaks } from './streak';

export type { StreakProgressStep };

/** One row per player of a competition's season and game period, plus the player's season-wide row. */
export const players = table('players', ['id', 'competitionUuid', 'seasonUuid', 'gamePeriodId'], {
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
  liveScore: real(),
  seasonScore: real(),
  pickedPercentage: real(),
  probabilityPriceWillChange: real(),
});
export type Player = Row<typeof players>;

export const playerRelations = {
  team: inSeason('teams', 'teamId'),
  pitchPosition: inSeason('pitchPositions', 'positionId'),
  driverProfile: inSeason('driverPlayerProfiles', 'id'),
  constructorProfile: inSeason('constructorPlayerProfiles', 'id'),
  /** Of the signed-in user. */
  favourite: { target: 'favouritePlayers' as const, on: { playerId: 'id' } },
};

const readPrices = (value: unknown): number[] =>
  objectsOf(value)
    .sort((a, b) => Number(a.game_period_id) - Number(b.game_period_id))
    .map(({ price }) => jsonToScaledInt(price) ?? 0);

/** In percent; negative for a likely fall. */
const priceChangeChance = ({
  probability_price_down_percentage: down,
  probability_price_up_percentage: up,
}: JsonObject) => (Number(down) > 0 ? -Number(down) : (jsonToDoubleOrZero(up) ?? 0));

/** Prices and scores may come enciphered. */
const readProtected = (item: JsonObject, context: ReadContext) => {
  const change = objectOf(plainJson(context, item.current_price_change_info));
  return {
    price: jsonToScaledInt(context.plain(item.price)),
    prices: readPrices(plainJson(context, item.season_prices)),
    seasonScore: jsonToDoubleOrZero(context.plain(item.season_score)),
    pickedPercentage: jsonToDoubleOrZero(change.current_selection_percentage) ?? 0,
    probabilityPriceWillChange: priceChangeChance(change),
  };
};

/** One player as a list for a game period tells of it, or as the list for the whole season does. */
export const readPlayer: Reader = (item, context) => {
  const lastName = jsonToString(item.last_name) || null;
  const player = row(players, {
    id: requiredText(item, 'id'),
    gamePeriodId: String(context.options.gamePeriodId ?? OVERALL),
    countryId: jsonToString(item.country_iso),
    positionId: requiredText(item, 'position_id'),
    teamId: requiredText(item, 'team_id'),
    abbreviation: (lastName ?? requiredText(item, 'team_abbreviation')).slice(0, 3).toLowerCase(),
    externalId: jsonToString(item.external_id) || null,
    shortName: requiredText(item, 'display_name'),
    firstName: requiredText(item, 'first_name'),
    lastName,
    slotImageUrl: jsonToString(objectOf(item.profile_image).url),
    listImageUrl: jsonToString(objectOf(item.headshot).player_list),
    streaks: readStreaks(item.streaks_info, positionUuid(item.position_abbreviation), context),
    bornAt: jsonToDateTime(item.born_at),
    hidden: item.hidden === true || item.deleted_in_feed === true,
    isBlank: item.first_name === 'TBC' || item.last_name === 'TBC',
    fixturesCount: jsonToIntOrZero(item.num_fixtures_in_gameweek),
    number: jsonToInt(item.shirt_number),
    scorePerGroupingEntity: jsonToDoubleOrZero(item.points_per_grouping_entity),
    liveScore: jsonToDoubleOrZero(item.live_score),
    ...seasonOf(context),
    ...readProtected(item, context),
  });
  return [player, ...readPlayerProfile(item, context)];
};
