// The countries of the world, as the account service needs them: which documents and bank accounts their people have.
import { flag, integer, listOf, type NewRow, type Row, table, text } from '../database/table';

interface IdentityDocumentType {
  id: string;
  backSideRequired: boolean;
}

export const countries = table('countries', ['id'], {
  /** The code of two letters, such as "ES". */
  id: text(1, 8),
  name: text(1, 255),
  nationality: text(0, 255),
  alpha2: text(1, 8),
  alpha3: text(1, 8),
  allowedDocumentTypes: listOf<IdentityDocumentType>(),
  /** 0 if the country has no IBANs. */
  ibanLength: integer(0),
  sepa: flag(),
  eu: flag(),
});
export type CountryRow = Row<typeof countries>;

/** By the letters in `countries.csv`. */
const documentTypes: Record<string, IdentityDocumentType> = {
  p: { id: 'passport', backSideRequired: false },
  c: { id: 'card_id', backSideRequired: true },
  d: { id: 'driving_licence', backSideRequired: true },
  r: { id: 'residence_permit', backSideRequired: true },
  v: { id: 'visa', backSideRequired: false },
  o: { id: 'voter_id', backSideRequired: true },
  t: { id: 'tax_id', backSideRequired: false },
};

/** Reads `countries.csv`, whose first line names its columns. */
export function readCountries(list: string): NewRow<typeof countries>[] {
  const names = new Intl.DisplayNames('en', { type: 'region' });
  const [, ...lines] = list.trim().split('\n');
  return lines.map((line) => {
    const [id = '', alpha3 = '', nationality = '', ibanLength, areas = '', documents = ''] = line.split(',');
    return {
      id,
      name: names.of(id) ?? id,
      nationality,
      alpha2: id,
      alpha3,
      allowedDocumentTypes: [...documents].flatMap((letter) => documentTypes[letter] ?? []),
      ibanLength: Number(ibanLength),
      sepa: areas.includes('sepa'),
      eu: areas.includes('eu'),
    };
  });
}
