// A competition of a sport, with what it offers and its seasons.
import { colorOrNull, flag, type Row, table, text, texts } from '../database/table';
import { toKebabCase } from '../shared/names';
import {
  extendEach,
  flatMapObjects,
  hexToColor,
  isObject,
  itemsIn,
  jsonToBoolean,
  jsonToInt,
  jsonToNonNullString,
  jsonToString,
  jsonToTexts,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { type ReadContext, type Reader, readEach, row } from './reader';

export const competitions = table('competitions', ['id'], {
  id: text(1, 255),
  uuid: text(1, 255),
  sportUuid: text(1, 255),
  name: text(1, 255),
  shortName: text(1, 255),
  slug: text(1, 255),
  fixtureType: text(1, 32),
  primaryColor: colorOrNull(),
  seasons: texts(),
  features: texts(),
  isHidden: flag(),
});
export type Competition = Row<typeof competitions>;

/** The years of the seasons that may be shown, newest first, from the current one back. */
function visibleSeasons(mappings: unknown, { onMalformedItem }: ReadContext): string[] {
  const seasons = readEach(itemsIn(mappings), onMalformedItem, (mapping) => {
    const { hidden, is_current, ...rest } = objectOf(mapping);
    const year = jsonToInt(requiredText(rest, 'season')) as number;
    return { year, isShown: !jsonToBoolean(hidden), isCurrent: jsonToBoolean(is_current) };
  });
  const latest = seasons.find(({ isCurrent }) => isCurrent)?.year ?? Number.POSITIVE_INFINITY;
  return seasons
    .filter(({ year, isShown }) => isShown && year <= latest)
    .map(({ year }) => year)
    .sort((a, b) => b - a)
    .map(String);
}

/** The competitions of all sports, which come in one list or grouped by sport. */
export const competitionsOf = (reply: unknown): readonly unknown[] =>
  isObject(reply) && !reply.data
    ? itemsIn(reply.competitions)
    : flatMapObjects(isObject(reply) ? reply.data : reply, ({ slug, competitions }) =>
        extendEach(competitions, { sport: slug }),
      );

/** The entry of a competition in the app's settings: the back end doesn't know what the app can show. */
const settingsOf = (uuid: string, { options }: ReadContext) =>
  objectOf(objectsOf(options.competitions).find((entry) => entry.uuid === uuid));

const newCompetition = { seasons: [], isHidden: true };

export const readCompetition: Reader = (item, context) => {
  const uuid = requiredText(item, 'slug');
  const name = jsonToNonNullString(item.name);
  const { fixture_type, features } = settingsOf(uuid, context);
  const { season_sport_database_mappings: mappings, hidden } = item;
  const visibleYears = mappings === undefined ? undefined : visibleSeasons(mappings, context);
  const values = {
    id: uuid,
    uuid,
    sportUuid: jsonToNonNullString(item.sport),
    name,
    shortName: jsonToNonNullString(item.short_name),
    slug: name && toKebabCase(name), // the back end's slug is the competition's uuid
    fixtureType: jsonToString(fixture_type) ?? 'all-against-all',
    primaryColor: hexToColor(item.hex_color),
    seasons: visibleYears,
    features: jsonToTexts(features) ?? [],
    isHidden: jsonToBoolean(hidden) || (visibleYears && !visibleYears.length),
  };
  return [row(competitions, values, newCompetition)];
};
