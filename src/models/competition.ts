import { colorOrNull, flag, type Row, table, text, texts } from '../database/table';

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
