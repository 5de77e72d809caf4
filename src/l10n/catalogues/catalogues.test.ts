/*
 * Checks the translations in two ways. First it compares the placeholders in the imported language
 * files with those of the English texts, without going through any lookup. Then it calls the
 * lookups and the label helpers as the app does, to check the choice of language, the return to
 * English, number formats, plurals and French elision. That second part needs the languages to be
 * loaded beforehand.
 */
import { beforeAll, expect, test } from 'vitest';
import * as de from './de';
import * as es from './es';
import { firstAccountTexts, firstTexts } from './first-texts';
import * as fr from './fr';
import { accountText, appText, kitText, type Language, loadLanguage, type Translations } from './index';
import * as it from './it';
import { kitTexts } from './kit-texts';
import { gameKindAbbreviation, gameKindNoun, pointsLabel } from './labels';
import * as later from './later-texts';
import type { Message } from './message';

const languages: Language[] = ['en', 'de', 'es', 'fr', 'it'];
// Until a language is loaded, its lookups return English, so "de" would give "Wildcard" instead of
// "Joker". The promise is returned so that the tests wait for it.
beforeAll(() => Promise.all(languages.map(loadLanguage)));

/**
 * Merged in the same order as in loadLaterTexts, with later texts over first ones. The loose type
 * allows a search by any key that a translation has.
 */
const english: Record<string, Record<string, Message>> = {
  app: { ...firstTexts, ...later.app },
  account: { ...firstAccountTexts, ...later.account },
  kit: kitTexts,
};

/**
 * Turning the message into JSON lets a plain text and one with plural forms be searched alike.
 * Without a match the Set gets null and is empty. In plural forms {count} is left out, as it also
 * selects the form and a form may do without the number.
 */
const placeholders = (message: Message) =>
  [...new Set(JSON.stringify(message).match(/\{\w+\}/g))]
    .filter((name) => name !== '{count}' || typeof message === 'string')
    .sort();

/**
 * For these keys the placeholders may differ, but an English text must still exist.
 */
const onlyEnglishHasPlaceholders = ['noGames', 'noGamesFound', 'playerAlreadyOnYour'];

test.each(Object.entries<Translations>({ de, es, fr, it }))(
  'every text of "%s" has an English one with the same placeholders',
  (_, translations) => {
    // An empty array adds nothing and a string adds one entry, so a single failure lists every
    // fault of the language.
    const faults = Object.entries(translations).flatMap(([catalogue, texts]) =>
      Object.entries<Message>(texts).flatMap(([key, message]) => {
        const template = english[catalogue]?.[key];
        if (template === undefined) return `${key} is unknown`;
        // As strings, the sorted lists can be compared with ===, whatever the order in the
        // sentence; no placeholders gives an empty string on both sides.
        const [wanted, found] = [placeholders(template), placeholders(message)].map(String);
        const isSame = wanted === found || onlyEnglishHasPlaceholders.includes(key);
        return isSame ? [] : `${key} has ${found}, not ${wanted}`;
      }),
    );
    expect(faults).toEqual([]);
  },
);

const inEveryLanguage = (textIn: (language: Language) => string) => languages.map(textIn);

test('a text is in the chosen language, else in English', () => {
  expect(inEveryLanguage((language) => appText(language)('wildcard'))).toEqual([
    'Wildcard',
    'Joker',
    'Comodín',
    'Joker',
    'Wildcard',
  ]);
  // Spanish is loaded but lacks this key, so the return to English works for each text, not just
  // for a whole language.
  expect(appText('es')('value')).toBe('Value');
  expect(accountText('es')('accountSettings')).toBe('Ajustes de la cuenta');
  expect(accountText('de')('accountSettings')).toBe('Account Settings');
  expect(kitText('it')('logout')).toBe('Logout');
});

test('numbers are formatted for the language, and texts are inserted unchanged', () => {
  const code = (language: Language, max: number | string) => appText(language)('gameCodeMaxLength', { max });
  expect(code('en', 1000)).toBe('The game code may not be greater than 1,000 characters.');
  expect(code('de', 1000)).toBe('Der Spielcode darf nicht länger als 1.000 Zeichen sein.');
  // At most three decimals are kept, so 1234.5678 is rounded to 1.234,568.
  expect(code('it', 1234.5678)).toContain(' 1.234,568 ');
  // A string is not formatted as a number. "$&" would insert the match if it were used as a
  // replacement pattern, and "{max}" would be filled again by a second pass.
  expect(code('en', '1000 $& {max}')).toContain(' 1000 $& {max} ');
});

test('the singular is for a count of 1 or -1 only, in French too', () => {
  // The usual French plural rules count 0 and 1.5 as singular, so these cases would fail if the
  // form were left to them.
  const teams = (count: number) => appText('fr')('countWithNoun', { count, singular: 'équipe', plural: 'équipes' });
  expect([0, 1, 1.5, 2].map(teams)).toEqual(['0 équipes', '1 équipe', '1,5 équipes', '2 équipes']);
  // `count` selects the form, while `points` is the text that is shown.
  expect(appText('en')('pointsWithUnit', { count: -1, points: '-1' })).toBe('-1 pt');
});

test('French joins "de" and "que" to a word that begins with a vowel', () => {
  const t = appText('fr');
  expect(t('noEntrants', { items: 'équipes' })).toBe("Pas encore d'équipes");
  expect(t('noEntrants', { items: 'lineups' })).toBe('Pas encore de lineups');
  expect(t('pushMessagesOf', { competition: 'Aurora Grand Series' })).toMatch(/ce qu'Aurora/);
  expect(appText('es')('copyOf', { name: 'Alfa' })).toBe('Copia de Alfa');
});

test('a French colon stays on the line of the word before it', () => {
  // Only the colon of the template gets the no-break space; the one inside the inserted name keeps
  // its ordinary space.
  expect(appText('fr')('shownEntrants', { items: 'Équipes : A', count: 2 })).toBe('Équipes : A\u00a0: 2');
});

test('the points of a game period have their words in the order of the language', () => {
  expect(pointsLabel(appText('de'), 'Rennwoche')).toBe('Rennwoche Punkte');
  expect(pointsLabel(appText('fr'), 'Semaine de course')).toBe('Points de semaine de course');
});

test('a code of the back end has its label, and an unknown game type is a game', () => {
  const t = appText('en');
  // "cup" has no label of its own and falls back to "Game".
  expect(['leagues', 'contest', 'cup'].map((type) => gameKindNoun(t, type))).toEqual(['League', 'Contest', 'Game']);
  expect(['lineup', 'pickem', 'predictor', 'team'].map((kind) => gameKindAbbreviation(t, kind)).join()).toBe(
    'LI,PI,PR,TE',
  );
});
