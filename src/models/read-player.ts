/*
 * Turns an item of a player list into rows: the player and, where they apply, listed live points
 * and a career. The player's row belongs to the requested game period, or to `OVERALL` if none was
 * requested. The live points go to the running period instead, so a list for the whole season can
 * still supply those of the current one. They are stored apart from the points of live replies,
 * which take precedence when a team's score is computed.
 */
import { seasonScopeOf } from '../database/scope';
import { OVERALL } from '../shared/rosters';
import { cachedSeasonOf } from './cached-season';
import {
  ifSent,
  isObject,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToDoubleOrZero,
  jsonToInt,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToPictureUrl,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { players } from './player';
import { isRunning, listedScoreRow } from './read-live-score';
import { readPlayerProfile } from './read-player-profile';
import { decryptJson, memoizePerParent, type ReadContext, type Reader, readAll, row } from './reader';
import { readStreaks } from './streak';

/**
 * Sorted by the period id as a number: as text, 10 would come before 9. A missing price counts as
 * 0, which keeps its place in the list.
 */
const readPrices = (value: unknown): number[] =>
  objectsOf(value)
    .sort((a, b) => Number(a.game_period_id) - Number(b.game_period_id))
    .map(({ price }) => jsonToScaledInt(price) ?? 0);

/** In percent; negative if the price is likely to fall. */
const priceChangeChance = ({
  probability_price_down_percentage: down,
  probability_price_up_percentage: up,
}: JsonObject) => (Number(down) > 0 ? -Number(down) : (jsonToDoubleOrZero(up) ?? 0));

/** Prices and scores may be encrypted. */
const readProtected = (item: JsonObject, context: ReadContext) => {
  // Decrypted once for both percentages below, which stay undefined without it. A fall takes
  // precedence over a rise: 30 down and 10 up give -30.
  const change = ifSent(item.current_price_change_info, (info) => objectOf(decryptJson(context, info)));
  return {
    price: jsonToScaledInt(context.decrypt(item.price)),
    prices: ifSent(item.season_prices, (prices) => readPrices(decryptJson(context, prices))),
    seasonScore: jsonToDoubleOrZero(context.decrypt(item.season_score)),
    pickedPercentage: change && (jsonToDoubleOrZero(change.current_selection_percentage) ?? 0),
    probabilityPriceWillChange: change && priceChangeChance(change),
  };
};

/** Undefined if none of the values was sent. */
const includesIfSent = (values: readonly unknown[], expected: unknown) =>
  values.every((value) => value === undefined) ? undefined : values.includes(expected);

/**
 * An object without a picture for lists gives null; a value that is no object passes through
 * unchanged.
 */
const listPicture = (headshot: unknown) => (isObject(headshot) ? (headshot.player_list ?? null) : headshot);

/**
 * "Example" gives "exa". Only null and undefined fall back to the team, so `readPlayer` has to
 * turn an empty last name into null first.
 */
const abbreviationOf = (item: JsonObject, lastName?: string | null) =>
  (lastName ?? jsonToNonNullString(item.team_abbreviation))?.slice(0, 3).toLowerCase();

/** The game period of a list's live points: the requested one, or else the current one. Undefined unless it is running. */
const runningPeriod = memoizePerParent((context) => {
  const id = context.options.gamePeriodId ?? cachedSeasonOf(context)?.gamePeriodId;
  return id && isRunning(String(id), context) ? String(id) : undefined;
});

/** A player from the list for a game period or for the whole season. */
export const readPlayer: Reader = (item, context) => {
  const { first_name, last_name, hidden, deleted_in_feed } = item;
  const lastName = ifSent(last_name, (name) => jsonToString(name) || null);
  const player = {
    id: requiredText(item, 'id'),
    gamePeriodId: String(context.options.gamePeriodId ?? OVERALL),
    countryId: jsonToString(item.country_iso),
    positionId: jsonToNonNullString(item.position_id),
    teamId: jsonToNonNullString(item.team_id),
    abbreviation: lastName === undefined ? undefined : abbreviationOf(item, lastName),
    externalId: ifSent(item.external_id, (id) => jsonToString(id) || null),
    shortName: jsonToNonNullString(item.display_name),
    firstName: jsonToNonNullString(first_name),
    lastName,
    slotImageUrl: jsonToPictureUrl(item.profile_image),
    listImageUrl: jsonToPictureUrl(listPicture(item.headshot)),
    streaks: readStreaks(item, context),
    bornAt: jsonToDateTime(item.born_at),
    hidden: includesIfSent([hidden, deleted_in_feed].map(jsonToBoolean), true),
    isBlank: includesIfSent([first_name, last_name], 'TBC'),
    fixturesCount: jsonToIntOrZero(item.num_fixtures_in_gameweek),
    number: jsonToInt(item.shirt_number),
    scorePerGroupingEntity: jsonToDoubleOrZero(item.points_per_grouping_entity),
    ...seasonScopeOf(context),
    ...readProtected(item, context),
  };
  const hasProfile = item.driver_data || item.constructor_data;
  // A live score of null counts as sent and is stored as 0; only an absent one adds no row.
  const runningPeriodId = item.live_score === undefined ? undefined : runningPeriod(context);
  return [
    row(players, player, { prices: [], streaks: [], abbreviation: abbreviationOf(item) }),
    ...(runningPeriodId
      ? [listedScoreRow(player.id, jsonToDoubleOrZero(item.live_score) ?? 0, runningPeriodId, context)]
      : []),
    ...(hasProfile ? readAll(readPlayerProfile, [item], context, item) : []),
  ];
};
