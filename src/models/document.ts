/*
 * Defines the table of uploaded documents and turns an item of a reply into a new row for it. The
 * account's id comes from the caller, not from the item. Apart from the expiry date, a value that
 * is missing stops the reading with an error that names its key.
 */
import { instant, instantOrNull, type NewRow, type Row, table, text } from '../database/table';
import { type JsonObject, jsonToDateTime, jsonToString } from './json';

/** What the account has uploaded for verification. */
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

export function readDocument(item: JsonObject, accountId: string): NewRow<typeof documents> {
  // Within this function, `text` hides the column helper of the same name. An empty string is
  // refused like a missing value.
  const text = (key: string) => {
    const value = jsonToString(item[key]);
    if (!value) throw new TypeError(`A document comes without its ${key}`);
    return value;
  };
  // `text` has already thrown if the date is missing; the cast only tells the compiler so.
  const date = (key: string) => jsonToDateTime(text(key)) as Date;
  return {
    id: text('id'),
    accountId,
    countryId: text('country_iso'),
    url: text('verification_document_url'),
    kind: text('kind'),
    type: text('doc_type'),
    side: text('side'),
    createdAt: date('created_at'),
    updatedAt: date('updated_at'),
    expireAt: jsonToDateTime(item.expiry_date) ?? null,
  };
}
