/*
 * Runs the readers of single JSON values through tables of cases: the first holds inputs with the
 * value each must give, the second inputs that must throw. Null and undefined have separate rows,
 * because a value that wasn't sent must stay undefined.
 */
import { expect, test } from 'vitest';
import { hexToColor, jsonToDateTime, jsonToDay, jsonToDouble, jsonToInt, jsonToScaledInt } from './json';

// Several amounts guard against binary fractions: 1.005 * 100 is slightly below 100.5, yet must
// give 101. Halves round away from zero, so -0.125 gives -13. A colour number has its alpha in
// front: 0x80e10600 becomes "#e1060080".
test.each([
  [jsonToInt, '42', 42],
  [jsonToInt, 42.9, 42],
  [jsonToInt, '42.0', 42],
  [jsonToInt, null, null],
  [jsonToInt, undefined, undefined],
  [jsonToDouble, '1.5', 1.5],
  [jsonToScaledInt, '7.5', 750],
  [jsonToScaledInt, 0.29, 29],
  [jsonToScaledInt, 64.1, 6410],
  [jsonToScaledInt, -0.125, -13],
  [jsonToScaledInt, 1.005, 101],
  [jsonToScaledInt, ' ', 0],
  [jsonToScaledInt, 'x', 0],
  [jsonToScaledInt, undefined, undefined],
  [hexToColor, '#E10600', '#e10600'],
  [hexToColor, '#FFF', '#fff'],
  [hexToColor, '0xFFE10600', '#e10600'],
  [hexToColor, 0x80e10600, '#e1060080'],
  [hexToColor, '', null],
  [jsonToDateTime, '2026-03-10T12:00:00+02:00', new Date('2026-03-10T10:00:00Z')],
  [jsonToDateTime, '2026-03-10 12:00:00 +0200', new Date('2026-03-10T10:00:00Z')],
  [jsonToDateTime, '2026-03-10 12:00:00 UTC', new Date('2026-03-10T12:00:00Z')],
  [jsonToDateTime, '2026-03-10 12:00:00,5+02', new Date('2026-03-10T10:00:00.5Z')],
  [jsonToDateTime, '2026-03-10 12:00:00.5', new Date('2026-03-10T12:00:00.5Z')],
  [jsonToDay, '1990-05-31T00:00:00', new Date('1990-05-31')],
  [jsonToDay, '1990-05-31T00:00:00+02:00', new Date('1990-05-31')],
])('%o of %j is %j', (read, value, expected) => {
  expect((read as (value: unknown) => unknown)(value)).toEqual(expected);
});

// "2026-13-40" has the right form and fails only once the date is built.
test.each([
  [jsonToInt, '42abc'],
  [jsonToInt, true],
  [jsonToDouble, ''],
  [jsonToDateTime, 'tomorrow'],
  [jsonToDateTime, '2026-13-40'],
  [hexToColor, '#12'],
])('%o refuses %j', (read, value) => {
  expect(() => (read as (value: unknown) => unknown)(value)).toThrow();
});
