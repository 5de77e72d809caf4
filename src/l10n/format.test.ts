/*
 * Checks the formats of a language against exact texts, and the two functions behind an amount
 * field against simulated typing. The amount tests chain the code as a field would: each key goes
 * through `formatAmountInput` with the previous result, and `normalizeAmount` and `parseAmount`
 * read the final text. The cursor test feeds one edit to `formatAmountInput` and its result to
 * `cursorIn`. Money goes in and out as whole hundredths.
 */
import { expect, test } from 'vitest';
import { normalizeAmount, parseAmount } from '../shared/money';
import { formatsOf } from './format';
import { cursorIn, formatAmountInput } from './format-amount';

const english = formatsOf('en');

test('money, points and shares are written with their signs and units', () => {
  expect(english.formatSignedDollars(-1250)).toBe('-$12.50');
  expect(english.formatSignedDollars(123456)).toBe('$1,234.56');
  expect(english.formatSignedDollars(null)).toBe('-');
  // Three letters in either case count as a currency code; other codes are written after the plain
  // number and a blank.
  const amountIn = (code: string) => english.formatTransactionAmount(1250, code);
  expect(['aud', 'USD', 'gbp', 'credits', ''].map(amountIn)).toEqual([
    'AU$12.50',
    '$12.50',
    '£12.50',
    '12.50 credits',
    '12.50 ',
  ]);
  expect(english.formatBalance(-123450)).toBe('-$1,234.50');
  expect(english.formatPrice(450)).toBe('$4.5M');
  // Without `showSign` the minus is dropped, so a negative price looks like a positive one.
  expect(english.formatPrice(-30)).toBe('$0.3M');
  expect(english.formatPrice(-30, { showSign: true })).toBe('-$0.3M');
  expect(english.formatPrice(0, { showSign: true })).toBe('$0.0M');
  expect(english.formatPrice(123456)).toBe('$1234.6M');
  expect(english.formatTeamValue(100255)).toBe('$1,002.55M');
  expect(english.formatSignedPoints(1234.567)).toBe('+1,234.57');
  expect(english.formatSignedPoints(-3, { hidePlus: true })).toBe('-3');
  expect([7.26, 12, -0.04].map(english.formatTenths)).toEqual(['7.3', '12', '0']);
  expect([0.6098, 0.5, 1].map(english.formatWinShare)).toEqual(['.610', '.500', '1.000']);
  expect([27, 71.24].map((value) => english.formatPercent(value, { isExact: true }))).toEqual(['27.0%', '71.2%']);
  expect([4.9, 5].map(english.formatShare)).toEqual(['<5%', '5%']);
});

test.each(['en', 'de', 'es', 'fr', 'it'] as const)('large ranks are shortened in "%s" as in English', (language) => {
  // 999 is written as it is; from 1000 on, one shared English formatter shortens the rank,
  // whatever the language.
  const ranks = [999, 1500, 12_345, 1_234_567];
  expect(ranks.map(formatsOf(language).formatCompact)).toEqual(['999', '1.5K', '12K', '1.2M']);
});

test('a number has the signs of the language for thousands and decimals', () => {
  // Spanish is the telling case here: by default `Intl` leaves its four-digit numbers ungrouped.
  expect((['de', 'es', 'it'] as const).map((language) => formatsOf(language).formatPoints(1000.5))).toEqual(
    Array(3).fill('1.000,5'),
  );
  // `\s` also matches the no-break spaces with which French groups thousands.
  expect(formatsOf('fr').formatPoints(1000.5)).toMatch(/^1\s000,5$/);
});

test('a list of names is joined in the way of the language', () => {
  const names = ['TE1', 'TE2', 'TE5'];
  expect([0, 1, 2, 3].map((count) => english.formatNames(names.slice(0, count)))).toEqual([
    '',
    'TE1',
    'TE1 and TE2',
    'TE1, TE2 and TE5',
  ]);
  expect(formatsOf('de').formatNames(names)).toBe('TE1, TE2 und TE5');
});

test('a date has its parts in the order of the language', () => {
  // Months count from 0, so 2 is March. The date is built and formatted in local time, so the test
  // holds in every time zone.
  const start = new Date(2025, 2, 1, 15, 4);
  expect(english.formatDate('session', start)).toBe('Sat, 01 Mar at 15:04');
  expect(english.formatDate('dayOfYear', start)).toBe('Mar 1, 2025');
  expect(english.formatDate('updated', start)).toBe('01/03/2025, 15:04');
  expect(formatsOf('de').formatDate('dayOfYear', start)).toBe('1. März 2025');
});

test('a countdown shows the date of the deadline, and on the last day the time that is left', () => {
  const deadline = new Date(2025, 2, 5, 12);
  const hours = (count: number) => count * 3_600_000;
  // Exactly 24 hours still count as a day and give the date; one millisecond less gives the clock.
  // Negative time is held at zero.
  expect(english.formatCountdown(deadline, hours(24))).toBe('05 Mar');
  expect(english.formatCountdown(deadline, hours(24) - 1)).toBe('23:59:59');
  expect(english.formatCountdown(deadline, 545_000)).toBe('00:09:05');
  expect(english.formatCountdown(deadline, 500)).toBe('00:00:00');
  expect(english.formatCountdown(deadline, hours(-30))).toBe('00:00:00');
  expect(english.formatDaysLeft(hours(53.9))).toBe('2d 5h');
});

// In the keys, "<" deletes the last character. "1,500" shows why the text must be typed in steps:
// "1,50" still has its comma as a decimal sign, and the third digit turns it into a thousands
// sign, giving 150000 hundredths.
test.each([
  ['en', '10.05', '10.05', 1005],
  ['en', '1234.567', '1,234.56', 123456],
  ['en', '12a', '12', 1200],
  ['en', '1.2.3', '1.23', 123],
  ['en', '20,50', '20.50', 2050],
  ['en', '1,500', '1,500', 150000],
  ['en', '12345<<', '123', 12300],
  ['de', '20.5', '20,5', 2050],
  ['de', '1234,5', '1.234,5', 123450],
  ['fr', '1234567.8', '1\u202f234\u202f567,8', 123456780],
] as const)('in "%s", %s typed key by key becomes %s', (language, keys, shown, hundredths) => {
  const formats = formatsOf(language);
  const press = (before: string, key: string) =>
    formatAmountInput(key === '<' ? before.slice(0, -1) : before + key, before, formats);
  const typed = [...keys].reduce(press, '');
  expect(normalizeAmount(typed, formats.separators)).toBe(shown);
  expect(parseAmount(typed, formats.separators)).toBe(hundredths);
});

// "|" marks the cursor. In "2|500", both sides of the new comma have "500" after them; the cursor
// stays at 1 because the "2" is still before it.
test.each([
  ['an amount is pasted over another one', '1,234', '20,50|', '20,50|'],
  ['the first digit is deleted', '1,500', '|,500', '|500'],
  ['a digit is typed before others', '500', '2|500', '2|,500'],
  ['a second digit follows', '2,500', '27|,500', '27|,500'],
  ['a comma is typed before decimals', '2050', '20,|50', '20,|50'],
  ['a letter is refused', '1,500', '1x|,500', '1|,500'],
])('the cursor of an amount field stays where it is: %s', (_, before, typed, shown) => {
  // The mark's index is the cursor's position once the mark is removed, as there is just one.
  const [text, cursor] = [typed.replace('|', ''), typed.indexOf('|')];
  const written = formatAmountInput(text, before, english);
  const position = cursorIn(written, text, cursor, english);
  expect(`${written.slice(0, position)}|${written.slice(position)}`).toBe(shown);
});
