/*
 * Checks how decimals and typed amounts become whole hundredths, or undefined if they aren't
 * numbers.
 */
import { expect, test } from 'vitest';
import { parseAmount, parseScaled } from './money';

test.each([
  ['19.99', 1999],
  [64.1, 6410],
  [1.005, 101],
  [-0.125, -13],
  ['-0.001', 0],
  [' 7.5 ', 750],
  ['', undefined],
  ['7,5', undefined],
  [null, undefined],
  [true, undefined],
  [Number.POSITIVE_INFINITY, undefined],
])('%j is %j hundredths', (value, hundredths) => {
  // `toBe` tells -0 from 0, so the row '-0.001' needs the `+ 0` in `parseScaled`.
  expect(parseScaled(value)).toBe(hundredths);
});

test('reads an amount the way its language writes it', () => {
  expect(parseAmount('1,234,567.8', { group: ',', decimal: '.' })).toBe(123456780);
  expect(parseAmount('1.234,05', { group: '.', decimal: ',' })).toBe(123405);
  expect(parseAmount('1.2.3', { group: ',', decimal: '.' })).toBeUndefined();
});
