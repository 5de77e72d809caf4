// Chooses the singular or the plural of a text, and fills its placeholders.
import { numberFormat } from '../number-format';

/** A text with {placeholders}, or its singular and plural, of which the value `count` chooses one. */
export type Message = string | { readonly one: string; readonly other: string };
export type Value = string | number;

type NamesIn<Text> = Text extends `${string}{${infer Name}}${infer Rest}` ? Name | NamesIn<Rest> : never;
export type Placeholders<M> = M extends { one: infer One; other: infer Other }
  ? NamesIn<One> | NamesIn<Other> | 'count'
  : NamesIn<M>;

const numberFormats = new Map<string, Intl.NumberFormat>();

/** With grouped thousands and at most three decimals: "1,234.568". */
function formatNumber(value: number, language: string): string {
  let format = numberFormats.get(language);
  if (!format) {
    format = numberFormat(language, { maximumFractionDigits: 3 });
    numberFormats.set(language, format);
  }
  return format.format(value);
}

/** Shortens "de " and "que " before a vowel: "d'équipe", "qu'Anna". */
function joinFrench(particle: string, value: string): string {
  const startsWithVowel = /^[aeiouœæ]/i.test(value.normalize('NFD'));
  return startsWithVowel ? `${particle.slice(0, -2)}'${value}` : particle + value;
}

/** Formats numbers for the language, and inserts texts unchanged. */
export function formatMessage(message: Message, values: Record<string, Value | undefined>, language: string): string {
  // Only 1 and -1 have the singular, also in French, where `Intl.PluralRules` would include 0 and 1.5.
  const isOne = values.count === 1 || values.count === -1;
  const chosen = typeof message === 'string' ? message : isOne ? message.one : message.other;
  // French has a blank before ":", "!" and "?", where no line may break.
  const text = language === 'fr' ? chosen.replace(/ (?=[:!?])/g, '\u00a0') : chosen;
  return text.replace(/(\b(?:d|qu)e )?\{(\w+)\}/g, (all, particle: string = '', name: string) => {
    const value = values[name];
    if (value === undefined) return all;
    if (typeof value === 'number') return particle + formatNumber(value, language);
    return language === 'fr' && particle ? joinFrench(particle, value) : particle + value;
  });
}
