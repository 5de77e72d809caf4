/*
 * Turns an item that carries a picture into at most one row of the `images` table, scoped to the
 * season of the context. The JSON helpers check and convert the fields, and an item without a
 * picture gives no row.
 */
import { seasonScopeOf } from '../database/scope';
import { type Row, table, text, textOrNull } from '../database/table';
import { isObject, jsonToNonNullString, jsonToPictureUrl, requiredText } from './json';
import { type Reader, row } from './reader';

/** Pictures that games can use as avatar or cover. */
export const images = table('images', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  name: text(1, 255),
  type: text(1, 255),
  url: textOrNull(),
});
export type Image = Row<typeof images>;

/** The field that has the picture shows what it is for. */
export const readImage: Reader = (item, context) => {
  // The avatar wins if both are sent; a null avatar falls through to the cover. The `type` below
  // compares with `avatar_image` again, so it follows this choice.
  const picture = item.avatar_image ?? item.cover_image;
  if (picture === undefined || picture === null) return [];
  if (!isObject(picture)) throw new TypeError('Not a picture');
  const image = {
    ...seasonScopeOf(context),
    id: requiredText(item, 'id'),
    name: jsonToNonNullString(item.name),
    type: picture === item.avatar_image ? 'avatar' : 'cover',
    url: jsonToPictureUrl(picture),
  };
  return [row(images, image)];
};
