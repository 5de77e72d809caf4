import { instant, instantOrNull, type Row, table, text } from '../database/table';

/** One row per identity document that the account has uploaded for verification. */
export const documents = table('documents', ['id'], {
  id: text(1, 255),
  accountId: text(1, 255),
  countryId: text(2, 8),
  url: text(),
  kind: text(1, 32),
  type: text(1, 255),
  side: text(1, 255),
  createdAt: instant(),
  updatedAt: instant(),
  expireAt: instantOrNull(),
});
export type DocumentRow = Row<typeof documents>;
