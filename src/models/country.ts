import { flag, integer, listOf, type Row, table, text } from '../database/table';

/** A kind of document that proves an identity, and whether its back side is wanted too. */
export interface IdentityDocumentType {
  id: string;
  backSideRequired: boolean;
}

/** One row per country of the account module's countries list. */
export const countries = table('countries', ['id'], {
  id: text(1, 8),
  name: text(1, 255),
  nationality: text(0, 255),
  alpha2: text(1, 8),
  alpha3: text(1, 8),
  allowedDocumentTypes: listOf<IdentityDocumentType>(),
  ibanLength: integer(0),
  sepa: flag(),
  eu: flag(),
});
export type CountryRow = Row<typeof countries>;
