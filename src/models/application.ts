import { type Row, table, text } from '../database/table';

/** One row per application known to the app, with its id, name and slug. */
export const applications = table('applications', ['id'], {
  id: text(1, 255),
  name: text(1, 255),
  slug: text(1, 255),
});
export type Application = Row<typeof applications>;
