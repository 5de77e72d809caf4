// A form is data: its fields in their order, each with its label, its kind and its rules. `FormView` renders it.
import type { HTMLInputAutoCompleteAttribute } from 'react';
import type { AccountText, AccountTextKey, Language } from '../../l10n';
import { fieldError, type Rule } from '../../l10n/validation';
import { AdapterError, type FieldErrors, failureCodes, isUnanswered, RequestException } from '../../shared/errors';

export interface Field {
  label: AccountTextKey;
  rules: readonly Rule[];
  /** Default: a line of text. The value of a birthday is like "1990-05-31", that of a country like "ES". */
  kind?: 'email' | 'password' | 'birthday' | 'country' | 'amount' | 'code' | 'consent';
  autoComplete?: HTMLInputAutoCompleteAttribute;
  /** Takes half a line, beside another such field. */
  isHalf?: boolean;
}

/** Fields by name. The errors of a refused request have the same names. */
export type Form = Readonly<Record<string, Field>>;

/** A consent is a boolean, everything else a text, which is empty at first. */
export type FormValues<F extends Form = Form> = {
  [Name in keyof F]: F[Name] extends { kind: 'consent' } ? boolean : string;
};

export const declareForm = <const F extends Form>(form: F) => form;

export const emptyValues = (form: Form): Record<string, string | boolean> =>
  Object.fromEntries(Object.entries(form).map(([name, { kind }]) => [name, kind === 'consent' ? false : '']));

/** Phone keyboards add a space after a word that they complete. In a password, it may be intended. */
export const trimValues = (form: Form, values: Record<string, string | boolean>) =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === 'string' && form[name]?.kind !== 'password' ? value.trim() : value,
    ]),
  );

interface ValidationContext {
  t: AccountText;
  language: Language;
  now: Date;
  /** First and last name of the signed-in account. */
  accountName?: string;
}

/** Messages by field; empty if the form can be sent. */
export function formErrors(form: Form, values: Record<string, unknown>, { t, ...context }: ValidationContext) {
  const errors = Object.entries(form).flatMap(([name, { label, rules }]) => {
    const error = fieldError({ name, label: t(label), rules }, { ...context, values });
    return error ? [[name, error] as const] : [];
  });
  return Object.fromEntries(errors) as Record<string, string | undefined>;
}

export interface Refusal {
  fields: FieldErrors;
  /** For errors that belong to no field. */
  message?: string;
}

/**
 * Distributes the errors of a failed request: those about `data` go to the e-mail field, or else to the first one, those of unknown
 * fields above the button. `status` is left out: closed and suspended accounts have a page of their own.
 */
export function refusalOf(error: unknown, form: Form, words: { noAnswer: string; failed: string }): Refusal {
  const { code = failureCodes.unknown, errors = {} } =
    error instanceof RequestException || error instanceof AdapterError ? error : {};
  const mainField = 'email' in form ? 'email' : (Object.keys(form)[0] ?? '');
  const { data, status: _, ...fieldErrors } = errors;
  const errorEntries = Object.entries({ ...(data && { [mainField]: data }), ...fieldErrors }).filter(
    ([, messages]) => messages.length,
  );
  const fields = Object.fromEntries(errorEntries.filter(([name]) => form[name]));
  const otherMessages = errorEntries.flatMap(([name, messages]) => (form[name] ? [] : messages));
  if (otherMessages.length) return { fields, message: otherMessages.join(' ') };
  if (errorEntries.length || code === failureCodes.versionNoLongerServed) return { fields };
  return { fields, message: isUnanswered(error) ? words.noAnswer : words.failed };
}
