/*
 * Covers the country rule without a list, with a listed or unlisted country, and with a country
 * that isn't known.
 */
import { expect, test } from 'vitest';
import { allowsUserCountry } from './user-country';

test('a list of countries excludes users of others, and those of an unknown country', () => {
  expect(allowsUserCountry([], undefined)).toBe(true);
  expect(allowsUserCountry(['FR', 'ES'], 'ES')).toBe(true);
  expect(allowsUserCountry(['FR', 'ES'], 'GB')).toBe(false);
  expect(allowsUserCountry(['FR'], null)).toBe(false);
});
