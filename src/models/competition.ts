import { colorOrNull, flag, type Row, table, text, texts } from '../database/table';
import { toKebabCase } from '../shared/names';
import {
  hexToColor,
  isObject,
  type JsonObject,
  jsonToString,
  jsonToTexts,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { type ReadContext, type Reader, row } from './reader';

/** One competition of a sport, with its names, its colour, the optional features that it offers and the list of its seasons. */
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

/** The years that may be shown, newest first; none lies after the current one. */
function visibleSeasons(mappings: readonly JsonObject[]): string[] {
  const shown = mappings.filter((mapping) => mapping.hidden !== true);
  const years = shown.map((mapping) => Number(mapping.season)).filter(Number.isInteger);
  const current = Number(mappings.find((mapping) => mapping.is_current === true)?.season ?? Number.NaN);
  const latest = Number.isNaN(current) ? Math.max(...years) : current;
  return years
    .filter((year) => year <= latest)
    .sort((a, b) => b - a)
    .map(String);
}

/** The competitions of all sports: the back end lists them by sport, or all in one. */
export const competitionsOf = (reply: unknown): JsonObject[] =>
  isObject(reply)
    ? objectsOf(reply.competitions)
    : objectsOf(reply).flatMap(({ slug, competitions }) =>
        objectsOf(competitions).map((competition) => ({ ...competition, sport: slug })),
      );

/** What the settings say of a competition: the back end doesn't know what the app can show. */
const settingsOf = (uuid: string, { options }: ReadContext) =>
  objectOf(objectsOf(options.competitions).find((entry) => entry.uuid === uuid));

export const readCompetition: Reader = (item, context) => {
  const uuid = requiredText(item, 'slug');
  const name = requiredText(item, 'name');
  const { fixture_type, features } = settingsOf(uuid, context);
  const shown = visibleSeasons(objectsOf(item.season_sport_database_mappings));
  return [
    row(competitions, {
      id: uuid,
      uuid,
      sportUuid: requiredText(item, 'sport'),
      name,
      shortName: requiredText(item, 'short_name'),
      slug: toKebabCase(name),
      fixtureType: jsonToString(fixture_type) ?? 'all-against-all',
      primaryColor: hexToColor(item.hex_color),
      seasons: shown,
      features: jsonToTexts(features) ?? [],
      isHidden: item.hidden === true || shown.length === 0,
    }),
  ];
};
