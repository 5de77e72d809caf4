/*
 * Defines the table of applications and turns one item of a reply into one row of it.
 */
import { type Row, table, text } from '../database/table';
import { jsonToNonNullString } from './json';
import { type Reader, row } from './reader';

export const applications = table('applications', ['id'], {
  id: text(1, 255),
  name: text(1, 255),
  slug: text(1, 255),
});
export type Application = Row<typeof applications>;

export const readApplication: Reader = ({ id, name, slug }) => {
  // This must come before `String`, which would turn a missing id into the text "undefined", a key
  // like any other.
  if (!Number.isInteger(id)) throw new TypeError('The id of an application is a whole number');
  return [row(applications, { id: String(id), name: jsonToNonNullString(name), slug: jsonToNonNullString(slug) })];
};
