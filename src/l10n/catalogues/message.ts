// Makes texts of messages and values.
import { numberFormat } from '../number-format';

/** A text with {placeholders}, or two such texts of which a count chooses one. */
export type Message = string | { readonly one: string; readonly other: string };
export type Value = string | number;

type NamesIn<Text> = Text extends `${string}{${infer Name}}${infer Rest}` ? Name | NamesIn<Rest> : never;
export type Placeholders<M> = M extends { one: infer One; other: infer Other }
  ? NamesIn<One> | NamesIn<Other> | 'count'
  : NamesIn<M>;

const numberFormats = new Map<string, Intl.NumberFormat>();

/** A number as it stands inside a text of a language: thousands grouped, at most three decimals. */
function formatNumber(value: number, language: string): string {
  let format = numberFormats.get(language);
  if (!format) {
    format = numberFormat(language, { maximumFractionDigits: 3 });
    numberFormats.set(language, format);
  }
  return format.format(value);
}

/** French says "d'équipe" and "qu'Anna", where other words follow "de" and "que". */
function joinFrench(particle: string, value: string): string {
  const startsWithVowel = /^[aeiouœæ]/i.test(value.normalize('NFD'));
  return startsWithVowel ? `${particle.slice(0, -2)}'${value}` : particle + value;
}

/** The finished text. Numbers are written the way of the language; texts are inserted unchanged. */
export function formatMessage(message: Message, values: Record<string, Value | undefined>, language: string): string {
  // In all five languages the singular is for 1 and -1 only, which for French isn't the general rule of plurals.
  const isOne = values.count === 1 || values.count === -1;
  const chosen = typeof message === 'string' ? message : isOne ? message.one : message.other;
  // French has a blank before ":", "!" and "?". A line must not begin with them.
  const text = language === 'fr' ? chosen.replace(/ (?=[:!?])/g, '\u00a0') : chosen;
  return text.replace(/(\b(?:d|qu)e )?\{(\w+)\}/g, (all, particle: string = '', name: string) => {
    const value = values[name];
    if (value === undefined) return all;
    if (typeof value === 'number') return particle + formatNumber(value, language);
    return language === 'fr' && particle ? joinFrench(particle, value) : particle + value;
  });
}
