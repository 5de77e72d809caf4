// A form is data: its fields in their order, each with its label, its kind and its rules. `FormView` draws it.
import type { HTMLInputAutoCompleteAttribute } from 'react';
import type { AccountText, AccountTextKey, Language } from '../../l10n';
import { fieldError, type Rule } from '../../l10n/validation';
import { AdapterError, type FieldErrors, failureCodes, isUnanswered, RequestException } from '../../shared/errors';

export interface Field {
  label: AccountTextKey;
  rules: readonly Rule[];
  /** A line of text when left out. A birthday is held as "1990-05-31", a country as its two letters. */
  kind?: 'email' | 'password' | 'birthday' | 'country' | 'amount' | 'code' | 'consent';
  autoComplete?: HTMLInputAutoCompleteAttribute;
  /** Shares its line with the next or the last one, where there is room. */
  isHalf?: boolean;
}

/** Fields by the names that the service gives them, in its requests and in what it refuses. */
export type Form = Readonly<Record<string, Field>>;

/** A consent is given or not; everything else is a text, empty while nothing is filled in. */
export type FormValues<F extends Form = Form> = {
  [Name in keyof F]: F[Name] extends { kind: 'consent' } ? boolean : string;
};

export const declareForm = <const F extends Form>(form: F) => form;

export const emptyValues = (form: Form): Record<string, string | boolean> =>
  Object.fromEntries(Object.entries(form).map(([name, { kind }]) => [name, kind === 'consent' ? false : '']));

/** Keyboards leave a blank behind a word that they complete. In a password it may be meant. */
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

/** What is wrong with the values, by field; nothing when the form can be sent. */
export function formErrors(form: Form, values: Record<string, unknown>, { t, ...context }: ValidationContext) {
  const errors = Object.entries(form).flatMap(([name, { label, rules }]) => {
    const error = fieldError({ name, label: t(label), rules }, { ...context, values });
    return error ? [[name, error] as const] : [];
  });
  return Object.fromEntries(errors) as Record<string, string | undefined>;
}

export interface Refusal {
  fields: FieldErrors;
  /** What belongs to no field. */
  message?: string;
}

/**
 * Where on the form a failed request is explained. What the service says of all the data stands at the e-mail or the first field, what
 * it says of anything else above the button. What keeps an account out has a page of its own.
 */
export function refusalOf(error: unknown, form: Form, words: { noAnswer: string; failed: string }): Refusal {
  const { code = failureCodes.unknown, errors = {} } =
    error instanceof RequestException || error instanceof AdapterError ? error : {};
  const main = 'email' in form ? 'email' : (Object.keys(form)[0] ?? '');
  const { data, status: _, ...named } = errors;
  const placed = Object.entries({ ...(data && { [main]: data }), ...named }).filter(([, said]) => said.length);
  const fields = Object.fromEntries(placed.filter(([name]) => form[name]));
  const others = placed.flatMap(([name, said]) => (form[name] ? [] : said));
  if (others.length) return { fields, message: others.join(' ') };
  if (placed.length || code === failureCodes.versionNoLongerServed) return { fields };
  return { fields, message: isUnanswered(error) ? words.noAnswer : words.failed };
}
