import { type Row, table, text, textOrNull } from '../database/table';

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
