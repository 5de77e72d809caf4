/*
 * Checks the real `countries.csv` through `readCountries`, so a bad edit of the list fails here.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { readCountries } from './country';

const list = readCountries(readFileSync(new URL('countries.csv', import.meta.url), 'utf8'));

test('every country of the list has all of its details', () => {
  // Collecting the faulty rows, rather than stopping at the first, makes a failure show them all.
  // A name equal to the id means that no English name was found. An IBAN length is either 0 or
  // from 15 to 33.
  const faults = list.filter(
    ({ id, name, alpha3, nationality, ibanLength = -1, allowedDocumentTypes }) =>
      !/^[A-Z]{2} [A-Z]{3} ./.test(`${id} ${alpha3} ${nationality}`) ||
      name === id ||
      !(ibanLength === 0 || (ibanLength >= 15 && ibanLength <= 33)) ||
      allowedDocumentTypes?.[0]?.id !== 'passport',
  );
  expect(faults).toEqual([]);
  // Codes of two and of three letters can't be equal, so one set finds duplicates of both kinds: a
  // repeated id makes it smaller than twice the list.
  expect(new Set(list.flatMap(({ id, alpha3 }) => [id, alpha3])).size).toBe(2 * list.length);
  expect(list.length).toBeGreaterThan(240);
  expect(list.find(({ id }) => id === 'ES')).toMatchObject({
    name: 'Spain',
    ibanLength: 24,
    sepa: true,
    eu: true,
    allowedDocumentTypes: expect.arrayContaining([{ id: 'card_id', backSideRequired: true }]),
  });
});
