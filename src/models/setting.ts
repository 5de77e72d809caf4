import { instantOfInsert, type Row, table, text } from '../database/table';

/** One setting of one user. */
export const settings = table('settings', ['id', 'userId'], {
  id: text(1, 255),
  value: text(),
  userId: text(1, 255),
  createdAt: instantOfInsert(),
  updatedAt: instantOfInsert(),
});
export type Setting = Row<typeof settings>;
