/*
 * Checks how identifiers are split and rejoined, how names lose accents and stray spaces, and how
 * codes become labels.
 */
import { expect, test } from 'vitest';
import {
  codeLabel,
  humanizeFieldName,
  personName,
  splitIdentifierWords,
  toKebabCase,
  toPlainLetters,
  toSnakeCase,
} from './names';

test('finds the words of an identifier however it is written', () => {
  // Mixed case splits before each capital, while a text all in capitals stays one word.
  expect(splitIdentifierWords('ABCDef')).toEqual(['A', 'B', 'C', 'Def']);
  expect(splitIdentifierWords('ABC')).toEqual(['ABC']);
  expect(splitIdentifierWords('first name/last-name')).toEqual(['first', 'name', 'last', 'name']);
  expect(splitIdentifierWords(' ._/\\-')).toEqual([]);
  expect(toKebabCase('British Grand Prix')).toBe('british-grand-prix');
  expect(toSnakeCase('GamePeriod')).toBe('game_period');
});

test('a name is found without its accents', () => {
  expect(toPlainLetters('Équipe Étoile')).toBe('equipe etoile');
  // ß, æ and ø have no accent to strip. They are replaced from a table after lowercasing, which is
  // why Æ is found too.
  expect(toPlainLetters('STRAßE Ærø')).toBe('strasse aero');
});

test('the name of a person has the parts that are known', () => {
  expect(personName({ firstName: 'Dana ', lastName: 'Driver ' })).toBe('Dana Driver');
  expect(personName({ firstName: null, lastName: 'Driver' })).toBe('Driver');
});

test('codes and field names become readable words', () => {
  expect(codeLabel('average_points')).toBe('Average Points');
  expect(codeLabel('dateFrom')).toBe('Date From');
  // Unlike `splitIdentifierWords`, `codeLabel` splits at capitals even if there are no small
  // letters.
  expect(codeLabel('URL')).toBe('U R L');
  expect(humanizeFieldName('Re-enter New Password')).toBe('Re enter New Password');
  expect(humanizeFieldName('firstName')).toBe('first name');
});
