import { type Row, table, text, textOrNull } from '../database/table';

/** The postal address of an account, one row per address of the service. */
export const addresses = table('addresses', ['id'], {
  id: text(1, 255),
  accountId: text(1, 255),
  countryId: text(2, 8),
  line1: text(0, 255),
  line2: textOrNull(0, 255),
  city: text(1, 255),
  region: text(1, 255),
  postcode: text(1, 255),
});
export type AddressRow = Row<typeof addresses>;
