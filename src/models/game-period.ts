// A game period of a season, such as a race week, or a day of one.
import { seasonScopeOf } from '../database/scope';
import { inSeason } from '../database/select';
import { flag, instantOrNull, integer, type Row, table, text, textOrNull, texts } from '../database/table';
import { toKebabCase } from '../shared/names';
import {
  ifSent,
  itemsIn,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToPictureUrl,
  jsonToString,
  objectOf,
  requiredText,
} from './json';
import { type Reader, readEach, row } from './reader';

/**
 * The id is unique only together with the competition and the season, so a lookup needs all three.
 * A day points to its week through parentId.
 */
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
  imageUrl: textOrNull(),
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

/**
 * Fixtures are found by their own gamePeriodId, not through the fixtureIds column, and are listed
 * by kick-off. The parent is looked up in this same table, within the season.
 */
export const gamePeriodRelations = {
  season: { target: 'seasons' as const, on: { uuid: 'seasonUuid' } },
  parent: inSeason('gamePeriods', 'parentId'),
  circuit: { target: 'circuits' as const, on: { gamePeriodId: 'id' } },
  fixtures: { target: 'fixtures' as const, on: { gamePeriodId: 'id' }, listedBy: ['kickoffAt'] as const },
};

/** Whether a game period is the season's current or next one. Undefined if the reply doesn't have the season. */
const isSamePeriod = (id: unknown, seasonPeriodId: unknown) =>
  seasonPeriodId === undefined ? undefined : String(id) === String(seasonPeriodId);

/**
 * The item doesn't say whether it is current or next: that comes from the parent, the season
 * around it. With a parent whose game_period_id is 5 and next_game_period_id is 6, item 5 is
 * current and not next. A null id in the parent gives false, and an empty parent, as for the
 * period of a contest, leaves both flags and seasonId undefined.
 */
export const readGamePeriod: Reader = (item, context) => {
  const { parent, onMalformedItem } = context;
  // Only the ids of the matches are kept here. If the item has no matches, this is undefined and
  // so is fixtureCount, whereas an empty list gives a count of 0.
  const fixtureIds = ifSent(item.matches, (matches) =>
    readEach(itemsIn(matches), onMalformedItem, (match) => requiredText(objectOf(match), 'id')),
  );
  const id = requiredText(item, 'id');
  const name = jsonToString(item.name);
  // An order of 0 is kept, because only null or undefined makes way for gameweek_number.
  const period = {
    id,
    ...seasonScopeOf(context),
    parentId: jsonToString(item.parent_game_period_id),
    seasonId: 'game_period_id' in parent ? jsonToString(parent.id) : undefined, // only a season has this key
    countryId: jsonToString(item.country_iso),
    fixtureIds,
    name,
    shortName: jsonToString(item.short_name),
    slug: jsonToNonNullString(item.slug),
    state: jsonToNonNullString(item.state),
    slateType: jsonToNonNullString(item.game_period_type),
    imageUrl: jsonToPictureUrl(item.background_image),
    order: jsonToIntOrZero(item.order ?? item.gameweek_number),
    fixtureCount: fixtureIds?.length,
    isShortTerm: ifSent(item.parent_game_period_id, Boolean),
    isHidden: jsonToBoolean(item.hidden),
    isCurrent: isSamePeriod(item.id, parent.game_period_id),
    isNext: isSamePeriod(item.id, parent.next_game_period_id),
    isCancelled: jsonToBoolean(item.cancelled),
    startsAt: jsonToDateTime(item.starts_at),
  };
  // A slug needs at least one character, hence the || instead of ??: an empty result also falls
  // through to the id. A period with id 12 and no name gets the slug 12.
  return [row(gamePeriods, period, { fixtureIds: [], slug: toKebabCase(name ?? '') || id })];
};

/** The race week of a past season, from one of its events. It is hidden from the season's list of game periods. */
export const gamePeriodOfEvent = (event: JsonObject, scope: { competitionUuid: string; seasonUuid: string }) =>
  row(gamePeriods, {
    ...scope,
    id: requiredText(event, 'game_period_id'),
    slug: toKebabCase(requiredText(event, 'race_name')),
    name: jsonToString(event.race_name),
    shortName: jsonToString(event.race_short_name),
    countryId: jsonToString(event.country_iso),
    fixtureIds: [],
    isHidden: true,
    state: 'results',
    slateType: 'weekly',
    order: jsonToIntOrZero(event.order ?? event.raceweek_number),
  });
