// The rules of form fields. Each returns an error message, or undefined if the value is valid.
import { normalizeAmount, parseAmount, type Separators } from '../shared/money';
import { humanizeFieldName } from '../shared/names';
import { calendarDay, isAtLeastYearsOld } from '../shared/times';
import { kitText, type Language } from './catalogues';
import { formatsOf } from './format';

interface FormField {
  /** The key under which the value is sent: "password_confirmation". */
  name: string;
  /** What stands above the field: "Re-enter New Password". */
  label: string;
  /** The first rule that fails gives the message. */
  rules: readonly Rule[];
}

/** What rules look at beside their own value. */
export interface FormContext {
  values: Readonly<Record<string, unknown>>;
  language: Language;
  now: Date;
  /** First and last name of the signed-in account. */
  accountName?: string;
}

export type Rule = (value: unknown, field: FormField, form: FormContext) => string | undefined;

/** The error message in the user's language. Undefined if the value is valid, or missing without being `required`. */
export function fieldError(field: FormField, form: FormContext): string | undefined {
  const value = form.values[field.name];
  const rules = isMissing(value) ? field.rules.filter((rule) => rule === required) : field.rules;
  for (const rule of rules) {
    const message = rule(value, field, form);
    if (message) return message;
  }
  return undefined;
}

export const required: Rule = (value, { label }, { language }) =>
  isMissing(value) ? kitText(language)('requiredMessage', { label: humanizeFieldName(label) }) : undefined;

export const email: Rule = (value, field, { language }) =>
  emailPattern.test(String(value)) ? undefined : kitText(language)('emailMessage', labelValue(field, language));

export const money: Rule = (value, field, { language }) => {
  const { separators } = formatsOf(language);
  const isAmount = amountPattern(separators).test(normalizeAmount(String(value), separators));
  return isAmount ? undefined : kitText(language)('moneyMessage', labelValue(field, language));
};

/** The least length of a text or a list, or the least amount in a field that also has the rule `money`. */
export const min = (bound: number) => sizeRule('min', bound);
export const max = (bound: number) => sizeRule('max', bound);

/** For the field that repeats another: "password_confirmation" repeats "password". */
export const confirmed: Rule = (value, field, { values, language }) => {
  const partner = field.name.replace('_confirmation', '');
  const message = () => kitText(language)('confirmationMessage', labelValue({ ...field, name: partner }, language));
  return value === values[partner] ? undefined : message();
};

/** For a day of birth, held as "2008-03-10". */
export const minYears =
  (years: number): Rule =>
  (value, _field, { now, language }) =>
    isAtLeastYearsOld(String(value), years, calendarDay(now))
      ? undefined
      : kitText(language)('minYearsMessage', { years });

/** Accepts any name while that of the account is unknown: the service checks it, too. */
export const bankAccountName: Rule = (value, _field, { accountName, language }) =>
  accountName === undefined || normalizeName(String(value)) === normalizeName(accountName)
    ? undefined
    : kitText(language)('bankAccountNameMessage');

/** Phones write apostrophes, accents and capitals in ways of their own, and users can't see how many blanks there are. */
const normalizeName = (name: string) => name.normalize().replaceAll('’', "'").trim().replace(/\s+/g, ' ').toUpperCase();

const isMissing = (value: unknown) => value === undefined || value === null || value === '';

/** What messages call a field: its English name, or its label in Spanish, the only other language of the forms. */
const labelValue = ({ name, label }: FormField, language: Language) => ({
  label: humanizeFieldName(language === 'es' ? label : name),
});

const sizeRule =
  (limit: 'min' | 'max', bound: number): Rule =>
  (value, field, { language }) => {
    const { size, unit } = sizeOf(value, field, language);
    if (limit === 'min' ? size >= bound : size <= bound) return undefined;
    const text = kitText(language);
    if (unit === 'Value')
      return text(`${limit}ValueMessage` as const, { ...labelValue(field, language), number: bound });
    return text(`${limit}${unit}Message` as const, { ...labelValue(field, language), count: bound });
  };

type Size = { size: number; unit: 'Characters' | 'Items' | 'Value' };

function sizeOf(value: unknown, { rules }: FormField, language: Language): Size {
  if (Array.isArray(value)) return { size: value.length, unit: 'Items' };
  if (typeof value === 'number') return { size: value, unit: 'Value' };
  if (typeof value !== 'string') throw new TypeError('The validation rule is not able to infer the field value type.');
  if (!rules.includes(money)) return { size: value.length, unit: 'Characters' };
  return { size: (parseAmount(value, formatsOf(language).separators) ?? 0) / 100, unit: 'Value' };
}

/** Thousands stand in groups and at most two decimals follow, as the amount field writes them. */
const amountPattern = ({ group, decimal }: Separators) =>
  new RegExp(`^(0|[1-9]\\d{0,2})([${group}]\\d{3})*([${decimal}]\\d{1,2})?$`);

// Each side of an address: parts between dots, each a bare word or something quoted or bracketed.
const word = "[!#-'*+\\-/-9=?A-Z^-~]+";
const dotted = (part: string) => `(?:${part})(?:\\.(?:${part}))*`;
const quoted = '"(?:[^"\\\\\\r\\u0080-\\uffff]|\\\\[^\\u0080-\\uffff])*"';
const bracketed = '\\[[^\\[\\]\\r\\u0080-\\uffff]*\\]';
const emailPattern = new RegExp(`^${dotted(`${word}|${quoted}`)}@${dotted(`${word}|${bracketed}`)}$`);
