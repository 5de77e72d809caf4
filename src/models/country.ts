import { flag, integer, listOf, type NewRow, type Row, table, text } from '../database/table';
import { isObject, type JsonObject, jsonToInt } from './json';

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

/** Reads one country of the account module's list. */
export function readCountry(item: JsonObject): NewRow<typeof countries> {
  const text = (key: string) => {
    const value = item[key];
    if (typeof value !== 'string') throw new TypeError(`A country comes without its ${key}`);
    return value;
  };
  const { allowedIdentityDocuments: types } = item;
  if (!Array.isArray(types)) throw new TypeError('A country comes without its documents');
  return {
    id: text('alpha2'),
    name: text('name'),
    nationality: text('nationality'),
    alpha2: text('alpha2'),
    alpha3: text('alpha3'),
    allowedDocumentTypes: types.map((type: unknown) =>
      isObject(type)
        ? { id: String(type.id), backSideRequired: type.backSideRequired === true }
        : { id: String(type), backSideRequired: false },
    ),
    ibanLength: jsonToInt(item.iban_length) ?? undefined,
    sepa: item.sepa === true,
    eu: item.eu === true,
  };
}
