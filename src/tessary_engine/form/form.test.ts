/*
 * Checks both sources of a form's messages: a refused request, whose errors are spread over the
 * fields and the place above the button, and the form's own rules, which are applied before
 * sending. The real sign-up and password forms serve as samples, so changes to their fields or
 * rules show here.
 */
import { expect, test } from 'vitest';
import { accountText } from '../../l10n';
import { AdapterError, failureCodes, RequestException } from '../../shared/errors';
import { forms } from '../forms';
import { formErrors, refusalOf } from './form';

const words = { noAnswer: 'no answer', failed: 'failed' };

// Each row has a title, the error, the messages expected at fields and, if there is one, the
// message above the button. In the third row, `base` is no field and moves above the button, while
// `status` is dropped.
test.each([
  [
    'at its fields',
    new RequestException(422, { email: ['taken'], password: ['weak'] }),
    { email: ['taken'], password: ['weak'] },
  ],
  [
    'at the e-mail address when it is about all the data',
    new RequestException(422, { data: ['no'] }),
    { email: ['no'] },
  ],
  [
    'above the button when the form has no such field',
    new RequestException(422, { base: ['Too many.', 'Wait a day.'], email: ['taken'], status: ['open'] }),
    { email: ['taken'] },
    'Too many. Wait a day.',
  ],
  ['above the button when the service gives no reason', new RequestException(500), {}, 'failed'],
  ['above the button when there is no answer', new AdapterError(failureCodes.noAnswer, ''), {}, 'no answer'],
  ['nowhere when the app is too old, which has a dialog', new AdapterError(failureCodes.versionNoLongerServed, ''), {}],
])('a failed request is explained %s', (_, error, fields, message?: string) => {
  expect(refusalOf(error, forms.signUp, words)).toEqual({ fields, message });
});

test('each field shows the message of the first rule that it breaks', () => {
  // Language and date are fixed, so the expected texts and ages don't depend on when or where the
  // test runs.
  const errors = (form: Parameters<typeof formErrors>[0], values: Record<string, unknown>) =>
    formErrors(form, values, { t: accountText('en'), language: 'en', now: new Date(2026, 2, 10) });
  // On 10 March 2026, someone born on 2008-03-11 is one day short of 18.
  const person = { first_name: 'N', last_name: 'Racer', email: 'nova@', password: '1234567', born_at: '2008-03-11' };
  expect(errors(forms.signUp, { ...person, marketing_consent: false })).toEqual({
    first_name: 'The first name must be at least 2 characters.',
    email: 'The email field must be a valid email address.',
    password: 'The password must be at least 8 characters.',
    born_at: 'You must have at least 18 years.',
  });
  const passwords = { current_password: '12345678', new_password: '12345678', new_password_confirmation: '1234' };
  expect(errors(forms.changePassword, passwords)).toEqual({
    new_password_confirmation: 'The new password confirmation does not match.',
  });
});
