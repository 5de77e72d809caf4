/*
 * Checks the form rules by their results: each test hands a value and a list of rules to
 * `fieldError` and compares the message that comes back, where undefined means valid. The date,
 * the language and the other values are fixed in a shared helper, so a test states only what
 * differs. Expected messages are the English texts, so changing the catalogue's wording breaks
 * tests here.
 */
import { expect, test } from 'vitest';
import {
  bankAccountName,
  confirmed,
  email,
  type FormContext,
  fieldError,
  max,
  min,
  minYears,
  money,
  type Rule,
  required,
} from './validation';

/**
 * The label and the names differ on purpose of the checks: in English, `required` uses the label
 * and the other rules use the name. The value is spread in last, so it wins over an entry of the
 * same name in `form.values`. Months count from 0, so the default day is 10 March 2026.
 */
const check = (name: string, value: unknown, rules: Rule[], form: Partial<FormContext> = {}) =>
  fieldError(
    { name, label: 'Re-enter New Password', rules },
    { language: 'en', now: new Date(2026, 2, 10), ...form, values: { ...form.values, [name]: value } },
  );

test('a field shows only the message of the first rule that fails', () => {
  const rules = [required, min(8), max(50)];
  expect(check('password', '', rules)).toBe('The Re enter New Password field is required.');
  expect(check('password', '1234567', rules)).toBe('The password must be at least 8 characters.');
  expect(check('password', '12345678', rules)).toBeUndefined();
  // A missing value leaves only `required` to run, and it isn't in this list. Otherwise `min`
  // would throw, as it can't measure undefined.
  expect(check('nickname', undefined, [min(8), email, money])).toBeUndefined();
  // An empty list doesn't count as missing, so `required` lets it pass and `min` finds 0 items.
  expect(check('teams', [], [required, min(1)])).toBe('The teams must have at least 1 items.');
});

test('the limits of an amount are about its value, not its length', () => {
  // `money` stands before the limits because they count text that isn't an amount as 0 and would
  // complain about its size instead.
  const rules = [required, money, min(10), max(5000)];
  expect(check('amount', '9.99', rules)).toBe('The amount must be at least 10.');
  // The text has 5 characters, too few for `min(10)` by length; its value, 5000, just meets the
  // inclusive maximum.
  expect(check('amount', '5,000', rules)).toBeUndefined();
  expect(check('amount', '5,000.01', rules)).toBe('The amount may not be greater than 5,000.');
  // German swaps the separators, both in what is typed and in the limit that the message shows.
  expect(check('amount', '5.000,01', rules, { language: 'de' })).toContain('5.000.');
  // In turn: no number, no group separator, a leading zero, no digit after the point, three
  // decimals.
  for (const wrong of ['abc', '1234', '01', '1.', '10.005']) {
    expect(check('amount', wrong, rules)).toBe('The amount field must be a valid amount of money.');
  }
});

test('an account holder must be 18 by the calendar', () => {
  const born = '2008-03-10';
  // One hour before the 18th birthday is still too early.
  expect(check('born_at', born, [minYears(18)], { now: new Date(2026, 2, 9, 23) })).toBe(
    'You must have at least 18 years.',
  );
  // From midnight of the birthday on, the age is reached.
  expect(check('born_at', born, [minYears(18)])).toBeUndefined();
  expect(check('born_at', '2030-01-01', [minYears(18)])).toBeDefined();
});

test("a repeated password and the bank account's name are compared with the first password and the user's name", () => {
  // `confirmed` drops "_confirmation" from the field's name and finds "abc" under `new_password`.
  const form = { values: { new_password: 'abc' }, accountName: 'Ada Lovelace' };
  expect(check('new_password_confirmation', 'abd', [confirmed], form)).toBe(
    'The new password confirmation does not match.',
  );
  expect(check('new_password_confirmation', 'abc', [confirmed], form)).toBeUndefined();
  expect(check('account_name', 'Ada Love', [bankAccountName], form)).toBeDefined();
  expect(check('account_name', 'ada lovelace', [bankAccountName], form)).toBeUndefined();
  // Here é is one character, the apostrophe is straight and there are two blanks. The typed name
  // has e plus a combining accent, a curly apostrophe and one blank. Both normalize to the same
  // capitals.
  const stored = { values: {}, accountName: "Chlo\u00e9  D'Angelo" };
  expect(check('account_name', 'Chloe\u0301 D’Angelo', [bankAccountName], stored)).toBeUndefined();
});

test('only valid email addresses are accepted', () => {
  for (const right of ['a@b', 'first.last+tag@mail.example.com', '"odd one"@example.com', 'x@[10.0.0.1]']) {
    // The second argument names the address if the expectation fails, which the loop would
    // otherwise hide.
    expect(check('email', right, [email]), right).toBeUndefined();
  }
  // Dots must stand between non-empty parts, and a bare part takes no blank, comma, angle bracket
  // or letter beyond ASCII.
  for (const wrong of ['a', 'a@', 'a b@c.d', 'a..b@c.d', '.a@c.d', 'a@c.d.', 'a@b@c', 'ä@c.d', 'a@c,d', '<a@c.d>']) {
    expect(check('email', wrong, [email]), wrong).toBe('The email field must be a valid email address.');
  }
});
