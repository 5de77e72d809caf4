import { type Row, table, text, textOrNull } from '../database/table';
import { isObject, jsonToString } from './json';
import { type Reader, row, seasonOf } from './reader';

/** One row per picture that games of a competition's season can use as avatar or cover. */
export const images = table('images', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  name: text(1, 255),
  type: text(1, 255),
  url: textOrNull(0, 255),
});
export type Image = Row<typeof images>;

/** What holds a picture is named after the use that it is for. */
export const readImage: Reader = ({ id, name, avatar_image, cover_image }, context) => {
  const picture = isObject(avatar_image) ? avatar_image : cover_image;
  if (!isObject(picture)) return [];
  const image = {
    ...seasonOf(context),
    id: String(id),
    name: jsonToString(name) ?? undefined,
    type: picture === avatar_image ? 'avatar' : 'cover',
    url: jsonToString(picture.url),
  };
  return [row(images, image)];
};
