import { expect, test } from 'vitest';
import { allowsUserCountry } from './user-country';

test('what is for some countries is for nobody whose country is unknown', () => {
  expect(allowsUserCountry([], undefined)).toBe(true);
  expect(allowsUserCountry(['FR', 'ES'], 'ES')).toBe(true);
  expect(allowsUserCountry(['FR', 'ES'], 'GB')).toBe(false);
  expect(allowsUserCountry(['FR'], null)).toBe(false);
});
