import { type NewRow, type Row, table, text, textOrNull } from '../database/table';
import { type JsonObject, jsonToString } from './json';

export const addresses = table('addresses', ['id'], {
  /** Empty until the service has sent it. */
  id: text(0, 255),
  accountId: text(1, 255),
  countryId: text(0, 8),
  line1: text(0, 255),
  line2: textOrNull(0, 255),
  city: text(0, 255),
  region: text(0, 255),
  postcode: text(0, 255),
});
export type AddressRow = Row<typeof addresses>;

/** A part that the service doesn't have is empty. */
export const readAddress = (item: JsonObject, accountId: string): NewRow<typeof addresses> => ({
  id: jsonToString(item.id) ?? '',
  accountId,
  countryId: jsonToString(item.country) ?? '',
  line1: jsonToString(item.address_1) ?? '',
  line2: jsonToString(item.address_2) ?? null,
  city: jsonToString(item.city) ?? '',
  region: jsonToString(item.region) ?? '',
  postcode: jsonToString(item.postcode) ?? '',
});

/** What the address form holds; without an id, the address is new. */
export type AddressForm = Omit<AddressRow, 'id' | 'accountId'> & { id?: string };

export const addressToJson = (address: AddressForm, accountId: string | null) => ({
  address_1: address.line1,
  address_2: address.line2,
  city: address.city,
  country: address.countryId,
  country_id: address.countryId,
  postcode: address.postcode,
  region: address.region,
  user_id: accountId,
});
